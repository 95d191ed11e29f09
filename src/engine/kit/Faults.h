#pragma once

#include <array>
#include <string_view>

namespace Engine::Kit {

/// What the checks find in a window.
enum class Fault {
    MadeUp,     ///< no object bears the name of a field
    Cut,        ///< a text lacks room
    RawKey,     ///< a text shows its key
    Glyph,      ///< no font has a character
    Sprite,     ///< a picture has no sprite, or one that does not exist
    Overlap,    ///< two siblings lie over each other, and neither is a layer that fills their parent
    Outside,    ///< a child reaches out of its parent
    OffScreen,  ///< a control reaches out of the screen
    Covered,    ///< a press on the middle of a control meets something else
};

/// What `allow=` calls them.
constexpr std::array<std::string_view, 9> FaultNames{"madeUp",  "cut",     "rawKey",    "glyph",  "sprite",
                                                     "overlap", "outside", "offScreen", "covered"};

constexpr int BitOf(Fault fault) {
    return 1 << int(fault);
}

}  // namespace Engine::Kit
