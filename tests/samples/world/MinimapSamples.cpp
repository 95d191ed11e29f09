/*
 * Opens the world minimap over the main screen, once after a plain login and once for a player who
 * has founded an alliance.
 */
#include "samples/Sample.h"
#include "tools/standin/rules/alliance/Alliances.h"

namespace Samples {

WINDOW_SAMPLE(WorldSceneMiniMapUI, alone) {
    stage.LogIn();
    stage.Open(UIName::MainUI);
    stage.Open(UIName::WorldSceneMiniMapUI);
}

WINDOW_SAMPLE(WorldSceneMiniMapUI, alliance) {
    stage.LogIn([](Standin::Player& player) { Standin::FoundAlliance(player, "Gulls", "GUL"); });
    stage.Open(UIName::MainUI);
    stage.Open(UIName::WorldSceneMiniMapUI);
}

}  // namespace Samples
