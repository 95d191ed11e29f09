#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "battle/BattleTypes.h"
#include "core/types/Stopwatch.h"
#include "events/bus/DeclareEvent.h"
#include "events/properties/SubscribableField.h"
#include "protocol/messages/Forward.h"

struct BattleInfoResponse;
class LocalPmCmdEvent;

namespace TableManager {
class PVEStageSetting;
}

/// The player's progress in the stages and their chapters, and the way of a stage's battle on the wire: it is scouted,
/// which changes to the battle scene, prepared with a fleet, and reported when it is won. BattleSceneEvent tells of the
/// answers.
class BattleSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::BattleSystem;
    // Formats that take the name of a stage, such as "002_010".
    static constexpr std::string_view PATH_NAVMESH_DATA = "Assets/PublicAssets/Config/BattleUseData/Pve{0}.bytes";
    static constexpr std::string_view PATH_TERRAIN_TEMPLATE = "Assets/PublicAssets/StageSceneTemplates/{0}.template";
    static constexpr std::string_view PATH_UNITMAPPING = "Assets/PublicAssets/Config/BattleUseData/{0}.txt";
    /// From this many plays on a stage has no limit.
    static constexpr int NoPlayLimit = 255;

    /// The battle scene may go on with its set-up when the result is 1.
    EVENT(BattleInitDataEvent, (int)_result, (std::shared_ptr<BattleInfoResponse>)response);
    /// One encoded AllArmy of a replay.
    EVENT(BattleUpdateDataEvent, (std::string)armies);
    /// Which overlays the game master wants on the ships.
    EVENT(BattleDebugInfoEvent, (bool)openShip, (bool)openShipPower);

    BattleSystem();

    // Stages. One that the table lacks is locked and has no plays.
    /// Null for one that was never played.
    std::shared_ptr<Wire::StageInfo> GetStageInfo(int stagId) const;
    /// Its stars.
    int GetStageProgress(int stageId) const;
    bool IsStageCompleted(int stageId) const;
    bool IsStageCanSweep(int stageId) const;
    bool IsStageUnlock(int stageId) const;
    /// The one after the highest that is cleared, if there is one.
    int GetLatestStageId() const;
    /// With the player's bonus.
    int GetStageLimit(const TableManager::PVEStageSetting& stageSetting);
    /// The plays that are left.
    int GetStageLimitTime(int stageId);
    /// Those of them for which the stamina suffices.
    int GetMaxPlayTime(int stageId);
    /// Of the stamina items that the player has used.
    const CommonUtility::EventSystem::SubscribableField<int>& PVEItemCount() const { return _usePVEItemCount; }

    // Chapters. Their rewards 1, 2 and 3 take 10, 20 and 30 stars.
    bool IsChapterUnlock(int chapter) const;
    /// The stars of all its stages.
    int GetChapterProgress(int chapter) const;
    /// Of the rewards that so many stars reach and that are not claimed.
    int GetChapterRewardCount(int chapter, int progress) const;
    bool HasGotChapterReward(int chapter, int index) const;
    /// Never null.
    std::shared_ptr<Wire::StarRewardInfo> GetStarRewardInfo(int chapter) const;

    void RequestStageLoad();
    void RequestLoadStarReward();
    /// `star` is the number of the reward.
    void RequestStarReward(int chapter, int star);
    void RequestSweepStage(int stageId, int count);
    /// While a win waits for its verdict, the server is asked for that instead. It has some minutes; then the stage
    /// begins, and the win is lost.
    void RequestScoutStage(int stageId);
    /// Does nothing before a stage was scouted.
    void RequestPrepareStage(const std::vector<std::shared_ptr<Wire::ShipInfo>>& ships,
                             const std::vector<int>& captains);
    /// Goes out again with each new connection, until the server has judged or another stage has begun.
    void RequestStageFinishResult(std::int64_t battleId, int randomSeed, int battleTime, GameLogic::BattleResult result,
                                  const std::vector<std::shared_ptr<Wire::UserInputData>>& inputRecord,
                                  const std::shared_ptr<Wire::BattleResult>& battleResult);
    /// Tells the player that the server has yet to judge his win, and later what has become of it.
    void AwaitLateResult();

    /// Comes back as a BattleInitDataEvent; the server is not asked.
    void RequestBattleInfo(const std::shared_ptr<BattleInfoResponse>& response);
    /// The replay comes as a BattleUpdateDataEvent for each round.
    void RequestBattleUpdateData(std::int64_t battleId);

protected:
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnConnected() override;
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    void RcvStageLoad(const Wire::MSG_GS2CL_STAGE_LOAD_RESPONSE& response);
    void RcvStageInfoNotify(const Wire::MSG_GS2CL_STAGE_INFO_NOTIFY& notify);
    void RcvScoutResponse(const Wire::MSG_GS2CL_STAGE_SCOUT_RESPONSE& response);
    void RcvStagePrepare(const Wire::MSG_GS2CL_STAGE_PREPARE_RESPONSE& response);
    void RcvStageFinish(const Wire::MSG_GS2CL_STAGE_FINISH_RESPONSE& response);
    bool IsVerdictDue() const;
    void TellLateResult(const Wire::MSG_GS2CL_STAGE_FINISH_RESPONSE& response);
    void RcvSweepResult(const Wire::MSG_GS2CL_STAGE_WIPE_OUT_RESPONSE& response);
    void RcvStarReward(const Wire::MSG_GS2CL_STAGE_STAR_REWARD_RESPONSE& response);
    void OnStarRewardLoaded(const Wire::MSG_GS2CL_STAGE_STAR_REWARD_LOAD_RESPONSE& response);
    void HandlePmCmd(const LocalPmCmdEvent& evt);
    /// Of the load's answer or of a notice.
    void TakeProgress(const auto& message);
    void UpdateStageInfo(const std::shared_ptr<Wire::StageInfo>& stageInfo);

    std::int64_t _battleId = 0;  ///< of the last stage that was scouted
    std::function<void(const Wire::MSG_GS2CL_STAGE_SCOUT_RESPONSE&)> _onScoutResponse;
    std::shared_ptr<Wire::MSG_CL2GS_STAGE_FINISH_REQUEST> _stageFinishReq;  ///< until the server has judged
    bool _isResultLate = false;                                             ///< and the player has been told so
    Core::Stopwatch _sinceReport, _sinceConnection;
    int _connectionsSinceReport = 0;
    std::map<int, std::shared_ptr<Wire::StageInfo>> _dicStageInfo;
    std::map<int, std::shared_ptr<Wire::StarRewardInfo>> _dicStarReward;  ///< by chapter
    CommonUtility::EventSystem::SubscribableField<int> _usePVEItemCount;
    bool _requsetDone = false;  ///< the loads were asked for on this connection
    bool _shipCountOpen = false, _shipPowerOpen = false;
};
