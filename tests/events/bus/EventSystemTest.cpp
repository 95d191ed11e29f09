/*
 * The rules of the bus are checked here on a fresh EventSystem for each test, mostly without a
 * driver. SendNow forces a Signal through before it returns, so what an Ear has heard can be read
 * on the next line. Queued sends need a driver instead: the bus asks it for a drain, and the test
 * then calls ExecuteProcess by hand. Idle looks into the object pools to see whether events and
 * listeners have come back.
 */
#include "events/bus/EventSystem.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <malloc.h>

#include "engine/TestWorld.h"

namespace CommonUtility::EventSystem {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class Signal : public EventBase<Signal> {
public:
    int Number = 0;
    static Counted<Signal> Allocate(int number, const EventTagData& tag = EventTagData::None) {
        auto event = EventBase::Allocate();
        event->Number = number;
        event->SetEventTag(tag);
        return event;
    }
};

// The Tracked base lets the bus notice an ear that dies while still registered. A -1 in the list
// marks a call of the handler that takes no event.
struct Ear : Engine::Tracked {
    std::vector<int> heard;
    void OnSignal(const Signal& signal) { heard.push_back(signal.Number); }
    void OnAnything() { heard.push_back(-1); }
};

class EventSystemTest : public testing::Test {
protected:
    template <class T>
    static int Idle() {
        const auto* const pool = Utility::MemoryManagement::ObjectPoolManager::Instance().GetPool<T>();
        // A class of which nothing was allocated yet may have no pool, which counts as nothing
        // idle.
        return pool ? pool->UsableCount() : 0;
    }
    void SendNow(int number, const EventTagData& tag = EventTagData::None) {
        bus->SendEvent(Signal::Allocate(number, tag), EventSystem::ForceNow);
    }

    Engine::TestWorld world;
    const std::shared_ptr<EventSystem> bus = EventSystem::Allocate();
};

TEST_F(EventSystemTest, TagsNarrowTheDelivery) {
    Ear plain, seven, text;
    bus->RegisterListenerWithObject(&Ear::OnSignal, &plain);
    bus->RegisterListenerWithTagAndObject(&Ear::OnSignal, &seven, 7);
    bus->RegisterListenerWithTagAndObject(&Ear::OnSignal, &text, std::string("fleet"));
    // An event without a tag reaches listeners of any tag, while a tagged one reaches only those
    // with an equal tag. So 1 is heard by all three, 2 by seven alone, 3 by text alone, and 4 by
    // nobody.
    SendNow(1);
    SendNow(2, 7);
    SendNow(3, "fleet");
    SendNow(4, 8);
    EXPECT_THAT(plain.heard, ElementsAre(1));
    EXPECT_THAT(seven.heard, ElementsAre(1, 2));
    EXPECT_THAT(text.heard, ElementsAre(1, 3));
}

TEST_F(EventSystemTest, EachObjectIsATagOfItsOwn) {
    const auto& first = Engine::SceneObject::Create("a");
    const auto& second = Engine::SceneObject::Create("b");
    Ear ear;
    bus->RegisterListenerWithTagAndObject(&Ear::OnSignal, &ear, &first);
    SendNow(1, &second);
    SendNow(2, &first);
    EXPECT_THAT(ear.heard, ElementsAre(2));
}

TEST_F(EventSystemTest, AnEventIsReleasedBeforeAForcedSendReturnsAndKeepsNoTag) {
    SendNow(1, 7);
    EXPECT_EQ(Idle<Signal>(), 1);
    Ear ear;
    bus->RegisterListenerWithObject<Signal>(&Ear::OnAnything, &ear);
    // The signal that carried the tag 7 is taken from the pool again. An untagged listener does
    // not hear tagged events, so hearing this one proves that the 7 is gone.
    bus->SendEvent(Signal::Allocate(2), EventSystem::ForceNow);
    EXPECT_THAT(ear.heard, ElementsAre(-1));
}

TEST_F(EventSystemTest, AListenerThatThrowsKeepsNobodyFromHearing) {
    Ear ear;
    // It is registered first and therefore called first, so the ear hears the signal only if the
    // exception is caught for each listener separately.
    bus->RegisterListener<Signal>([] { throw std::runtime_error("no more coal"); });
    bus->RegisterListenerWithObject(&Ear::OnSignal, &ear);
    SendNow(1);
    EXPECT_THAT(ear.heard, ElementsAre(1));
    EXPECT_THAT(world.complaints, ElementsAre(testing::AllOf(HasSubstr("Invoke Event happened exception e: "),
                                                             HasSubstr("no more coal"))));
    EXPECT_EQ(Idle<Signal>(), 1);
}

TEST_F(EventSystemTest, ConditionsAndOnceLimitTheCalls) {
    std::vector<int> heard;
    const auto listener = bus->RegisterListener<Signal>([&](const Signal& signal) { heard.push_back(signal.Number); });
    listener->IsOnce = true;
    listener->AddCondition<Signal>([](const Signal& signal) { return signal.Number > 1; });
    // Signal 1 fails the condition and does not use up the single call. Signal 2 passes and ends
    // the listener, so 3 is not heard although it would pass too.
    for (int number = 1; number <= 3; ++number) SendNow(number);
    EXPECT_THAT(heard, ElementsAre(2));
    // An empty function is refused, and the caller gets a null listener.
    EXPECT_FALSE(bus->RegisterListener<Signal>(std::function<void(Signal&)>()));
}

TEST_F(EventSystemTest, AListenerRemovedDuringADispatchStillGetsThatEventAndANewOneDoesNot) {
    Ear victim, late;
    bus->RegisterListener<Signal>([&] {
           bus->UnregisterAll(&victim);
           if (late.heard.empty()) bus->RegisterListenerWithObject(&Ear::OnSignal, &late);
           // A new registration must not take the victim's listener out of the pool while it is still to be called.
       })
        ->IsOnce = true;
    bus->RegisterListenerWithObject(&Ear::OnSignal, &victim);
    // During signal 1 the first listener removes the victim and adds late. Both changes count from
    // the next send on: the victim still hears 1, and late hears only 2.
    SendNow(1);
    SendNow(2);
    EXPECT_THAT(victim.heard, ElementsAre(1));
    EXPECT_THAT(late.heard, ElementsAre(2));
}

TEST_F(EventSystemTest, AnEventSentFromAHandlerIsDeliveredWholeBeforeTheOuterOneGoesOn) {
    std::vector<std::string> heard;
    bus->RegisterListener<Signal>([&](const Signal& signal) {
        heard.push_back("first " + std::to_string(signal.Number));
        if (signal.Number == 1) SendNow(2);
    });
    bus->RegisterListener<Signal>(
        [&](const Signal& signal) { heard.push_back("second " + std::to_string(signal.Number)); });
    // Signal 2 is sent while the first listener is still handling 1. Both listeners hear 2 before
    // the second one gets its turn with 1.
    SendNow(1);
    EXPECT_THAT(heard, ElementsAre("first 1", "first 2", "second 2", "second 1"));
}

TEST_F(EventSystemTest, AnOwnersListenersLeaveTogetherAndReturnToTheirPool) {
    Ear ear;
    for (int i = 0; i < 3; ++i) bus->RegisterListenerWithTagAndObject(&Ear::OnSignal, &ear, i);
    bus->UnregisterAll(&ear);
    // The second call finds nothing to remove, and must not put the three listeners into the pool
    // twice.
    bus->UnregisterAll(&ear);
    EXPECT_EQ(Idle<EventListener>(), 3);
    SendNow(1);
    EXPECT_THAT(ear.heard, IsEmpty());
}

TEST_F(EventSystemTest, ATagThatNobodyListensToAnyMoreTakesNoMemory) {
    const auto used = [] { return std::int64_t(mallinfo2().uordblks); };
    Ear ear;
    std::int64_t before = 0;
    for (int tag = 0; tag < 10'000; ++tag) {
        bus->RegisterListenerWithTagAndObject(&Ear::OnSignal, &ear, tag)->Unregister();
        // Measured after the first tag, so that what the bus and the pool allocate only once is
        // not counted. The other 9,999 tags may then leave less than 100,000 bytes, about ten for
        // each.
        if (tag == 0) before = used();
    }
    EXPECT_LT(used() - before, 100'000);
}

TEST_F(EventSystemTest, WhatAHandlerHasCapturedMayUnregisterAndRegisterAsItEnds) {
    struct Captured {
        std::function<void()> onEnd;
        // Runs when the last copy of the handler that holds it is dropped, which here happens in
        // the middle of UnregisterAll.
        ~Captured() { onEnd(); }
    };
    Ear owner, late;
    Counted<EventListener> other;
    const auto captured = [&] {
        return std::make_shared<Captured>([&] {
            // This listener belongs to the same owner, so it leaves while UnregisterAll is still
            // busy with that owner's listeners. The handle is emptied as well, so that it no
            // longer keeps the listener out of the pool.
            std::exchange(other, nullptr)->Unregister();
            // Out of the pool comes the listener that has just gone there.
            bus->RegisterListenerWithObject(&Ear::OnSignal, &late);
        });
    };
    bus->RegisterListenerWithObject<Signal>([kept = captured()] {}, &owner);
    other = bus->RegisterListenerWithObject(&Ear::OnSignal, &owner);
    bus->UnregisterAll(&owner);
    SendNow(1);
    EXPECT_THAT(owner.heard, IsEmpty());
    EXPECT_THAT(late.heard, ElementsAre(1));
}

TEST_F(EventSystemTest, AListenerLeavesTheBusThatItIsRegisteredAt) {
    Ear ear;
    const auto other = EventSystem::Allocate();
    // The handle keeps the listener out of the pool after Unregister, so that it can be registered
    // again at another bus below.
    const auto listener = other->RegisterListenerWithObject(&Ear::OnSignal, &ear);
    EventSystem::Instance().RegisterListenerWithObject(&Ear::OnSignal, &ear);
    // Only the registration at other ends here. The one at the shared bus belongs to a different
    // listener and still hears 3 at the end. Unregistering a second time does nothing.
    listener->Unregister();
    listener->Unregister();
    other->SendEvent(Signal::Allocate(1), EventSystem::ForceNow);
    EXPECT_THAT(ear.heard, IsEmpty());
    bus->RegisterListener(*listener);
    SendNow(2);
    EventSystem::Instance().SendEvent(Signal::Allocate(3), EventSystem::ForceNow);
    EXPECT_THAT(ear.heard, ElementsAre(2, 3));
}

TEST_F(EventSystemTest, ListenersDropOutWhenTheirOwnerDiesWithoutAWord) {
    std::vector<int> heard;
    for (int i = 0; i < 200; ++i) {
        const auto ear = std::make_unique<Ear>();
        // The ear dies at the end of each round without unregistering, which leaves the bus with a
        // listener for a dead owner.
        bus->RegisterListenerWithObject(&Ear::OnSignal, ear.get());
    }
    Ear alive;
    bus->RegisterListenerWithObject(&Ear::OnSignal, &alive);
    std::vector<Counted<EventListener>> forgotten;
    bus->DumpInvalidListener(forgotten);
    EXPECT_FALSE(forgotten.empty());
    // The name is kept by the listener itself, so it can still tell the class of an owner that is
    // gone.
    EXPECT_THAT(forgotten.front()->CacheName(), HasSubstr("Ear"));
    forgotten.clear();
    SendNow(1);
    EXPECT_THAT(alive.heard, ElementsAre(1));
    bus->DumpInvalidListener(forgotten);
    EXPECT_THAT(forgotten, IsEmpty());
}

TEST_F(EventSystemTest, ARegisteredListenerCannotBeReleased) {
    const auto listener = bus->RegisterListener<Signal>([] {});
    // The bus and the local handle hold one count each. This gives up one of them, so the next
    // Release would free a listener that is still registered, and it throws instead.
    listener->Release();
    EXPECT_THROW(listener->Release(), std::logic_error);
    // Gives back the count taken above, which the handle releases when it goes out of scope.
    listener->Retain();
    listener->Unregister();
}

// Only counts the requests and never drains by itself, so the test decides when ExecuteProcess
// runs.
struct Driver : IEventExecuteEntry {
    int requests = 0;
    void StartProcessEvent() override { ++requests; }
};

TEST_F(EventSystemTest, TheDriverIsAskedOncePerDrain) {
    std::vector<int> heard;
    bus->RegisterListener<Signal>([&](const Signal& signal) {
        heard.push_back(signal.Number);
        if (signal.Number < 10) bus->SendEvent(Signal::Allocate(signal.Number * 10));
    });
    bus->SendEvent(Signal::Allocate(1));
    bus->ExecuteProcess();
    EXPECT_THAT(heard, IsEmpty()) << "without a driver events wait";
    Driver driver;
    // Signal 1 is already waiting, so the new driver is asked at once. Sending 2 does not ask
    // again, because that drain is still to come.
    bus->SetExecuteEntry(&driver);
    bus->SendEvent(Signal::Allocate(2));
    EXPECT_EQ(driver.requests, 1);
    bus->ExecuteProcess();
    // Signals sent by a handler join the end of the queue and are delivered in the same drain: 1
    // adds 10, 2 adds 20, and those two add nothing more.
    EXPECT_THAT(heard, ElementsAre(1, 2, 10, 20));
    bus->SendEvent(Signal::Allocate(30));
    EXPECT_EQ(driver.requests, 2);

    Driver next;
    // Signal 30 is still waiting when the driver changes.
    bus->SetExecuteEntry(nullptr);
    bus->SetExecuteEntry(&next);
    EXPECT_EQ(next.requests, 1) << "the drain that the old driver was asked for would never come";
    // The bus belongs to the fixture and outlives this driver, so it must let go of the pointer
    // first.
    bus->SetExecuteEntry(nullptr);
}

TEST_F(EventSystemTest, ADrainOutlastsTheLastHolderOfItsBus) {
    std::shared_ptr<EventSystem> own = EventSystem::Allocate();
    Driver driver;
    own->SetExecuteEntry(&driver);
    std::vector<int> heard;
    own->RegisterListener<Signal>([&](const Signal& signal) {
        heard.push_back(signal.Number);
        // This drops the last outside holder of the bus that is calling the handler. The bus has
        // to live until its drain ends, or signal 2 would be lost and the running handler
        // destroyed.
        own = EventSystem::Allocate();
    });
    own->SendEvent(Signal::Allocate(1));
    own->SendEvent(Signal::Allocate(2));
    own->ExecuteProcess();
    EXPECT_THAT(heard, ElementsAre(1, 2));
}

}  // namespace
}  // namespace CommonUtility::EventSystem
