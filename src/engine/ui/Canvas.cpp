/*
 * Fits root canvases to the screen or a camera's view, and turns screen points into points on
 * rectangles. The setters, OnEnabled and the Canvases service lead to Place, which leaves size and
 * scale to Fit and then sets the position. Pointer questions run from Contains through ToLocal and
 * RayAt to Meet. Of finds the nearest enabled canvas by the entry that OnEnabled and OnDisabled
 * keep in the rectangle.
 */
#include "engine/ui/Canvas.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "engine/loop/Runtime.h"
#include "engine/ui/CanvasDrawing.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Layout.h"
#include "engine/view/Cameras.h"

namespace Engine {

ENGINE_COMPONENT(Canvas);

namespace {

/// In world units. Taken from the projection, since points far from the world's origin are too coarse for pixels.
float HeightOfView(const Camera& camera, float distance) {
    // With a perspective matrix whose last row is (0, 0, -1, 0) and a rows[1].y of 2, a distance
    // of 10 gives a height of 10. With (0, 0, 0, 1), as in a parallel projection, the distance
    // drops out.
    const Matrix projection = camera.Projection();
    return 2 * (projection.rows[3].w - projection.rows[3].z * distance) / projection.rows[1].y;
}

}  // namespace

void Canvas::SetMode(Mode mode) {
    if (_mode.Change(mode)) Place();
}

void Canvas::SetWorldCamera(Camera* camera) {
    _worldCamera = camera;
    Place();
}

void Canvas::SetPlaneDistance(float distance) {
    if (_planeDistance.Change(distance)) Place();
}

void Canvas::SetScaleFactor(float factor) {
    if (factor > 0 && _scaleFactor.Change(factor)) Place();
}

Canvas* Canvas::Of(const RectTransform& rect) {
    for (const RectTransform* outer = &rect; outer; outer = outer->ParentRect())
        if (outer->parts.canvas) return outer->parts.canvas;
    return nullptr;
}

Canvas& Canvas::Root() {
    // Starts at the parent, since Of would otherwise return this canvas itself and the recursion
    // would not end.
    const RectTransform* outer = GetTransform().AsRect()->ParentRect();
    Canvas* const around = outer ? Of(*outer) : nullptr;
    return around ? around->Root() : *this;
}

Canvas& Canvas::SortedWith() {
    const RectTransform* outer = GetTransform().AsRect()->ParentRect();
    Canvas* const around = outer && !overrideSorting ? Of(*outer) : nullptr;
    return around ? around->SortedWith() : *this;
}

const Camera* Canvas::Eye() const {
    if (_mode == Mode::ScreenOverlay) return nullptr;
    if (_worldCamera) return _worldCamera;
    return _mode == Mode::World ? GetRuntime().Service<Cameras>().Main() : nullptr;
}

Canvas::Order Canvas::GetOrder(const Camera* camera) {
    const Canvas& root = Root();
    Order order{root.IsFlatOnScreen(), 0, GetRuntime().Service<SortingLayers>().Index(sortingLayerName.Get()),
                sortingOrder,          0, _enabledAs};
    if (!camera) camera = root.Eye();
    if (camera) {
        const Transform& eye = camera->GetTransform();
        order.cameraDepth = camera->depth;
        // Minus the distance along the view: 5 ahead gives -5 and 2 ahead gives -2, so nearer is
        // greater.
        order.nearness = Dot(eye.Position() - root.GetTransform().Position(), eye.Forward());
    }
    return order;
}

std::optional<Ray> Canvas::RayAt(Vector2 screenPoint) {
    const Canvas& root = Root();
    if (const Camera* eye = root.Eye()) return eye->ScreenPointToRay(screenPoint);
    // A world canvas without a camera has no ray. A flat one has pixels as its world units, so its
    // ray goes straight in at the point.
    if (root._mode == Mode::World) return {};
    return Ray{screenPoint, Vector3::Forward()};
}

Vector2 Canvas::ToScreen(const Vector3& worldPoint) {
    const Camera* const eye = Root().Eye();
    return Vector2(eye ? eye->WorldToScreenPoint(worldPoint) : worldPoint);
}

std::optional<Vector2> Canvas::Meet(const RectTransform& rect, const Ray& ray) {
    const Vector3 origin = rect.ToLocal(ray.origin);
    // The difference of two converted points turns and scales the direction without moving it. In
    // local space the rectangle lies at z = 0, so from z = -10 a direction with z = 2 is followed
    // 5 times.
    const Vector3 direction = rect.ToLocal(ray.origin + ray.direction) - origin;
    if (std::abs(direction.z) < 1e-6f) return {};
    return Vector2(origin + direction * (-origin.z / direction.z));
}

std::optional<Vector2> Canvas::ToLocal(const RectTransform& rect, Vector2 screenPoint) {
    Canvas* const canvas = Of(rect);
    const std::optional<Ray> ray = canvas ? canvas->RayAt(screenPoint) : Ray{screenPoint, Vector3::Forward()};
    return ray ? Meet(rect, *ray) : std::nullopt;
}

bool Canvas::Contains(const RectTransform& rect, Vector2 screenPoint) {
    const std::optional<Vector2> point = ToLocal(rect, screenPoint);
    return point && rect.LocalRect().Contains(*point);
}

void Canvas::OnEnabled() {
    GetTransform().AsRect()->parts.canvas = this;
    Canvases& canvases = GetRuntime().Service<Canvases>();
    canvases._all.push_back(this);
    _enabledAs = ++canvases._enablings;
    Place();
}

void Canvas::OnDisabled() {
    GetTransform().AsRect()->parts.canvas = nullptr;
    std::erase(GetRuntime().Service<Canvases>()._all, this);
}

void Canvas::Place() {
    if (!IsActiveAndEnabled() || (_mode == Mode::World && !FitsCamera()) || !IsRoot()) return;
    const Camera* const camera = IsFlatOnScreen() ? nullptr : _worldCamera.Get();
    const Screen& device = GetRuntime().Service<Device>().screen;
    const Vector2 screen = camera ? camera->PixelRect().size : Vector2{float(device.width), float(device.height)};
    // In the world, code may scale it as long as the screen stays.
    if (screen.x <= 0 || screen.y <= 0 || (_mode == Mode::World && _fittedTo == screen)) return;
    // Reset without a camera, so a canvas that later moves from the screen into the world is
    // fitted again even at the same size.
    _fittedTo = camera ? std::optional(screen) : std::nullopt;
    Fit(screen, camera);
    if (_mode == Mode::World) return;

    RectTransform& rect = *GetTransform().AsRect();
    if (!camera) {
        // The pivot is in the middle and units are pixels, so 1920 by 1080 puts it at (960, 540).
        if (const Vector3 middle = screen / 2; rect.LocalPosition() != middle) rect.SetLocalPosition(middle);
        return;
    }
    const Transform& eye = camera->GetTransform();
    const Vector3 position = eye.Position() + eye.Forward() * _planeDistance;
    if (rect.Position() != position) rect.SetPosition(position);
    if (rect.Rotation() != eye.Rotation()) rect.SetRotation(eye.Rotation());
}

void Canvas::Fit(Vector2 screen, const Camera* camera) {
    if (const auto* scaler = Get<CanvasScaler>(); scaler && scaler->IsActiveAndEnabled())
        _scaleFactor = scaler->FactorFor(screen);
    // Keeps the division below from meeting zero. A screen of 1920 by 1080 and a factor of 1.5
    // give a size of 1280 by 720; if the camera sees 10.8 units in height, the scale is 0.015, and
    // 720 times that fills the view.
    const float factor = std::max(_scaleFactor.Get(), 0.001f);
    const Vector3 scale =
        Vector3::One() * (camera ? factor * HeightOfView(*camera, _planeDistance) / screen.y : factor);
    RectTransform& rect = *GetTransform().AsRect();
    // With both anchors in one point, the size delta set below is the whole size.
    rect.SetAnchors({0, 0}, {0, 0});
    rect.SetPivot({0.5f, 0.5f});
    if (rect.LocalScale() != scale) rect.SetLocalScale(scale);
    rect.SetSizeDelta(screen / factor);
}

Canvases::Canvases(Runtime& runtime) {
    // Its step in each frame places the canvases first.
    runtime.Service<Layout>();
    // Overlays come after all cameras.
    runtime.Service<Cameras>();
    runtime.AddStep(Stage::Visibility, [&runtime] { runtime.Service<CanvasDrawing>().FinishFrame(); });
}

void Canvases::Place() {
    // An index stays usable if placing a canvas enables or disables others and so changes the
    // list.
    for (std::size_t i = 0; i < _all.size(); ++i) _all[i]->Place();
}

}  // namespace Engine
