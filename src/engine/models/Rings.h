#pragma once

#include <vector>

#include "engine/models/Facets.h"

/// Most shapes are a stack of rings with bands between them.
namespace Engine::Models {

/// Runs from +x towards +z, which is anticlockwise when seen from above.
using Ring = std::vector<Corner>;

/// Top edges catch the light.
constexpr float EdgeShade = 1.1f;

/// Shapes darken towards their foot; `height` runs from 0 to 1.
constexpr float ShadeAt(float height) {
    return Mix(0.8f, 1.f, height);
}

/// With a flat side towards +z.
Ring Circle(float radius, int sides, float y = 0);
/// Smaller by this distance all round.
Ring Inset(const Ring& ring, float distance);
Ring Raised(Ring ring, float distance, float shade);

/// Both have as many corners. Faces outwards when `to` lies above `from`, and upwards when it lies inside.
void AddBand(Facets& facets, PaintId paint, const Ring& from, const Ring& to);
enum class Facing { Up, Down };
/// The ring need not be convex.
void AddLid(Facets& facets, PaintId paint, const Ring& ring, Facing facing);

}  // namespace Engine::Models
