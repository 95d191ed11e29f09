#pragma once

#include "engine/ui/RectTransform.h"

/// Lets a rectangle grow with another one, from a least size on. It acts whenever the rectangle beside it gets another
/// size.
class UISizeGear : public Engine::Component {
public:
    using Requires = Engine::Companions<Engine::RectTransform>;

    Engine::Field<Engine::RectTransform> target{this, "target", Engine::Unset::StaysEmpty};
    Engine::Field<bool> gearWidth{this, "gearWidth"};
    Engine::Field<bool> gearHeight{this, "gearHeight"};
    Engine::Field<float> targetMinWidth{this, "targetMinWidth"};
    Engine::Field<float> targetMinHeight{this, "targetMinHeight"};
    // Up to here the target keeps its least size.
    Engine::Field<float> sourceMinWidth{this, "sourceMinWidth"};
    Engine::Field<float> sourceMinHeight{this, "sourceMinHeight"};

    void OnCreated() override;

private:
    void UpdateSize();

    Engine::Field<Engine::RectTransform> _source{this, "_source", Engine::Unset::StaysEmpty};  ///< or the own one
};
