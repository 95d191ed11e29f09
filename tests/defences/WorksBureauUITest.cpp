/*
 * Drives the works bureau's window as a player would: a card is picked, the button confirms it,
 * and the result is read from the server's record. Two markers carry the state: selectPolicyObj
 * lies on the card of the policy in force and selectVFX on the card picked, and confirming is
 * possible while the two differ. SetUp puts Research in force before the window opens, so the
 * tests start from that policy.
 */
#include "defences/screens/works/WorksBureauUI.h"

#include "defences/screens/works/WorksPolicyViewer.h"
#include "defences/works/WorksBureauSystem.h"
#include "engine/ObjectNamed.h"
#include "engine/ui/Toggle.h"
#include "items/ItemWindowClient.h"
#include "jobs/screens/MainScheduleItemUI.h"

namespace Standin {
namespace {

using testing::ElementsAre;

class WorksBureauUITest : public ItemWindowClient {
protected:
    void SetUp() override {
        ItemWindowClient::SetUp();
        Get<WorksBureauSystem>().ChangeWorkingPolicy(int(WorkingPolicy::Research));
        Settle();
        window = &Open(UIName::WorksBureauUI);
    }

    WorksPolicyViewer& Card(WorkingPolicy policy) const {
        for (auto* const card : window->GetAllInChildren<WorksPolicyViewer>())
            if (card->Policy == policy) return *card;
        throw std::out_of_range("there is no such card");
    }
    void Choose(WorkingPolicy policy) {
        Card(policy).toggle->Press();
        world.Step(0.1);
    }
    bool IsSeen(std::string_view name) const { return Engine::ObjectNamed(*window, name).IsActive(); }
    /// The policy on whose card it lies.
    WorkingPolicy PlaceOf(std::string_view name) const {
        // A marker lies beneath its card in the object tree, so searching its parents tells which
        // card that is.
        return Engine::ObjectNamed(*window, name).GetInParents<WorksPolicyViewer>()->Policy;
    }
    bool CanConfirm() const { return Find<Engine::Button>(*window, "confirmButton").IsInteractable(); }
    WorkingPolicy OnServersSide() {
        return OnServer().Kept<Wire::MSG_GS2CL_LOAD_WORKS_BUREAU_RESPONSE>().worksPolicy.As<WorkingPolicy>();
    }
    /// The names and times in the list of a policy.
    std::vector<std::string> JobsOf(WorkingPolicy policy) {
        // The click opens the list, and the step without elapsed time lets its rows be made before
        // they are read.
        Card(policy).OnClickTip();
        world.Step(0);
        std::vector<std::string> jobs;
        for (const auto* const row : window->GetAllInChildren<MainScheduleItemUI>())
            jobs.push_back(Text(row->GetObject(), "Name"));
        return jobs;
    }

    // Set once in SetUp. Tests that open the window again keep using it, so they rely on the same
    // object coming back.
    Engine::SceneObject* window = nullptr;
};

TEST_F(WorksBureauUITest, TheChosenPolicyIsOrderedAndThenInForce) {
    EXPECT_EQ(PlaceOf("selectPolicyObj"), WorkingPolicy::Research);
    EXPECT_EQ(PlaceOf("selectVFX"), WorkingPolicy::Research);
    EXPECT_FALSE(CanConfirm());
    Choose(WorkingPolicy::Economy);
    EXPECT_EQ(PlaceOf("selectVFX"), WorkingPolicy::Economy);
    EXPECT_TRUE(CanConfirm());
    Choose(WorkingPolicy::Research);
    EXPECT_FALSE(CanConfirm());

    Choose(WorkingPolicy::Economy);
    Tap(*window, "confirmButton");
    EXPECT_EQ(OnServersSide(), WorkingPolicy::Economy);
    EXPECT_FALSE(AllWindows().IsShow(UIName::WorksBureauUI));
    Open(UIName::WorksBureauUI);
    EXPECT_EQ(PlaceOf("selectPolicyObj"), WorkingPolicy::Economy);
}

TEST_F(WorksBureauUITest, AfterARefusalTheSameCardCanBeChosenAgain) {
    Spoil<Wire::MSG_CL2GS_ALLOCATE_WORKS_BUREAU_REQUEST>(Fault::Refuse);
    Choose(WorkingPolicy::Repair);
    Tap(*window, "confirmButton");
    EXPECT_EQ(OnServersSide(), WorkingPolicy::Research);
    Open(UIName::WorksBureauUI);
    EXPECT_EQ(PlaceOf("selectPolicyObj"), WorkingPolicy::Research);
    // The first attempt picked this card too; pressing it must count as a new choice, not as one
    // already made.
    Choose(WorkingPolicy::Repair);
    EXPECT_TRUE(CanConfirm());
    Tap(*window, "confirmButton");
    EXPECT_EQ(OnServersSide(), WorkingPolicy::Repair);
}

TEST_F(WorksBureauUITest, TheLightEndsAtTheButtonAlsoWhenHeChoosesAgain) {
    Choose(WorkingPolicy::Economy);
    EXPECT_FALSE(IsSeen("ConfirmVFX"));
    // The first light is still under way after 0.1 seconds, so this choice has to replace it, not
    // add another.
    Choose(WorkingPolicy::Repair);
    const auto lights = [this] {
        int count = 0;
        for (const auto* const place : window->GetAllInChildren<Engine::Transform>())
            count += place->GetObject().Name().starts_with("trailVFX");
        return count;
    };
    EXPECT_EQ(lights(), 1);
    // Eight steps of 0.1 make 0.8 seconds, enough for the light to reach the button and go out.
    for (int frame = 0; frame < 8; ++frame) world.Step(0.1);
    EXPECT_EQ(lights(), 0);
    EXPECT_TRUE(IsSeen("ConfirmVFX"));
}

TEST_F(WorksBureauUITest, TheChosenCardCanBeConfirmedOnceAnotherDeviceHasSetAnotherPolicy) {
    Choose(WorkingPolicy::Research);
    EXPECT_FALSE(CanConfirm());
    // Called on the system, past the window, this stands for an order from elsewhere. The picked
    // card stays Research, which now differs from Economy, so the open window has to allow
    // confirming.
    Get<WorksBureauSystem>().ChangeWorkingPolicy(int(WorkingPolicy::Economy));
    Settle();
    EXPECT_TRUE(CanConfirm());
}

// It once brought the game down.
TEST_F(WorksBureauUITest, ACardThatIsChosenBeforeTheBureauIsKnownIsIgnored) {
    // With the load request unanswered, cutting the connection leaves the bureau without data for
    // as long as the test needs.
    Spoil<Wire::MSG_CL2GS_LOAD_WORKS_BUREAU_REQUEST>(Fault::Silent);
    server.Cut(OnServer());
    ASSERT_TRUE(world.PumpUntil([] { return !Get<WorksBureauSystem>().CurrentWorksBureauData(); }));
    Choose(WorkingPolicy::Repair);
    Find<Engine::Button>(*window, "confirmButton").Press();
    EXPECT_EQ(PlaceOf("selectVFX"), WorkingPolicy::Research);
    EXPECT_TRUE(AllWindows().IsShow(UIName::WorksBureauUI));

    // The condition sends the record again each time it is checked, until one copy reaches the
    // client.
    ASSERT_TRUE(world.PumpUntil([this] {
        OnServer().Notify(OnServer().Kept<Wire::MSG_GS2CL_LOAD_WORKS_BUREAU_RESPONSE>());
        return Get<WorksBureauSystem>().CurrentWorksBureauData() != nullptr;
    }));
    Choose(WorkingPolicy::Repair);
    EXPECT_TRUE(CanConfirm());
}

TEST_F(WorksBureauUITest, ACardListsWhatItsPolicySpeedsUp) {
    AddJob(1, EScheduleType::eCity_Building_Work, {GateSpace});
    // This job must not appear under CityBuilding, which shows that the list is filtered by
    // policy.
    AddJob(2, EScheduleType::eGateHp);
    EXPECT_THAT(JobsOf(WorkingPolicy::CityBuilding), ElementsAre("Lv. 2 Gate"));
    Due(1);
    world.Step(0);
    EXPECT_EQ(Text(*window, "noDataMessage"), "Nothing is being built.");
    EXPECT_TRUE(IsSeen("noDataMessage"));
    EXPECT_THAT(JobsOf(WorkingPolicy::Economy),
                ElementsAre("Food an hour", "Metal an hour", "Oil an hour", "Uranium an hour"));
    EXPECT_FALSE(IsSeen("noDataMessage"));
}

}  // namespace
}  // namespace Standin
