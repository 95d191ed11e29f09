/*
 * Turns a camera's fields and its object's transform into matrices, and uses these to convert
 * points and rays between world, viewport and screen. WorldToCamera and Projection are the base of
 * the other conversions, so a matrix set from outside takes effect in them and in the frustum too.
 * Screen conversions add PixelRect on top of the viewport ones. Nothing is cached: the results
 * follow the fields at the time of the call. Drawing itself is handed to the Cameras service,
 * which also holds the list of enabled cameras.
 */
#include "engine/view/Camera.h"

#include "engine/device/Device.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/view/Cameras.h"

namespace Engine {

ENGINE_COMPONENT(Camera);

// Reach is how far the box extends along the plane's normal from its center. With normal (1, 0,
// 0), w 1, center x -2 and size 4 the sum is -2 + 1 + 2 = 1, so the box still touches. Normals
// need no length of 1, since all terms grow alike and only the sign counts.
bool Frustum::Touches(const Bounds& bounds) const {
    const Vector3 half = bounds.size / 2;
    return std::ranges::all_of(planes, [&](const Vector4& plane) {
        const Vector3 normal{plane.x, plane.y, plane.z};
        const float reach = std::abs(normal.x) * half.x + std::abs(normal.y) * half.y + std::abs(normal.z) * half.z;
        return Dot(normal, bounds.center) + plane.w + reach >= 0;
    });
}

// Must be paired with OnDisabled: the list removes by the place remembered in the camera and does
// not check that it is really there.
void Camera::OnEnabled() {
    GetRuntime().Service<Cameras>()._enabled.Add(*this);
}

void Camera::OnDisabled() {
    GetRuntime().Service<Cameras>()._enabled.Remove(*this);
}

void Camera::Render() {
    GetRuntime().Service<Cameras>().Render(*this);
}

Vector2 Camera::TargetSize() const {
    if (const auto& texture = targetTexture.Get()) return {float(texture->width), float(texture->height)};
    const Screen& screen = GetRuntime().Service<Device>().screen;
    return {float(screen.width), float(screen.height)};
}

// The viewport is in fractions of the target: min (0.5, 0) and size (0.5, 1) on 1920 x 1080 give
// the right half, 960 pixels wide.
Rect Camera::PixelRect() const {
    const Vector2 size = TargetSize();
    return {viewport->min * size, viewport->size * size};
}

float Camera::Aspect() const {
    if (_aspect) return *_aspect;
    const Vector2 size = PixelRect().size;
    // An empty view counts as square, which keeps Projection from dividing by zero.
    return size.x > 0 && size.y > 0 ? size.x / size.y : 1;
}

Matrix Camera::WorldToCamera() const {
    if (_worldToCamera) return *_worldToCamera;
    const Transform& transform = GetTransform();
    const Vector3 right = transform.Right(), up = transform.Up(), back = -transform.Forward();
    const Vector3& position = transform.Position();
    // The rows are the camera's axes, and the last column moves its position to the origin. The
    // third row is the backward axis, so things in front get a negative z.
    return {{Vector4{right.x, right.y, right.z, -Dot(right, position)}, Vector4{up.x, up.y, up.z, -Dot(up, position)},
             Vector4{back.x, back.y, back.z, -Dot(back, position)}, Vector4{0, 0, 0, 1}}};
}

Matrix Camera::Projection() const {
    if (_projection) return *_projection;
    const float near = nearDistance, far = farDistance, length = far - near;
    if (flat) {
        const float size = flatSize;
        // With a flatSize of 5 and an aspect of 2, x = 10 and y = 5 land on the edge at 1.
        return {{Vector4{1 / (size * Aspect()), 0, 0, 0}, Vector4{0, 1 / size, 0, 0},
                 Vector4{0, 0, -2 / length, -(far + near) / length}, Vector4{0, 0, 0, 1}}};
    }
    const float scale = 1 / std::tan(fieldOfView * RadiansPerDegree / 2);
    // The last row puts the distance in front of the camera into w. At z = -near the third row
    // gives -near, which divided by w = near is -1; at the far distance it comes to 1.
    return {{Vector4{scale / Aspect(), 0, 0, 0}, Vector4{0, scale, 0, 0},
             Vector4{0, 0, -(far + near) / length, -2 * far * near / length}, Vector4{0, 0, -1, 0}}};
}

Matrix Camera::ObliqueProjection(const Vector4& plane) const {
    Matrix projection = Projection();
    const auto sign = [](float value) { return float((value > 0) - (value < 0)); };
    // The corner of the view that lies farthest behind the plane stays on the far plane.
    const Vector4 corner = projection.Inverse() * Vector4{sign(plane.x), sign(plane.y), 1, 1};
    const float along = plane.x * corner.x + plane.y * corner.y + plane.z * corner.z + plane.w * corner.w;
    // No factor can move the corner to the far plane here, so the ordinary projection is kept.
    if (along == 0) return projection;
    const float factor = 2 / along;
    const Vector4& last = projection.rows[3];
    // Points on the plane get z = -w, the near side of the cube. The corner gets 2 - 1 = 1, the
    // far side. Only the depth row changes, so the picture keeps its place on the screen.
    projection.rows[2] = {plane.x * factor - last.x, plane.y * factor - last.y, plane.z * factor - last.z,
                          plane.w * factor - last.w};
    return projection;
}

Frustum Camera::GetFrustum() const {
    const Matrix toClip = Projection() * WorldToCamera();
    const Vector4& w = toClip.rows[3];
    Frustum frustum;
    for (std::size_t i = 0; i < 3; ++i) {
        const Vector4& row = toClip.rows[i];
        // Inside the cube each coordinate lies between -w and w, so w + row and w - row are both
        // positive there. As the rows already include WorldToCamera, the planes apply to world
        // points.
        frustum.planes[2 * i] = {w.x + row.x, w.y + row.y, w.z + row.z, w.w + row.w};
        frustum.planes[2 * i + 1] = {w.x - row.x, w.y - row.y, w.z - row.z, w.w - row.w};
    }
    return frustum;
}

Vector3 Camera::WorldToViewportPoint(const Vector3& worldPoint) const {
    const Vector3 point = WorldToCamera().Point(worldPoint);
    const Vector3 clip = Projection().Point(point);
    return {clip.x / 2 + 0.5f, clip.y / 2 + 0.5f, -point.z};
}

Vector3 Camera::ViewportToWorldPoint(const Vector3& viewportPoint) const {
    const Matrix fromClip = Projection().Inverse();
    const float x = viewportPoint.x * 2 - 1, y = viewportPoint.y * 2 - 1;
    const Vector3 near = fromClip.Point({x, y, -1}), far = fromClip.Point({x, y, 1});
    // Depth is not linear in the cube, so the point is sought between the near and far points in
    // camera space. With planes at 0.3 and 1000, a depth of 10 gives t = 9.7 / 999.7. This works
    // for flat and perspective views alike.
    const float t = far.z == near.z ? 0 : (-viewportPoint.z - near.z) / (far.z - near.z);
    return WorldToCamera().Inverse().Point(Mix(near, far, t));
}

Vector3 Camera::ViewportToScreenPoint(const Vector3& viewportPoint) const {
    const Rect rect = PixelRect();
    return {rect.min.x + viewportPoint.x * rect.size.x, rect.min.y + viewportPoint.y * rect.size.y, viewportPoint.z};
}

Vector3 Camera::ScreenToViewportPoint(const Vector3& screenPoint) const {
    const Rect rect = PixelRect();
    // A view without area has no fractions to give; the depth is still passed on.
    if (rect.size.x == 0 || rect.size.y == 0) return {0, 0, screenPoint.z};
    return {(screenPoint.x - rect.min.x) / rect.size.x, (screenPoint.y - rect.min.y) / rect.size.y, screenPoint.z};
}

Vector3 Camera::WorldToScreenPoint(const Vector3& worldPoint) const {
    return ViewportToScreenPoint(WorldToViewportPoint(worldPoint));
}

Vector3 Camera::ScreenToWorldPoint(const Vector3& screenPoint) const {
    return ViewportToWorldPoint(ScreenToViewportPoint(screenPoint));
}

// Two points of the cube, one on the near and one on the far plane, fix the ray, so flat views get
// parallel rays. It starts on the near plane, and distances along it count from there, not from
// the camera.
Ray Camera::ViewportPointToRay(Vector2 viewportPoint) const {
    const Matrix fromClip = Projection().Inverse(), fromCamera = WorldToCamera().Inverse();
    const float x = viewportPoint.x * 2 - 1, y = viewportPoint.y * 2 - 1;
    const Vector3 near = fromClip.Point({x, y, -1}), far = fromClip.Point({x, y, 1});
    return {fromCamera.Point(near), Normalized(fromCamera.Direction(far - near))};
}

Ray Camera::ScreenPointToRay(Vector2 screenPoint) const {
    return ViewportPointToRay(Vector2(ScreenToViewportPoint(screenPoint)));
}

}  // namespace Engine
