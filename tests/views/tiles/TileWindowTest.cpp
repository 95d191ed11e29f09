/*
 * Runs a tile window against a map whose ports the test announces itself. Open hands the window a
 * tile and two callbacks; later notices for that port reach OnTileInfoUpdated until the window
 * closes or shows another tile. The lists told and calls keep the order of events for the checks.
 */
#include "views/tiles/TileWindow.h"

#include <gmock/gmock.h>

#include "tables/ContentTables.h"
#include "ui/windows/WindowWorld.h"
#include "world/map/BookmarkCreateUiInitData.h"
#include "world/map/MapNotices.h"
#include "world/map/TileTapInitData.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Notes the x of the tile in each update, which is enough to tell the ports apart, and makes
// BookmarkTile callable from the tests.
struct PlainTileWindow : TileWindow {
    void OnTileInfoUpdated(TileInfo& tile) override { told.push_back(tile.X()); }
    using TileWindow::BookmarkTile;
    std::vector<int> told;
};
ENGINE_COMPONENT(PlainTileWindow);

class TileWindowTest : public testing::Test {
protected:
    TileWindowTest() { map.SetViewPort(100, 100); }

    // A second call with the same id and x repeats the notice, which counts as an update of that
    // port.
    TileInfo& Port(std::uint64_t id, int x) {
        return *map.SetCapitalInfoToMapData(MapNotices::Capital(id, x, 100), true, 1);
    }
    /// The list hears when the thing on the map hides and shows its label.
    void Open(TileInfo* tile) {
        const auto tapped = std::make_shared<TileTapInitData>();
        tapped->tappedTileInfo = tile;
        tapped->onUiShowCallback = Engine::Callback<void()>::Unowned([this] { calls.emplace_back("shown"); });
        tapped->onUiHideCallback = Engine::Callback<void()>::Unowned([this] { calls.emplace_back("hidden"); });
        world.windows.Show(UIName::EmptyTileTapUI, tapped);
    }

    TableManager::ContentTables tables;
    Utility::UI::WindowWorld world;
    MapInfo map{KingdomLength, 40};
    std::vector<std::string> calls;
    // Declared after world, because members are initialised in order and this one is opened from
    // world.
    PlainTileWindow& window = world.Open<PlainTileWindow>(UIName::EmptyTileTapUI);
};

TEST_F(TileWindowTest, FollowsOnlyTheTileThatItShows) {
    TileInfo &first = Port(1, 90), &second = Port(2, 110);
    Open(&first);
    // Opening told 90 and this repeat tells 90 again; after the close nothing is told, the second
    // port adds 110, and the first port's last notice is ignored.
    Port(1, 90);
    window.OnCloseClick();
    Port(1, 90);
    EXPECT_EQ(window.CurrentTileInfo(), nullptr);
    Open(&second);
    Port(1, 90);
    EXPECT_THAT(window.told, ElementsAre(90, 90, 110));
    EXPECT_THAT(calls, ElementsAre("shown", "hidden", "shown"));

    window.GetObject().DestroyNow();
    Port(2, 110);  // must not reach what is gone
}

TEST_F(TileWindowTest, ClosesAtOnceWithoutATile) {
    Open(nullptr);
    EXPECT_FALSE(window.IsVisible());
    world.windows.Show(UIName::EmptyTileTapUI);
    EXPECT_FALSE(window.IsVisible());
    EXPECT_THAT(window.told, IsEmpty());
}

TEST_F(TileWindowTest, BookmarksTheWholeThing) {
    // Opened and hidden beforehand, so that its being visible later shows that BookmarkTile raised
    // it.
    auto& editor = world.Open(UIName::BookmarkCreateUI);
    editor.Hide();
    Open(&Port(1, 90));
    window.BookmarkTile("Home");
    ASSERT_TRUE(editor.IsVisible());
    const auto& bookmark = Engine::TakeData<BookmarkCreateUiInitData>(editor.InitData());
    EXPECT_EQ(std::tuple(bookmark.x, bookmark.y, bookmark.size, bookmark.name), std::tuple(90, 100, 2, "Home"));
    EXPECT_FALSE(bookmark.slotId);

    editor.Hide();
    window.OnCloseClick();
    // A plain tile has size 1, where the port above had 2.
    Open(map.GetOrQuerryTileInfo(95, 100, true));
    window.BookmarkTile("Sea");
    EXPECT_EQ(Engine::TakeData<BookmarkCreateUiInitData>(editor.InitData()).size, 1);
    EXPECT_THAT(world.complaints, IsEmpty());
}

}  // namespace
