/*
 * Plays through the map's search window: choose a kind of target, read the results and go to one.
 * Going there puts the target beside the window, and closing the window then brings it to the
 * middle. A new level takes effect only with the search button. The last tests refuse, withhold or
 * overtake the server's answers to check that the window recovers and shows the results of the
 * current search.
 */
#include "world/screens/search/WorldMapSearchUI.h"

#include "engine/device/StoredSettings.h"
#include "engine/ui/Toggle.h"
#include "events/catalogue/WorldMapEvents.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/WorldMap.h"
#include "ui/loading/MaskHolders.h"
#include "world/MapScreen.h"
#include "world/map/MapNotices.h"
#include "world/screens/search/WorldMapSearchItem.h"

namespace {

using testing::Each;
using testing::HasSubstr;

class MapSearch : public MapScreen {
protected:
    static constexpr UIName Name = UIName::WorldMapSearchUI;

    /// The texts of the results in sight, from the top, each in one line.
    static std::vector<std::string> Results() {
        auto rows = Window(Name).GetAllInChildren<WorldMapSearchItem>();
        // Highest y first gives the order on the screen, on which the tests rely when they take
        // the first result as the nearest.
        std::ranges::sort(rows, std::greater(), [](const auto* row) { return row->GetTransform().Position().y; });
        std::vector<std::string> results;
        for (const auto* const row : rows) {
            std::string& line = results.emplace_back();
            for (const std::string& text : TextsOf(row->GetObject())) line += text + "|";
        }
        return results;
    }
    static void Choose(std::string_view toggle) { Named(Name, toggle).Get<Engine::Toggle>()->SetOn(true); }
};

TEST_F(MapSearch, TakesTheCameraToTheNearestBesideTheWindowAndThenToTheMiddle) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    Tap(UIName::MainUI, "Search");
    Tap("Bases");
    const auto found = Results();
    ASSERT_FALSE(found.empty());
    WorldMapPosition nearest;
    // A bar follows each text, so a base reads "Strategic base|(x,y)|", and both numbers have to
    // be found.
    ASSERT_EQ(std::sscanf(found[0].c_str(), "Strategic base|(%d,%d)", &nearest.x, &nearest.y), 2) << found[0];
    std::vector<WorldMapPosition> marks;
    CommonUtility::EventSystem::EventSystem::Instance().RegisterListener<ShowOceanClickEffectEvent>(
        [&marks](const ShowOceanClickEffectEvent& mark) { marks.emplace_back(Home().k, mark.X, mark.Y); });
    Tap("Go there");
    EXPECT_THAT(marks, testing::ElementsAre(WorldMapPosition(Home().k, nearest.x, nearest.y)));
    ASSERT_TRUE(PlayUntil([&] { return TileAt(nearest); })) << "the server's view has followed";
    const int size = TileAt(nearest)->AreaSize();
    // The window is still open, so the target belongs at (320, 360) beside it and not yet in the
    // middle.
    const Engine::Vector3 seen = Camera().mainCamera->WorldToScreenPoint(MiddleOf(nearest, size));
    EXPECT_NEAR(seen.x, 320, 1);
    EXPECT_NEAR(seen.y, 360, 1);
    PressBack();
    PlayFor(3);
    EXPECT_TRUE(LooksAt(nearest, size));
    EXPECT_THAT(world.complaints, testing::IsEmpty());

    Tap(UIName::MainUI, "Search");
    // The camera is moved while the window is open and no result is chosen. Closing must leave it
    // there and not go back to the base chosen before.
    Camera().MoveWorldPositionToCenter(Home(), 2);
    PressBack();
    PlayFor(3);
    EXPECT_TRUE(LooksAt(Home(), 2)) << "nothing was chosen this time";
}

TEST_F(MapSearch, GivesWayToWhatIsTappedBesideIt) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    Tap(UIName::MainUI, "Search");
    Tap("Aliens");
    Tap("Go there");
    PlayFor(1);
    // The point at which the search puts its target while the window is open, so the tap hits the
    // alien.
    TapScreen({320, 360});
    EXPECT_TRUE(IsShown(UIName::AliensProfileUI)) << ShownWindows();
    EXPECT_FALSE(IsShown(Name));
}

TEST_F(MapSearch, ANewLevelCountsOnceItIsConfirmedAndIsKept) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    Tap(UIName::MainUI, "Search");
    Tap("Aliens");
    EXPECT_THAT(Results(), Each(HasSubstr("Lv. 1|")));
    std::vector<int> distances;
    // Goes to the bar after the percent sign and reads the number behind it. Since atoi stops at
    // the first character that is no digit, a unit may follow.
    for (const std::string& alien : Results())
        distances.push_back(std::atoi(&alien[alien.find('|', alien.find('%')) + 1]));
    ASSERT_GT(distances.size(), 1u);
    EXPECT_LT(distances.front(), distances.back()) << "the nearest come first";
    Tap(Name, "plusButton");
    EXPECT_THAT(Results(), Each(HasSubstr("Lv. 1|")));
    // The main window has a Search button too, so the button is looked for in this window alone.
    Tap("Search", &Window(Name));
    EXPECT_THAT(Results(), testing::AllOf(testing::Not(testing::IsEmpty()), Each(HasSubstr("Lv. 2|"))));
    PressBack();
    Tap(UIName::MainUI, "Search");
    EXPECT_THAT(Results(), Each(HasSubstr("Lv. 2|")));
    EXPECT_THAT(TextsOf(Window(Name)), testing::Contains("Targets: Lv. 2"));
    EXPECT_TRUE(Named(Name, "alienToggle").Get<Engine::Toggle>()->IsOn());
}

TEST_F(MapSearch, ARefusedSearchCanBeRepeated) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    world.Service<Engine::StoredSettings>().Set(WorldMapSearchUI::LastWorldMapSearchKey, 5);
    Tap(UIName::MainUI, "Search");
    // The fault meets one request only, so the same search succeeds when it is repeated below.
    server.Spoil(Wire::MSG_CL2GS_AREA_SEARCH_REQUEST::Schema.messageId, Standin::Fault::Refuse);
    Tap("Aliens");
    EXPECT_TRUE(Named(Name, "noContentHint").IsActive());
    EXPECT_THAT(WhoHoldsTheMask(), testing::IsEmpty());
    Tap("Search", &Window(Name));
    EXPECT_FALSE(Results().empty());
}

TEST_F(MapSearch, AServerNeedNotRepeatTheLevel) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    world.Service<Engine::StoredSettings>().Set(WorldMapSearchUI::LastWorldMapSearchKey, 5);
    Tap(UIName::MainUI, "Search");
    server.Spoil(Wire::MSG_CL2GS_AREA_SEARCH_REQUEST::Schema.messageId, Standin::Fault::Silent);
    Choose("alienToggle");
    PlayFor(1);
    Wire::MSG_GS2CL_AREA_SEARCH_RESPONSE answer;
    answer.areaSearchType = EAreaSearchType::eALIEN;
    // The answer names no level, and its alien must be listed all the same.
    answer.level = 0;
    MapNotices::AddTo(answer.alienList, MapNotices::Alien(9001, Home().x + 9, Home().y));
    answer.nResult = EErrorCode::eEC_Success;
    OnServer().Notify(answer);
    PlayFor(1);
    EXPECT_EQ(Results().size(), 1);
}

TEST_F(MapSearch, AnAnswerToAnEarlierSearchComesTooLate) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    world.Service<Engine::StoredSettings>().Set(WorldMapSearchUI::LastWorldMapSearchKey, 5);
    Tap(UIName::MainUI, "Search");
    auto& window = *Window(Name).Get<WorldMapSearchUI>();
    Choose("alienToggle");  // of level 5, for which the server is asked
    // Four clicks lead from 5 down to 1. No time is played before the refresh, so the search for
    // level 5 can still be open when the one for level 1 goes out, and only the latter may fill
    // the list.
    for (int level = 5; level > 1; --level) window.OnMinusClick();
    window.OnRefreshClick();
    PlayFor(1);
    EXPECT_THAT(Results(), testing::AllOf(testing::Not(testing::IsEmpty()), Each(HasSubstr("Lv. 1|"))));
}

}  // namespace
