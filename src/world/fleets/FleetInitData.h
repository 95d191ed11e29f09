#pragma once

#include "engine/object/Data.h"

namespace Utility::UI {

/// Says what the fleet window is opened for.
struct FleetInitData : Engine::Data {
    enum class UIType { PreEdit = 0, Battle, Reinforcements, CreateRally, JoinRally, Gathering, PVE, Alien };

    explicit FleetInitData(UIType type) : Type(type) {}

    UIType Type;
};

/// To edit the stored fleets.
struct FleetPreEditInitData : FleetInitData {
    FleetPreEditInitData() : FleetInitData(UIType::PreEdit) {}
};

}  // namespace Utility::UI
