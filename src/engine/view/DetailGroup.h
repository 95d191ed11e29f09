#pragma once

#include "engine/view/Renderer.h"

namespace Engine {

/// One version of a model.
struct DetailLevel : Record {
    /// The next level takes over when the model fills less than this fraction of the view's height.
    Field<float> screenHeight{this, "screenHeight"};
    Field<float> fadeWidth{this, "fadeWidth"};  ///< the part of the level's range in which it fades into the next
    FieldList<Renderer> renderers{this, "renderers"};
};

/// The levels of detail of a model, the finest first.
class DetailGroup final : public Component {
public:
    enum class Fading { None, CrossFade };

    FieldList<DetailLevel> levels{this, "levels"};
    Field<Fading> fading{this, "fading"};
    Field<bool> animatesFading{this, "animatesFading"};  ///< by time instead of distance

    /// Around the renderers of all levels; a box without a size at the object when there are none.
    Bounds WorldBounds() const;
};

}  // namespace Engine
