#pragma once

#include <string>

#include "tables/Table.h"

namespace TableManager {

/// A quest.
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
};

class QuestSettings : public Table<QuestSettings, QuestSetting> {
public:
    QuestSettings();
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
};

}  // namespace TableManager
