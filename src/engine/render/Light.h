#pragma once

#include "engine/render/Material.h"
#include "engine/template/Field.h"
#include "engine/view/ActiveList.h"

namespace Engine {

/// Shines on the scene, along its object's forward direction unless it is a point light. Shaders are handed
/// directional ones alone; see Lighting.
class Light final : public Component, public ActiveList<Light>::Member {
public:
    enum class Kind { Spot, Directional, Point };
    enum class ShadowKind { None, Hard, Soft };
    enum class Importance { Automatic, PerPixel, PerVertex };

    Field<Kind> kind{this, "kind", Kind::Directional};
    Field<Color> color{this, "color", Color::White()};
    Field<float> intensity{this, "intensity", 1};
    Field<float> indirectIntensity{this, "indirectIntensity", 1};  ///< of what surfaces throw back
    Field<float> range{this, "range", 10};                         ///< of point and spot lights, in world units
    Field<float> angle{this, "angle", 30};                         ///< of the cone of a spot light, in degrees
    Field<int> cullingMask{this, "cullingMask", -1};               ///< the layers that it lights
    Field<Importance> importance{this, "importance"};
    Field<std::shared_ptr<Material>> flare{this, "flare"};  ///< drawn over a view that looks into the light

    Field<ShadowKind> shadows{this, "shadows"};
    Field<float> shadowStrength{this, "shadowStrength", 1};
    Field<int> shadowResolution{this, "shadowResolution", -1};  ///< a Shadows::Resolution; -1 for that of the settings
    Field<float> shadowBias{this, "shadowBias", 0.05f};
    Field<float> shadowNormalBias{this, "shadowNormalBias", 0.4f};
    Field<float> shadowNearPlane{this, "shadowNearPlane", 0.2f};

    void OnEnabled() override;
    void OnDisabled() override;
};

}  // namespace Engine
