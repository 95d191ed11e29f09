/*
 * Sets up the camera and the surroundings for a battle and decides when the player may move the
 * view. The choices depend on the battlefield's data, so that must be loaded before
 * ResetCamStartPoint is called. A stage gets a camera mode by the size of its map and a starting
 * point; any other battle gets one common mode.
 */
#include "app/CommonNames.h"
#include "battle/scene/BattleMapOffsets.h"
#include "battle/scene/camera/BattleCameraModule.h"
#include "battle/scene/camera/CameraController.h"
#include "battle/scene/camera/CameraModeController.h"
#include "battle/scene/entry/BattleSceneEntry.h"
#include "battle/stage/BattleType.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "render/environment/GlobalEnvironment.h"
#include "tutorial/NewbieManager.h"
#include "tutorial/perform/PerformController.h"

// The camera of the battle.

using Utility::Scene::FindInBundle;

void BattleSceneEntry::InitCameraModule() {
    HOTFIX(InitCameraModule);
    Units units;
    GetAllUnits(units);
    // The camera module receives a list of its own, which is empty if there is no battle.
    cameraModule->Init(std::move(units));
}

void BattleSceneEntry::ResetCamStartPoint() {
    HOTFIX(ResetCamStartPoint);
    const auto* const type = FindInBundle<BattleType>(_bundles, "BattleType");
    const bool isPerform = type && *type == BattleType::Perform;
    // The tutorial's fight is tested first, so it gets its own sea whatever isPve says.
    GlobalEnvironment::Instance()->DoOpenOcean(isPerform             ? EnvionmentSceneType::PVPNebwie
                                               : Battlefield().isPve ? EnvionmentSceneType::PVE
                                                                     : EnvionmentSceneType::PVP,
                                               _loadingStageName);
    // Ends here for battles that are not stages: they have no starting point to focus on.
    if (!Battlefield().isPve) return _camModeController->Change("PVP");
    ChangeCameraMode(Battlefield().mapSize);
    const Engine::Vector3 start(Battlefield().spotlightBundle.startPoint.position);
    SendEvent(CameraFocusEvent::Allocate(start + BattleMapOffsets::SStageCameraOffset, false));
}

void BattleSceneEntry::ChangeCameraMode(int mapSize) {
    HOTFIX(ChangeCameraMode, mapSize);
    // Only exact sizes match: 70 gives PVE_Medium, while 80 matches nothing and leaves the mode as
    // it was.
    for (const auto& [size, mode] : {std::pair(50, "PVE_Small"), {70, "PVE_Medium"}, {100, "PVE_Big"}})
        if (size == mapSize) _camModeController->Change(mode);
}

void BattleSceneEntry::UpdateCamController() {
    HOTFIX(UpdateCamController);
    const auto* const tutorial = NewbieManager::Instance();
    const BattleState state = _battleState.Current();
    const bool canMove = tutorial && !tutorial->PerformController().IsBusy() &&
                         (state == BattleState::Battling || state == BattleState::AerialView);
    camController->IgnoreInput = !canMove || camController->HasFocusTarget();
}
