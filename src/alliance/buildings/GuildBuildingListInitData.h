#pragma once

#include <cstdint>
#include <optional>

#include "engine/object/Data.h"
#include "world/WorldTypes.h"

enum class EWorldBuildingType : std::int32_t;

/// With this the list of the buildings that an alliance can build is opened.
struct GuildBuildingListInitData : Engine::Data {
    std::optional<WorldMapPosition> position;  ///< where it shall stand
    EWorldBuildingType buildingType{};
    // Of a strategic base that is built on.
    std::optional<int> areaSize;
    std::optional<std::uint64_t> areaObjectId;
};
