#pragma once

#include <functional>

#include "engine/object/Component.h"

/// Between things that stir the sea and whoever draws that. It is a service of the runtime; without a renderer both
/// calls do nothing.
struct WaterImpulserSystem {
    // What the renderer fills in.
    std::function<void(Engine::SceneObject&)> addWaterImpulserDelegate;
    std::function<void()> clearRipple;

    /// The object moves in this frame.
    static void CapturerImpulser(Engine::SceneObject& object);
    /// Smooths the sea, so that a cutscene does not begin or end among old wakes.
    static void ClearRippleContent();
};

/// Reports its object in every frame in which it has moved.
class WaterImpulser : public Engine::Component {
public:
    void OnStart() override;
    void OnFrame() override;
};
