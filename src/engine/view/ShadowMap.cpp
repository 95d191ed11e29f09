/*
 * Finds what casts shadows into a camera's view and draws its depths into a texture from the sun's
 * side. Draw gets the casters and a box in the sun's space from FindCasters, fits a map of steady
 * size and place around that box, draws the casters' materials and then sets the texture, matrix
 * and biases as values for the shaders. When it answers false, those values stay as they were, so
 * the caller must heed the answer.
 */
#include "engine/view/ShadowMap.h"

#include <limits>

#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/render/Graphics.h"
#include "engine/render/Light.h"
#include "engine/view/Visibility.h"

namespace Engine {

/// In the sun's space: x and y run across its rays, z along them.
struct ShadowMap::Box {
    static constexpr float Endless = std::numeric_limits<float>::infinity();

    // Starts inside out and thus empty; the first Include sets both ends to its point.
    Vector3 low = Vector3::One() * Endless, high = Vector3::One() * -Endless;

    static Box Around(const Bounds& bounds, const Matrix& toSun) {
        // Half the length of the turned bounds along one axis of the sun. A cube with sides of 2,
        // turned by 45 degrees, reaches (0.707 + 0.707) * 2 / 2 = 1.414.
        const auto reach = [&](const Vector4& row) {
            return Dot(Vector3{std::abs(row.x), std::abs(row.y), std::abs(row.z)}, bounds.size) / 2;
        };
        const Vector3 center = toSun.Point(bounds.center);
        const Vector3 half{reach(toSun.rows[0]), reach(toSun.rows[1]), reach(toSun.rows[2])};
        return {center - half, center + half};
    }

    // Depth may be zero, since a flat caster that faces the sun still casts a shadow. Width and
    // height may not, because SteadySpan takes their logarithm and divides by the result.
    bool IsEmpty() const { return !(low.x < high.x && low.y < high.y && low.z <= high.z); }
    void Include(const Vector3& point) {
        low = {std::min(low.x, point.x), std::min(low.y, point.y), std::min(low.z, point.z)};
        high = {std::max(high.x, point.x), std::max(high.y, point.y), std::max(high.z, point.z)};
    }
    Box Within(const Box& other) const {
        return {{std::max(low.x, other.low.x), std::max(low.y, other.low.y), std::max(low.z, other.low.z)},
                {std::min(high.x, other.high.x), std::min(high.y, other.high.y), std::min(high.z, other.high.z)}};
    }
};

namespace {

// The origin stays that of the world, so moving the light without turning it changes nothing and
// the texel grid keeps its place.
Matrix SpaceOfSun(const Light& sun) {
    const Transform& place = sun.GetTransform();
    return Matrix::FromAxes(place.Right(), place.Up(), place.Forward(), {}).Inverse();
}

int ShadowMapSize(const Light& sun, const Shadows& settings) {
    constexpr int Sizes[] = {1024, 1536, 2048, 4096};
    const int level = sun.shadowResolution < 0 ? int(settings.resolution) : sun.shadowResolution;
    return Sizes[std::min(level, int(std::size(Sizes)) - 1)];
}

/// Tells the corners of what a camera sees up to a distance and between two heights.
template <class Tell>
void ForCornersOfView(const Camera& camera, float distance, float bottom, float top, const Tell& tell) {
    std::array<Vector3, 8> corners;
    // The bits of i choose x, y and the far end: corner 5 has x 1, y 0 and lies far.
    for (std::size_t i = 0; i < corners.size(); ++i)
        corners[i] =
            camera.ViewportToWorldPoint({float(i & 1), float(i >> 1 & 1),
                                         i & 4 ? std::min(distance, camera.farDistance.Get()) : camera.nearDistance});
    // Besides the corners between the heights, this tells where edges cross a height. Flipping one
    // bit of i gives a neighbour, and only the rising direction counts, so that an edge isn't cut
    // twice. From y -2 to 6, the height 0 lies at 2 / 8 of the way.
    for (std::size_t i = 0; i < corners.size(); ++i) {
        const Vector3& from = corners[i];
        if (from.y >= bottom && from.y <= top) tell(from);
        for (const std::size_t edge : {1u, 2u, 4u})
            for (const float height : {bottom, top})
                if (const Vector3& to = corners[i ^ edge]; from.y < height && to.y > height)
                    tell(Mix(from, to, (height - from.y) / (to.y - from.y)));
    }
}

/// The map's extent along one axis. Its length changes in steps and its start by whole texels, so that the edges of
/// shadows stand still while the camera moves.
struct SteadySpan {
    SteadySpan(float low, float high, int texels) {
        constexpr float StepsPerDoubling = 6, Margin = 1.02f;
        // Rounds up to a sixth of a doubling: a span of 10 becomes 10.2 with the margin, then
        // 2^3.5 or about 11.31.
        length = std::exp2(std::ceil(std::log2((high - low) * Margin) * StepsPerDoubling) / StepsPerDoubling);
        const float texel = length / float(texels);
        // Rounding down shifts the centred span by less than a texel, which the margin of about 1%
        // on either side absorbs.
        start = std::floor((low + high - length) / 2 / texel) * texel;
    }

    float start, length;
};

}  // namespace

ShadowMap::ShadowMap(Runtime& runtime) : _runtime(runtime), _graphics(runtime.Service<Graphics>()) {}

ShadowMap::Box ShadowMap::FindCasters(const Camera& camera, const Light& sun) {
    _casters.clear();
    // Only the heights at which seen renderers receive shadows matter, which keeps a tall view
    // from widening the map.
    float bottom = Box::Endless, top = -Box::Endless;
    for (const Renderer* renderer : camera.Seen()) {
        if (!renderer->receivesShadows) continue;
        const Bounds bounds = renderer->WorldBounds();
        bottom = std::min(bottom, bounds.Min().y);
        top = std::max(top, bounds.Max().y);
    }
    if (bottom > top) return {};

    const Matrix toSun = SpaceOfSun(sun);
    Box view, casters;
    ForCornersOfView(camera, _graphics.settings.shadows.distance, bottom, top,
                     [&](const Vector3& corner) { view.Include(toSun.Point(corner)); });
    // Opened towards the sun, because something outside the camera's view can still cast a shadow
    // into it. For the same reason the loop goes through all enabled renderers and not just the
    // seen ones.
    view.low.z = -Box::Endless;
    for (const Renderer* renderer : _runtime.Service<Visibility>().Enabled()) {
        if (renderer->shadowCasting == ShadowCasting::Off || !renderer->IsInDetailFor(camera) ||
            !Holds(camera.cullingMask & sun.cullingMask, renderer->GetObject().layer))
            continue;
        // Cutting to the view keeps a huge caster from stretching the map beyond what the camera
        // shows.
        const Box part = Box::Around(renderer->WorldBounds(), toSun).Within(view);
        if (part.IsEmpty()) continue;
        _casters.push_back(renderer);
        casters.Include(part.low);
        casters.Include(part.high);
    }
    // Receivers behind the last caster need a depth within the map too. Without casters, x and y
    // are still inside out and the box counts as empty.
    casters.high.z = view.high.z;
    return casters;
}

bool ShadowMap::Draw(const Camera& camera, const Light& sun) {
    const Shadows& settings = _graphics.settings.shadows;
    if (settings.distance <= camera.nearDistance) return false;
    const Box box = FindCasters(camera, sun);
    if (box.IsEmpty()) return false;

    const int size = ShadowMapSize(sun, settings);
    if (!_depths || _depths->width != size) {
        _depths = std::make_shared<RenderTexture>(size, size, 24, RenderTexture::Format::Depth);
        _depths->name = "ShadowMap";
        _depths->wrap = Texture::Wrap::Clamp;
    }
    const SteadySpan across(box.low.x, box.high.x, size), up(box.low.y, box.high.y, size);
    // With z from 10 to 50, a near plane of 0.2 and an offset of 3, near is 6.8 and depth 44.2.
    const float near = box.low.z - sun.shadowNearPlane - settings.nearPlaneOffset, depth = box.high.z + 1 - near;
    // The inverse takes the box to 0..1 on each axis: across.start becomes 0, and across.start +
    // across.length becomes 1.
    const Matrix worldToMap =
        Matrix::FromAxes({across.length, 0, 0}, {0, up.length, 0}, {0, 0, depth}, {across.start, up.start, near})
            .Inverse() *
        SpaceOfSun(sun);
    // As for any camera, the z of the view points backwards.
    const Matrix turn = Matrix::FromAxes({1, 0, 0}, {0, 1, 0}, {0, 0, -1}, {});
    const Matrix worldToSun = turn * SpaceOfSun(sun);
    // From 0..1 to the -1..1 of clip space: 0.25 becomes -0.5.
    const Matrix mapToClip = Matrix::FromAxes({2, 0, 0}, {0, 2, 0}, {0, 0, 2}, {-1, -1, -1});

    _graphics.Run(RenderTargets{{_depths}});
    _graphics.Run(UseView{worldToSun,
                          mapToClip * worldToMap * worldToSun.Inverse(),
                          {{}, {float(size), float(size)}},
                          _runtime.Service<Shaders>().Find("ShadowCaster"),
                          "RenderType"});
    _graphics.Run(ClearTargets{ClearTargets::To::NoColor});
    for (const Renderer* caster : _casters)
        for (std::size_t part = 0; part < caster->materials.Size(); ++part)
            if (const Material* material = caster->materials[part].Get().get())
                _graphics.Run(DrawRenderer{caster, material, int(part)});

    static const NameId map = "_ShadowMap", toMap = "_WorldToShadow", shape = "_ShadowShape";
    // The coarser axis decides the offset along normals. The depth bias is divided by depth
    // because the map stores 0..1 and not units.
    const float texel = std::max(across.length, up.length) / float(size);
    _graphics.values.Set(map, _depths);
    _graphics.values.Set(toMap, worldToMap);
    _graphics.values.Set(shape, Vector4{texel * (1 + sun.shadowNormalBias), sun.shadowBias / depth, settings.distance});
    return true;
}

}  // namespace Engine
