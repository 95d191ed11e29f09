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
    void Show(int rallyId) { view->Show(RallyItemInfo(Rallies().RallySet().GetRallyData(rallyId))); }
    std::string Phase() const {
        return Find<Engine::Text>(*view->GetObject().GetInChildren<SelfForceInfoItem>(), "RallyState").GetText();
    }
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
    Pass(300);
    EXPECT_THAT(Buttons(*view), ElementsAre("Call off")) << "the last second still runs";
    Pass(1);
    EXPECT_THAT(Buttons(*view), ElementsAre("Set sail"));
    EXPECT_EQ(Rallies().RallySet().GetRallyData(id)->status, EGuildRallyStatus::eRALLY_PREPARE);
    Show(id);
    EXPECT_THAT(Buttons(*view), ElementsAre("Set sail")) << "also when he comes back later";

    Press("MarchButton");
    EXPECT_THAT(Buttons(*view), IsEmpty());
    EXPECT_EQ(Phase(), "Under way");
    EXPECT_EQ(FirstTroop()->Type, ETroopType::eRALLY_ATTACK_PLAYER);
}

TEST_F(RallyAttacklViewTest, OthersJoinWithWhatThereIsRoomFor) {
    const int id = Call(bob.Get<RallySystem>());
    Show(id);
    EXPECT_THAT(Buttons(*view), ElementsAre("Join"));
    Press("JoinButtn");
    EXPECT_FALSE(FleetOrder<FleetJoinRallyInitData>()) << "he is asked first";
    Agree();
    const auto* const order = FleetOrder<FleetJoinRallyInitData>();
    ASSERT_TRUE(order);
    const Square port = CapitalOf(Bob()).place;
    EXPECT_EQ(std::tuple(order->RallyID, order->X, order->Y, order->MaxRallySize, order->MaxJoinRallySize),
              std::tuple(id, port.x, port.y, 1010, 1000));

    CloseFleetWindow();
    const auto full = std::make_shared<Wire::RallyInfo>(*Rallies().RallySet().GetRallyData(id));
    full->maxArmySize = 10;
    view->RefreshTroop(RallyItemInfo(full));
    Press("JoinButtn");
    Agree();
    EXPECT_EQ(Question(), "This rally is full.");
    EXPECT_FALSE(FleetOrder<FleetJoinRallyInitData>());

    Order(Fleets(), ETroopType::eRALLY, Target(), FleetOf({{Destroyer, 20}}), id);
    EXPECT_THAT(Buttons(*view), IsEmpty()) << "he takes part now";
}

}  // namespace
}  // namespace Standin
