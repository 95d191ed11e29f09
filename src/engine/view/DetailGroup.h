#pragma once

#include <optional>

#include "engine/view/Renderer.h"

namespace Engine {

struct RenderSettings;

/// One version of a model.
struct DetailLevel : Record {
    /// The next level takes over when the model fills less than this fraction of the view's height.
    Field<float> screenHeight{this, "screenHeight"};
    Field<float> fadeWidth{this, "fadeWidth"};  ///< the part of the level's range in which it fades into the next
    FieldList<Renderer> renderers{this, "renderers"};
};

/// The levels of detail of a model, the finest first. Each camera sees the renderers of one level; it sees none when
/// the model is too small for the last level, or while the group is disabled. Levels change at once, without fading.
class DetailGroup final : public Component {
public:
    enum class Fading { None, CrossFade };

    FieldList<DetailLevel> levels{this, "levels"};
    Field<Fading> fading{this, "fading"};
    Field<bool> animatesFading{this, "animatesFading"};  ///< by time instead of distance

    /// Around the renderers of all levels; a box without a size at the object when there are none.
    Bounds WorldBounds() const;
    std::optional<std::size_t> LevelFor(const Camera& camera) const;
    /// Takes charge of the listed renderers and measures them. Needed after a change of the lists.
    void Refresh();

    void OnCreated() override { Refresh(); }

private:
    std::vector<Ref<Renderer>> _ruled;
    Vector3 _center;  ///< in the object's space, as is the size
    float _size = 0;
    const RenderSettings* _settings = nullptr;
};

}  // namespace Engine
