#pragma once

#include "engine/view/Renderer.h"

namespace Engine {

/// Draws the way that its object has come. Known is how much of it can be seen.
class TrailRenderer final : public Renderer {
public:
    Field<float> lifetime{this, "lifetime", 1};  ///< of each part of the trail, in seconds
    Field<float> width{this, "width", 1};

    /// The trail begins anew where the object is.
    void Clear();
    /// How many seconds of the way can be seen.
    float Seconds() const;

    Bounds WorldBounds() const override { return ToWorld({{}, Vector3::One() * width}); }
    void OnEnabled() override;

private:
    double _cleared = 0;  ///< game time
};

}  // namespace Engine
