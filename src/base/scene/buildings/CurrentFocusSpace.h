#pragma once

#include <memory>
#include <utility>

#include "engine/object/Data.h"
#include "engine/object/Tracked.h"

class BuildingSpace;

/// The space that the building windows are about. They share it, and one may point it at another space.
struct CurrentFocusSpace {
    Engine::Ref<BuildingSpace> buildingSpace;
};

/// Opens the ring of actions around a space.
struct FocusUiShowData : Engine::Data {
    explicit FocusUiShowData(std::shared_ptr<CurrentFocusSpace> focus) : focusSpace(std::move(focus)) {}

    std::shared_ptr<CurrentFocusSpace> focusSpace;
};

/// Opens the window that builds and upgrades.
struct CommonBuildingUiData : Engine::Data {
    explicit CommonBuildingUiData(std::shared_ptr<CurrentFocusSpace> focus, int buildingId = 0)
        : focusSpace(std::move(focus)), tobuildingId(buildingId) {}

    std::shared_ptr<CurrentFocusSpace> focusSpace;
    int tobuildingId;  ///< what is to be built on an empty space, else 0
};
