/*
 * Chooses the canvases that a camera or the screen shows, sorts them and turns the batches of each
 * into orders for the graphics device. SeenBy fills the shared list `_seen`; Draw gathers one
 * canvas into the shared `_batches`, sets a view that maps its pixels to the target, and runs the
 * batches with their clips and materials. FinishFrame does both for the overlays. Draw leaves the
 * clip at its default and puts the view of the camera back, so that whatever is drawn next can
 * rely on them.
 */
#include "engine/ui/CanvasDrawing.h"

#include "engine/artwork/Atlas.h"
#include "engine/device/Device.h"
#include "engine/loop/Runtime.h"
#include "engine/object/SceneObject.h"
#include "engine/render/Graphics.h"
#include "engine/view/CameraDrawing.h"
#include "engine/view/Cameras.h"

namespace Engine {

namespace {

bool IsInSight(Canvas& root, const Camera& camera, const Frustum& view) {
    if (root.FitsCamera() && root.WorldCamera() != &camera) return false;
    if (!Holds(camera.cullingMask, root.GetObject().layer)) return false;
    const std::array<Vector3, 4> corners = root.GetTransform().AsRect()->WorldCorners();
    // Starts from a corner, so that the origin of the world is not drawn into the bounds.
    Bounds bounds{corners[0], {}};
    for (const Vector3& corner : corners) bounds.Include(corner);
    return view.Touches(bounds);
}

/// Where a rectangle of a canvas that faces the camera lies in the target.
Rect InTarget(const Rect& rect, const UseView& view) {
    const auto carry = [&view](Vector2 point) {
        const Vector2 inClip(view.projection.Point(view.worldToCamera.Point(point)));
        // Clip space runs from -1 to 1: in a viewport 800 wide that starts at 0, -0.5 lands at 400
        // - 200 = 200.
        return view.viewport.Center() + inClip * view.viewport.size / 2;
    };
    return {carry(rect.min), carry(rect.Max()) - carry(rect.min)};
}

}  // namespace

CanvasDrawing::CanvasDrawing(Runtime& runtime)
    : _runtime(runtime), _graphics(runtime.Service<Graphics>()), _batches(runtime) {}

Rect CanvasDrawing::ScreenRect() const {
    const Screen& screen = _runtime.Service<Device>().screen;
    return {{0, 0}, {float(screen.width), float(screen.height)}};
}

std::span<const std::pair<Canvas::Order, Canvas*>> CanvasDrawing::SeenBy(const Camera* camera) {
    _seen.clear();
    const Vector2 size = (camera ? camera->PixelRect() : ScreenRect()).size;
    if (!_graphics.Device().WantsCanvases() || size.x <= 0 || size.y <= 0) return _seen;
    const Frustum view = camera ? camera->GetFrustum() : Frustum{};
    for (Canvas* canvas : _runtime.Service<Canvases>().All()) {
        // The others are drawn as part of the canvas they sort with.
        if (&canvas->SortedWith() != canvas) continue;
        // Sight is judged by the outermost canvas, even for a nested one that sorts by itself.
        if (camera ? !canvas->IsOverlay() && IsInSight(canvas->Root(), *camera, view) : canvas->IsOverlay())
            _seen.emplace_back(canvas->GetOrder(camera), canvas);
    }
    std::ranges::sort(_seen);
    return _seen;
}

void CanvasDrawing::FinishFrame() {
    // A resting frame skips the tidying of the atlas as well.
    if (_runtime.Service<Cameras>().isResting) return;
    const auto overlays = SeenBy(nullptr);
    if (!overlays.empty()) _graphics.Run(RenderTargets{});
    for (const auto& [order, canvas] : overlays) Draw(*canvas, nullptr);
    _runtime.Service<Atlas>().Tidy();
}

UseView CanvasDrawing::ViewOf(const Canvas& root, const Camera* camera) const {
    const RectTransform& rect = *root.GetTransform().AsRect();
    // Undoes the scale that CanvasBatches applied. With a factor of 2 and a left edge at -400,
    // pixel 200 goes back to -400 + 200 * 0.5 = -300.
    const float unit = 1 / root.ScaleFactor();
    const auto fromPixels = [&](const auto& turn, const Vector3& pivot) {
        const auto axis = [&](const Vector3& own) { return turn(rect.VectorToWorld(own)); };
        return Matrix::FromAxes(axis({unit, 0, 0}), axis({0, unit, 0}), axis({0, 0, unit}),
                                pivot + axis(rect.LocalRect().min));
    };
    if (!camera) {
        const Rect screen = ScreenRect();
        // On the near plane, so that nothing in the depth buffer hides it.
        const Matrix projection =
            Matrix::FromAxes({2 / screen.size.x, 0, 0}, {0, 2 / screen.size.y, 0}, {}, {-1, -1, -1});
        return {fromPixels(std::identity(), rect.Position()), projection, screen};
    }
    // Measured from the camera, since places in the world are too coarse for pixels.
    const Matrix toCamera = camera->WorldToCamera();
    const Vector3& eye = camera->GetTransform().Position();
    const auto turn = [&toCamera](const Vector3& direction) { return toCamera.Direction(direction); };
    // Only the short way from the eye to the canvas is turned: with the canvas at 100000 and the
    // eye at 99900, the matrix works on 100.
    return {fromPixels(turn, toCamera.Point(eye) + turn(rect.Position() - eye)), camera->Projection(),
            camera->PixelRect()};
}

void CanvasDrawing::Draw(Canvas& canvas, const Camera* camera) {
    using Stencil = UseClip::Stencil;
    static const NameId StraightAlpha("_StraightAlpha");
    if (!_plain) {
        _shape = _plain.emplace("Interface");
        _shape->SetKeyword("SHAPE", true);
    }
    const Canvas& root = canvas.Root();
    // Snapping to pixels makes sense only if the canvas lies parallel to the screen. One that was
    // moved into the world still qualifies while it has the size of the view and exactly the
    // rotation of its camera.
    const bool facesScreen =
        !camera || (root.FitsCamera() && (root.GetMode() == Canvas::Mode::ScreenCamera ||
                                          root.GetTransform().Rotation() == camera->GetTransform().Rotation()));
    _batches.Gather(canvas, facesScreen ? CanvasBatches::Pixels::OfScreen : CanvasBatches::Pixels::InWorld);
    // Leaves before any order is run, so there is nothing to put back.
    if (_batches.All().empty()) return;

    const UseView view = ViewOf(root, camera);
    _graphics.Run(view);
    UseClip inUse;
    for (const CanvasBatches::Batch& batch : _batches.All()) {
        UseClip clip = batch.clip;
        // Scissors come only from canvases gathered as OfScreen, which is why two corners are
        // enough to carry them over.
        if (clip.scissor) clip.scissor = InTarget(*clip.scissor, view);
        // Compared after the conversion, since `inUse` holds what the device was last given.
        if (clip != inUse) _graphics.Run(inUse = clip);
        // What was drawn into a texture is premultiplied, like the atlas; picture files are not.
        const bool isPremultiplied = batch.isInAtlas || dynamic_cast<const RenderTexture*>(batch.texture);
        _graphics.values.Set(StraightAlpha, isPremultiplied ? 0.0f : 1.0f);
        const bool isShape = clip.stencil == Stencil::Raise || clip.stencil == Stencil::Lower;
        // Shapes of masks ignore the material of their graphic.
        const Material* const material = isShape ? &*_shape : batch.material ? batch.material : &*_plain;
        _graphics.Run(DrawBatch{_batches.VerticesOf(batch), _batches.TrianglesOf(batch), material, batch.texture});
    }
    // Otherwise the last mask would go on clipping what is drawn after this canvas.
    if (inUse != UseClip{}) _graphics.Run(UseClip{});
    if (camera) _graphics.Run(CameraDrawing::ViewOf(*camera));
}

}  // namespace Engine
