#pragma once

#include "engine/models/Facets.h"
#include "engine/models/Statement.h"

namespace Engine::Models {

/// What a shape shows besides its bare form.
enum class Trim { All, Windows, None };

/// The faces of a shape's line, before it is placed. Throws TemplateError.
Facets ShapeOf(const Statement& line, const Palette& palette, Trim trim);

}  // namespace Engine::Models
