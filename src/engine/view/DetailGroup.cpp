#include "engine/view/DetailGroup.h"

#include <optional>

#include "engine/object/Transform.h"

namespace Engine {

ENGINE_COMPONENT(DetailGroup);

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

}  // namespace Engine
