/*
 * Sends events through an EventSystem and checks which listeners hear them and in what order.
 * Listeners append letters or numbers to the shared string heard, so the order of calls can be
 * read as text. SendNow delivers at once and Ring also takes the text out, while a queued event
 * waits for ExecuteProcess. The fixture fails a test that ends with text left in heard, so each
 * test must take out what it caused.
 */
#include "battle/field/BattleEventSystem.h"

#include <gtest/gtest.h>

#include <array>
#include <stdexcept>
#include <string>

namespace BattleEvent {
namespace {

struct Bell : EventBase<Bell> {
    explicit Bell(int strokes = 0) : strokes(strokes) {}
    int strokes;
};
struct Horn : EventBase<Horn> {};

class BattleBus : public testing::Test {
protected:
    ~BattleBus() override { EXPECT_EQ(heard, "") << "was heard but not checked"; }

    /// The listener notes its letter and is its own owner.
    template <class T = Bell>
    EventListener<T>* Listen(char name, std::function<void()> then = {}, const EventTagData& tag = {}) {
        return bus.RegisterListener<T>(
            [this, name, then](T&) {
                heard += name;
                if (then) then();
            },
            OwnerOf(name), tag);
    }
    // The address of an array element is the owner's identity, so a letter needs a code below 128
    // and gives the same owner each time.
    Owner OwnerOf(char name) { return &_owners.at(name); }
    template <class T = Bell>
    void SendNow(const EventTagData& tag = {}) {
        const auto event = T::Allocate(*context);
        event->EventTag = tag;
        bus.SendEvent(event, true);
    }
    std::string Ring(const EventTagData& tag = {}) {
        SendNow(tag);
        return std::exchange(heard, {});
    }

    const Handle<GameLogic::BattleContext> context = GameLogic::BattleContext::Create();
    EventSystem bus{*context};
    std::string heard;

private:
    std::array<int, 128> _owners{};
};

TEST_F(BattleBus, ANewListenerTakesThePlaceThatWasVacatedLast) {
    for (const char name : {'A', 'B', 'C'}) Listen(name);
    EXPECT_EQ(Ring(), "ABC");
    // A's place is vacated first and B's last, so D takes B's and E takes A's: the places then
    // read E, D, C.
    bus.UnregisterAll(OwnerOf('A'));
    bus.UnregisterAll(OwnerOf('B'));
    Listen('D');
    Listen('E');
    EXPECT_EQ(Ring(), "EDC");
}

TEST_F(BattleBus, TheNextBattleDoesNotInheritVacatedPlaces) {
    for (const char name : {'A', 'B', 'C'}) Listen(name);
    bus.UnregisterAll(OwnerOf('A'));
    bus.UnregisterAll(OwnerOf('B'));
    // Without this call D and E would fill the places of B and A, giving EDC as in the test
    // before.
    bus.ForgetHistory();
    Listen('D');
    Listen('E');
    EXPECT_EQ(Ring(), "CDE");
    bus.UnregisterAll(OwnerOf('C'));
    EXPECT_EQ(Ring(), "DE");
}

TEST_F(BattleBus, QueuedEventsComeInOrderAndThoseSentAtOnceBeforeThem) {
    Listen<Horn>('h');
    bus.RegisterListener<Bell>([this](Bell& bell) {
        heard += std::to_string(bell.strokes);
        // Stroke 1 queues 3 behind the waiting 2 but sends a Horn at once, which gives 1, h, 2, 3.
        // The 9 was dropped by Clear.
        if (bell.strokes != 1) return;
        bus.SendEvent(Bell::Allocate(*context, 3));
        SendNow<Horn>();
    });
    bus.SendEvent(Bell::Allocate(*context, 9));
    bus.Clear();
    bus.SendEvent(Bell::Allocate(*context, 1));
    bus.SendEvent(Bell::Allocate(*context, 2));
    EXPECT_EQ(heard, "");
    bus.ExecuteProcess();
    bus.ExecuteProcess();
    EXPECT_EQ(std::exchange(heard, {}), "1h23");
}

TEST_F(BattleBus, AFailureLeavesTheLaterEventsQueued) {
    bus.RegisterListener<Horn>([](Horn&) { throw std::runtime_error("hoarse"); });
    Listen('A');
    bus.SendEvent(Horn::Allocate(*context));
    bus.SendEvent(Bell::Allocate(*context));
    EXPECT_THROW(bus.ExecuteProcess(), std::runtime_error);
    EXPECT_EQ(heard, "");
    // The Horn has left the queue although its listener threw, or this call would throw again.
    bus.ExecuteProcess();
    EXPECT_EQ(std::exchange(heard, {}), "A");
}

TEST_F(BattleBus, ATagNarrowsAnEventToItsListeners) {
    Listen('A');
    Listen('B', {}, EventTagData::Tag(5));
    Listen('C', {}, EventTagData::Tag("port"));
    EXPECT_EQ(Ring(), "ABC");
    EXPECT_EQ(Ring(EventTagData::Tag(5)), "B");
    EXPECT_EQ(Ring(EventTagData::Tag(std::string("port"))), "C");
    EXPECT_EQ(Ring(EventTagData::Tag(6)), "");
    bus.UnregisterAll(OwnerOf('B'));
    EXPECT_EQ(Ring(EventTagData::Tag(5)), "");
}

TEST_F(BattleBus, AListenerForOneEventWaitsForItsCondition) {
    bool isTime = false;
    EventListener<Bell>* const listener = Listen('A');
    listener->IsOnce = true;
    listener->AddCondition([&isTime](const Bell&) { return isTime; });
    // The condition fails, so the listener is not used up although IsOnce is set; the first ring
    // it hears is what ends it.
    EXPECT_EQ(Ring(), "");
    isTime = true;
    EXPECT_EQ(Ring(), "A");
    EXPECT_EQ(Ring(), "");
    EXPECT_EQ(bus.RegisterListener<Bell>(nullptr), nullptr);
}

TEST_F(BattleBus, AListenerThatIsUnregisteredMeanwhileStillHearsAndTheLastDoesNot) {
    Listen('A', [this] {
        bus.UnregisterAll(OwnerOf('B'));
        Listen<Horn>('h');  // would take B's memory if that were free
    });
    Listen('B');
    Listen('C');
    // B leaves during A's turn yet still hears this ring, while C, the last in line, misses it and
    // is back for the next.
    EXPECT_EQ(Ring(), "AB");
    EXPECT_EQ(Ring(), "AC");
}

TEST_F(BattleBus, AListenerThatIsRegisteredMeanwhileWaitsForTheNextEvent) {
    Listen('A', [this] { Listen('B'); })->IsOnce = true;
    EXPECT_EQ(Ring(), "A");
    EXPECT_EQ(Ring(), "B");
}

TEST_F(BattleBus, AnEventInsideAnotherOverwritesTheFirstListeners) {
    Listen('A', [this] { SendNow<Horn>(); });
    Listen('B');
    Listen('C');
    Listen<Horn>('x');
    // The Horn's two listeners take over the first two places of the list the Bell is going
    // through. A has had its turn, so B is lost, and C in the third place still hears.
    Listen<Horn>('y');
    EXPECT_EQ(Ring(), "AxyC");
}

TEST_F(BattleBus, AnEventInsideAnotherThatNeedsALargerBufferLeavesEmptyEntries) {
    Listen('A', [this] { SendNow<Horn>(); });
    for (int listener = 0; listener < 149; ++listener) Listen('B');
    Listen<Horn>('x', [this] {
        for (int listener = 0; listener < 251; ++listener) Listen<Horn>('y');
        // x must be gone before the next Horn is sent, or it would call itself without end.
        bus.UnregisterAll(OwnerOf('x'));
        SendNow<Horn>();
    });
    EXPECT_EQ(Ring(), "Ax" + std::string(251, 'y'));
}

TEST_F(BattleBus, AnOwnerIsTheSameByEachOfItsClassesAndIsHeld) {
    struct Bow : virtual GameLogic::Pooled {
        int length = 0;
    };
    struct Stern : virtual GameLogic::Pooled {};
    struct Hull : Bow, Stern {};
    auto hull = context->Make<Hull>();
    Stern* const stern = hull.Get();
    bus.RegisterListenerWithObject<Bell>([this](Bell&) { heard += 'A'; }, static_cast<Bow*>(hull.Get()));
    hull = nullptr;
    EXPECT_EQ(stern->UseCount(), 1);

    // The Stern part of a Hull lies at another address than its Bow part, so comparing the raw
    // pointers would not find the listener registered through Bow.
    bus.UnregisterAll(stern);
    EXPECT_EQ(Ring(), "");
    bus.ForgetHistory();
    EXPECT_EQ(context->LiveObjects(), 0);
}

}  // namespace
}  // namespace BattleEvent
