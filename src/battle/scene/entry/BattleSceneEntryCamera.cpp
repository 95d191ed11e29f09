#include "app/CommonNames.h"
#include "battle/scene/camera/BattleCameraModule.h"
#include "battle/scene/camera/CameraController.h"
#include "battle/scene/entry/BattleSceneEntry.h"
#include "battle/stage/BattleType.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Camera.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "render/environment/GlobalEnvironment.h"
#include "render/post/RenderSystem.h"
#include "tutorial/NewbieManager.h"
#include "tutorial/perform/PerformController.h"

// The camera, and the close-ups of killing shots.

using Utility::Scene::FindInBundle;

void BattleSceneEntry::ResetCamStartPoint() {
    HOTFIX(ResetCamStartPoint);
    const auto* const type = FindInBundle<BattleType>(_bundles, "BattleType");
    const bool isPerform = type && *type == BattleType::Perform;
    GlobalEnvironment::Instance()->DoOpenOcean(isPerform             ? EnvionmentSceneType::PVPNebwie
                                               : Battlefield().isPve ? EnvionmentSceneType::PVE
                                                                     : EnvionmentSceneType::PVP,
                                               _loadingStageName);
    RenderSystem::ChangeMainCamera(camController->GetObject().GetInChildren<Engine::Camera>());
    if (!Battlefield().isPve) return;
    const Engine::Vector3 start(Battlefield().spotlightBundle.startPoint.position);
    SendEvent(CameraFocusEvent::Allocate(start + StageCameraOffset, false));
}

void BattleSceneEntry::UpdateCamController() {
    HOTFIX(UpdateCamController);
    const auto* const tutorial = NewbieManager::Instance();
    const BattleState state = _battleState.Current();
    const bool canMove = tutorial && !tutorial->PerformController().IsBusy() &&
                         (state == BattleState::Battling || state == BattleState::AerialView);
    camController->IgnoreInput = !canMove || camController->HasFocusTarget();
}
