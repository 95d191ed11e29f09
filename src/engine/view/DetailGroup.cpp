/*
 * Picks the level of a model that a camera sees by comparing the model's size with the height of
 * the view at its distance. Refresh marks the listed renderers with their levels and stores the
 * measures and the settings that LevelFor reads, so LevelFor needs an earlier Refresh, which
 * OnCreated provides.
 */
#include "engine/view/DetailGroup.h"

#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/render/Graphics.h"
#include "engine/view/Camera.h"

namespace Engine {

ENGINE_COMPONENT(DetailGroup);

namespace {

// Each level takes one bit of a renderer's 32-bit _detailLevels; a shift by 32 or more would be
// undefined.
constexpr std::size_t MostDetailLevels = 32;

float LargestSide(const Vector3& size) {
    return std::max({std::abs(size.x), std::abs(size.y), std::abs(size.z)});
}

}  // namespace

Bounds DetailGroup::WorldBounds() const {
    std::optional<Bounds> all;
    for (const Field<DetailLevel>& level : levels)
        for (const Field<Renderer>& renderer : level->renderers) {
            if (!renderer) continue;
            const Bounds bounds = renderer->WorldBounds();
            if (!all) all = bounds;
            all->Include(bounds.Min());
            all->Include(bounds.Max());
        }
    return all.value_or(Bounds{GetTransform().Position(), {}});
}

std::optional<std::size_t> DetailGroup::LevelFor(const Camera& camera) const {
    if (!IsEnabled()) return {};
    const Transform& place = GetTransform();
    // Half the height of the view where the model stands. At distance 10 with a field of view of
    // 90 degrees it is 10, so with a bias of 1 a model of size 5 fills 5 / 20 of the view and just
    // passes a screenHeight of 0.25.
    const float halfView = camera.flat ? camera.flatSize.Get()
                                       : Distance(place.ToWorld(_center), camera.GetTransform().Position()) *
                                             std::tan(camera.fieldOfView * RadiansPerDegree / 2);
    const float size = _size * LargestSide(place.WorldScale()) * _settings->detailBias;
    for (std::size_t level = 0; level < std::min(levels.Size(), MostDetailLevels); ++level)
        if (size >= levels[level]->screenHeight * 2 * halfView) return level;
    return {};
}

void DetailGroup::Refresh() {
    _settings = &GetRuntime().Service<Graphics>().settings;
    // Renderers that have left the lists must be released first, or their old bits would go on
    // hiding them.
    for (const Ref<Renderer>& renderer : _ruled)
        if (renderer) {
            renderer->_detailGroup = nullptr;
            renderer->_detailLevels = 0;
        }
    _ruled.clear();
    for (std::size_t level = 0; level < std::min(levels.Size(), MostDetailLevels); ++level)
        for (const Field<Renderer>& renderer : levels[level]->renderers) {
            if (!renderer) continue;
            renderer->_detailGroup = Ref<const DetailGroup>::Lasting(this);
            renderer->_detailLevels |= 1u << level;
            _ruled.push_back(Ref<Renderer>::Lasting(renderer));
        }

    const Bounds bounds = WorldBounds();
    // Dividing by the present scale lets LevelFor multiply by the scale at its own time, so
    // resizing the object needs no new Refresh.
    const float scale = LargestSide(GetTransform().WorldScale());
    _center = GetTransform().ToLocal(bounds.center);
    // A model that grows from nothing cannot be measured yet, and keeps its finest level.
    _size = scale > 0 ? LargestSide(bounds.size) / scale : std::numeric_limits<float>::infinity();
}

}  // namespace Engine
