#pragma once

#include <vector>

#include "engine/render/GraphicsDevice.h"

namespace Engine {

/// Draws nothing. It keeps the orders for tests that ask for them, and those pixels that can be known without drawing:
/// cleared textures, copied pictures, and what shaders paint on the processor.
class GraphicsRecorder final : public GraphicsDevice {
public:
    /// The orders are kept until the next call. Off at first.
    void SetRecording(bool recording);
    const std::vector<GraphicsOrder>& Orders() const { return _orders; }

    bool Supports(RenderTexture::Format) const override { return true; }
    bool WantsCanvases() const override { return _recording; }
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
