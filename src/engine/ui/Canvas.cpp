#include "engine/ui/Canvas.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "engine/loop/Runtime.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/Layout.h"
#include "engine/view/Cameras.h"

namespace Engine {

ENGINE_COMPONENT(Canvas);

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

std::optional<Ray> Canvas::RayAt(Vector2 screenPoint) {
    const Canvas& root = Root();
    if (const Camera* eye = root.Eye()) return eye->ScreenPointToRay(screenPoint);
    if (root._mode == Mode::World) return {};
    return Ray{screenPoint, Vector3::Forward()};
}

Vector2 Canvas::ToScreen(const Vector3& worldPoint) {
    const Camera* const eye = Root().Eye();
    return Vector2(eye ? eye->WorldToScreenPoint(worldPoint) : worldPoint);
}

std::optional<Vector2> Canvas::Meet(const RectTransform& rect, const Ray& ray) {
    const Vector3 origin = rect.ToLocal(ray.origin);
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
    GetRuntime().Service<Canvases>()._all.push_back(this);
    Place();
}

void Canvas::OnDisabled() {
    GetTransform().AsRect()->parts.canvas = nullptr;
    std::erase(GetRuntime().Service<Canvases>()._all, this);
}

void Canvas::Place() {
    if (_mode == Mode::World || !IsActiveAndEnabled() || !IsRoot()) return;
    const Screen& device = GetRuntime().Service<Device>().screen;
    const Vector2 screen{float(device.width), float(device.height)};
    if (screen.x <= 0 || screen.y <= 0) return;
    if (const auto* scaler = Get<CanvasScaler>(); scaler && scaler->IsActiveAndEnabled())
        _scaleFactor = scaler->FactorFor(screen);
    RectTransform& rect = *GetTransform().AsRect();
    const float scale = std::max(_scaleFactor.Get(), 0.001f);
    rect.SetAnchors({0, 0}, {0, 0});
    rect.SetPivot({0.5f, 0.5f});
    if (_mode == Mode::ScreenCamera && _worldCamera) {
        PlaceInView(*_worldCamera, screen);
    } else {
        const Vector3 middle = screen / 2;
        if (rect.LocalPosition() != middle) rect.SetLocalPosition(middle);
        if (const Vector3 size = Vector3::One() * scale; rect.LocalScale() != size) rect.SetLocalScale(size);
    }
    rect.SetSizeDelta(screen / scale);
}

void Canvas::PlaceInView(const Camera& camera, Vector2 screen) {
    // The camera's own transform gives exact places, which rays through the screen would blur.
    const Transform& eye = camera.GetTransform();
    const Vector3 forward = eye.Forward();
    const auto at = [&](Vector2 point) {
        const Ray ray = camera.ScreenPointToRay(point);
        const float way = _planeDistance - Dot(ray.origin - eye.Position(), forward);
        return ray.At(way / std::max(Dot(ray.direction, forward), 1e-6f));
    };
    const float height = Distance(at({screen.x / 2, 0}), at({screen.x / 2, screen.y}));
    const Vector3 scale = Vector3::One() * (height / screen.y * std::max(_scaleFactor.Get(), 0.001f));
    const Vector3 position = eye.Position() + forward * _planeDistance;
    RectTransform& rect = *GetTransform().AsRect();
    if (rect.Position() != position) rect.SetPosition(position);
    if (rect.Rotation() != eye.Rotation()) rect.SetRotation(eye.Rotation());
    if (rect.LocalScale() != scale) rect.SetLocalScale(scale);
}

Canvases::Canvases(Runtime& runtime) {
    // Its step in each frame places the canvases first.
    runtime.Service<Layout>();
}

void Canvases::Place() {
    for (std::size_t i = 0; i < _all.size(); ++i) _all[i]->Place();
}

}  // namespace Engine
