#pragma once

#include "engine/render/GraphicsOrder.h"

namespace Engine {

/// What draws: it carries out orders one after the other. See Graphics, through which everybody reaches it.
class GraphicsDevice {
public:
    virtual ~GraphicsDevice() = default;

    virtual bool Supports(RenderTexture::Format format) const = 0;
    /// Canvases are not even painted for a device that would throw them away.
    virtual bool WantsCanvases() const { return true; }
    virtual void Run(const GraphicsOrder& order) = 0;
    /// Copies pixels of a texture, or of the screen when there is none, into a picture. `x` and `y` are
    /// the place in the source that belongs to the picture's lower left corner.
    virtual void Read(const Texture* source, int x, int y, Texture& into) = 0;
    virtual void EndFrame() {}
};

}  // namespace Engine
