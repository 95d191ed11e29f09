/*
 * Checks the hub that steps registered robots: its order, clients that leave during a step, and
 * failures. Each client appends its name to a shared string, which so records who was stepped and
 * when.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "tools/robots/core/RobotBaseComponent.h"

namespace {

struct HubClient final : IUpdateInterface {
    HubClient(std::string name_, std::string& steps_) : name(std::move(name_)), steps(steps_) {
        RobotBaseComponent::RegisterUpdate(*this);
    }
    std::string Account() const override { return name; }
    void OnUpdate(float) override {
        steps += name;
        // Runs a copy, so the callback may replace its own member. The name is added first, so a
        // step that throws is recorded too.
        if (const auto also = then) also();
    }

    std::string name;
    std::string& steps;
    std::function<void()> then;
};

TEST(RobotHub, StepsTheNewestFirstWhoeverLeavesMeanwhile) {
    Engine::TestWorld world;
    std::string steps;
    HubClient a("A", steps);
    auto b = std::make_unique<HubClient>("B", steps);
    HubClient c("C", steps), d("D", steps);
    // Registering again neither steps A twice nor moves it to the front.
    RobotBaseComponent::RegisterUpdate(a);
    world.Step();
    EXPECT_EQ(std::exchange(steps, ""), "DCBA");

    d.then = [&] { RobotBaseComponent::UnRegisterUpdate(d); };
    c.then = [&] { b.reset(); };
    world.Step();
    world.Step();
    // The first step gives DCA, as B is destroyed before its turn, and the second CA.
    EXPECT_EQ(steps, "DCACA");
}

TEST(RobotHub, CountsEveryFailedStepAndLogsEachKindOnceForARobot) {
    Engine::TestWorld world;
    std::string steps;
    HubClient a("A", steps), b("B", steps);
    // The number differs at each throw, yet "no ship" is logged once per robot.
    a.then = b.then = [&] { throw std::runtime_error("no ship " + std::to_string(steps.size())); };
    for (int frame = 0; frame < 3; ++frame) world.Step();
    a.then = [] { throw std::runtime_error("no captain"); };
    world.Step();
    EXPECT_EQ(steps, "BABABABA");
    EXPECT_EQ(RobotBaseComponent::updateUse().FailedStepCount(), 8);
    using testing::ContainsRegex;
    EXPECT_THAT(std::exchange(world.complaints, {}),
                testing::ElementsAre(ContainsRegex("robot B.*no ship"), ContainsRegex("robot A.*no ship"),
                                     ContainsRegex("robot A.*no captain")));
}

}  // namespace
