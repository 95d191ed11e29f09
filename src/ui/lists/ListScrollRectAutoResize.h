#pragma once

#include "engine/template/Event.h"
#include "engine/ui/RectTransform.h"

/// Stretches a list to the lower end of its parent, less an offset.
class ListScrollRectAutoResize : public Engine::Component {
public:
    using Requires = Engine::Companions<Engine::RectTransform>;

    Engine::Field<float> Offset{this, "Offset"};
    /// Raised after each change of the size.
    Engine::Event<> OnEnd{this, "OnEnd"};

    void Resize();
    void Resize(float offset);

    void OnStart() override { Resize(); }
};
