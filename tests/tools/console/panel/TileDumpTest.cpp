/*
 * Dumps the capital that a window shows into the log and checks the lines, caught by a listener.
 * The dump needs a window that is visible and has been given a tile; the fields come first, then
 * the properties, between a start and an end line.
 */
#include "tools/console/panel/TileDump.h"

#include <gmock/gmock.h>

#include "tables/ContentTables.h"
#include "ui/windows/WindowWorld.h"
#include "views/tiles/TileWindow.h"
#include "world/map/MapNotices.h"
#include "world/map/TileTapInitData.h"

namespace {

// A window with nothing of its own, just enough to be opened and given a tile.
struct DumpedTileWindow : TileWindow {
    void OnTileInfoUpdated(TileInfo&) override {}
};
ENGINE_COMPONENT(DumpedTileWindow);

TEST(TileDumpTest, WritesTheFieldsOfWhatTheWindowShows) {
    const TableManager::ContentTables tables;
    Utility::UI::WindowWorld world;
    MapInfo map{KingdomLength, 40};
    map.SetViewPort(100, 100);
    std::vector<std::string> lines;
    world.GetLog().AddListener([&](Engine::LogLevel, std::string_view line) { lines.emplace_back(line); });
    const auto& window = world.Open<DumpedTileWindow>(UIName::CapitalProfileUI);
    // Opening a window may write to the log too, so the lines are cleared right before each dump.
    lines.clear();
    DumpCapital(UIName::CapitalProfileUI);
    EXPECT_THAT(lines, testing::IsEmpty()) << "it is closed";

    const auto tapped = std::make_shared<TileTapInitData>();
    // The 17 given here is the id that the first field, AreaObjId, must show again.
    tapped->tappedTileInfo = map.SetCapitalInfoToMapData(MapNotices::Capital(17, 90, 100), true, 1);
    world.windows.Show(UIName::CapitalProfileUI, tapped);
    ASSERT_TRUE(window.IsVisible());
    lines.clear();
    DumpCapital(UIName::CapitalProfileUI);
    ASSERT_GT(lines.size(), 2u);
    EXPECT_EQ(lines.front(), "CapitalInfo start " + std::string(49, '='));
    EXPECT_EQ(lines[1], "field name: AreaObjId value: 17");
    EXPECT_THAT(lines, testing::Contains("field name: BuildingSetting value: 100000"));
    // The last line but one is a property, which shows that the properties follow the fields.
    EXPECT_EQ(lines[lines.size() - 2], "property name: StateRestTime value: 0");
    EXPECT_EQ(lines.back(), "CapitalInfo end " + std::string(49, '='));
}

}  // namespace
