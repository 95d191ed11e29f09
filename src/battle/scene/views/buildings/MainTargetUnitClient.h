#pragma once

#include "battle/scene/views/buildings/BuildingUnitClient.h"

/// The view of the building that decides a stage. Its bar is large and always there.
class MainTargetUnitClient : public BuildingUnitClient {
public:
    MainTargetUnitClient()
        : BuildingUnitClient(
              {.explosion = "MainBuildingExplosion", .barSize = 2, .mayHideFullBar = false, .yieldsPoints = false}) {}
};
