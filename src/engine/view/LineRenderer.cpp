/*
 * Turns a line into a flat ribbon that faces the eye, built from rungs of two vertices across the
 * line. A rung stands at each point and at each gradient key between points, so that colours
 * blended between rungs follow the gradients. The gradient helpers search by halves and need their
 * keys in rising order.
 */
#include "engine/view/LineRenderer.h"

#include "engine/object/Transform.h"
#include "engine/view/RendererShape.h"

namespace Engine {

ENGINE_COMPONENT(LineRenderer);

namespace {

template <class T>
auto KeyBehind(const LineGradient<T>& gradient, float place) {
    // Finds the first key strictly behind the place. A key at the place itself is passed over,
    // which lets the loop in FillShape move on from key to key.
    return std::ranges::upper_bound(gradient, place, {}, &std::pair<float, T>::first);
}

template <class T>
T ValueAt(const LineGradient<T>& gradient, float place, const T& withoutKeys) {
    if (gradient.empty()) return withoutKeys;
    const auto next = KeyBehind(gradient, place);
    // Places before the first key take its value, and those from the last key on take the last
    // value. In between, next lies strictly behind the place and so behind the key before it, and
    // the divisor is above zero.
    if (next == gradient.begin()) return next->second;
    const auto& [before, value] = *std::prev(next);
    return next == gradient.end() ? value : Mix(value, next->second, (place - before) / (next->first - before));
}

/// Where the line has the next key of a gradient; 1 when there is none before its end.
template <class T>
float NextKey(const LineGradient<T>& gradient, float place) {
    const auto next = KeyBehind(gradient, place);
    return next == gradient.end() ? 1 : next->first;
}

}  // namespace

Bounds LineRenderer::WorldBounds() const {
    if (points->empty()) return {GetTransform().Position(), {}};
    Bounds bounds{points->front(), {}};
    for (const Vector3& point : points.Get()) bounds.Include(point);
    // Adds half of the greater width on each side, since the ribbon can turn any way.
    bounds.size += Vector3::One() * std::max(startWidth, endWidth);
    return inWorld ? bounds : ToWorld(bounds);
}

void LineRenderer::FillShape(RendererShape& shape, const Matrix& worldToCamera) const {
    const std::vector<Vector3>& line = points;
    if (line.size() < 2) return;
    const Matrix toWorld = inWorld ? Matrix() : ObjectToWorld();
    const Vector3 eye = worldToCamera.Inverse().Point({});
    const auto addRung = [&](const Vector3& point, const Vector3& along, float place) {
        const Vector3 worldPoint = toWorld.Point(point);
        // The cross product is at right angles to both the line and the view, which turns the
        // ribbon's flat side to the eye. Half the width goes to each side.
        const Vector3 right = Normalized(Cross(toWorld.Direction(along), worldPoint - eye)) *
                              (Mix(startWidth.Get(), endWidth.Get(), place) / 2);
        Color color = ValueAt(colors.Get(), place, Color::White());
        color.a *= ValueAt(alphas.Get(), place, 1.0f);
        const Pixel pixel = ToPixel(color);
        shape.AddRung({worldPoint - right, pixel, {place, 1}}, {worldPoint + right, pixel, {place, 0}});
    };
    const auto nextKey = [this](float place) {
        return std::min(NextKey(colors.Get(), place), NextKey(alphas.Get(), place));
    };

    const std::size_t last = line.size() - 1;
    for (std::size_t i = 0; i <= last; ++i) {
        const float place = float(i) / float(last), end = float(i + 1) / float(last);
        // Inner points take the direction between their two neighbours, which splits the bend
        // evenly by position; the end points use their single neighbour.
        addRung(line[i], line[std::min(i + 1, last)] - line[i > 0 ? i - 1 : 0], place);
        if (i == last) break;
        // With three points and a key at 0.25, the first stretch runs from 0 to 0.5 and gets a
        // rung halfway. When no key is left nextKey gives 1, which is not below any end, and the
        // loop stops.
        for (float key = nextKey(place); key < end; key = nextKey(key))
            addRung(Mix(line[i], line[i + 1], (key - place) / (end - place)), line[i + 1] - line[i], key);
    }
}

}  // namespace Engine
