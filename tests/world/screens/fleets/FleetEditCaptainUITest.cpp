#include "world/screens/fleets/FleetEditCaptainUI.h"

#include "items/ItemWindowClient.h"
#include "tools/standin/rules/captains/Crew.h"
#include "world/screens/fleets/CaptainCrew.h"
#include "world/screens/fleets/FleetCaptainIcon.h"
#include "world/screens/fleets/FleetCaptainInformationUI.h"

namespace Standin {
namespace {

using testing::ElementsAre;

class FleetEditCaptainUITest : public ItemWindowClient {
protected:
    using Slots = FleetEditCaptainUI::Slots;

    void SetUp() override {
        HireCrew(OnServer(), {4, 9, 4, 6, 2, 1});
        ItemWindowClient::SetUp();
        editor = Make("CaptainEditor").GetInChildren<FleetEditCaptainUI>(Engine::Inactive::Include);
        editor->GetObject().SetActive(true);
    }
    // The editor works on the shared slots themselves, so its changes can be read there without
    // asking it.
    void Edit(const Slots& captains, bool checkUsing = false) {
        *slots = captains;
        editor->Init(slots, checkUsing);
        world.Step();
    }
    /// Those on offer, in their order.
    std::vector<FleetCaptainIcon*> Offer() {
        return Find<Engine::Transform>(*editor, "content").GetObject().GetAllInChildren<FleetCaptainIcon>();
    }
    FleetCaptainInformationUI& Panel() { return *editor->GetObject().GetInChildren<FleetCaptainInformationUI>(); }

    Engine::Ref<FleetEditCaptainUI> editor;
    const std::shared_ptr<Slots> slots = std::make_shared<Slots>();
};

TEST_F(FleetEditCaptainUITest, TheBestComeFirstAndFillTheFreeSlots) {
    Edit({5});
    EXPECT_FALSE(editor->IsModify());
    // On offer are captains 2, 4, 1, 3, 5 and 6. The second tap on row 0 changes nothing, as
    // captain 2 has a slot by then, and the tap on row 5 finds all five slots taken.
    for (const std::size_t row : {0, 0, 3, 2, 1, 5}) Offer().at(row)->OnClick();
    // By their levels 9, 6, 4, 4, 2 and 1; the lower id goes before.
    EXPECT_THAT(*slots, ElementsAre(5, 2, 3, 1, 4));
    EXPECT_TRUE(editor->IsModify());
}

TEST_F(FleetEditCaptainUITest, CaptainsCloseUpWhenOneLeaves) {
    Edit({2, 4, 1});
    const auto icons = editor->GetObject().GetAllInChildren<FleetCaptainIcon>();
    int changes = 0;
    editor->OnModified = {editor.Get(), [&changes] { ++changes; }};
    icons.at(1)->OnClickRemove();
    EXPECT_THAT(*slots, ElementsAre(2, 1, 0, 0, 0));
    EXPECT_EQ(changes, 1);
    editor->OnClickClearCaptain();
    EXPECT_THAT(*slots, ElementsAre(0, 0, 0, 0, 0));
    // Clearing reports five changes, one for each slot, though just two were filled.
    EXPECT_EQ(changes, 6);
}

TEST_F(FleetEditCaptainUITest, BusyCaptainsAreOfferedOnlyWhereThatDoesNotMatter) {
    OccupyCaptain(OnServer(), 2, ECaptainOccupation::Troop);
    Settle();
    Edit({}, true);
    EXPECT_EQ(Offer().size(), 5u);
    Edit({}, false);
    EXPECT_EQ(Offer().size(), 6u);
}

TEST_F(FleetEditCaptainUITest, ThePanelActsOnWhomItShows) {
    Edit({4});
    Offer().at(0)->OnClickDetail();
    Panel().OnClickUp();    // round to the last
    Panel().OnClickDown();  // and back
    Panel().OnClickDown();
    // The steps lead from captain 2 to 6, back to 2 and on to 4, who has a slot already and so
    // cannot be selected again.
    EXPECT_EQ(Text(Panel().GetObject(), "name"), "Bram Okafor");
    EXPECT_FALSE(Find<Engine::Transform>(Panel(), "SelectButton").GetObject().IsActive());
    Panel().RemoveCaptain();
    EXPECT_THAT(*slots, ElementsAre(0, 0, 0, 0, 0));

    // A newcomer moves all others down while the panel is open.
    Offer().at(1)->OnClickDetail();
    // Row 1 was captain 4. The panel has to hold on to that captain and not to the row, as the
    // list changes under it.
    Command("pm delcaptain 2");
    Command("hirecaptain 2");
    Panel().SelectCaptain();
    EXPECT_EQ(slots->front(), 4);
}

}  // namespace
}  // namespace Standin
