#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/maths/Geometry.h"

namespace Engine {

/// Reads "#RRGGBB", "#RRGGBBAA" and the short forms "#RGB" and "#RGBA".
std::optional<Color> ParseColor(std::string_view text);

enum class Alpha { Drop, Show };
/// The colour as "RRGGBBAA" or "RRGGBB", without the leading "#".
std::string ColorCode(const Color& color, Alpha alpha = Alpha::Show);

}  // namespace Engine
