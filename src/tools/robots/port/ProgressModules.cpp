/*
 * Each Act looks at the player's current state, sends at most one request or command and returns
 * without waiting for the answer, so progress comes from running the modules again.
 * NewbieSpecialModule and GetQuestRewardModule both start from GetOutSideQuest: the first handles
 * only unfinished tutorial quests with known ids, the second claims finished quests or starts a
 * tutorial battle. The sweep and the renaming stand apart and read only the stages, the item stock
 * and the player's name. A false result means that nothing was sent.
 */
#include "tools/robots/port/ProgressModules.h"

#include "battle/stage/BattleSystem.h"
#include "core/log/Debug.h"
#include "defences/towers/PowerTowerSystem.h"
#include "defences/wall/CityWallSystem.h"
#include "events_and_quests/quests/AchievementSystem.h"
#include "events_and_quests/quests/QuestGroup.h"
#include "items/ItemSystem.h"
#include "player/filter/ForbiddenKeyHandler.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Records.h"
#include "protocol/messages/Store.h"
#include "ships/ShipSystem.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/player/QuestSettings.h"
#include "tables/world/StageSettings.h"
#include "tools/robots/core/RobotBehavior.h"
#include "tutorial/NewbieSystem.h"

using namespace TableManager;
using CommonUtility::Debug;

namespace {

constexpr int BattleQuestType = 7, MostSweeps = 10, RenameItem = 27501;

// Null when the robot has no achievement system or the system has no group yet. The raw pointer
// owns nothing, so use it within the same run and do not store it.
const QuestGroup* AchievementsOf(const RobotModuleBase& robot) {
    const auto* const achievements = robot.Find<AchievementSystem>();
    return achievements ? achievements->QuestGroup().get() : nullptr;
}

/// The quest that the player is shown: the tutorial's, or else the one that guides him through the achievements.
std::optional<OutsideQuestInfo> GetOutSideQuest(const RobotModuleBase& robot) {
    if (const auto* const tutorial = robot.Find<NewbieSystem>())
        if (const auto quest = tutorial->NewbieQuests().GetOutSideQuestInfo()) return quest;
    const QuestGroup* const achievements = AchievementsOf(robot);
    return achievements ? achievements->GetGuidanceQuest() : std::nullopt;
}

}  // namespace

bool NewbieSpecialModule::Act(const RobotModuleConfig& config) {
    const std::optional<OutsideQuestInfo> quest = GetOutSideQuest(*this);
    // A finished tutorial quest is left to GetQuestRewardModule, which claims its reward.
    if (!quest || quest->QuestType != OutsideQuestType::NewbieQuest || quest->Finished) return false;
    // Nothing here marks a quest as done. As long as the same quest is shown unfinished, the next
    // run repeats its command. An id without a case sends nothing.
    switch (quest->ID) {
        case 6000202:
        case 6000302:
        case 6000405:
        case 6000502:
        case 6000705:
        case 6000905:
            Command("pm passpvestage 20");
            return Did("newbie passpvestage");
        case 6000603:
            Get<CityWallSystem>().SendTowerSetting(2, 0, 0, 0);
            return Did("newbie SendTowerSetting");
        case 6000604:
            Command("pm additem 31001 1");
            return Did("newbie additem");
        case 6001001:
            Get<PowerTowerSystem>().RequestProduceTower(101);
            return Did("newbie ProduceTower");
        case 6001002:
            Get<PowerTowerSystem>().RequestTranformPowerStone(EPowerStoneTransType(0), 28101,
                                                              config.pSetting->PowerMineUpgrade);
            return Did("newbie PowerStone");
        default:
            return false;
    }
}

bool GetQuestRewardModule::Act(const RobotModuleConfig&) {
    // The achievements are searched only if the shown quest led to no request. A tutorial quest
    // that is still open and is no battle therefore does not hold up finished achievements.
    return HandleOutSideQuest() || HandleGovementQuest();
}

bool GetQuestRewardModule::HandleOutSideQuest() {
    const std::optional<OutsideQuestInfo> quest = GetOutSideQuest(*this);
    if (!quest) return false;
    if (!quest->Finished) {
        // Only tutorial quests are looked up; for other types the row stays null and the
        // unfinished quest is left alone. With a BasePower of 500, a ship power of 499 waits and
        // 500 starts the battle.
        const QuestSetting* const row =
            quest->QuestType == OutsideQuestType::NewbieQuest ? QuestSettings::Get(quest->ID) : nullptr;
        if (!row || row->Type != BattleQuestType || Get<ShipSystem>().ShipPower() < row->BasePower) return false;
        Get<NewbieSystem>().RequestNewbieQuestPVP(quest->ID);
    } else if (quest->QuestType == OutsideQuestType::NewbieChapterReward) {
        Get<NewbieSystem>().RequestChapterReward();
    } else if (quest->QuestType == OutsideQuestType::NewbieQuest) {
        Get<NewbieSystem>().RequestGetNewbieReward(quest->ID);
    } else {
        // Every remaining quest type is claimed as an achievement, so a new type needs its own
        // branch above.
        Get<AchievementSystem>().RequestGetReward(quest->ID);
    }
    return true;
}

bool GetQuestRewardModule::HandleGovementQuest() {
    const QuestGroup* const achievements = AchievementsOf(*this);
    const auto finished = achievements ? achievements->Get(EQuestState::eFinished) : nullptr;
    if (finished) Get<AchievementSystem>().RequestGetReward(finished->questId);
    return finished != nullptr;
}

bool PVESweepModule::TryPVE() {
    auto& stages = Get<BattleSystem>();
    // A stage without a record has not been played and counts as 0.
    const auto playsUsed = [&stages](int stageId) {
        const auto record = stages.GetStageInfo(stageId);
        return record ? int(record->limit) : 0;
    };
    const int latest = stages.GetLatestStageId();
    std::vector<int> limitedStageIDs;
    for (const PVEStageSetting& stage : PVEStageSettings::GetAll()) {
        // Stopping here relies on the table being sorted by StageId.
        if (stage.StageId > latest) break;
        if (!stages.IsStageCanSweep(stage.StageId) || stages.GetMaxPlayTime(stage.StageId) == 0) continue;
        const int limit = stages.GetStageLimit(stage);
        if (limit < BattleSystem::NoPlayLimit && limit > playsUsed(stage.StageId))
            limitedStageIDs.push_back(stage.StageId);
    }
    if (limitedStageIDs.empty()) return false;
    const int stageId = PickFrom(limitedStageIDs);
    // With 12 plays allowed and none used this asks for 10 sweeps, with 5 used for 7. The limit
    // here comes from another call than the filter's, so the count is tested again before the
    // request.
    const int count = std::min(MostSweeps, stages.GetMaxPlayTime(stageId) - playsUsed(stageId));
    if (count > 0) stages.RequestSweepStage(stageId, count);
    return count > 0;
}

bool PlayerChangeNameModule::Act(const RobotModuleConfig&) {
    auto* const items = Find<ItemSystem>();
    if (!items || items->GetItemAmount(RenameItem) == 0) return false;
    // Asked for only after the item check, so that a robot without the item does not use up a
    // name.
    std::string name = RobotBehavior::GetNextName();
    if (name.empty()) {
        const auto& player = Get<PlayerSystem>();
        name = std::to_string(player.PlayerId().Value());
        // The player already bears his id. Without this test each run would spend another item on
        // the same name.
        if (name == player.PlayerName().Value()) return false;
    }
    // Both checks come before the item is used, so a refused name costs nothing.
    if (ForbiddenKeyHandler::CheckIllegalWord(name)) {
        Debug::LogError("禁字不通過:" + name);
        return false;
    }
    if (ForbiddenKeyHandler::CheckCustomName(name)) {
        Debug::LogError("禁名不通過:" + name);
        return false;
    }
    const auto target = std::make_shared<Wire::Parameters>();
    target->sParams = {name};
    const ConditionSetting* failed = nullptr;
    items->SendUseItem(RenameItem, failed, 1, target);
    return true;
}
