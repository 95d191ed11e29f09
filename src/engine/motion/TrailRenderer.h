#pragma once

#include "engine/motion/Way.h"
#include "engine/view/Renderer.h"

namespace Engine {

/// Draws the way that its object has come as a ribbon, whose texture runs along x from the object to the oldest part.
/// When the object is put away by moving it very far, the trail stays and dies out.
class TrailRenderer final : public Renderer {
public:
    Field<float> lifetime{this, "lifetime", 1};  ///< of each part of the trail, in seconds
    Field<float> width{this, "width", 1};        ///< grows with the object
    // What a part goes through in its life, evenly.
    Field<std::vector<float>> widths{this, "widths"};  ///< factors
    Field<std::vector<Color>> colors{this, "colors"};
    Field<bool> liesFlat{this, "liesFlat"};  ///< as a wake does; otherwise it faces the eye

    /// The trail begins anew where the object is.
    void Clear();
    /// How many seconds of the way can be seen.
    float Seconds() const;

    Bounds WorldBounds() const override;
    void FillShape(RendererShape& shape, const Matrix& worldToCamera) const override;
    void OnEnabled() override;
    void OnLateFrame() override;

private:
    Way::Stop Present() const;
    float WorldWidth() const;

    double _cleared = 0;  ///< game time
    Way _way;
};

}  // namespace Engine
