/*
 * Checks how the ship editor shares out a known stock, 300 destroyers and 30 submarines, among the
 * five slots of a fleet. A test passes a fleet and a limit to the editor, works its rows, amounts
 * and keypad, and reads the counts from the fleet itself and the free ships from the texts on
 * offer. What is in a slot is no longer free, so the two readings have to agree.
 */
#include "world/screens/fleets/FleetEditShipUI.h"

#include "items/ItemWindowClient.h"
#include "tools/standin/rules/ships/Ships.h"
#include "ui/dialogs/SortFilterUI.h"
#include "ui/input/UIKeyboard.h"
#include "world/fleets/FleetSystem.h"
#include "world/screens/fleets/FleetShipIcon.h"
#include "world/screens/fleets/FleetShipIconAmount.h"

namespace Standin {
namespace {

using testing::ElementsAre;

class FleetEditShipUITest : public ItemWindowClient {
protected:
    static constexpr int Submarine = 101, Destroyer = 201, Carrier = 301;

    void SetUp() override {
        // Whatever ships the player starts with are put out of the way first, so that the numbers
        // in the tests depend on the next line alone.
        for (const auto& [shipId, count] : ShipsIn(OnServer(), EArmyState::eIdle))
            MoveShips(OnServer(), {{shipId, count}}, EArmyState::eIdle, EArmyState::eDead);
        MoveShips(OnServer(), {{Submarine, 30}, {Destroyer, 300}}, EArmyState::eDead, EArmyState::eIdle);
        ItemWindowClient::SetUp();
        auto& screen = Make("Box\n    ShipEditor keypad=@keypad\n    Keypad keypad");
        page = screen.GetInChildren<FleetEditShipUI>(Engine::Inactive::Include);
        keypad = screen.GetInChildren<UIKeyboard>(Engine::Inactive::Include);
    }
    void Edit(std::initializer_list<FleetShip> stacks, int limit = FleetSystem::NoShipLimit) {
        // The fleet outlives each call, so stacks of an earlier one are wiped before the new ones
        // are copied to the front.
        fleet->ShipList = {};
        std::ranges::copy(stacks, fleet->ShipList.begin());
        page->Init(fleet, limit, true);
        page->OnClickEdit();
        world.Step();
    }
    std::vector<int> Counts() const {
        std::vector<int> counts;
        for (const FleetShip& slot : fleet->ShipList) counts.push_back(slot.ShipCount);
        return counts;
    }
    /// The free ships of each kind on offer, in their order.
    std::vector<int> Free() {
        std::vector<int> counts;
        for (auto* const row : Offer()) counts.push_back(std::stoi(Text(row->GetObject(), "CountText")));
        return counts;
    }
    std::vector<FleetShipIcon*> Offer() {
        return Find<Engine::Transform>(*page, "content").GetObject().GetAllInChildren<FleetShipIcon>();
    }
    std::vector<FleetShipIconAmount*> Amounts() { return page->GetObject().GetAllInChildren<FleetShipIconAmount>(); }
    std::vector<FleetShipIcon*> Slots() { return page->GetObject().GetAllInChildren<FleetShipIcon>(); }

    Engine::Ref<FleetEditShipUI> page;
    Engine::Ref<UIKeyboard> keypad;
    const std::shared_ptr<Fleet> fleet = std::make_shared<Fleet>();
};

TEST_F(FleetEditShipUITest, StacksTakeWhatIsFreeAndLeaveGaps) {
    Edit({});
    for (int tap = 0; tap < 4; ++tap) Offer().at(0)->OnClick();
    EXPECT_THAT(Counts(), ElementsAre(120, 120, 60, 0, 0)) << "the fourth finds none left";
    EXPECT_THAT(Free(), ElementsAre(0, 30));
    Slots().at(1)->OnClickRemove();
    EXPECT_THAT(Counts(), ElementsAre(120, 0, 60, 0, 0));
    // With the second slot empty there are just two amounts, so index 1 means the third slot,
    // which goes from 60 to 61. In the end 300 - 7 - 61 = 232 destroyers are free.
    Amounts().at(1)->OnClickPlus();
    Amounts().at(0)->OnNumberEvent();
    keypad->OnInputNumber("7");
    keypad->OnConfirm();
    EXPECT_THAT(Counts(), ElementsAre(7, 0, 61, 0, 0));
    EXPECT_THAT(Free(), ElementsAre(232, 30));
}

TEST_F(FleetEditShipUITest, AllSlotsTogetherKeepToTheLimit) {
    Edit({{Destroyer, 100}}, 150);
    Offer().at(1)->OnClick();  // 30 submarines
    Offer().at(0)->OnClick();
    Offer().at(0)->OnClick();
    // 100 and 30 leave room for 20 under the limit of 150, so the first tap on destroyers gives 20
    // and the second nothing.
    EXPECT_THAT(Counts(), ElementsAre(100, 30, 20, 0, 0));
    for (int more = 0; more < 2; ++more) Amounts().at(2)->OnClickPlus();
    EXPECT_EQ(fleet->GetShipCount(), 150);
    Amounts().at(1)->SetCount(10, true);
    // The 500 are cut to 120: that is what 150 leaves beside 10 and 20, and also a full stack.
    Amounts().at(0)->SetCount(500, true);
    EXPECT_THAT(Counts(), ElementsAre(120, 10, 20, 0, 0));
}

TEST_F(FleetEditShipUITest, LostShipsLeaveTheLastSlotsFirst) {
    Edit({{Destroyer, 120}, {Submarine, 30}, {Destroyer, 100}});
    MoveShips(OnServer(), {{Destroyer, 150}}, EArmyState::eIdle, EArmyState::eDead);
    Settle();
    // The slots hold 220 destroyers and 150 are left, so 70 have to go. The last destroyer stack
    // gives them all, 100 - 70 = 30, and the submarines stay as they are.
    EXPECT_THAT(Counts(), ElementsAre(120, 30, 30, 0, 0));
    EXPECT_EQ(Text(Slots().at(2)->GetObject(), "CountText"), "30");
    Amounts().at(2)->OnClickMinus();
    EXPECT_THAT(Counts(), ElementsAre(120, 30, 29, 0, 0)) << "it goes on from what is left";
}

TEST_F(FleetEditShipUITest, TheOfferFollowsTheChosenOrderAndFilter) {
    Edit({{Destroyer, 120}, {Destroyer, 120}, {Destroyer, 60}});
    EXPECT_THAT(Free(), ElementsAre(0, 30));
    page->OnClickSort();
    auto& dialog = *Await(UIName::SortFilterUI).GetInChildren<SortFilterUI>();
    dialog.OnSortResult(1);
    EXPECT_THAT(Free(), ElementsAre(30, 0)) << "those first of which most are free";
    dialog.OnFilterResult({1});
    EXPECT_THAT(Free(), ElementsAre(30)) << "submarines alone";
    // Order and filter change the offer alone; the stacks stay, even those of a kind that is
    // filtered out.
    EXPECT_THAT(Counts(), ElementsAre(120, 120, 60, 0, 0));
}

}  // namespace
}  // namespace Standin
