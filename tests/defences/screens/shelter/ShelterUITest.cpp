/*
 * Checks the window in which ships are hidden in the shelter: what it picks by itself, how buttons
 * and keypad change the rows, and what is sent to the server and called back. Because the ships
 * exceed the room, the rows compete for it, and expected numbers are written relative to capacity.
 * The helpers look the window up anew at each call, since it closes and opens again within a test.
 */
#include "defences/screens/shelter/ShelterUI.h"

#include "defences/screens/shelter/ShelterListContentFiller.h"
#include "defences/screens/shelter/ShelterListItem.h"
#include "items/ItemWindowClient.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/HomeBase.h"
#include "ships/ShipSystem.h"
#include "tools/standin/rules/ships/Ships.h"
#include "ui/input/UIKeyboard.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

/// His shelter holds 20 ships fewer than he has.
class ShelterUITest : public ItemWindowClient {
protected:
    static constexpr int Battleship = 402, Destroyer = 202, Recruit = 201;

    void SetUp() override {
        ItemWindowClient::SetUp();
        Command("pm setcitybuildinglevel 27 1");
        capacity = Get<PlayerSystem>().MaxHidArmySizeAdd().Value();
        // Keeps amounts such as capacity - 80 above zero.
        ASSERT_GE(capacity, 100);
        // Idle ships are cleared away first, so that just those of the next call remain: (capacity
        // - 60) + 50 + 30 = capacity + 20.
        MoveShips(OnServer(), ShipsIn(OnServer(), EArmyState::eIdle), EArmyState::eIdle, EArmyState::eDead);
        MoveShips(OnServer(), {{Recruit, capacity - 60}, {Destroyer, 50}, {Battleship, 30}}, EArmyState::eDead,
                  EArmyState::eIdle);
        Settle();
        Open(UIName::ShelterUI);
    }
    static Engine::SceneObject& Screen() { return AllWindows().GetUI(UIName::ShelterUI)->GetObject(); }
    static const std::map<int, int>& Chosen() {
        return Screen().GetInChildren<ShelterListContentFiller>()->GetSelectedShipAmount();
    }
    /// From the top.
    static Engine::SceneObject& RowAt(std::size_t index) {
        auto rows = Screen().GetAllInChildren<ShelterListItem>();
        // Sorted by height on the screen, since the children need not be in the order shown; the
        // minus puts the highest first.
        std::ranges::sort(rows, {}, [](const auto* row) { return -row->GetTransform().Position().y; });
        return rows.at(index)->GetObject();
    }
    void Type(Engine::SceneObject& row, const std::string& digits) {
        row.Get<ShelterListItem>()->OnClickInputField();
        UIKeyboard& keypad = *Screen().GetInChildren<UIKeyboard>();
        keypad.OnInputNumber(digits);
        keypad.OnConfirm();
    }
    Ships Hidden() { return ShipsIn(OnServer(), EArmyState::eHide); }

    int capacity = 0;
};

TEST_F(ShelterUITest, HidesAsManyAsItHoldsAndCallsThemBack) {
    // Battleships and destroyers are taken in full and the recruits bear the shortage: capacity -
    // 80 + 50 + 30 = capacity. The map is sorted by ship id, hence the order of the pairs.
    const auto most = ElementsAre(Pair(Recruit, capacity - 80), Pair(Destroyer, 50), Pair(Battleship, 30));
    EXPECT_THAT(Chosen(), most);
    EXPECT_EQ(Text(Screen(), "QuickText"), "Clear");
    Tap(Screen(), "QuickButton");
    EXPECT_THAT(Chosen(), IsEmpty());
    EXPECT_FALSE(Find<Engine::Button>(Screen(), "ConfirmButton").IsInteractable());
    Tap(Screen(), "QuickButton");

    Tap(Screen(), "ConfirmButton");
    EXPECT_THAT(Hidden(), most);
    EXPECT_FALSE(AllWindows().IsShow(UIName::ShelterUI));
    EXPECT_EQ(Get<ScheduleSystem>().TryGetScheduleByType(EScheduleType::eHide_Army)->Duration, 8 * 3600);

    Open(UIName::ShelterUI);
    EXPECT_FALSE(Find<Engine::Transform>(Screen(), "MainUILayout").GetObject().IsActive());
    EXPECT_EQ(Text(RowAt(0), "maxCountText"), "/ 30");
    Tap(Screen(), "CancelButton");
    EXPECT_THAT(Hidden(), IsEmpty());
    EXPECT_FALSE(AllWindows().IsShow(UIName::ShelterUI));
}

TEST_F(ShelterUITest, RowsShareTheRoomAndTheOrderTurnsLevelsAlone) {
    // The maximum counts tell the rows apart: 30 are the battleships and 50 the destroyers.
    const auto names = [] { return Text(RowAt(0), "maxCountText") + Text(RowAt(1), "maxCountText"); };
    EXPECT_EQ(names(), "/ 30/ 50");
    Tap(Screen(), "SortButton");
    // The recruits now come first, but battleships stay ahead of destroyers; a full reversal would
    // have put the destroyers in this row.
    EXPECT_EQ(Text(RowAt(1), "maxCountText"), "/ 30");

    Tap(RowAt(1), "increaseBtn");
    EXPECT_EQ(Chosen().at(Battleship), 30);
    Tap(RowAt(1), "minusBtn");
    Tap(RowAt(0), "increaseBtn");
    EXPECT_THAT(Chosen(), ElementsAre(Pair(Recruit, capacity - 79), Pair(Destroyer, 50), Pair(Battleship, 29)));
    // A typed 0 leaves the row's amount as it was.
    Type(RowAt(1), "0");
    EXPECT_EQ(Chosen().at(Battleship), 29);
    Type(RowAt(1), "10");
    // The number is beyond the range of int and is cut to the room left: capacity - 50 - 10 =
    // capacity - 60, which is also how many recruits there are.
    Type(RowAt(0), "999999999999");
    EXPECT_EQ(Chosen().at(Recruit), capacity - 60);
}

TEST_F(ShelterUITest, ShipsThatArriveWhileThePlayerTypesChangeNothing) {
    RowAt(0).Get<ShelterListItem>()->OnClickInputField();
    UIKeyboard& keypad = *Screen().GetInChildren<UIKeyboard>();
    keypad.OnInputNumber("7");
    MoveShips(OnServer(), {{Recruit, 1}}, EArmyState::eDead, EArmyState::eIdle);
    Settle();
    // Confirms on the keypad that was opened before the ship came, so the row and the typed 7 must
    // have outlived the refresh.
    keypad.OnConfirm();
    EXPECT_EQ(Chosen().at(Battleship), 7);
}

TEST_F(ShelterUITest, ALateAnswerClosesNoOtherWindow) {
    Tap(Screen(), "ConfirmButton");
    Open(UIName::FactoryUI);
    Get<ShipSystem>().RequestCancelHideShip();
    Settle();
    EXPECT_THAT(Hidden(), IsEmpty());
    EXPECT_TRUE(AllWindows().IsShow(UIName::FactoryUI));
}

TEST_F(ShelterUITest, ShipsThatHaveLeftAreNotSent) {
    MoveShips(OnServer(), {{Battleship, 30}, {Destroyer, 8}}, EArmyState::eIdle, EArmyState::eDead);
    Settle();
    // The 38 places set free are not filled with other ships: 50 - 8 = 42 destroyers stay, and the
    // battleships vanish from the map.
    EXPECT_THAT(Chosen(), ElementsAre(Pair(Recruit, capacity - 80), Pair(Destroyer, 42)));
    Tap(Screen(), "ConfirmButton");
    EXPECT_EQ(CountOf(Hidden()), capacity - 38);
}

}  // namespace
}  // namespace Standin
