/*
 * Checks a row of the rally list through the list itself: each test hands the list a single battle
 * record, then reads or presses the parts of the row that results. A press of the quick button is
 * followed through to the data that the fleet window was opened with. The row serves the next
 * battle too, and some tests keep a reference to it or to one of its parts, so anything left over
 * from the battle before makes them fail.
 */
#include "world/screens/rallies/RallyListItem.h"

#include "engine/ui/Slider.h"
#include "ui/text/LocationTextUI.h"
#include "world/fleets/FleetInitData.h"
#include "world/screens/rallies/RallyListContentFiller.h"
#include "world/screens/rallies/RallyScreen.h"

namespace Standin {
namespace {

using namespace BattleRecords;
using testing::StartsWith;
using enum EGuildBattleType;
using enum EGuildRallyStatus;

class RallyListItemTest : public RallyScreen {
protected:
    void SetUp() override {
        RallyScreen::SetUp();
        list = &Make<RallyListContentFiller>("RallyList");
    }
    /// The only row.
    const RallyListItem& Show(const Battle& battle) {
        list->SetData({battle});
        // Gives the list time to fill its row before that is looked up. The result is dereferenced
        // unchecked, so the battle has to yield a row.
        world.Step(0.1);
        return *list->GetObject().GetInChildren<RallyListItem>();
    }
    bool HasQuickButton(const Battle& battle) {
        return Find<Engine::Button>(Show(battle), "FastJoinButton").GetObject().IsActive();
    }
    std::shared_ptr<Wire::RallyObjectInfo> Fort() {
        auto fort = Side(EBattleTargetType::eGuildBuilding, 77, "", 512, 718);
        fort->worldBuildingId = 100001;
        fort->worldBuildingLevel = 1;
        return fort;
    }

    RallyListContentFiller* list = nullptr;
};

TEST_F(RallyListItemTest, ThoseWhoCanHelpHaveAQuickButton) {
    const auto ann = PortOf(Ann().Id(), "Ann"), bob = PortOf(Bob().Id(), "Bob"), cid = PortOf(Cid().Id(), "Cid");
    const auto field = Side(EBattleTargetType::eResourceTile, 78, "Bob", 90, 96);
    field->resourceTileID = 2103;
    struct Case {
        const char* name;
        std::shared_ptr<Wire::RallyObjectInfo> ours;
        EGuildBattleType type;
        EGuildRallyStatus status;
        bool expected;
    };
    // Neighbouring cases differ in one thing: Bob's rally can be joined while it gathers but not
    // on its way, and Bob's port can be helped but not Ann's own. The fort keeps its button even
    // in eRALLY_BATTLE, while the field has none although it is defended too.
    for (const Case& c : {Case{"a rally that gathers", bob, eRallyAttack, eRALLY_PREPARE, true},
                          Case{"one that has set out", bob, eRallyAttack, eRALLY_TROOP, false},
                          Case{"the own rally", ann, eRallyAttack, eRALLY_PREPARE, false},
                          Case{"another's attack", bob, eTimeAttack, eRALLY_TROOP, false},
                          Case{"a port in need", bob, eTimeDefence, eRALLY_TROOP, true},
                          Case{"the own port", ann, eTimeDefence, eRALLY_TROOP, false},
                          Case{"a fort during the fight", Fort(), eRallyDefence, eRALLY_BATTLE, true},
                          Case{"a field", field, eTimeDefence, eRALLY_TROOP, false}})
        EXPECT_EQ(HasQuickButton(Between(c.ours, cid, c.type, c.status, 60)), c.expected) << c.name;
    const Battle joined = Between(bob, cid, eRallyAttack, eRALLY_PREPARE, 60);
    joined->oursideTroop = {TroopOf(Ann().Id(), "Ann", 9, {{Destroyer, 1}})};
    EXPECT_FALSE(HasQuickButton(joined));
    const auto& mark = Find<Engine::Transform>(Show(joined), "JoinedIcon").GetObject();
    EXPECT_TRUE(mark.IsActive());
    // The mark was looked up before this battle, so the row has to switch off that same object
    // when it is filled again.
    Show(Between(bob, cid, eRallyAttack, eRALLY_PREPARE, 60));
    EXPECT_FALSE(mark.IsActive());
}

TEST_F(RallyListItemTest, AQuickReinforcementKnowsHowLargeItsTargetIs) {
    const auto cid = PortOf(Cid().Id(), "Cid");
    const auto unknown = Fort();
    unknown->worldBuildingId = 1;
    // The size follows from the target: 3 for the fort with building id 100001, 2 for a port, and
    // 1 for the fort whose id was changed to 1.
    for (const auto& [side, size] : {std::pair(Fort(), 3), {PortOf(Bob().Id(), "Bob"), 2}, {unknown, 1}}) {
        const RallyListItem& row = Show(Between(side, cid, eTimeDefence, eRALLY_TROOP, 60));
        EXPECT_THAT(Find<LocationTextUI>(row, "SelfCoordinate").LocationText->Text(),
                    testing::HasSubstr(std::to_string(side->position->x.Value())));
        Find<Engine::Button>(row, "FastJoinButton").Press();
        const auto* const order = FleetOrder<Utility::UI::FleetReinforcementsInitData>();
        ASSERT_TRUE(order);
        EXPECT_EQ(std::tuple(order->DestinationID, order->X, order->Y, order->Size),
                  std::tuple(side->areaObjectId.Value(), side->position->x.Value(), side->position->y.Value(), size));
        // FleetOrder reads whatever window is open, so one left open could let the next round pass
        // on old data.
        CloseFleetWindow();
    }
}

TEST_F(RallyListItemTest, ThePlayerJoinsTheRallyThatHeWasAskedAbout) {
    const auto rally = [this](int id, EGuildRallyStatus status) {
        const Battle battle =
            Between(PortOf(Bob().Id(), "Bob"), PortOf(Cid().Id(), "Cid"), eRallyAttack, status, 60 * id);
        battle->id = id;
        return battle;
    };
    const Battle first = rally(8, eRALLY_PREPARE), shorter = rally(7, eRALLY_PREPARE);
    // Plays the gap between question and answer: the button is pressed for rally 8, then the known
    // rallies are replaced and the row goes to rally 7 before the player agrees. Answers the rally
    // id given to the fleet window, or 0 if it did not open.
    const auto joinWhile = [&](const std::vector<Battle>& later) {
        Find<Engine::Button>(Show(first), "FastJoinButton").Press();
        Rallies().RallySet().Load(later);
        Show(shorter);  // in the same row
        Agree();
        const auto* const order = FleetOrder<Utility::UI::FleetJoinRallyInitData>();
        const int joined = order ? order->RallyID : 0;
        CloseFleetWindow();
        return joined;
    };
    EXPECT_EQ(joinWhile({shorter, first}), 8);
    NewHint();
    EXPECT_EQ(joinWhile({shorter}), 0);
    EXPECT_EQ(NewHint(), "This battle is over.");
    // Rally 8 is still known here but has another status, so finding its id is not enough; the
    // status has to be looked at again on agreeing.
    EXPECT_EQ(joinWhile({shorter, rally(8, eRALLY_TROOP)}), 0);
    EXPECT_EQ(NewHint(), "The rally has set out.");
}

TEST_F(RallyListItemTest, ItCountsDownAndStopsAtTheEnd) {
    const auto bob = PortOf(Bob().Id(), "Bob"), cid = PortOf(Cid().Id(), "Cid");
    // 3590 seconds are 59:50. After 3000 of them 590 are left, or 9:50, and another 600 would lead
    // ten seconds below zero, where the text must stay at 00:00:00.
    const RallyListItem& row = Show(Between(bob, cid, eRallyAttack, eRALLY_PREPARE, 3590));
    const auto time = [&] { return Find<Engine::Text>(row, "RemainTimeText").GetText(); };
    EXPECT_THAT(time(), StartsWith("00:59:"));
    Pass(3000);
    EXPECT_THAT(time(), StartsWith("00:09:"));
    // The value is near 0 while most of the time is left, so the slider fills as time passes.
    EXPECT_LT(Find<Engine::Slider>(row, "RemainTimeSlider").Value(), 0.1f) << "nine of ten minutes are left";
    Pass(600);
    EXPECT_EQ(time(), "00:00:00");
    Show(Between(bob, cid, eRallyAttack, eRALLY_PREPARE, 1790));
    EXPECT_THAT(time(), StartsWith("00:29:")) << "another battle in the same row";
    EXPECT_EQ(Find<Engine::Text>(row, "TimeStateText").GetText(), "Gathering");
    Show(Between(bob, cid, eTimeDefence, eRALLY_PREPARE, 1790));
    EXPECT_EQ(Find<Engine::Text>(row, "TimeStateText").GetText(), "Under way") << "a single fleet does not gather";
}

}  // namespace
}  // namespace Standin
