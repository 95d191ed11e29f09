/*
 * Checks the view of a rally's attack for its leader, for a member who may join, and for news that
 * arrives while it is open. The first three tests call a real rally, show what the client knows of
 * it, press buttons and compare which ones are offered next. The last one shows battles built by
 * hand and sends notices, to see that only those for the battle on display change it.
 */
#include "world/screens/rallies/RallyAttacklView.h"

#include "world/fleets/FleetInitData.h"
#include "world/screens/rallies/RallyScreen.h"
#include "world/screens/rallies/SelfForceInfoItem.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Utility::UI::FleetJoinRallyInitData;

class RallyAttacklViewTest : public RallyScreen {
protected:
    void SetUp() override {
        RallyScreen::SetUp();
        view = &Make<RallyAttacklView>("RallyAttacklView");
    }
    // Takes the data as the client has it now, so the rally must already have reached it.
    void Show(int rallyId) { view->Show(RallyItemInfo(Rallies().RallySet().GetRallyData(rallyId))); }
    std::string Phase() const {
        return Find<Engine::Text>(*view->GetObject().GetInChildren<SelfForceInfoItem>(), "RallyState").GetText();
    }
    // Both sides settle before it returns, so a check right after it sees the answer to the
    // request.
    void Press(const char* name) {
        Find<Engine::Button>(*view, name).Press();
        SettleBoth();
    }

    RallyAttacklView* view = nullptr;
};

TEST_F(RallyAttacklViewTest, ItsLeaderCallsItOffOrGivesTheWordOnceItHasGathered) {
    const int id = Call(Rallies());
    Show(id);
    EXPECT_THAT(Buttons(*view), ElementsAre("Call off"));
    EXPECT_TRUE(Find<Engine::Transform>(*view, "IsCaptain").GetObject().IsActive());
    // At 200 the rally is still gathering; the next 101 make 301 and take it past that time.
    Pass(200);
    EXPECT_THAT(Buttons(*view), ElementsAre("Call off"));
    Pass(101);
    EXPECT_THAT(Buttons(*view), ElementsAre("Set sail"));
    // The status has not changed, so the new button follows from the time that has passed.
    EXPECT_EQ(Rallies().RallySet().GetRallyData(id)->status, EGuildRallyStatus::eRALLY_PREPARE);
    Show(id);
    EXPECT_THAT(Buttons(*view), ElementsAre("Set sail")) << "also when he comes back later";

    // Only the first press is refused. The button has to stay, so that the second press can
    // succeed.
    Spoil<Wire::MSG_CL2GS_GUILD_START_RALLY_REQUEST>(Fault::Refuse);
    Press("MarchButton");
    EXPECT_THAT(Buttons(*view), ElementsAre("Set sail"));
    Press("MarchButton");
    EXPECT_THAT(Buttons(*view), IsEmpty());
    EXPECT_EQ(Phase(), "Under way");
    EXPECT_EQ(FirstTroop()->Type, ETroopType::eRALLY_ATTACK_PLAYER);
}

TEST_F(RallyAttacklViewTest, ARallyThatCannotBeCalledOffGoesOn) {
    const int id = Call(Rallies());
    Show(id);
    Spoil<Wire::MSG_CL2GS_GUILD_DELETE_RALLY_REQUEST>(Fault::Refuse);
    Press("CancelButton");
    EXPECT_THAT(Buttons(*view), ElementsAre("Call off"));
    // After a refusal the rally must still be known to the client; it disappears with the second,
    // accepted press.
    EXPECT_TRUE(Rallies().RallySet().GetRallyData(id));
    Press("CancelButton");
    EXPECT_FALSE(Rallies().RallySet().GetRallyData(id));
    EXPECT_FALSE(FirstTroop()) << "his ships are in port again";
}

TEST_F(RallyAttacklViewTest, OthersJoinWithWhatThereIsRoomFor) {
    // Bob calls this one, so the player sees it as a member who can join.
    const int id = Call(bob.Get<RallySystem>());
    Show(id);
    EXPECT_THAT(Buttons(*view), ElementsAre("Join"));
    Press("JoinButtn");
    EXPECT_FALSE(FleetOrder<FleetJoinRallyInitData>()) << "he is asked first";
    Agree();
    const auto* const order = FleetOrder<FleetJoinRallyInitData>();
    ASSERT_TRUE(order);
    const Square port = CapitalOf(Bob()).place;
    // Of the 1010 ships allowed, 10 are already there, which leaves room for 1000. The fleet is
    // sent to Bob's port, where the rally gathers.
    EXPECT_EQ(std::tuple(order->RallyID, order->X, order->Y, order->MaxRallySize, order->MaxJoinRallySize),
              std::tuple(id, port.x, port.y, 1010, 1000));

    CloseFleetWindow();
    // A changed copy goes to both the set and the view, so they agree. With a maximum of 10 the
    // ships already there leave no room.
    const auto full = std::make_shared<Wire::RallyInfo>(*Rallies().RallySet().GetRallyData(id));
    full->maxArmySize = 10;
    Rallies().RallySet().Update(full);
    view->RefreshTroop(RallyItemInfo(full));
    Press("JoinButtn");
    Agree();
    EXPECT_EQ(Question(), "This rally is full.");
    EXPECT_FALSE(FleetOrder<FleetJoinRallyInitData>());

    // Joins by a direct order, without the window, and the view must notice by itself that the
    // button no longer applies.
    Order(Fleets(), ETroopType::eRALLY, Target(), FleetOf({{Destroyer, 20}}), id);
    EXPECT_THAT(Buttons(*view), IsEmpty()) << "he takes part now";
}

TEST_F(RallyAttacklViewTest, NewsOfTheBattleShownBeforeComeTooLate) {
    using namespace BattleRecords;
    const auto gathering = [this](int id, int ships) {
        const Battle battle = Between(PortOf(Bob().Id(), "Bob"), PortOf(Cid().Id(), "Cid"),
                                      EGuildBattleType::eRallyAttack, EGuildRallyStatus::eRALLY_PREPARE, 60);
        battle->id = id;
        battle->oursideTroop = {TroopOf(Bob().Id(), "Bob", 9, {{Destroyer, ships}})};
        return battle;
    };
    const auto count = [this] {
        return Find<Engine::Text>(*view->GetObject().GetInChildren<SelfForceInfoItem>(), "TroopCount").GetText();
    };
    // The second battle replaces the first, so from here on only news with the id 2 may count.
    view->Show(RallyItemInfo(gathering(1, 10)));
    view->Show(RallyItemInfo(gathering(2, 20)));
    // The notice for battle 1 leaves the 20 ships of battle 2 in place; the same 30 ships sent for
    // battle 2 are shown.
    for (const auto& [id, expected] : {std::pair(1, "20/50,000"), {2, "30/50,000"}}) {
        Wire::MSG_GS2CL_GUILD_UPDATE_RALLY_MEMBER_NOTIFY notice;
        notice.rally = gathering(id, 30);
        Hear(notice);
        world.Step(0.1);
        EXPECT_EQ(count(), expected);
    }
    Wire::MSG_GS2CL_GUILD_UPDATE_RALLY_STATUS_NOTIFY notice;
    // The same status changes nothing for battle 1 but does for battle 2. The last case shows that
    // the text follows each further notice.
    for (const auto& [id, status, expected] : {std::tuple(1, EGuildRallyStatus::eRALLY_BATTLE, "Gathering"),
                                               {2, EGuildRallyStatus::eRALLY_BATTLE, "In battle"},
                                               {2, EGuildRallyStatus::eRALLY_WAITING, "Before the battle"}}) {
        notice.rallyId = id;
        notice.rallyStatus = int(status);
        Hear(notice);
        world.Step(0.1);
        EXPECT_EQ(Phase(), expected);
    }
}

}  // namespace
}  // namespace Standin
