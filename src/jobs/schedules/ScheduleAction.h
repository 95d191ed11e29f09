#pragma once

#include <cstdint>

class BuildingSystem;
enum class EScheduleType : std::int32_t;

/// Takes the player from a line of the schedule bar to where such a job is started.
class ScheduleAction {
public:
    // The camera goes there, and the building's ring of buttons opens.
    static void GotoBuilding(int buildingID);
    static void GotoSpace(int spaceID);
    /// Does nothing for marches, ships and the gate.
    static void Goto(EScheduleType type);
    /// Shows what to build next: on the way to a higher headquarters, else anywhere, else an area to unlock.
    static void ClickBuildingSchedule();

    /// The building if it can rise now, else the first that can among those that it waits for; 0 when none can.
    static int GetManufactureBuildingID(const BuildingSystem& buildingSystem, int buildingID);
    /// The first space that is empty or whose building can rise now; 0 without one.
    static int GetPassedSpaceId(const BuildingSystem& buildingSystem);
};
