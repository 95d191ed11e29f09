#pragma once

#include "engine/maths/Geometry.h"

namespace Engine {

enum class Typeface {
    Text,
    Medium,  ///< of names and numbers: a little heavier
    Title,
};

/// How characters look, apart from their size and colour. Lengths are units of the canvas.
struct TextStyle {
    Typeface typeface = Typeface::Text;
    bool bold = false, italic = false, underline = false;
    /// Outline and shadow take no room in the layout.
    float outlineWidth = 0;
    Color outlineColor = Color::Black();
    Vector2 shadowOffset;  ///< zero for no shadow
    Color shadowColor = Color::Black();

    friend bool operator==(const TextStyle&, const TextStyle&) = default;
};

}  // namespace Engine
