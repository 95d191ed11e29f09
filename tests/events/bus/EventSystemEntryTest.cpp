/*
 * Bells sent on the shared bus wait for a driver component, and these tests pin down the frame in
 * which they arrive. Ring queues a Bell, world.Step() advances a frame, and each Sailor that hears
 * it notes frame and strokes in a static list. That list and the static onBell hook outlive any
 * sailor, so the fixture clears both before a test.
 */
#include "events/bus/EventSystemEntry.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <random>

#include "engine/TestWorld.h"

namespace CommonUtility::EventSystem {
namespace {

using testing::ElementsAre;

class Bell : public EventBase<Bell> {
public:
    int Strokes = 0;
    static Counted<Bell> Allocate(int strokes) {
        auto event = EventBase::Allocate();
        event->Strokes = strokes;
        return event;
    }
};

/// Listens as screens do, and does what a test asks of it in its steps.
class Sailor : public Engine::Component {
public:
    static inline std::vector<std::pair<std::uint64_t, int>> heard;
    static inline std::function<void(Sailor&)> onBell;
    std::function<void()> onFrame;

    void OnCreated() override { EventSystem::Instance().RegisterListenerWithObject(&Sailor::OnBell, this); }
    void OnFrame() override {
        // The hook is emptied before it is called, so it runs in one frame only.
        if (onFrame) std::exchange(onFrame, nullptr)();
    }
    void OnDestroyed() override { EventSystem::Instance().UnregisterAll(this); }

private:
    void OnBell(const Bell& bell) {
        heard.emplace_back(GetRuntime().Time().frame, bell.Strokes);
        if (onBell) onBell(*this);
    }
};
ENGINE_COMPONENT(Sailor);

class EventSystemEntryTest : public testing::Test {
protected:
    EventSystemEntryTest() {
        Sailor::heard.clear();
        Sailor::onBell = nullptr;
    }
    static void Ring(int strokes) { EventSystem::Instance().SendEvent(Bell::Allocate(strokes)); }

    Engine::TestWorld world;
};

TEST_F(EventSystemEntryTest, WhatIsSentInOneFrameArrivesInTheNextWhetherBeforeOrAfterTheDriversStep) {
    // The sailors are created on either side of the driver. The second one stops listening,
    // otherwise each bell would be noted twice.
    Sailor& before = Engine::SceneObject::Create("before").Add<Sailor>();
    EventSystemEntry::Instance()->Initialize();
    Sailor& after = Engine::SceneObject::Create("after").Add<Sailor>();
    EventSystem::Instance().UnregisterAll(&after);
    world.Step();
    world.Step();
    // This is the frame of the coming step, in which both bells are sent. If the time stands at 2,
    // they are sent in 3 and heard in 4.
    const std::uint64_t frame = world.Time().frame + 1;
    before.onFrame = [] { Ring(1); };
    after.onFrame = [] { Ring(2); };
    world.Step();
    EXPECT_TRUE(Sailor::heard.empty());
    world.Step();
    EXPECT_THAT(Sailor::heard, ElementsAre(std::pair(frame + 1, 1), std::pair(frame + 1, 2)));
}

TEST_F(EventSystemEntryTest, WhatWaitedForTheDriverFollowsInTheNextFrame) {
    Engine::SceneObject::Create("sailor").Add<Sailor>();
    Ring(1);
    world.Step();
    world.Step();
    EXPECT_TRUE(Sailor::heard.empty());
    EventSystemEntry::Instance();
    const std::uint64_t frame = world.Time().frame;
    world.Step();
    EXPECT_THAT(Sailor::heard, ElementsAre(std::pair(frame + 1, 1)));

    Ring(2);
    EventSystemEntry::Instance()->GetObject().DestroyNow();
    EventSystemEntry::Instance();
    world.Step();
    // The step above already used frame + 1, so the new driver's first step is frame + 2. The list
    // still holds the first bell, hence Contains.
    EXPECT_THAT(Sailor::heard, testing::Contains(std::pair(frame + 2, 2))) << "a new driver takes over what waits";
}

TEST_F(EventSystemEntryTest, HandlersMayDestroyOtherListenersAtAnyTime) {
    EventSystemEntry::Instance();
    std::mt19937 random(3);
    std::vector<Engine::Ref<Sailor>> crew;
    const auto hire = [&] { crew.emplace_back(Engine::SceneObject::Create("sailor").Add<Sailor>()); };
    Sailor::onBell = [&](Sailor& self) {
        EXPECT_TRUE(self.IsAlive());
        // The crew keeps entries of sailors that are gone, so the pick may be null, and it may
        // also be the sailor that is listening. A null pick ends the handler before it can hire or
        // ring again.
        Sailor* const victim = crew[random() % crew.size()];
        if (!victim) return;
        if (random() % 2)
            victim->GetObject().DestroyNow();
        else
            victim->Destroy();
        if (random() % 8 == 0) hire();
        if (random() % 16 == 0) EventSystem::Instance().SendEvent(Bell::Allocate(0), EventSystem::ForceNow);
    };
    for (int round = 0; round < 30; ++round) {
        for (int i = 0; i < 200; ++i) hire();
        Ring(round);
        world.Step();
        world.Step();
    }
    for (const auto& sailor : crew)
        if (sailor) sailor->GetObject().DestroyNow();
    // The hook refers to crew and random, which end with this test, so it must go before they do.
    Sailor::onBell = nullptr;
    Sailor::heard.clear();
    EventSystem::Instance().SendEvent(Bell::Allocate(1), EventSystem::ForceNow);
    EXPECT_TRUE(Sailor::heard.empty());
    std::vector<Counted<EventListener>> left;
    // Each sailor unregistered itself in OnDestroyed, so no listener with a dead owner may turn
    // up.
    EventSystem::Instance().DumpInvalidListener(left);
    EXPECT_TRUE(left.empty());
    EXPECT_TRUE(world.complaints.empty());
}

}  // namespace
}  // namespace CommonUtility::EventSystem
