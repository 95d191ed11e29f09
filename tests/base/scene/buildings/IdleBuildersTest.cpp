/*
 * Presses the idle builders' entry of the schedule and records where the camera is sent, while
 * game master commands raise the buildings between presses. Listeners on the event bus turn a
 * camera event into a short text that the test compares.
 */
#include "base/camera/CameraMoveEvents.h"
#include "base/scene/buildings/PortScene.h"
#include "jobs/schedules/EmptyScheduleInfo.h"
#include "protocol/messages/HomeBase.h"

namespace {

using IdleBuildersTest = PortScene;

TEST_F(IdleBuildersTest, AreLedToWhatCanBeBuiltNext) {
    Enter();
    // Shared with the listeners, which hold their own copies of the pointer and so do not depend
    // on this scope.
    const auto goal = std::make_shared<std::string>();
    auto& bus = CommonUtility::EventSystem::EventSystem::Instance();
    bus.RegisterListener<MoveCameraToBuildingSpaceEvent>(
        [goal](const MoveCameraToBuildingSpaceEvent& event) { *goal = Core::Format("space {0}", event.SpaceId); });
    bus.RegisterListener<MoveCameraToAreaEvent>(
        [goal](const MoveCameraToAreaEvent& event) { *goal = Core::Format("area {0}", event.AreaId); });
    const auto tap = [&] {
        // Without this, a press that sends no event would return the previous goal.
        goal->clear();
        EmptyScheduleInfo(EScheduleType::eCity_Building_Work).OnButtonClick(0);
        PlayFor(0.2);
        return *goal;
    };

    EXPECT_EQ(tap(), "space 1") << "the headquarters";
    SetLevel(1, 2);
    EXPECT_EQ(tap(), "space 8") << "the gate, which the headquarters waits for";
    SetLevel(1, 5);
    EXPECT_EQ(tap(), "space 2");
    for (const int spaceId : {2, 3, 4, 5, 6, 8, 21})
        for (int level = 1; level <= 5; ++level) SetLevel(spaceId, level);
    EXPECT_EQ(tap(), "area 2") << "where the next shipyard stands";
}

}  // namespace
