/*
 * Draws a ribbon along the path that the object has taken. OnLateFrame adds the present place to
 * _way, and FillShape looks up places at even steps back in time and sets a pair of edge points at
 * each. Clear empties the path and restarts the time that limits the ribbon's length.
 */
#include "engine/motion/TrailRenderer.h"

#include "engine/loop/Runtime.h"
#include "engine/motion/Stages.h"
#include "engine/object/Transform.h"
#include "engine/template/Operations.h"
#include "engine/view/RendererShape.h"

namespace Engine {

ENGINE_COMPONENT(TrailRenderer);
ENGINE_OPERATION(TrailRenderer, Clear);

void TrailRenderer::Clear() {
    _cleared = GetRuntime().Time().now;
    _way.Clear();
}

float TrailRenderer::Seconds() const {
    // After Clear the ribbon grows with the time gone by until it spans the lifetime, so it does
    // not reach back to before the clearing.
    return IsActiveAndEnabled() ? std::min(float(GetRuntime().Time().now - _cleared), lifetime.Get()) : 0;
}

void TrailRenderer::OnEnabled() {
    Renderer::OnEnabled();
    // Without this, the ribbon would join the place where the object was disabled to the one where
    // it is enabled again.
    Clear();
}

void TrailRenderer::OnLateFrame() {
    _way.Add(Present(), lifetime);
}

Way::Stop TrailRenderer::Present() const {
    constexpr float Leap = 1000;
    Vector3 position = GetTransform().Position();
    if (!_way.Stops().empty() && Distance(position, _way.Stops().back().position) > Leap)
        position = _way.Stops().back().position;
    return {GetRuntime().Time().now, position, {}};
}

float TrailRenderer::WorldWidth() const {
    return width * std::abs(GetTransform().WorldScale().x);
}

Bounds TrailRenderer::WorldBounds() const {
    Bounds bounds = _way.BoundsWith(Present().position);
    // The full greatest width on the size adds half of it on each side, as far as the ribbon's
    // edges reach.
    bounds.size += Vector3::One() * (WorldWidth() * (widths->empty() ? 1 : std::ranges::max(widths.Get())));
    return bounds;
}

void TrailRenderer::FillShape(RendererShape& shape, const Matrix& worldToCamera) const {
    constexpr int Legs = 24;
    const float seconds = Seconds();
    if (seconds <= 0) return;
    const Way::Stop present = Present();
    // Rung 0 is now and rung 24 the oldest: with 1.2 seconds, rung 6 lies 0.3 seconds back. The
    // clamp lets the end rungs, which lack a neighbour on one side, take their direction from the
    // other.
    const auto placeAt = [&](int rung) {
        return _way.At(present.time - seconds * float(std::clamp(rung, 0, Legs)) / Legs, present).position;
    };
    const Vector3 eye = worldToCamera.Inverse().Point({});
    const float halfWidth = WorldWidth() / 2;
    for (int rung = 0; rung <= Legs; ++rung) {
        // Along is the part of the visible ribbon, age the part of the lifetime. At 0.5 seconds of
        // a lifetime of 2 the far end has along 1 but age 0.25, so a young ribbon shows only the
        // first of its widths and colors.
        const float along = float(rung) / Legs, age = along * seconds / lifetime;
        const Vector3 point = placeAt(rung), sight = liesFlat ? -Vector3::Up() : point - eye;
        // Where the object stood still the ribbon has no direction, and so no width.
        const Vector3 right = Normalized(Cross(placeAt(rung + 1) - placeAt(rung - 1), sight)) *
                              (halfWidth * AmongStages(widths.Get(), age, 1.0f));
        const Pixel color = ToPixel(AmongStages(colors.Get(), age, Color::White()));
        shape.AddRung({point - right, color, {along, 1}}, {point + right, color, {along, 0}});
    }
}

}  // namespace Engine
