#pragma once

#include "engine/render/GraphicsOrder.h"

namespace Engine {

/// What draws: it carries out orders one after the other. See Graphics, through which everybody reaches it.
class GraphicsDevice {
public:
    virtual ~GraphicsDevice() = default;

    virtual bool Supports(RenderTexture::Format format) const = 0;
    virtual void Run(const GraphicsOrder& order) = 0;
    /// Copies pixels of a texture, or of the screen when there is none, into a picture that has pixels. `x` and `y` are
    /// the place in the source that belongs to the picture's lower left corner.
    virtual void Read(const Texture* source, int x, int y, Texture& into) = 0;
    virtual void EndFrame() {}
};

/// Draws nothing. It keeps the orders for tests that ask for them, and those pixels that can be known without drawing:
/// cleared textures, copied pictures, and what shaders paint on the processor.
class GraphicsRecorder final : public GraphicsDevice {
public:
    /// The orders are kept until the next call. Off at first.
    void SetRecording(bool recording);
    const std::vector<GraphicsOrder>& Orders() const { return _orders; }

    bool Supports(RenderTexture::Format) const override { return true; }
    void Run(const GraphicsOrder& order) override;
    void Read(const Texture* source, int x, int y, Texture& into) override;

private:
    void Clear(const ClearTargets& clear);
    void Fill(const FullScreenPass& pass);

    bool _recording = false;
    std::vector<GraphicsOrder> _orders;
    RenderTargets _targets;
    Pixel _screen{0, 0, 0, 255};
};

}  // namespace Engine
