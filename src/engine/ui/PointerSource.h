#pragma once

#include <functional>
#include <span>
#include <vector>

#include "engine/maths/Geometry.h"

namespace Engine {

class Runtime;
class SceneObject;

enum class PointerButton { Left, Right, Middle };

/// A finger on the screen or a button of the mouse, as it stands in this frame.
struct PointerState {
    enum class Phase {
        Hovering,  ///< the mouse without a pressed button
        Pressed,   ///< since this frame
        Held,
        Released,   ///< in this frame
        Cancelled,  ///< the device took the finger away: no click follows
    };

    int id = 0;        ///< a finger's id from 0, or one of the ids below
    Vector2 position;  ///< in pixels from the lower left corner of the screen
    Phase phase = Phase::Held;
    PointerButton button = PointerButton::Left;

    static constexpr int LeftMouseButton = -1, RightMouseButton = -2, MiddleMouseButton = -3;
};

/// A collider that lies under a point of the screen.
struct SceneHit {
    SceneObject* object = nullptr;
    float distance = 0;  ///< from the camera
    Vector3 point;       ///< in the world
};

/// Where the input layer, the scene's colliders and the interface meet: `runtime.Service<PointerSource>()`.
class PointerSource {
public:
    explicit PointerSource(Runtime& runtime) : _runtime(runtime) {}

    /// Raises the pointer events of one frame inside the call. The input layer calls it in every Stage::Input, after
    /// its touches have moved on and before its fingers report.
    void Deliver(std::span<const PointerState> pointers);

    /// Tells the nearest list under the point of the wheel's notches. Answers whether there was one.
    bool TurnWheel(Vector2 screenPoint, Vector2 notches);

    /// Whether a widget that takes pointers lies under the point.
    bool IsOverInterface(Vector2 screenPoint);

    /// The view layer sets it: adds all colliders under the point, those of the foremost camera first and each camera's
    /// nearest first.
    std::function<void(Vector2 screenPoint, std::vector<SceneHit>& hits)> findSceneHits;

private:
    Runtime& _runtime;
};

}  // namespace Engine
