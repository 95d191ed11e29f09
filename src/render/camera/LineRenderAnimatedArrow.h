#pragma once

#include "core/types/EnumNames.h"
#include "engine/render/Texture.h"
#include "engine/template/Field.h"

namespace Engine {
class LineRenderer;
class Material;
}  // namespace Engine

/// Lets arrows run along the line of its object, the same size on a line of any length.
class LineRenderAnimatedArrow : public Engine::Component {
public:
    NESTED_NAMED_ENUM(ColorIndex, Gray = 0, Green, Orange, Red);

    // By ColorIndex.
    Engine::FieldList<std::shared_ptr<Engine::Texture>> ColorTextures{this, "ColorTextures"};
    Engine::FieldList<std::shared_ptr<Engine::Texture>> ColorTexture2s{this, "ColorTexture2s"};
    // Repeats of the two textures on each unit of length.
    Engine::Field<float> mainTilingScale{this, "mainTilingScale", 0.25f};
    Engine::Field<float> tilingScale{this, "tilingScale", 4};
    Engine::Field<float> speedScale{this, "speedScale", 1.5f};

    // The line keeps its number of points; the first two give its length. Nothing happens with fewer, or without a
    // line.
    void SetAnimate(const std::vector<Engine::Vector3>& points, float speed, ColorIndex colorIndex);
    /// Keeps the colour.
    void UpdateLine(const std::vector<Engine::Vector3>& points, float speed);

private:
    /// The line's own material, or null.
    Engine::Material* Stretch(const std::vector<Engine::Vector3>& points, float speed);

    Engine::Ref<Engine::LineRenderer> _lineRender;
};
