#pragma once

#include <string>
#include <utility>

#include "engine/object/Data.h"

/// Opens a window of the power towers for one of their spaces.
struct PowerTowerEquipUiInitData : Engine::Data {
    explicit PowerTowerEquipUiInitData(int space, std::string area = {}) : spaceId(space), spaceStr(std::move(area)) {}

    int spaceId;
    std::string spaceStr;  ///< text key of the area that the space is in, for the window in which towers are placed
};
