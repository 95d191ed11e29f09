#pragma once

#include <cstdint>
#include <optional>

enum class NewbieFlag : std::int32_t;

/// The flag of the tutorial that remembers that a kind of building was announced. Not all kinds have one.
struct BuildingIdToNewbieFlagConverter {
    static std::optional<NewbieFlag> Convert(int buildingId);
};
