/*
 * Checks a list that hands out requests for data by key and completes them when the answer
 * arrives. Add gives a request that a routine can await, Update completes it and keeps the answer
 * for whoever asks next, and Empty completes it without an answer. The list holds two keys here,
 * so a third one drives another out. The engine's world is there to step the waiting routine.
 */
#include "net/queries/RequestWaitingObjectList.h"

#include <gtest/gtest.h>

#include <string>

#include "engine/TestWorld.h"
#include "engine/loop/Routine.h"

namespace {

/// What a player answers when he is asked for his ship.
struct Profile : IRequestWaitingData<std::string, std::string> {
    const std::string& DataKey() const override { return name; }
    void SetDataKey(const std::string& key) override { name = key; }
    void Update(const std::string& answer) override { ship = answer; }

    std::string name, ship;
};

struct RequestWaitingObjectListTest : testing::Test {
    bool Knows(const char* name) const { return profiles.Get(name) != nullptr; }

    Engine::TestWorld world;
    RequestWaitingObjectList<std::string, Profile, std::string> profiles{2};
};

TEST_F(RequestWaitingObjectListTest, AllWhoAskHearOneAnswer) {
    const auto first = profiles.Add("Ahab"), second = profiles.Add("Ahab");
    EXPECT_EQ(first, second);
    EXPECT_EQ(first->Info()->ship, "");
    bool isOver = false;
    // The request and the flag come in as parameters, not as captures: the lambda is gone after
    // this statement, but the routine keeps its parameters until it ends.
    world.StartRoutine([](auto request, bool& isOver) -> Engine::Routine {
        co_await request;
        isOver = true;
    }(first, isOver));
    world.Step();
    EXPECT_FALSE(isOver);
    profiles.Update("Ahab", "Pequod");
    world.Step();
    EXPECT_TRUE(isOver);
    EXPECT_EQ(second->Info()->ship, "Pequod");

    const auto again = profiles.Add("Ahab");
    EXPECT_FALSE(again->IsDone());
    EXPECT_EQ(again->Info()->ship, "Pequod") << "the old answer is there at once";
}

TEST_F(RequestWaitingObjectListTest, ForgetsWhatWasFilledLongestAgo) {
    // The order of filling is Ahab, Nemo; Ahab's answer makes it Nemo, Ahab, so Hook drives out
    // Nemo. After that Nemo drives out Ahab, and Sparrow drives out Hook.
    const auto ahab = profiles.Add("Ahab");
    profiles.Add("Nemo");
    profiles.Update("Ahab", "Pequod");
    profiles.Get("Nemo");
    profiles.Add("Nemo");  // reading and asking again count for nothing
    const auto hook = profiles.Add("Hook");
    EXPECT_TRUE(Knows("Ahab"));
    EXPECT_FALSE(Knows("Nemo"));
    profiles.Add("Nemo");
    profiles.Add("Sparrow");
    profiles.Update("Hook", "Jolly Roger");
    EXPECT_FALSE(Knows("Hook"));
    EXPECT_FALSE(hook->IsDone()) << "its answer came too late";
}

TEST_F(RequestWaitingObjectListTest, RemembersWhomTheServerDoesNotKnow) {
    auto nobody = profiles.Add("Nobody");
    EXPECT_TRUE(profiles.Empty("Nobody"));
    EXPECT_TRUE(nobody->IsDone() && nobody->IsEmpty());
    EXPECT_FALSE(profiles.Empty("Nobody"));
    EXPECT_TRUE(profiles.IsEmpty("Nobody"));

    // Kept only to compare addresses. Once the last handle is let go, the next Add takes the same
    // object from the pool, and its empty mark must be gone.
    const auto* const pooled = nobody.Get();
    nobody = nullptr;
    const auto ahab = profiles.Add("Ahab");
    ASSERT_EQ(ahab.Get(), pooled);
    EXPECT_FALSE(ahab->IsEmpty()) << "another question used the object before";

    profiles.Add("Nobody");
    // An answer does not lift the mark; only ClearEmptyList does.
    profiles.Update("Nobody", "Nautilus");
    EXPECT_TRUE(profiles.IsEmpty("Nobody"));
    profiles.ClearEmptyList();
    EXPECT_FALSE(profiles.IsEmpty("Nobody"));
}

TEST_F(RequestWaitingObjectListTest, AForgottenKeyIsAskedAfresh) {
    const auto lost = profiles.Add("Ahab");
    EXPECT_TRUE(profiles.Remove("Ahab"));
    EXPECT_FALSE(profiles.Remove("Ahab"));
    profiles.Update("Ahab", "Pequod");
    EXPECT_FALSE(lost->IsDone());

    const auto next = profiles.Add("Ahab");
    EXPECT_NE(next, lost);
    profiles.Update("Ahab", "Pequod");
    EXPECT_TRUE(next->IsDone());
    profiles.Clear();
    EXPECT_FALSE(Knows("Ahab"));
}

/// The owner answers by itself while what it knows is fresh.
TEST_F(RequestWaitingObjectListTest, AnAnsweredRequestIsNotUsedAgain) {
    const auto fresh = profiles.Add("Ahab");
    // This completes the request without going through the list, which must still see that it is
    // done and make a new one for the next Add.
    fresh->Update(fresh->Info());
    EXPECT_FALSE(profiles.Add("Ahab")->IsDone());
}

}  // namespace
