#pragma once

#include <memory>
#include <vector>

#include "events/bus/EventBase.h"
#include "protocol/messages/Forward.h"

/// News of the stages. Only the fields of its type are filled.
class BattleSceneEvent : public CommonUtility::EventSystem::EventBase<BattleSceneEvent> {
public:
    using Made = CommonUtility::EventSystem::Counted<BattleSceneEvent>;
    enum class BattleEventType {
        OnStageInfoLoaded,
        OnStageTeamResponse,
        OnStageFinishResponse,
        OnSweepResponse,
        AfterCloseResultUI,
        OnStarRewardLoaded,
        StageInfoUpdated
    };

    BattleEventType battleEventType{};
    // The fleet was accepted.
    int TacticsPoint = 0;
    std::shared_ptr<Wire::Army> UserArmy;
    std::vector<int> SpawnUnitCount;
    // The battle was judged.
    std::shared_ptr<Wire::StageInfo> StageInfo;
    int Stars = 0;
    int BattleResult = 0;  ///< an EBattleResult
    std::shared_ptr<Wire::BattleResult> BattleResultInfo;
    std::vector<std::shared_ptr<Wire::StageReward>> Rewards;  ///< one for a battle, and one for each run of a sweep
    std::vector<std::shared_ptr<Wire::CaptainInfo>> Captains;
    int CaptainExp = 0;

    static Made Alloc(BattleEventType type = {});
    static Made Initialize(const Wire::MSG_GS2CL_STAGE_PREPARE_RESPONSE& response);
    static Made Initialize(const Wire::MSG_GS2CL_STAGE_FINISH_RESPONSE& response);
    static Made Initialize(const Wire::MSG_GS2CL_STAGE_WIPE_OUT_RESPONSE& response);
    static Made StageInfoUpdated() { return Alloc(BattleEventType::StageInfoUpdated); }
};
