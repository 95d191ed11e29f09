#pragma once

#include "engine/object/Component.h"
#include "engine/template/Field.h"

/// Spreads its active children over the lower arc of the circle that fills its rectangle, from left to right. They must
/// hang on its middle.
class RingLayout : public Engine::Component {
public:
    Engine::Field<float> step{this, "step", 32};  ///< degrees from one to the next

    void OnLateFrame() override;
};
