#pragma once

#include "engine/render/GraphicsOrder.h"
#include "engine/view/Camera.h"
#include "render/post/IPostRenderManager.h"

/// The steps of drawing that passes, views and their managers share.
namespace PostDrawing {

/// Whether the device can draw depth and normals into a second target: from shader model 3 on.
bool HasDepthNormals();
/// Half floats where the device has them.
Engine::RenderTexture::Format FinestFormat();

/// From the engine's pool: bilinear, clamped at its edges, and one pixel each way at least.
RenderTexturePtr Borrow(int width, int height, int depthBits = 0,
                        Engine::RenderTexture::Format format = Engine::RenderTexture::Format::Color);
/// Empties the reference; an empty one is passed over.
void GiveBack(RenderTexturePtr& texture);

/// Makes the texture the target in use and fills it with one pass of the material.
void DrawQuad(const RenderTexturePtr& target, const std::shared_ptr<Engine::Material>& material, int pass);
/// Leaves the targets in use alone. The shader finds the source as _MainTex; without a material it is copied.
void Blit(const RenderTexturePtr& source, const RenderTexturePtr& target,
          const std::shared_ptr<Engine::Material>& material = nullptr, int pass = 0);

/// Gives a camera the place, the rotation and the projection of another.
void Follow(Engine::Camera& camera, const Engine::Camera& target);
/// Unless the camera has this list already.
void Attach(Engine::Camera& camera, Engine::CameraCommands::At at, std::shared_ptr<const Engine::CommandList> list);

/// As it ends, the targets in use are those of its beginning again.
class KeptTargets {
public:
    KeptTargets();
    ~KeptTargets();
    KeptTargets(const KeptTargets&) = delete;
    KeptTargets& operator=(const KeptTargets&) = delete;

private:
    Engine::RenderTargets _targets;
};

}  // namespace PostDrawing
