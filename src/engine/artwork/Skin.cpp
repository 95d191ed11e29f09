#include "engine/artwork/Skin.h"

#include <numbers>

#include "engine/loop/Runtime.h"

namespace Engine {

namespace {

constexpr float ShadowAtEdge = 0.6f;
/// Shadows have round corners. This radius touches a cut of 1 in its middle.
constexpr float RadiusOfCut = 1.7f;
/// So many pixels of a gradient are painted at most; stretched, they are as smooth as more would be.
constexpr float LongestGradient = 64;

/// One direction of a skin's picture, in pixels and without the shadow.
struct SkinSide {
    float shown;    ///< the length that the picture is made for
    float painted;  ///< its own
    float border;   ///< at each end

    /// Where a place in the picture comes to lie when it is stretched, from 0 to 1.
    float Share(float place) const {
        const float middle = painted - 2 * border;
        return std::clamp((place + (shown - painted) * std::clamp((place - border) / middle, 0.0f, 1.0f)) / shown, 0.0f,
                          1.0f);
    }
};

SkinSide SlicedSide(float length, float corner, bool hasGradient) {
    const float least = 2 * corner + 2;
    if (length <= least) return {length, length, std::floor((length - 1) / 2)};
    if (!hasGradient) return {least, least, corner};
    // Similar lengths share a picture, or a growing bar would paint one in each frame.
    const float similar = std::max(std::round(std::exp2(std::round(std::log2(length) * 4) / 4)), least);
    return {similar, std::min(similar, least + LongestGradient), corner};
}

SkinSide WholeSide(float length) {
    const float painted = std::min(length, PaintedSprite::LargestSide);
    return {painted, painted, 0};
}

// Distances from the edge of a shape around the origin, negative inside; `point` is mirrored to the upper right.
float ToRoundBox(Vector2 point, Vector2 half, float radius) {
    const Vector2 beyond = point - half + Vector2{radius, radius};
    return Length(Vector2{std::max(beyond.x, 0.0f), std::max(beyond.y, 0.0f)}) +
           std::min(std::max(beyond.x, beyond.y), 0.0f) - radius;
}
float ToCutCorner(Vector2 point, Vector2 half, float cut) {
    return (point.x + point.y - half.x - half.y + cut) / std::numbers::sqrt2_v<float>;
}

/// The skin's lengths are pixels here.
Texture PaintSkin(const Skin& skin, const SkinSide& x, const SkinSide& y) {
    const Vector2 half = Vector2{x.painted, y.painted} / 2;
    const float room = std::min(half.x, half.y), radius = std::min(skin.radius, room), cut = std::min(skin.cut, room);
    const auto covered = [](float distance) { return std::clamp(0.5f - distance, 0.0f, 1.0f); };
    Texture picture(int(x.painted + 2 * skin.shadow), int(y.painted + 2 * skin.shadow));
    picture.pixels.reserve(std::size_t(picture.width) * std::size_t(picture.height));
    for (int row = 0; row < picture.height; ++row)
        for (int column = 0; column < picture.width; ++column) {
            const Vector2 place{float(column) + 0.5f - skin.shadow, float(row) + 0.5f - skin.shadow};
            const Vector2 point{std::abs(place.x - half.x), std::abs(place.y - half.y)};
            float distance = ToRoundBox(point, half, radius);
            if (cut > 0) distance = std::max(distance, ToCutCorner(point, half, cut));

            const float share = skin.across ? x.Share(place.x) : 1 - y.Share(place.y);
            const Color fill = skin.fill.At(share), edge = skin.edge.At(share);
            const float whole = covered(distance), inner = covered(distance + skin.line);
            Color color = fill * inner + (edge + fill * (1 - edge.a)) * (whole - inner);
            if (skin.shadow > 0) {
                const float away = ToRoundBox(point, half, std::min(std::max(radius, RadiusOfCut * cut), room));
                const float near = std::clamp(1 - away / skin.shadow, 0.0f, 1.0f);
                color.a += ShadowAtEdge * near * near * (1 - whole);
            }
            picture.pixels.push_back(ToPixel(color));
        }
    return picture;
}

}  // namespace

const PaintedSprite::Picture& SkinSprite::Paint(Vector2 size, float pixelsPerUnit, Slices slices) const {
    const auto pixels = [&](float units) { return std::clamp(units * pixelsPerUnit, 0.0f, LargestSide / 4); };
    Skin scaled = _skin;
    scaled.line = _skin.line > 0 ? std::max(std::round(pixels(_skin.line) * 2) / 2, 1.0f) : 0;
    scaled.radius = pixels(_skin.radius);
    scaled.cut = pixels(_skin.cut);
    scaled.shadow = std::round(pixels(_skin.shadow));

    // One pixel more than the corner takes, since stretching mixes in the neighbours.
    const float corner =
        std::ceil(std::max(scaled.radius, scaled.cut * (scaled.shadow > 0 ? RadiusOfCut : 1)) + scaled.line) + 1;
    const bool hasGradient = _skin.fill.from != _skin.fill.to || _skin.edge.from != _skin.edge.to;
    const bool isSliced = slices == Slices::Allowed;
    const SkinSide x = isSliced ? SlicedSide(size.x, corner, hasGradient && _skin.across) : WholeSide(size.x);
    const SkinSide y = isSliced ? SlicedSide(size.y, corner, hasGradient && !_skin.across) : WholeSide(size.y);

    Atlas& atlas = Service<Atlas>();
    return _pictures.Find(atlas, {pixelsPerUnit, x.shown, y.shown, x.border, y.border}, [&] {
        return Picture{
            atlas.Add(PaintSkin(scaled, x, y)), {x.border + scaled.shadow, y.border + scaled.shadow}, scaled.shadow};
    });
}

}  // namespace Engine
