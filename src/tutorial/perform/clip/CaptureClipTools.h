#pragma once

#include "engine/maths/Geometry.h"

namespace Engine {
class RectTransform;
class Transform;
}  // namespace Engine

/// Where the targets of a lesson are. What was found last stays, for developers.
class CaptureClipTools {
public:
    static Engine::Vector3 CachedCenter();
    static Engine::Bounds CachedBounds();

    /// The middle of a widget in the world, moved as its IFocusGUIOffset says.
    static Engine::Vector3 GetGraphicCenter(Engine::RectTransform& rect);
    /// The box around all meshes of an object, or its mere place when it has none.
    static Engine::Bounds GetTargetBounds(Engine::Transform& target);
    static Engine::Rect RectTransformToScreenSpace(Engine::RectTransform& rect);

private:
    struct Found {
        Engine::Vector3 center;
        Engine::Bounds bounds;
    };
    static Found& Last();
};
