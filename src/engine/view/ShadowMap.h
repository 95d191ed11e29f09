#pragma once

#include <memory>
#include <vector>

namespace Engine {

class Camera;
class Graphics;
class Light;
class Renderer;
class RenderTexture;
class Runtime;

/// The depths of the scene as a sun sees it. The map covers only where something casts a shadow into the camera's view,
/// up to the shadow distance of the render settings.
///
/// Casters are drawn with the pass of the shader "ShadowCaster" that has their tag RenderType.
class ShadowMap {
public:
    explicit ShadowMap(Runtime& runtime);

    /// While the camera draws. Hands shaders the map, or answers false when no shadow falls into the view.
    bool Draw(const Camera& camera, const Light& sun);

private:
    struct Box;

    /// Fills the list of casters, and answers the box that the map must cover.
    Box FindCasters(const Camera& camera, const Light& sun);

    Runtime& _runtime;
    Graphics& _graphics;
    std::shared_ptr<RenderTexture> _depths;
    std::vector<const Renderer*> _casters;
};

}  // namespace Engine
