/*
 * Wraps the engine's graphics service in the steps that passes share. Textures from Borrow go back
 * through GiveBack. DrawQuad changes the targets in use, and a KeptTargets around it brings the
 * former ones back.
 */
#include "render/post/PostDrawing.h"

#include "engine/device/Device.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/render/Graphics.h"
#include "render/post/PostEffect.h"

namespace PostDrawing {

using Engine::Graphics;
using Engine::Service;
using Format = Engine::RenderTexture::Format;

bool HasDepthNormals() {
    return Service<Engine::Device>().facts.shaderLevel >= 30;
}

Format FinestFormat() {
    // Devices without half floats get the plain colour format.
    return Service<Graphics>().Device().Supports(Format::HalfFloat) ? Format::HalfFloat : Format::Color;
}

RenderTexturePtr Borrow(int width, int height, int depthBits, Format format) {
    // Sizes that were divided down to 0 still give a texture of one pixel.
    RenderTexturePtr texture = Service<Graphics>().Borrow(std::max(width, 1), std::max(height, 1), depthBits, format);
    // Set on each borrowing, so the result does not depend on how the texture was used before.
    texture->wrap = Engine::Texture::Wrap::Clamp;
    return texture;
}

void GiveBack(RenderTexturePtr& texture) {
    Service<Graphics>().GiveBack(texture);
}

void DrawQuad(const RenderTexturePtr& target, const std::shared_ptr<Engine::Material>& material, int pass) {
    Graphics& graphics = Service<Graphics>();
    // The target stays in use after the drawing.
    graphics.Run(Engine::RenderTargets{{target}});
    graphics.Run(Engine::DrawMesh{.mesh = PostEffect::QuadMesh(), .material = material, .pass = pass});
}

void Blit(const RenderTexturePtr& source, const RenderTexturePtr& target,
          const std::shared_ptr<Engine::Material>& material, int pass) {
    Service<Graphics>().Run(Engine::FullScreenPass{source, target, material, pass});
}

void Follow(Engine::Camera& camera, const Engine::Camera& target) {
    // Copies the present state only, so it has to be called again after the target moves.
    camera.GetTransform().SetPosition(target.GetTransform().Position());
    camera.GetTransform().SetRotation(target.GetTransform().Rotation());
    camera.SetProjection(target.Projection());
}

void Attach(Engine::Camera& camera, Engine::CameraCommands::At at, std::shared_ptr<const Engine::CommandList> list) {
    // Lists are compared by pointer and without regard to the point: one that is attached
    // elsewhere on this camera is not added again.
    if (std::ranges::count(camera.commands, list, &Engine::CameraCommands::list) == 0)
        camera.commands.push_back({at, std::move(list)});
}

KeptTargets::KeptTargets() : _targets(Service<Graphics>().Targets()) {}

KeptTargets::~KeptTargets() {
    // Switches only if the targets differ from those stored at the beginning.
    if (Graphics& graphics = Service<Graphics>(); graphics.Targets() != _targets) graphics.Run(_targets);
}

}  // namespace PostDrawing
