/*
 * A small ship is built from a template text and its slots are looked up by full name and by key.
 * No frame is run, so the slots must be available as soon as the ship is instantiated.
 */
#include "render/grid/SlotProcessor.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/template/Template.h"

TEST(SlotProcessorTest, ItFindsActiveSlotsInTheOrderOfTheHierarchy) {
    Engine::TestWorld world;
    // Slots at several depths, one in lower case, one below an inactive parent and one with a
    // repeated name check what is collected and in which order.
    const auto model = world.Service<Engine::Templates>().Read(R"({
        "name": "Slot_root", "components": {"SlotProcessor": {}}, "children": [
            {"name": "Hull", "children": [{"name": "Slot_attack2"}, {"name": "slot_attack"}]},
            {"name": "Hidden", "active": false, "children": [{"name": "Slot_attack3"}]},
            {"name": "Slot_attack1"}, {"name": "Slot_attack2"}]})",
                                                               "test");
    const Engine::SceneObject& ship = model->Instantiate();
    const SlotProcessor& slots = *ship.Get<SlotProcessor>();
    Engine::Transform *const first = ship.GetTransform().Find("Hull/Slot_attack2"), *const second =
                                                                                        ship.GetTransform().Child(2);

    // The root, Hull/Slot_attack2 and Slot_attack1 count. The repeated name is logged and left
    // out.
    EXPECT_EQ(slots.GetSlotCounts(), 3);
    EXPECT_EQ(slots.GetSlotTransform("Slot_root"), &ship.GetTransform());
    EXPECT_EQ(slots.GetSlotTransform("attack1"), nullptr);
    EXPECT_EQ(slots.GetFirstSlotTransformByKey("attack"), first);
    // Keys are compared with regard to case.
    EXPECT_EQ(slots.GetFirstSlotTransformByKey("Attack"), nullptr);
    // The entry already in the list must survive, since results are appended to what the caller
    // passes.
    std::vector<Engine::Transform*> found{nullptr};
    slots.GetSlotTransformsByKey("attack", found);
    EXPECT_THAT(found, testing::ElementsAre(nullptr, first, second));
    EXPECT_THAT(world.complaints, testing::ElementsAre(testing::HasSubstr("Duplicated Slot? name = Slot_attack2")));
}
