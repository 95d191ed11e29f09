#pragma once

#include "engine/render/GraphicsDevice.h"
#include "engine/view/RendererShape.h"
#include "opengl/GlMeshes.h"
#include "opengl/GlShaders.h"
#include "opengl/GlState.h"
#include "opengl/GlTextures.h"

namespace Engine {

class Graphics;
class Runtime;
struct Screen;

/// Draws with OpenGL 3.3, whose context must be current as long as this lives; see Window and DrawOffscreen.
///
/// The screen is a texture of its own with the size of Device::screen. Each frame begins with a black one, and between
/// frames it holds the last picture. Targets without a size draw nothing.
class GlDevice final : public GraphicsDevice {
public:
    explicit GlDevice(Runtime& runtime);

    bool Supports(RenderTexture::Format) const override { return true; }
    void Run(const GraphicsOrder& order) override;
    void Read(const Texture* source, int x, int y, Texture& into) override;
    void EndFrame() override;

    /// Copies the screen to the context's own framebuffer.
    void CopyScreenToWindow();
    /// How many textures and meshes it holds. Those whose originals are gone are dropped at the end of the frame.
    std::size_t CopyCount() const { return _textures.Count() + _meshes.Count(); }

private:
    /// What is drawn on the triangles that are bound, and how.
    struct Surface {
        const Material& material;
        Matrix placement;
        const ShaderValues* values = nullptr;
        const Texture* texture = nullptr;
        int pass = AllPasses;
        bool fillsView = false;  ///< pays no heed to depth and sides
    };

    void Do(const RenderTargets& targets);
    void Do(const ClearTargets& clear);
    void Do(const UseView& view);
    void Do(const UseClip& clip) { _clip = clip; }
    void Do(const DrawMesh& draw);
    void Do(const DrawRenderer& draw);
    void Do(const DrawBatch& draw);
    void Do(const FullScreenPass& pass);

    /// Has the present size, and is cleared when it is first asked for in a frame.
    const std::shared_ptr<RenderTexture>& ScreenOfFrame();
    /// Answers whether there is anything to draw into.
    bool BindTargets();
    void Draw(const GlMeshes::Triangles& triangles, const Surface& surface);
    void DrawPass(const GlMeshes::Triangles& triangles, const Surface& surface,
                  const std::shared_ptr<const Shader>& shader, int pass);
    void DrawReplaced(const GlMeshes::Triangles& triangles, const Surface& surface);
    GlMeshes::Triangles BindWholeView();
    /// Into the framebuffer that is bound.
    void Copy(const Texture& source, const PixelArea& to);

    Log& _log;
    const Graphics& _graphics;
    const Screen& _screenFacts;
    GlTextures _textures;
    GlMeshes _meshes;
    GlShaders _shaders;

    std::shared_ptr<RenderTexture> _screen;
    bool _screenIsOfFrame = false;

    RenderTargets _targets;
    bool _targetsAreBound = false;
    PixelArea _wholeTarget;
    std::optional<PixelArea> _viewport;  ///< none for the whole target
    UseView _view;
    UseClip _clip;
    RendererShape _shape;  ///< kept for its memory
    GLenum _lastError = GL_NO_ERROR;
};

}  // namespace Engine
