#pragma once

#include <optional>

#include "engine/view/ActiveList.h"
#include "engine/view/ShadowMap.h"

namespace Engine {

class Light;
class Mesh;

/// Hands shaders the light and the air of the scene: `runtime.Service<Lighting>()`. "Shaders/Common/Scene.glsl" lists
/// the values.
///
/// A thing is lit by one sun: the strongest directional light whose mask holds its layer. The sun of the default layer
/// casts the shadows, for enabled cameras. Those that draw on request, such as mirrors, go without.
class Lighting {
public:
    explicit Lighting(Runtime& runtime);

    /// Null when none shines on the layer.
    const Light* SunOf(int layer) const;

    /// Before a camera draws, with what it sees. May choose other targets.
    void Prepare(const Camera& camera);
    /// For what that camera draws next.
    void ShineOn(int layer, bool receivesShadows);
    /// Over a view of the sky.
    void DrawFlares(const Camera& camera);

private:
    friend class Light;

    void HandAir();

    Runtime& _runtime;
    Graphics& _graphics;
    ActiveList<Light> _lights;
    ShadowMap _shadowMap;
    bool _hasShadows = false;
    std::optional<std::pair<int, bool>> _shone;  ///< what the values are set for
    std::shared_ptr<Mesh> _flareSquare;
};

}  // namespace Engine
