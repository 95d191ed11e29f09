/*
 * Tests how captains are chosen for the fleet of a stage, from the window to the stored text and
 * on to the view that reads it back. A choice lives in the window until it is confirmed; only then
 * is it stored and handed to onCompleted, which the fixture keeps in `confirmed`. The aerial view
 * later reads the same stored text and has to drop what does not fit the player. The last test
 * stands apart and shares out a fleet's size among its rows.
 */
#include "battle/screens/setup/AerialViewController.h"
#include "battle/screens/setup/StageFleetSave.h"
#include "battle/screens/setup/StageFleetUI.h"
#include "battle/screens/setup/StageShipView.h"
#include "engine/device/StoredSettings.h"
#include "events/catalogue/StageEvents.h"
#include "items/ItemWindowClient.h"
#include "ui/TestWidget.h"
#include "world/fleets/Fleet.h"
#include "world/screens/fleets/CaptainCrew.h"

namespace Standin {
namespace {

using testing::ElementsAre;

struct StageFleet : ItemWindowClient {
    void SetUp() override {
        // The levels go to the captains with ids 1 to 6. By level, then by higher id, the order is
        // 2, 4, 3, 1, 5, and captain 6 finds no place among the five.
        HireCrew(OnServer(), {4, 9, 4, 6, 2, 1});
        ItemWindowClient::SetUp();
    }
    // The window works on a copy of the save. `confirmed` stays null until the choice is
    // completed, which is how the tests see that nothing was handed over.
    StageFleetUI& OpenFleet(const StageFleetSave& save = {}) {
        const auto data = std::make_shared<StageFleetUIData>();
        data->stageId = 1;
        data->save = std::make_shared<StageFleetSave>(save);
        data->onCompleted = {&AllWindows(), [this](const auto& choice) { confirmed = choice; }};
        return *Open(UIName::StageFleetUI, data).Get<StageFleetUI>();
    }
    static Engine::StoredSettings& Stored() { return Engine::Service<Engine::StoredSettings>(); }

    std::shared_ptr<StageFleetSave> confirmed;
};

TEST_F(StageFleet, TheStrongestAreChosenAtOnceAndKeptWhenConfirmed) {
    // The largest 64-bit number: read or written as a double it would end in 616 instead of 615,
    // so the id must stay a whole number in the text.
    StageFleetUI& window = OpenFleet({.playerId = 18446744073709551615u, .captains = {}});
    const auto label = [&] { return Find<LanguageSwitcher>(window, "_autoCaptainText").Text(); };
    EXPECT_EQ(label(), "Choose the best");
    // One button does both: with nobody chosen it picks the best, otherwise it removes all. The
    // third press therefore chooses again.
    window.AutoSelectCaptain();
    EXPECT_EQ(label(), "Remove all");
    window.AutoSelectCaptain();
    EXPECT_EQ(label(), "Choose the best");
    window.AutoSelectCaptain();
    window.OnConfirmFleet();
    // By their levels 9, 6, 4, 4 and 2; the higher id goes before.
    EXPECT_EQ(Stored().Text("StageFleetSave"), R"({"playerId":18446744073709551615,"captains":[2,4,3,1,5]})");
    ASSERT_TRUE(confirmed);
    EXPECT_THAT(confirmed->captains, ElementsAre(2, 4, 3, 1, 5));
}

TEST_F(StageFleet, WhoHasNoCaptainIsTold) {
    Command("pm delcaptain 0");
    // The client learns of the empty crew by connecting anew.
    Reconnect();
    OpenFleet().AutoSelectCaptain();
    EXPECT_EQ(LastHint(), "No captain is free.");
}

TEST_F(StageFleet, AllCaptainsStayInPortOnlyIfThePlayerMeansIt) {
    // The other four places are filled with 0, which stands for nobody. As one captain is chosen,
    // the button removes him.
    StageFleetUI& window = OpenFleet({.captains = {1}});
    window.AutoSelectCaptain();  // he takes it for another button
    window.OnConfirmFleet();
    // An empty choice is asked about first. A refusal keeps the window open, so the player can
    // still mend it or confirm once more.
    Decline();
    EXPECT_FALSE(confirmed);
    EXPECT_TRUE(AllWindows().IsShow(UIName::StageFleetUI));
    window.OnConfirmFleet();
    Agree();
    ASSERT_TRUE(confirmed);
    EXPECT_THAT(confirmed->captains, ElementsAre(0, 0, 0, 0, 0));
}

TEST_F(StageFleet, ADroppedChoiceLeavesNoTrace) {
    const StageFleetSave before{.playerId = 7, .captains = {1}};
    StageFleetUI& window = OpenFleet(before);
    window.AutoSelectCaptain();
    // Leaving by this way neither calls onCompleted nor writes the setting.
    window.Return();
    EXPECT_FALSE(confirmed);
    EXPECT_FALSE(Stored().Has("StageFleetSave"));
}

TEST_F(StageFleet, TheAerialViewTakesOnlyThePlayersOwnChoice) {
    auto& view = *Make(R"(Box +AerialViewController
    Row _shipController
      Row
        Box _itemGo +BattleShipView)")
                      .GetInChildren<AerialViewController>();
    std::shared_ptr<StageFleetSave> shown;
    CommonUtility::EventSystem::EventSystem::Instance().RegisterListener<OnStageFleetChanged>(
        [&](OnStageFleetChanged& event) { shown = event.fleetSave; });
    const std::string me = std::to_string(Get<PlayerSystem>().PlayerId().Value());
    struct Case {
        std::string name, stored;
        std::array<int, 5> captains;
    };
    // The crew has ids 1 to 6, so 99 is turned into 0 while the others keep their places. A save
    // of another player or one that can't be read gives five empty places.
    for (const Case& c : {Case{"own", R"({"playerId":)" + me + R"(,"captains":[3,0,99,2,0]})", {3, 0, 0, 2, 0}},
                          Case{"of another player", R"({"playerId":1,"captains":[3,0,0,2,0]})", {}},
                          Case{"unreadable", R"({"playerId":)" + me + R"(,"captains":"all"})", {}},
                          Case{"cut off", R"({"playerId":)" + me, {}}, Case{"none", "", {}}}) {
        Stored().Set("StageFleetSave", c.stored);
        view.Initialize(1);
        Settle();
        ASSERT_TRUE(shown) << c.name;
        EXPECT_EQ(shown->captains, c.captains) << c.name;
        // Even when the save is dropped, the empty one carries the id of the present player.
        EXPECT_EQ(std::to_string(shown->playerId), me) << c.name;
    }
}

TEST_F(StageFleet, TheFleetIsTheBestOfEachType) {
    EXPECT_EQ(AerialViewController::GetShipId(EShipType::EDestroyer), 201);
}

TEST_F(StageFleet, TheRowsOfAFleetShareItsSize) {
    auto& group = MakeWidget<RationGroup>();
    group.SetMaxValue(10);
    const auto row = [&](int shipId, int count) -> StageShipView& {
        auto& made = MakeWidget<StageShipView>();
        // The group is set before Init, so that both rows draw on the same ten.
        Engine::SetField(made, "_rationGroup", Engine::Refer(group));
        made.Init(std::make_shared<FleetShip>(FleetShip{shipId, count}));
        return made;
    };
    StageShipView &carriers = row(301, 4), &battleships = row(401, 3);
    // With 4 and 3 of 10 taken, only 3 are free, so of the 9 asked for just 3 are added and the
    // carriers stop at 7.
    carriers.Add(9);
    EXPECT_EQ(std::pair(carriers.Amount(), battleships.Amount()), std::pair(7, 3));
    // Made second and with the higher ship id, the battleships still come first.
    EXPECT_EQ(group.Items().front(), &battleships);
    // The carriers fall to 0. The 3 battleships remain, which leaves 10 - 3 = 7.
    carriers.Add(-7);
    EXPECT_EQ(group.RemainValue(), 7);
}

}  // namespace
}  // namespace Standin
