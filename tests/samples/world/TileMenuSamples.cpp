#include "app/subsystems/SystemManagerExtension.h"
#include "player/system/PlayerSystem.h"
#include "samples/Sample.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/items/Stock.h"
#include "world/map/TileTapInitData.h"
#include "world/screens/sea/EmptyTileTapUI.h"
#include "world/sync/WorldMapSystem.h"

namespace {

/// The player looks at his port and taps the tile so many tiles to the east and the north of it.
std::shared_ptr<TileTapInitData> TapBesideHome(Samples::Stage& stage, int east, int north) {
    const WorldMapPosition home = GetSubsystem<PlayerSystem>()->PlayerPosition().Value();
    auto& world = *GetSubsystem<WorldMapSystem>();
    world.RequestWorldMapData(home);
    stage.Settle();
    const auto tapped = std::make_shared<TileTapInitData>();
    tapped->tappedTileInfo = world.WorldMapInfo().GetOrQuerryTileInfo(home.x + east, home.y + north, false);
    return tapped;
}

}  // namespace

WINDOW_SAMPLE(EmptyTileTapUI, stranger) {
    stage.LogIn();
    stage.Open(UIName::EmptyTileTapUI, TapBesideHome(stage, -3, -3));
}

WINDOW_SAMPLE(EmptyTileTapUI, relocating) {
    stage.LogIn([](Standin::Player& player) { Standin::FoundAlliance(player, "Northern Lights", "NOR"); });
    stage.Open<EmptyTileTapUI>(UIName::EmptyTileTapUI, TapBesideHome(stage, -3, -3)).OnRelocateClick();
}

WINDOW_SAMPLE(EmptyTileTapUI, builder) {
    stage.LogIn([](Standin::Player& player) { Standin::FoundAlliance(player, "Northern Lights", "NOR"); });
    stage.Open(UIName::EmptyTileTapUI, TapBesideHome(stage, -3, -3));
}
