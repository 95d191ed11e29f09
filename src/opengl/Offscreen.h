#pragma once

#include "opengl/NoGraphics.h"

namespace Engine {

class Runtime;

/// From now on the runtime's frames are really drawn, without a window or a display. Throws NoGraphics.
///
///     DrawOffscreen(world);
///     world.Step();
///     ReplaceFile("frame.png", EncodePng(world.Service<Graphics>().ReadScreen(), PngColors::WithoutAlpha));
void DrawOffscreen(Runtime& runtime);

}  // namespace Engine
