#pragma once

#include <span>
#include <string>
#include <string_view>

#include "tables/RowReference.h"
#include "tables/Table.h"

namespace TableManager {

class ConditionSetting;
class PVPStageSetting;

class QuestSetting : public Tavrin::Table::TableRowParser {
public:
    int QuestID = 0;
    int PreposedID = 0;  ///< id of the quest before this one
    int Condition = 0;   ///< id of a group of conditions
    int Guide = 0;
    int Link = 0;
    int Type = 0;       ///< quest kind, an EQuestType value
    std::string Name;   ///< text key of the quest's title
    std::string Info;   ///< text key of the quest's description
    int IconIndex = 0;  ///< the quest's icon
    int RewardIndex = 0;
    bool IsOpen = false;  ///< whether the quest is open
    std::string Version;
    int BasePower = 0;  ///< total ship power the player needs for a battle quest

    /// The condition of the quest, the first row of its group. Null without one: then the quest is never complete and
    /// its texts are empty.
    const TableManager::ConditionSetting* ConditionSetting() const;

    /// The translated Name, filled with what the condition asks for.
    std::string GetConditionName(std::string_view key) const;
    /// "3/5" for so many of what the condition counts.
    std::string GetConditionProgress(int count) const;
    /// Whether the player meets the condition. One that counts writes the player's amount into the progress.
    bool CheckCondition(int& progress) const;
    bool CheckCondition() const;
    /// Whether so many are enough.
    bool IsFinish(int count) const;

    /// The opponent of a battle quest; null for other quests.
    const PVPStageSetting* GetPVPStageSetting() const;

private:
    const TableManager::ConditionSetting* ConditionOrLog() const;

    RowReference<TableManager::ConditionSetting> _conditionSetting;
};

class QuestSettings : public Table<QuestSettings, QuestSetting> {
public:
    QuestSettings();

    /// Whether the player meets the condition of a quest; false for an unknown one.
    static bool IsComplete(int questID);
};

/// A quest of the gold-quest board. The file begins with a column that is not read.
class GoldenQuestSetting : public Tavrin::Table::TableRowParser {
public:
    int QuestID = 0;
    int Group = 0;
    int Value1 = 0;
    int Value2 = 0;
    int Type = 0;
    int GetGold = 0;    ///< the gold the quest rewards
    int Condition = 0;  ///< id of a group of conditions
    int Duration = 0;   ///< the quest's duration in seconds, shown as a remaining-time text
    std::string Name;   ///< text key of the quest's text
    std::string Info;
    int IconIndex = 0;  ///< IconResources id of the quest's icon
    bool IsOpen = false;
    std::string Version;

    /// The translated Name, filled with what the condition asks for. Empty without a condition.
    std::string GetConditionName(std::string_view key) const;
    /// "3/5" for so many of what the condition counts. Empty without a condition.
    std::string GetConditionProgress(int count) const;
};

class GoldenQuestSettings : public Table<GoldenQuestSettings, GoldenQuestSetting> {
public:
    GoldenQuestSettings();
};

/// A quest of one day of the seven-day event.
class SevenDaysEvenSetting : public Tavrin::Table::TableRowParser {
public:
    int ID = 0;
    int OpenDays = 0;    ///< the event day (from 1) on which the quest is offered
    int QuestID = 0;     ///< Quest id whose name, condition, progress, icon and reward the event shows and checks
    int Spend = 0;       ///< the gold price of finishing the quest at once
    int EarnPoints = 0;  ///< event points that claiming the quest's reward adds
};

class SevenDaysEvenSettings : public Table<SevenDaysEvenSettings, SevenDaysEvenSetting> {
public:
    SevenDaysEvenSettings();

    /// The quests of a day, from 1 on; null when it has none.
    static RowList<SevenDaysEvenSetting> GetGroupByDay(int day) { return GetInstance()._byDay.Find(day); }
    /// The last day of the event.
    static int GetMaxUnlockDay() { return GetInstance()._byDay.Count(); }
    /// How many quests of a day are complete and not among the received ones, which are given by the ids of their rows.
    static int GetFinishQuestCount(int day, std::span<const int> receivedList);

private:
    void OnReload() override;

    RowGroups<SevenDaysEvenSetting> _byDay;
};

}  // namespace TableManager
