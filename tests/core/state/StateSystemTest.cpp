/*
 * Drives a manager and its processors through hooks that append to one shared list, so the order
 * of the passes inside Update can be read from that list. The state's Process runs a function that
 * the tests replace, which lets them count updates or act in the middle of a pass. A processor is
 * created and then initialized before Update is called.
 */
#include "core/state/StateSystem.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace StateSystem {
namespace {

using testing::ElementsAre;

class Fleet;

class Ship : public StateProcessor {
public:
    explicit Ship(Fleet& fleet) : _fleet(fleet) {}
    bool PostUpdate(float deltaTime) override;
    std::function<void()> process = [] {};

private:
    struct Sail : State {
        Sail(Ship& ship) : State(ship, "Sail"), owner(ship) {}
        void Enter(const std::string&) override {}
        void Process(float) override { owner.process(); }
        void Exit() override {}
        Ship& owner;
    };
    void SetStateMap() override { _stateMaps.Add(std::make_unique<Sail>(*this)); }
    std::string GetDefaultStateName() const override { return "Sail"; }

    Fleet& _fleet;
};

class Fleet : public StateProcessorManager {
public:
    using StateProcessorManager::CreateStateProcessor;
    // The unchecked cast holds because BuildStateProcessor makes nothing but ships; null for a
    // removed id stays null.
    Ship* Find(int id) const { return static_cast<Ship*>(GetStateProcessor(id)); }
    std::vector<std::string> calls;

private:
    void ProcessBeforePostUpdate(float) override { calls.push_back("between"); }
    std::unique_ptr<StateProcessor> BuildStateProcessor() override { return std::make_unique<Ship>(*this); }
};

bool Ship::PostUpdate(float) {
    _fleet.calls.push_back("post");
    return true;
}

TEST(StateSystemTest, AManagerUpdatesItsProcessorsInPasses) {
    Fleet fleet;
    for (const int id : {0, 1}) {
        ASSERT_EQ(fleet.CreateStateProcessor(), id);
        EXPECT_TRUE(fleet.Find(id)->Initialize(nullptr));
        fleet.Find(id)->process = [&fleet] { fleet.calls.push_back("update"); };
    }
    // Switching off updates for processor 1 leaves a single "update", yet both ships still get
    // their post update and the count stays 2.
    fleet.Find(1)->ChangeUpdateState(false);
    fleet.Update(0.1f);
    EXPECT_THAT(fleet.calls, ElementsAre("update", "between", "post", "post"));
    EXPECT_EQ(fleet.CurrentUpdateCount(), 2);
    EXPECT_TRUE(fleet.Remove(0));
    EXPECT_FALSE(fleet.Remove(0));
    EXPECT_EQ(fleet.Find(0), nullptr);
    // A freed id is not handed out again: 0 is free, yet the next is 2. Clear starts the count
    // anew.
    EXPECT_EQ(fleet.CreateStateProcessor(), 2);
    fleet.Clear();
    EXPECT_EQ(fleet.CreateStateProcessor(), 0);
}

TEST(StateSystemTest, AProcessorCannotEndAnotherDuringAPass) {
    Fleet fleet;
    fleet.CreateStateProcessor();
    fleet.Find(0)->Initialize(nullptr);
    // Removal from inside the pass throws out of Update and leaves the ship in place, so the later
    // Remove succeeds.
    fleet.Find(0)->process = [&] { fleet.Remove(0); };
    EXPECT_THROW(fleet.Update(0.1f), std::logic_error);
    EXPECT_TRUE(fleet.Remove(0));
}

}  // namespace
}  // namespace StateSystem
