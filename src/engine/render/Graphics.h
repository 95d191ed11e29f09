#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/render/GraphicsDevice.h"
#include "engine/render/RenderSettings.h"

namespace Engine {

class Runtime;

/// Everything about drawing that is one for the whole process: `runtime.Service<Graphics>()`.
class Graphics {
public:
    explicit Graphics(Runtime& runtime);

    /// A recorder until another one is set.
    GraphicsDevice& Device() const { return *_device; }
    void SetDevice(std::unique_ptr<GraphicsDevice> device) { _device = std::move(device); }

    RenderSettings settings;
    /// Values that every shader can read.
    ShaderValues values;

    void Run(const GraphicsOrder& order);
    void Run(const CommandList& commands);
    /// The targets in use. `Run` them again to restore them.
    const RenderTargets& Targets() const { return _targets; }
    /// Copies pixels of the first target in use into a picture; see GraphicsDevice::Read.
    void ReadPixels(int x, int y, Texture& into) const;
    /// The whole screen as it was last drawn.
    Texture ReadScreen() const;

    /// Every camera that sees the layer draws it in this frame.
    void DrawInFrame(DrawMesh drawing, int layer = 0);
    struct LayerDrawing {
        DrawMesh drawing;
        int layer;
    };
    std::span<const LayerDrawing> DrawnInFrame() const { return _drawnInFrame; }

    /// Lends a render texture. Its content is whatever the last borrower left.
    std::shared_ptr<RenderTexture> Borrow(int width, int height, int depthBits = 0,
                                          RenderTexture::Format format = RenderTexture::Format::Color);
    /// Takes a lent texture back and empties the reference; an empty one is passed over.
    void GiveBack(std::shared_ptr<RenderTexture>& texture);
    int LentTextures() const { return _lent; }

private:
    struct Idle {
        std::shared_ptr<RenderTexture> texture;
        std::uint64_t since;  ///< the frame in which it came back
    };

    void EndFrame();

    Runtime& _runtime;
    std::unique_ptr<GraphicsDevice> _device;
    RenderTargets _targets;
    std::vector<LayerDrawing> _drawnInFrame;
    std::vector<Idle> _idle;
    int _lent = 0;
};

}  // namespace Engine
