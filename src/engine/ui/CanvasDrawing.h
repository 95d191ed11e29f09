#pragma once

#include <span>
#include <utility>
#include <vector>

#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasBatches.h"

namespace Engine {

class Graphics;

/// Turns canvases into orders for the graphics device: `runtime.Service<CanvasDrawing>()`. Cameras draw theirs among
/// their transparent renderers; overlays come last, on the screen.
///
/// A graphic's own material needs a shader like "Interface", whose parts it can include.
class CanvasDrawing {
public:
    explicit CanvasDrawing(Runtime& runtime);

    /// The canvases that sort by themselves and that a camera sees, or the overlays, from back to front. Those whose
    /// outermost rectangle is out of sight are left out whole. Good until the next call.
    std::span<const std::pair<Canvas::Order, Canvas*>> SeenBy(const Camera* camera);
    /// Into the targets in use; afterwards the camera's own view holds again. No camera for an overlay.
    void Draw(Canvas& canvas, const Camera* camera);
    /// After all cameras: draws the overlays.
    void FinishFrame();

private:
    Rect ScreenRect() const;
    UseView ViewOf(const Canvas& root, const Camera* camera) const;

    Runtime& _runtime;
    Graphics& _graphics;
    CanvasBatches _batches;
    std::vector<std::pair<Canvas::Order, Canvas*>> _seen;
    std::optional<Material> _plain, _shape;  ///< made when they are first needed
};

}  // namespace Engine
