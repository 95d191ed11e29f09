#pragma once

#include "tables/RowGroups.h"

namespace TableManager {

/// The level in an id that is its owner's id × 100 + the level; OwnerOf answers the owner.
constexpr int LevelOf(int id) {
    return id % 100;
}

}  // namespace TableManager
