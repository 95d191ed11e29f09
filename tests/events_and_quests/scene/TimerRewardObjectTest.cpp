/*
 * Plays the timed gift in the port scene: its countdown, a tap that is refused, a tap that takes
 * it, and its label across scene changes. The fixture enters the port and reads the state from the
 * label's parts, while taps go to positions around the gift itself.
 */
#include "events_and_quests/scene/TimerRewardObject.h"

#include "base/screens/hud/PortScreen.h"
#include "events/catalogue/TimerRewardEvents.h"
#include "events_and_quests/screens/daily/TimerRewardEffect.h"
#include "events_and_quests/screens/daily/TimerRewardLabel.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Store.h"

namespace {

class TimerRewardObjectTest : public PortScreen {
protected:
    void SetUp() override {
        Enter();
        PlayFor(3);
    }

    template <class T>
    T& Only() {
        // Throws unless there is exactly one, so each use also checks that no second copy was left
        // behind.
        const auto found = world.GetScenes().FindAll<T>();
        if (found.size() != 1) throw std::runtime_error("there are " + std::to_string(found.size()));
        return *found.front();
    }
    Engine::SceneObject& PartOfLabel(std::string_view name) {
        return Engine::ObjectNamed(Only<TimerRewardLabel>().GetObject(), name);
    }
    bool IsReady() { return PartOfLabel("take").IsActive() && !PartOfLabel("left").IsActive(); }
    // Two children belong to the effect itself and are not points, so 0 means that all points are
    // gone.
    int PointsInFlight() { return Only<TimerRewardEffect>().GetTransform().ChildCount() - 2; }
    void TapGift() { TapAt(Only<TimerRewardObject>().GetTransform().Position() - Engine::Vector3{0, 1.3f, 0}); }
};

TEST_F(TimerRewardObjectTest, ItCountsDownAndIsTakenWithATapThatMayBeRefused) {
    EXPECT_FALSE(IsReady());
    // Less than a minute is left, so the step of 60 further down is sure to end the countdown.
    EXPECT_THAT(TextOf(PartOfLabel("left")), testing::ContainsRegex("^00:[0-5][0-9]$"));
    const auto gold = Get<PlayerSystem>().Gold().Value();
    TapAt(Only<TimerRewardObject>().GetTransform().Position() + Engine::Vector3{0, 1, 0});  // the label
    EXPECT_THAT(LastHint(), testing::HasSubstr("The next gift comes in"));

    world.Step(60);
    PlayFor(8);
    ASSERT_TRUE(IsReady());
    // The fault meets one request only: the first tap is refused and the second goes through.
    server.Spoil(int(EMsgType::MSG_CL2GS_TIMER_REWARD_RECEIVE_REQUEST), Standin::Fault::Refuse);
    // The listener is not removed in this test, so it shares ownership of the counter instead of
    // referring to a local.
    const auto flights = std::make_shared<int>();
    CommonUtility::EventSystem::EventSystem::Instance().RegisterListener<OnPlayTimerRewardEffect>(
        [flights](const OnPlayTimerRewardEffect&) { ++*flights; });
    TapGift();
    // Points may fly only once the server has agreed, and until then the gift stays ready.
    EXPECT_EQ(*flights, 0);
    EXPECT_TRUE(IsReady());
    TapGift();
    EXPECT_GT(Get<PlayerSystem>().Gold().Value(), gold);
    EXPECT_FALSE(IsReady());
    EXPECT_EQ(*flights, 1);
    EXPECT_TRUE(PlayUntil([this] { return PointsInFlight() == 0; }));
}

TEST_F(TimerRewardObjectTest, ItsLabelGoesWithThePortAndComesBackWithIt) {
    GoTo(SceneType::WorldScene);
    EXPECT_TRUE(world.GetScenes().FindAll<TimerRewardLabel>().empty());
    GoTo(SceneType::MainScene);
    PlayFor(2);
    EXPECT_TRUE(PartOfLabel("rootGo").IsActive());
    // Apart from an empty info nothing is set, which tells the client that no further gift
    // follows.
    Wire::MSG_GS2CL_TIMER_REWARD_NOTIFY last;
    last.info = std::make_shared<Wire::TimerRewardInfo>();
    OnServer().Notify(last);
    PlayFor(0.5);
    // Asks for the root's own switch, so a hidden parent cannot make this pass.
    EXPECT_FALSE(PartOfLabel("rootGo").IsActiveSelf()) << "there is no more to come";
}

}  // namespace
