#pragma once

#include "engine/render/GraphicsOrder.h"
#include "engine/render/ShaderSource.h"

namespace Engine {

/// Whole pixels of a target.
struct PixelArea {
    int x = 0, y = 0, width = 0, height = 0;

    /// With rounded edges, so that neighbours leave no gap.
    static PixelArea Of(const Rect& rect);
    bool IsEmpty() const { return width <= 0 || height <= 0; }
};

// The switches of OpenGL. Each drawing sets all that it depends on; drivers pass over those that stay the same.
namespace GlState {

enum class Front { Clockwise, CounterClockwise };

void ForPass(const ShaderPass& pass, const UseClip& clip, Front front);
/// Everything is written, inside the area or everywhere: for clearing and copying.
void ForFilling(const std::optional<PixelArea>& area);

}  // namespace GlState

}  // namespace Engine
