#pragma once

#include "engine/object/Data.h"

/// Opens the window of the power towers for one of their spaces.
struct PowerTowerEquipUiInitData : Engine::Data {
    explicit PowerTowerEquipUiInitData(int space) : spaceId(space) {}

    int spaceId;
};
