/*
 * Sends a skill input over the event bus and checks that a listener receives its type, index and
 * trigger point unchanged.
 */
#include "battle/UserInputEvent.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "events/bus/EventSystemEntry.h"

TEST(UserInputEventTest, CarriesTheInputToTheBattle) {
    Engine::TestWorld world;
    auto& bus = CommonUtility::EventSystem::EventSystem::Instance();
    GameLogic::UserInputData heard;
    bus.RegisterListener<UserInputEvent>([&](UserInputEvent& event) { heard = event.InputData; });
    bus.SendEvent(UserInputEvent::Allocate(GameLogic::UserInputType::UseSkill, 2, nullptr, {-1.25f, 0, 0.1f}, {}),
                  true);
    EXPECT_EQ(heard.type, GameLogic::UserInputType::UseSkill);
    EXPECT_EQ(heard.index, 2);
    // Exact comparison works because the floats are only handed on, not computed with.
    EXPECT_EQ(heard.triggerPoint.x(), -1.25f);
    EXPECT_EQ(heard.triggerPoint.z(), 0.1f);
}
