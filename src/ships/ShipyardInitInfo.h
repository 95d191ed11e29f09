/*
 * Bundles what a shipyard's window starts from: the space, the kind of manufacture and a fallback
 * ship type. Allocate fills all three in a new shared object; one made without it has space 0 and
 * zero-valued enums.
 */
#pragma once

#include <memory>

#include "engine/object/Data.h"
#include "ships/ShipManufactureType.h"
#include "tables/ships/ShipTypes.h"

/// Opens a shipyard's window.
struct ShipyardInitInfo : Engine::Data {
    int SpaceId = 0;
    ShipManufactureType ManufactureType{};
    EShipType ShipType{};  ///< whose tab is shown when nothing better is known

    static std::shared_ptr<ShipyardInitInfo> Allocate(int spaceId, ShipManufactureType manufactureType,
                                                      EShipType shipType) {
        const auto info = std::make_shared<ShipyardInitInfo>();
        info->SpaceId = spaceId;
        info->ManufactureType = manufactureType;
        info->ShipType = shipType;
        return info;
    }
};
