#pragma once

#include <vector>

#include "engine/maths/Geometry.h"

/// A cell of the area in which an alien swims about its place. The area has 3 × 3 of them, each with a side of 1.
class MoveRect {
public:
    /// The one that holds the position; null outside the area.
    static const MoveRect* At(const Engine::Vector3& position);

    bool IsInside(const Engine::Vector3& position) const { return content.Contains({position.x, position.z}); }
    /// A random one of those that share a side with it, but never `pre`.
    const MoveRect& GetNextRect(const MoveRect* pre = nullptr) const;
    /// Clear of the edges.
    Engine::Vector3 GetRandomInside() const;

private:
    struct Area;

    Engine::Rect content;  ///< x and z
    std::vector<const MoveRect*> refMoveRect;
};
