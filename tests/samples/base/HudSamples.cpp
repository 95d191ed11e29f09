#include "app/scenes/SceneType.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "base/scene/BuildingSpace.h"
#include "base/scene/CurrentFocusSpace.h"
#include "engine/template/Operations.h"
#include "engine/ui/Button.h"
#include "samples/Sample.h"
#include "ui/windows/UIRootHandler.h"

namespace {

using Utility::Scene::SceneType;

void ShowHudOver(Samples::Stage& stage, SceneType scene) {
    stage.LogIn();
    auto& hud = stage.Open<Utility::UI::UIRootHandler>(UIName::MainUI);
    const Engine::Value argument{int(scene)};
    Engine::Operations::Call(hud, "ShowBySceneType", {&argument, 1});
}

void ShowRingAround(Samples::Stage& stage, int spaceId) {
    Engine::SceneObject& object = Engine::SceneObject::Create("Space");
    object.SetActive(false);
    auto& space = object.Add<BuildingSpace>();
    space._spaceId = spaceId;
    const auto focus = std::make_shared<CurrentFocusSpace>(CurrentFocusSpace{space});
    stage.Open(UIName::BuildingFocusUI, std::make_shared<FocusUiShowData>(focus));
}

}  // namespace

WINDOW_SAMPLE(MainUI, port) {
    ShowHudOver(stage, SceneType::MainScene);
}

WINDOW_SAMPLE(MainUI, hint) {
    ShowHudOver(stage, SceneType::MainScene);
    stage.Command("pm addattr stamina -20");
    stage.Object("Stamina").Get<Engine::Button>()->Press();
}

WINDOW_SAMPLE(MainUI, world) {
    ShowHudOver(stage, SceneType::WorldScene);
}

WINDOW_SAMPLE(BuildingFocusUI, upgrading) {
    stage.LogIn();
    BuildRequestResult result{};
    GetSubsystem<BuildingSystem>()->SendUpgradeBuilding(1, result);
    stage.Settle();
    ShowRingAround(stage, 1);
}

WINDOW_SAMPLE(BuildingFocusUI, shipyard) {
    stage.LogIn();
    ShowRingAround(stage, 21);
}

WINDOW_SAMPLE(BuildingFocusUI, farm) {
    stage.LogIn();
    stage.Command("pm setcitybuildinglevel 31 3");
    ShowRingAround(stage, 31);
}

WINDOW_SAMPLE(BuildingFocusUI, empty) {
    stage.LogIn();
    stage.Command("pm setcitybuildinglevel 1 5");
    GetSubsystem<BuildingSystem>()->SendUnlockArea(4);
    stage.Settle();
    ShowRingAround(stage, 51);
}
