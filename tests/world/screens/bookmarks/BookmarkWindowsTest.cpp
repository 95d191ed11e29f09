/*
 * Drives the windows for creating, listing and editing bookmarks against the server, then jumps
 * from a bookmark to its place on the map. Most steps go through the buttons and toggles of the
 * windows, and the results are read from the rows, the counter and the player's own bookmarks. A
 * save that succeeds closes the window for creating; a refused one leaves it open. The last test
 * runs on the map screen and needs the map entered first.
 */
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "events/catalogue/WorldMapEvents.h"
#include "items/ItemWindowClient.h"
#include "protocol/messages/WorldMap.h"
#include "world/MapScreen.h"
#include "world/map/BookmarkCreateUiInitData.h"
#include "world/screens/bookmarks/BookmarkItem.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class BookmarkWindowsTest : public ItemWindowClient {
protected:
    // Each call gives a new object with the same place and size, so tests differ only in the name.
    // The slot is left unset, which makes a save add a bookmark instead of changing one.
    static std::shared_ptr<BookmarkCreateUiInitData> Place(const std::string& name) {
        const auto place = std::make_shared<BookmarkCreateUiInitData>();
        place->k = 1;
        place->x = 500;
        place->y = 600;
        place->size = 2;
        place->name = name;
        return place;
    }
    // Sets the category toggle before saving, and expects the window to close as the sign that the
    // server took the bookmark.
    void Add(const std::string& name, const char* toggle) {
        const Engine::SceneObject& window = Open(UIName::BookmarkCreateUI, Place(name));
        Find<Engine::Toggle>(window, toggle).SetOn(true);
        Tap(window, "save");
        EXPECT_FALSE(IsShown(UIName::BookmarkCreateUI));
    }
    static bool IsShown(UIName name) { return AllWindows().IsShow(name); }
    // Sorted by name, so the tests say which rows are shown but nothing about their order.
    static std::vector<std::string> Listed(const Engine::SceneObject& list) {
        std::vector<std::string> names;
        for (const auto* const row : list.GetAllInChildren<BookmarkItem>()) names.push_back(Text(*row, "nameText"));
        std::ranges::sort(names);
        return names;
    }
    // A function of this name hides the inherited ones, hence the using declaration that follows.
    static std::string Text(const Engine::Component& row, std::string_view name) {
        return ItemWindowClient::Text(row.GetObject(), name);
    }
    using ItemWindowClient::Text;
    void Choose(const Engine::SceneObject& list, const char* toggle) {
        Find<Engine::Toggle>(list, toggle).SetOn(true);
        Settle();
    }
};

TEST_F(BookmarkWindowsTest, TheListIsReadAnewEachTimeAndFollowsTheServer) {
    Add("Bay", "favoriteToggle");
    Add("Foe", "enemyToggle");
    const Engine::SceneObject& list = Open(UIName::BookmarkUI);
    EXPECT_THAT(Listed(list), ElementsAre("Bay", "Foe"));
    EXPECT_EQ(Text(list, "amountText"), "2/20");
    const auto& bay = *Get<PlayerSystem>().GetAllBookmark().front();
    EXPECT_EQ(std::tuple(int(bay.positionX), int(bay.positionY), int(bay.blocksize)), std::tuple(500, 600, 2));

    // The window object outlives its closing, so the same reference is read again after it is
    // reopened. What it shows then must include the bookmark added in between.
    AllWindows().DestroyUI(UIName::BookmarkUI);
    Add("Pal", "friendToggle");
    Open(UIName::BookmarkUI);
    EXPECT_THAT(Listed(list), ElementsAre("Bay", "Foe", "Pal"));

    Choose(list, "enemyToggle");
    EXPECT_THAT(Listed(list), ElementsAre("Foe"));
    // The filter leaves Foe as the only row, so this deletes Foe. Bay and Pal remain, which is why
    // the category is empty while the counter still says 2.
    Tap(list, "delete");
    EXPECT_THAT(Listed(list), IsEmpty());
    EXPECT_TRUE(Find<Engine::Transform>(list, "notContentHint").GetObject().IsActive());
    EXPECT_EQ(Text(list, "amountText"), "2/20") << "of all categories";
}

TEST_F(BookmarkWindowsTest, AnEditedBookmarkKeepsItsCategoryAndARefusalKeepsTheWindow) {
    Add("Foe", "enemyToggle");
    const Engine::SceneObject& list = Open(UIName::BookmarkUI);
    Tap(list, "edit");
    const Engine::SceneObject& editor = Await(UIName::BookmarkCreateUI);
    Find<Engine::InputField>(editor, "nameInputField").SetText("Old foe");

    // The refusal holds for one request: the first save fails and the list keeps the old name, and
    // the same tap repeated goes through.
    server.Spoil(Wire::MSG_CL2GS_UPDATE_BOOKMARK_REQUEST::Schema.messageId, Fault::Refuse);
    Tap(editor, "save");
    EXPECT_TRUE(IsShown(UIName::BookmarkCreateUI));
    EXPECT_THAT(Listed(list), ElementsAre("Foe"));

    Tap(editor, "save");
    EXPECT_FALSE(IsShown(UIName::BookmarkCreateUI));
    EXPECT_EQ(Get<PlayerSystem>().GetAllBookmark().front()->blocksize, 2);
    EXPECT_THAT(Listed(list), ElementsAre("Old foe"));
    // The row still appears under enemies although the editor was never told the category, so the
    // edit kept it.
    Choose(list, "enemyToggle");
    EXPECT_THAT(Listed(list), ElementsAre("Old foe"));

    // A name of blanks is not saved; the bookmark gets the name that was offered with the place,
    // here Bay.
    Find<Engine::InputField>(Open(UIName::BookmarkCreateUI, Place("Bay")), "nameInputField").SetText(" ");
    Tap(editor, "save");
    Choose(list, "allToggle");
    EXPECT_THAT(Listed(list), ElementsAre("Bay", "Old foe")) << "none is without a name";
}

TEST_F(BookmarkWindowsTest, AFullListTakesNoMoreButCanBeChanged) {
    // Fills the list through the player system without any window. Each round has to settle,
    // because the loop ends only when the answers have raised the count to the maximum.
    while (Get<PlayerSystem>().BookmarkCount() < Get<PlayerSystem>().BookmarkMax()) {
        const auto bookmark = std::make_shared<Wire::BookmarkPacket>();
        bookmark->title = "Bay";
        bookmark->type = int(BookmarkType::Favorite);
        Get<PlayerSystem>().RequestAddBookmark(bookmark);
        Settle();
    }
    Tap(Open(UIName::BookmarkCreateUI, Place("One more")), "save");
    EXPECT_TRUE(IsShown(UIName::BookmarkCreateUI));
    EXPECT_EQ(LastHint(), "You have no room for more bookmarks.");

    AllWindows().DestroyUI(UIName::BookmarkCreateUI);
    const auto first = Place("Cape");
    // The slot of an existing bookmark turns the save into a change, which needs no free room and
    // so succeeds with a full list.
    first->slotId = Get<PlayerSystem>().GetAllBookmark().front()->slotId;
    Tap(Open(UIName::BookmarkCreateUI, first), "save");
    EXPECT_EQ(Get<PlayerSystem>().GetAllBookmark().front()->title, "Cape");
}

}  // namespace
}  // namespace Standin

namespace {

using BookmarksOnMap = MapScreen;

// The alias gives the test a suite name of its own while it uses the MapScreen fixture as it is.
TEST_F(BookmarksOnMap, LeadThere) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    const auto bay = std::make_shared<Wire::BookmarkPacket>();
    bay->title = "Bay";
    // The player's own kingdom, so the jump stays on the map already entered.
    bay->kingdomId = Home().k;
    bay->positionX = 700;
    bay->positionY = 650;
    bay->blocksize = 3;
    Get<PlayerSystem>().RequestAddBookmark(bay);
    // The bookmark exists only once the server has answered, and the window opened below has to
    // find it.
    ASSERT_TRUE(PlayUntil([] { return Get<PlayerSystem>().BookmarkCount() == 1; }));
    std::vector<int> marked;
    // Listens before the button is tapped, since the mark is set during the jump and is not kept
    // anywhere to be read later.
    CommonUtility::EventSystem::EventSystem::Instance().RegisterListener<ShowOceanClickEffectEvent>(
        [&marked](const ShowOceanClickEffectEvent& mark) {
            marked = {mark.X, mark.Y, mark.Size};
        });
    Windows().Show(UIName::BookmarkUI);
    PlayFor(1);
    Tap("Go there", &Window(UIName::BookmarkUI));
    PlayFor(1);
    EXPECT_FALSE(IsShown(UIName::BookmarkUI));
    EXPECT_TRUE(LooksAt({700, 650}, 3));
    EXPECT_THAT(marked, testing::ElementsAre(700, 650, 3));
}

}  // namespace
