/*
 * Opens the map search window with one kind of target switched on, and the window that jumps to a
 * position. Search logs in, centres a world camera on the player's port, opens the window and sets
 * the toggle, in that order, because the port's position is known only after login.
 */
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/ObjectNamed.h"
#include "engine/assets/Assets.h"
#include "engine/template/Template.h"
#include "engine/ui/Toggle.h"
#include "engine/view/Camera.h"
#include "player/system/PlayerSystem.h"
#include "samples/Sample.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/screens/search/WorldMapSearchUI.h"

namespace Samples {

namespace {

/// The camera stands over the player's port, around which the kind is searched.
WorldMapSearchUI& Search(Stage& stage, std::string_view kind) {
    stage.LogIn();
    const WorldMapPosition home = GetSubsystem<PlayerSystem>()->PlayerPosition().Value();
    constexpr const char* Rig = "Assets/PublicAssets/Templates/WorldScene/CameraRig.prefab";
    auto& camera =
        *stage.Service<Engine::Assets>().LoadNow<Engine::Template>(Rig)->Instantiate().Get<WorldMapCameraController>();
    camera.mainCamera->SetEnabled(false);  // the stage has its own
    camera.MoveWorldPositionToCenter(home, 2);
    auto& window = stage.Open<WorldMapSearchUI>(UIName::WorldMapSearchUI);
    // The kind is the name of a toggle object inside the window, so a renamed toggle must be
    // renamed in the samples too.
    Engine::ObjectNamed(window.GetObject(), kind).Get<Engine::Toggle>()->SetOn(true);
    stage.Settle();
    return window;
}

}  // namespace

WINDOW_SAMPLE(WorldMapSearchUI, fields) {
    Search(stage, "foodResToggle");
}

WINDOW_SAMPLE(WorldMapSearchUI, aliens) {
    Search(stage, "alienToggle");
}

WINDOW_SAMPLE(WorldMapSearchUI, bases) {
    Search(stage, "spaceToggle");
}

WINDOW_SAMPLE(WorldMapSearchUI, nothing) {
    WorldMapSearchUI& window = Search(stage, "oilResToggle");
    // Presses plus four times, which takes a level of 1 to 5, before the search is run again.
    for (int level = 1; level < 5; ++level) window.OnPlusClick();
    window.OnRefreshClick();
}

WINDOW_SAMPLE(GoToWorldPositionUI, home) {
    stage.LogIn();
    stage.Open(UIName::GoToWorldPositionUI);
}

}  // namespace Samples
