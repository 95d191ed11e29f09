/*
 * Adds four events to one mapping and shows that a key raises just the first event that carries
 * it. Matching respects case, and an empty key raises nothing.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "ui/animation/EngineEventTriggerMapping.h"

namespace {

using testing::ElementsAre;

TEST(EngineEventTriggerMappingTest, TheFirstEventWithTheKeyIsRaised) {
    Engine::TestWorld world;
    auto& mapping = Engine::SceneObject::Create("mapping").Add<EngineEventTriggerMapping>();
    std::vector<int> raised;
    int number = 0;
    for (const char* key : {"", "sunk", "won", "sunk"}) {
        auto& event = mapping.events.Add().Get();
        event.key = std::string(key);
        event.trigger.Add(&mapping, [&raised, number = number++] { raised.push_back(number); });
    }
    // "won" raises event 2 and "sunk" raises 1 but not its duplicate 3; "" stays silent although
    // event 0 has that key.
    for (const char* value : {"won", "", "Won", "sunk", "lost"}) mapping.Trigger(value);
    EXPECT_THAT(raised, ElementsAre(2, 1));
}

}  // namespace
