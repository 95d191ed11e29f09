#pragma once

#include <memory>
#include <mutex>
#include <string>

#include "protocol/messages/Forward.h"
#include "tables/RowGroups.h"

enum class EConditionType : int;

namespace Subsystems {
class ISystemManager;
}

namespace TableManager {
class ConditionSetting;
class ManufactureConditionSetting;
}  // namespace TableManager

/// Judges the conditions of the tables for a player, and words them. A condition is an EConditionType and two values:
/// as a rule what is meant, and how much of it is needed. One that asks a subsystem which is not there fails, and so do
/// the types that only the server can judge.
class ConditionCheck {
public:
    using Manager = Subsystems::ISystemManager;
    using Row = TableManager::ConditionSetting;
    using ManufactureRow = TableManager::ManufactureConditionSetting;

    ConditionCheck() = delete;

    // For the player of the manager; null stands for the process-wide one. The types that count write the progress.
    // All throw std::invalid_argument for a chapter's condition with an unknown second value.
    /// Stops at the first row that fails. An absent list passes.
    static bool CheckConditions(TableManager::RowList<Row> conditions, const Row*& failedCondition,
                                const Manager* manager = nullptr);
    static bool CheckConditions(TableManager::RowList<ManufactureRow> conditions,
                                const ManufactureRow*& failedCondition, const Manager* manager = nullptr);
    static bool CheckCondition(const Row& condition, const Manager* manager = nullptr);
    static bool CheckCondition(const Row& condition, int& progress, const Manager* manager = nullptr);
    static bool CheckCondition(int type, int value1, int value2, int& progress, const Manager* manager);
    // For the player of usedSystem.
    static bool CheckCondition(int type, int value1, int value2);
    static bool CheckCondition(int type, int value1, int value2, int& progress);

    /// The process-wide manager unless another was set.
    static const Manager* usedSystem();
    static void SetUsedSystem(const Manager* manager);

    /// What the player lacks, in short; empty for most types.
    static std::string GetRequreConditionText(int type, int value1, int value2);
    /// Takes the text as a format and fills it. It stays as it is when its row is missing or the values do not fit.
    static void GetRequreConditionText(std::string& text, int type, int value1, int value2);
    /// "3/5"
    static std::string GetProgressConditionText(int type, int progress, int require);
    /// A text key. Throws std::out_of_range for a type that does not fight.
    static std::string ShipTypeKey(int shipType);

private:
    class UsingManager;

    static bool DoPlayerLevelCheck(int level, int& progress);
    static bool DoTotalPowerCheck(int power, int& progress);
    static bool DoResourceCheck(int resource, int amount);
    static bool DoItemCheck(int itemId, int most);
    static bool DoCollectResourceCheck(int amount, int& progress);
    static bool DoGuildHelpCheck(int count, int& progress);

    static bool DoStatisticsCheck(EConditionType type, int count, int& progress);
    /// -1 for a type that has no counter.
    static int GetStatisticsInfo(EConditionType type);
    static bool DoDetectTimeCheck(int count);
    static bool DoBattleTotalPlayerCheck(int count);
    static bool DoAttackWinTimeCheck(int count);
    static bool DoDefensedWinTimeCheck(int count);
    static bool DoTotalDestroyCheck(int count);
    static bool DoDefeatAlienTimeCheck(int level, int count);

    static bool DoBuildingLevelCheck(int buildingId, int level, int& progress);
    static bool DoBuildingLevelLessCheck(int buildingId, int level);
    static bool DoSpaceLevelCheck(int spaceId, int level, int& progress);
    static bool DoAreaUnlockCheck(int areaId, bool state);
    static bool DoTechLevelCheck(int techId, int level, int& progress);
    static bool DoResearchCountCheck(int count, int& progress);
    static bool DoStageCheck(int stageId, int& progress);

    static bool DoCaptainCheck(int captainId, bool state);
    static bool DoCaptainCountCheck(int count, int& progress);
    static bool DoCaptainQualityCheck(int quality, int count, int& progress);
    static bool DoPartQualityCheck(int quality, int count, int& progress);
    static bool DoPartEnhanceCheck(int count, int& progress);
    static bool DoCheckShipPartState(int shipType);

    static bool DoCapitalBuffCheck(int buffType);
    static bool DoRandomTepelortCheck();
    static bool DoJoinGuildCheck(int& progress);
    static bool DoCheckGuildAuthority(int authority);

    static bool DoNewbieFlagCheck(int flagId, bool state);
    static bool DoNewbieQuestCheck(int questId, bool state);
    static bool DoNewbieRewardCheck(int questId, int stage);
    static bool DoNewbieChapterFinishCheck(int chapterId, bool state);
    static bool DoNewbieChapterStateCheck(int chapterId, int stage);
    /// Whether the chapter before is done and its own condition holds.
    static bool CheckChapterCondition(int chapterId, std::shared_ptr<Wire::ChapterQuestState>& questState);

    static inline std::recursive_mutex _lock;
    static inline const Manager* _inputManager = nullptr;
};
