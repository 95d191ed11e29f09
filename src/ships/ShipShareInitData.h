#pragma once

#include <memory>
#include <vector>

#include "engine/object/Data.h"

class PartInfoBind;

/// A ship that somebody shares, with its parts. The share window opens with it.
struct ShipShareInitData : Engine::Data {
    ShipShareInitData(int ship, std::vector<std::shared_ptr<PartInfoBind>> parts)
        : shipId(ship), equips(std::move(parts)) {}

    int shipId;
    std::vector<std::shared_ptr<PartInfoBind>> equips;
};
