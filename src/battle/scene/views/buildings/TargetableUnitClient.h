#pragma once

#include "battle/scene/views/buildings/BuildingUnitClient.h"

/// The view of a building that does not shoot.
class TargetableUnitClient : public BuildingUnitClient {
public:
    TargetableUnitClient() : BuildingUnitClient(Traits()) {}
};
