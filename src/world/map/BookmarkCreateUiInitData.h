#pragma once

#include <optional>
#include <string>

#include "engine/object/Data.h"

/// With this the window is opened in which a place on the map is bookmarked.
struct BookmarkCreateUiInitData : Engine::Data {
    std::optional<int> slotId;  ///< of the bookmark that is edited; a new one has none
    int type = 0;               ///< its BookmarkType
    int k = 0, x = 0, y = 0;
    int size = 1;      ///< of what stands there, in tiles
    std::string name;  ///< a first title
};
