#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "battle/scene/entry/BattleWarmUp.h"
#include "core/types/Stopwatch.h"

class BattleCloseups;

/// The first phase of a battle: what happens while the loading screen shows. Each step waits for the loads that it has
/// started.
class BattleLoading : BattlePhase {
public:
    NESTED_NAMED_ENUM(BattleInitState, Init = 0, LoadUnitSetting = 1, LoadResource = 2, PrepareData = 3,
                      CreateSceneObject = 4);
    using Armies = std::vector<std::shared_ptr<Wire::AllArmy>>;

    BattleLoading(const BattlePhase& phase, BattleCloseups& closeups) : BattlePhase(phase), _closeups(closeups) {}

    /// One frame's work. Counts the finished steps in hundredths; 1 when the battle can begin, or will not.
    float Step(const SceneBundle& bundle);
    bool HasFailed() const { return _hasFailedToLoad; }
    /// The server's answer to the request for the battle.
    void TakeBattleInfo(int result, std::shared_ptr<BattleInfoResponse> response);

    /// And starts the timer again.
    static void LogTime(std::string_view name, Core::Stopwatch& timer);

private:
    void RunInitStep(const SceneBundle& bundle);
    void FinishStep(std::string_view name, BattleInitState next);
    Engine::Routine OrGiveUp(Engine::Routine loading);
    void GiveUpLoading(std::string_view reason);
    std::string FilePath(const char* key, std::string_view ofPlayerBattles) const;
    Engine::Routine DoLoadUnitSetting();
    Engine::Routine DoLoadTerrain(std::string path);
    Engine::Routine DoLoadBattleSceneNavData();
    void RequestData(const Armies* armies);
    bool OnRecvResponse();
    Engine::Routine LoadPVPStaticObjects();
    void CreateBattleUnit();
    GameLogic::CampType CampOfPlayer() const;
    void InitCameraModule();
    void ResetCamStartPoint();
    void ChangeCameraMode(int mapSize);

    BattleCloseups& _closeups;
    int _loadingCount = 0;
    BattleWarmUp _warmUp{*this, _loadingCount};
    Utility::FiniteState<BattleInitState> _initState{BattleInitState::Init};
    Core::Stopwatch initProcessTimer;
    bool _hasFailedToLoad = false;
    bool isLoadUnitSetting = false, _navLoadFinish = false;
    std::string _formationData, _navMeshData, _loadingStageName;
    int _battleInfoResult = 0;
    std::shared_ptr<BattleInfoResponse> _battleInfo = std::make_shared<BattleInfoResponse>();
    Armies _updateDatas;  ///< of its later rounds
};
