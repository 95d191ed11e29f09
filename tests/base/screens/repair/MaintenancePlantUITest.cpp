/*
 * Drives the repair screen against the test's server and checks both sides: what the player has
 * chosen on the screen, and which ships and stocks the server holds afterwards. Most tests start
 * with OpenWithWrecks, which damages ships, fills the stocks and notes the plant's capacity, so it
 * has to run before that number is used. Ships are then chosen by buttons, sliders or keypad and
 * repaired or scrapped. Several tests change the fleet or the stock in the middle of this, as the
 * screen has to keep up with news from the server.
 */
#include "base/screens/repair/MaintenancePlantUI.h"

#include "base/screens/buildings/ScreenClient.h"
#include "base/screens/repair/MaintenanceList.h"
#include "base/screens/repair/MaintenanceListItem.h"
#include "defences/screens/shelter/ShelterSorter.h"
#include "engine/input/Hand.h"
#include "engine/ui/Image.h"
#include "engine/ui/Readiness.h"
#include "engine/ui/Slider.h"
#include "protocol/messages/Battles.h"
#include "ships/screens/shipyard/DestroyDamagedShipPanel.h"
#include "tables/ships/ShipSettings.h"
#include "tools/standin/rules/ships/Ships.h"
#include "ui/images/ImageLoader.h"
#include "ui/input/UIKeyboard.h"
#include "world/screens/fleets/FleetShipIcon.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {

// The last digits of an id are its level and the hundreds its type. The direction turns the
// levels, 5, 4, 1 or 1, 4, 5, but within a level the types keep the order 4, 2, 1, 3, 5 both ways.
TEST(ShelterSorterTest, TheOrderTurnsLevelsButNotTypes) {
    std::vector ids{304, 105, 501, 205, 404, 305, 405, 101};
    ShelterSorter::Sort(1, ids);
    EXPECT_THAT(ids, ElementsAre(405, 205, 105, 305, 404, 304, 101, 501));
    ShelterSorter::Sort(-1, ids);
    EXPECT_THAT(ids, ElementsAre(101, 501, 404, 304, 405, 205, 105, 305));
}

class MaintenancePlantUITest : public ScreenClient {
protected:
    // Two levels of one type: the veterans are level 3 and the recruits level 1, so the veterans
    // stand in row 0 and are chosen first.
    static constexpr int PlantSpace = 28, Veteran = 203, Recruit = 201;

    /// With 6 veterans, and more recruits than the plant holds.
    void OpenWithWrecks() {
        SetLevel(PlantSpace, 1);
        capacity = Get<PlayerSystem>().ShipFixCountMax().Value();
        // With 6 places or fewer the veterans alone would fill the plant, and the expected
        // capacity - 6 recruits would make no sense.
        ASSERT_GT(capacity, 6);
        Standin::MoveShips(OnServer(), {{Recruit, capacity + 50}, {Veteran, 6}}, EArmyState::eDead,
                           EArmyState::eDamaged);
        SetStock({{Food, 900000}, {Metal, 900000}, {Oil, 900000}, {Uranium, 900000}});
        Open();
    }
    void Open() {
        Windows().Show(UIName::MaintenancePlantUI);
        Await(UIName::MaintenancePlantUI);
    }
    static Engine::SceneObject& Screen() { return Window(UIName::MaintenancePlantUI); }
    static Engine::SceneObject& Row(std::size_t index) { return *RowsOf<MaintenanceListItem>(Screen()).at(index); }
    // The pairs come in the order of the ids, so Recruit (201) stands before Veteran (203)
    // whatever the order of the rows.
    static RepairPlan::Selection Chosen() {
        RepairPlan::Selection chosen;
        Screen().GetInChildren<MaintenanceList>()->GetSelectedShipAmount(chosen);
        return chosen;
    }
    Standin::Ships OnServerIn(EArmyState state) { return Standin::ShipsIn(OnServer(), state); }
    // Goes to the keypad directly, so a button that opens it must have been pressed before.
    void Type(const std::string& digits) {
        UIKeyboard& keypad = *Screen().GetInChildren<UIKeyboard>();
        keypad.OnInputNumber(digits);
        keypad.OnConfirm();
    }

    int capacity = 0;
};

TEST_F(MaintenancePlantUITest, RepairsTheHighestLevelsFirstAndFollowsTheJob) {
    OpenWithWrecks();
    EXPECT_FALSE(IsUsable(Screen(), "fixBtn"));
    Press(Screen(), "allSelectBtn");
    EXPECT_THAT(Chosen(), ElementsAre(Pair(Recruit, capacity - 6), Pair(Veteran, 6)));
    // Worked out from the choice while it is still on the screen, to be compared with what the
    // server charges. In its needs, index 1 is metal and 2 is oil.
    const RepairPlan::RequirementData cost = RepairPlan::RequirementOf(Chosen());

    Press(Screen(), "fixBtn");
    EXPECT_THAT(OnServerIn(EArmyState::eReparing), ElementsAre(Pair(Recruit, capacity - 6), Pair(Veteran, 6)));
    EXPECT_EQ(Standin::StockOf(OnServer(), Oil), 900000 - cost.needs[2]);
    EXPECT_EQ(Standin::FindJob(OnServer(), EScheduleType::eFix_Ship)->duration, cost.needSec);
    EXPECT_TRUE(IsSeen(Screen(), "progressUiRoot"));
    EXPECT_FALSE(IsSeen(Screen(), "fixUiRoot") || IsUsable(Screen(), "allSelectBtn") || IsUsable(Row(0), "minusBtn"));

    WaitOut(*Get<ScheduleSystem>().TryGetScheduleByType(EScheduleType::eFix_Ship));
    EXPECT_TRUE(IsUsable(Row(0), "minusBtn"));
    // Of capacity + 50 recruits, capacity - 6 were repaired, which leaves 56. No veteran is left,
    // so theirs is the only row.
    EXPECT_THAT(TextsOf(RowsOf<MaintenanceListItem>(Screen()), "maxCountText"), ElementsAre("/ 56"));
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(MaintenancePlantUITest, ALatePictureDoesNotLandOnOtherShips) {
    constexpr int Carrier = 304;
    const auto pictureOf = [](int id) {
        return ImageLoader::HadSprite(TableManager::ShipSettings::Get(id)->IconPath());
    };
    OpenWithWrecks();
    // The race needs one picture that is loaded and one that is not: the veteran's can be shown at
    // once, the carrier's arrives later.
    ASSERT_TRUE(world.PumpUntil([&] { return pictureOf(Veteran) != nullptr; }));
    ASSERT_FALSE(pictureOf(Carrier));
    FleetShipIcon& icon = *Row(0).GetInChildren<FleetShipIcon>();
    // The icon changes its ship while the carrier's picture is still on its way. When that
    // arrives, it must not replace the veteran's.
    for (const int shipId : {Carrier, Veteran}) icon.Init(shipId, 1, 1, FleetShipIcon::Type::Normal);
    ASSERT_TRUE(world.PumpUntil([&] { return pictureOf(Carrier) != nullptr; }));
    EXPECT_TRUE(std::ranges::any_of(Row(0).GetAllInChildren<Engine::Image>(), [&](const auto* image) {
        return image->IsEnabled() && image->GetSprite() == pictureOf(Veteran);
    }));
}

TEST_F(MaintenancePlantUITest, QuickSelectTakesWhatThePlayerCanPay) {
    OpenWithWrecks();
    const std::int64_t forThree = RepairPlan::RequirementOf({{Veteran, 3}}).needs[1];
    const std::int64_t forOne = RepairPlan::RequirementOf({{Recruit, 1}}).needs[1];
    // Enough metal for 3 veterans and 1 recruit, with 1 to spare. A fourth veteran is too dear, so
    // the choice goes on with the cheaper recruits instead of stopping.
    SetStock({{Metal, forThree + forOne + 1}});
    Press(Screen(), "quickSelectBtn");
    EXPECT_THAT(Chosen(), ElementsAre(Pair(Recruit, 1), Pair(Veteran, 3)));
    EXPECT_FALSE(IsUsable(Screen(), "metalButton"));

    const auto& readiness = Find<Engine::Readiness>(Screen(), "fixBtn");
    EXPECT_TRUE(readiness.IsReady());
    // A fourth veteran exceeds the metal. The repair button then looks unready but still takes a
    // press, which brings a hint and sends nothing.
    Press(Row(0), "increaseBtn");
    EXPECT_FALSE(readiness.IsReady());
    EXPECT_TRUE(IsUsable(Screen(), "metalButton"));
    Press(Screen(), "fixBtn");
    EXPECT_EQ(LastHint(), "You do not have enough resources.");
    EXPECT_THAT(OnServerIn(EArmyState::eReparing), IsEmpty());

    SetStock({{Gold, 900}});
    const int price = std::stoi(TextOf(Screen(), "fixGoldText"));
    Press(Screen(), "fixRightNowBtn");
    Agree();
    // The 4 chosen veterans are repaired at once for gold, so 6 - 4 = 2 stay damaged.
    EXPECT_EQ(OnServerIn(EArmyState::eDamaged).at(Veteran), 2);
    EXPECT_EQ(Standin::StockOf(OnServer(), Gold), 900 - price);
}

TEST_F(MaintenancePlantUITest, APriceThatRisesUnderTheQuestionIsAskedAnew) {
    OpenWithWrecks();
    SetStock({{Gold, 5000}});
    Press(Row(0), "increaseBtn");
    Press(Screen(), "fixRightNowBtn");
    // The question is already open with the old price when the missing metal and oil make the
    // repair dearer. The first consent must therefore cost nothing and lead to a second question;
    // only the second pays, at the price read below.
    SetStock({{Metal, 0}, {Oil, 0}});  // spent on another device
    const int price = std::stoi(TextOf(Screen(), "fixGoldText"));
    Agree();
    EXPECT_EQ(Standin::StockOf(OnServer(), Gold), 5000);
    Agree();
    EXPECT_EQ(Standin::StockOf(OnServer(), Gold), 5000 - price);
    EXPECT_EQ(OnServerIn(EArmyState::eDamaged).at(Veteran), 5);
}

TEST_F(MaintenancePlantUITest, ANumberCountsThoughAFleetComesHomeWhileItIsTyped) {
    constexpr int Carrier = 304;
    OpenWithWrecks();
    Press(Row(0), "inputBtn");
    // Level 4 carriers sort above the veterans, so row 0 changes its ship while the keypad is
    // open. The number belongs to the ship it was typed for, not to the row.
    Standin::MoveShips(OnServer(), {{Carrier, 3}}, EArmyState::eDead, EArmyState::eDamaged);
    PlayFor(0.3);
    Type("4");
    EXPECT_THAT(Chosen(), ElementsAre(Pair(Veteran, 4)));
    EXPECT_EQ(TextOf(Screen(), "totalFixShipAmountText"), "4");
    EXPECT_TRUE(IsUsable(Screen(), "fixBtn"));
}

TEST_F(MaintenancePlantUITest, CostsOfHugeFleetsDoNotWrap) {
    // The count itself fits into 32 bits, but its products do not. The time must be exactly
    // proportional; the metal need only exceed 99.5 % of the proportional amount.
    const auto one = RepairPlan::RequirementOf({{405, 1}}), many = RepairPlan::RequirementOf({{405, 2000000000}});
    EXPECT_EQ(many.needSecOriginal, one.needSecOriginal * 2000000000);
    EXPECT_GT(many.needs[1], one.needs[1] * 1990000000);
}

TEST_F(MaintenancePlantUITest, SlidersShareTheCapacityButTheKeypadPassesIt) {
    OpenWithWrecks();
    // The first slider takes all 6 veterans, so the second, though pushed to its end, stops at the
    // capacity - 6 places left. The plus button adds nothing after that.
    Find<Engine::Slider>(Row(0), "ShipSlider").SetNormalizedValue(1);
    Find<Engine::Slider>(Row(1), "ShipSlider").SetNormalizedValue(1);
    Press(Row(1), "increaseBtn");
    EXPECT_THAT(Chosen(), ElementsAre(Pair(Recruit, capacity - 6), Pair(Veteran, 6)));

    Press(Row(1), "inputBtn");
    // More than 64 bits can hold. It is cut to the number of damaged recruits, not to the free
    // places, so the choice ends 56 above the capacity.
    Type("99999999999999999999999");
    EXPECT_THAT(Chosen(), ElementsAre(Pair(Recruit, capacity + 50), Pair(Veteran, 6)));
    EXPECT_EQ(TextOf(Row(1), "NumberText"), std::to_string(capacity + 50));
}

TEST_F(MaintenancePlantUITest, ComesBackWithItsChoiceLessWhatIsGone) {
    OpenWithWrecks();
    Press(Screen(), "allSelectBtn");
    Windows().Show(UIName::BaseInformationUI);
    Await(UIName::BaseInformationUI);
    ASSERT_FALSE(Windows().IsShow(UIName::MaintenancePlantUI));
    // Happens while the screen is covered by another window. All veterans and all but 2 recruits
    // go, so the choice has to shrink to those 2 when the screen returns.
    Standin::MoveShips(OnServer(), {{Veteran, 6}, {Recruit, capacity + 48}}, EArmyState::eDamaged, EArmyState::eDead);
    PlayFor(0.3);
    Windows().DestroyUI(UIName::BaseInformationUI);
    Await(UIName::MaintenancePlantUI);
    EXPECT_THAT(Chosen(), ElementsAre(Pair(Recruit, 2)));
    EXPECT_EQ(TextOf(Screen(), "totalFixShipAmountText"), "2");

    // Leaving by Back forgets the choice, unlike being covered by another window.
    Screen().Get<MaintenancePlantUI>()->OnBackClick();
    Open();
    EXPECT_THAT(Chosen(), IsEmpty());
}

TEST_F(MaintenancePlantUITest, AListThatWaitsForTheMouseCanStillBeScrolled) {
    SetLevel(PlantSpace, 1);
    const Standin::Ships wrecks{{101, 1}, {105, 1}, {201, 1}, {203, 1}, {205, 1},
                                {304, 1}, {305, 1}, {404, 1}, {405, 1}, {501, 1}};
    Standin::MoveShips(OnServer(), wrecks, EArmyState::eDead, EArmyState::eDamaged);
    Open();
    Engine::Hand mouse;
    // The button stays pressed: while it is held, the list keeps its old rows although their ships
    // are gone.
    mouse.Press(Engine::MiddleOf(Find<Engine::Button>(Row(1), "removeBtn").GetObject()));
    world.Step();
    Standin::MoveShips(OnServer(), wrecks, EArmyState::eDamaged, EArmyState::eDead);
    PlayFor(0.3);
    EXPECT_FALSE(RowsOf<MaintenanceListItem>(Screen()).empty());
    // Scrolling now moves rows whose ships no longer exist, and must not cause complaints. The
    // list catches up once the mouse is lifted.
    mouse.input.TurnWheel({0, -3});
    PlayFor(0.3);
    EXPECT_THAT(world.complaints, IsEmpty());
    mouse.Lift({});
    PlayFor(0.3);
    EXPECT_THAT(RowsOf<MaintenanceListItem>(Screen()), IsEmpty());
}

TEST_F(MaintenancePlantUITest, ScrapsTheChosenShipsOnceThePlayerAgrees) {
    OpenWithWrecks();
    EXPECT_FALSE(IsUsable(Screen(), "scrapBtn"));
    Press(Row(0), "increaseBtn");
    Press(Screen(), "scrapBtn");
    PlayFor(0.6);
    // A refusal leaves the ships alone. The choice survives it, as the next press scraps the same
    // single veteran.
    Press(Window(UIName::MessageBox), "_negativeButtonGo");
    EXPECT_EQ(OnServerIn(EArmyState::eDamaged).at(Veteran), 6);
    Press(Screen(), "scrapBtn");
    Agree();
    EXPECT_EQ(OnServerIn(EArmyState::eDamaged).at(Veteran), 5);
    EXPECT_EQ(OnServerIn(EArmyState::eDamaged).at(Recruit), capacity + 50);
    // The scrapped ship was the whole choice, so the button has nothing left to act on.
    EXPECT_FALSE(IsUsable(Screen(), "scrapBtn"));
}

TEST_F(MaintenancePlantUITest, ScrapsTheNumberThatThePanelShows) {
    OpenWithWrecks();
    Press(Row(0), "removeBtn");
    auto& panel = *Screen().GetInChildren<DestroyDamagedShipPanel>();
    // Takes the number down to 0, and confirming 0 scraps nothing.
    panel.OnMinusClick();
    panel.OnConfirmClick();
    PlayFor(0.3);
    EXPECT_EQ(OnServerIn(EArmyState::eDamaged).at(Veteran), 6);

    Press(Row(0), "removeBtn");
    panel.OnInputAmountClick();
    // The typed 3 and one plus make 4, so 6 - 4 = 2 veterans remain, on the server and in the row.
    Type("3");
    panel.OnPlusClick();
    panel.OnConfirmClick();
    PlayFor(0.3);
    EXPECT_EQ(OnServerIn(EArmyState::eDamaged).at(Veteran), 2);
    EXPECT_EQ(TextOf(Row(0), "maxCountText"), "/ 2");
}

}  // namespace
