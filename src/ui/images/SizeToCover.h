#pragma once

#include "engine/maths/Vector.h"

/// The size with the proportions of the content that just covers an area: it fits in one direction and goes beyond the
/// area in the other.
inline Engine::Vector2 SizeToCover(Engine::Vector2 content, Engine::Vector2 area) {
    if (content.x / content.y > area.x / area.y) return {content.x * area.y / content.y, area.y};
    return {area.x, content.y * area.x / content.x};
}
