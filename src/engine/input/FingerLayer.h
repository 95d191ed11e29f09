#pragma once

#include "engine/input/Finger.h"
#include "engine/template/Event.h"

namespace Engine {

/// Puts the finger layer (Fingers) into the hands of data: the layer works while this is enabled, and its notices can
/// be bound in a template. There should be one at a time.
class FingerLayer : public Component {
public:
    Field<float> tapSeconds{this, "tapSeconds", 0.5f};
    Field<float> tapDistance{this, "tapDistance", 20};
    Field<float> swipeDistance{this, "swipeDistance", 50};

    Event<const FingerPtr&> onDown{this, "onDown"};
    Event<const FingerPtr&> onHeld{this, "onHeld"};
    Event<const FingerPtr&> onUp{this, "onUp"};
    Event<const FingerPtr&> onTap{this, "onTap"};
    Event<const FingerPtr&> onSwipe{this, "onSwipe"};
    Event<const FingerList&> onGesture{this, "onGesture"};

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFieldSet(std::string_view name) override;

private:
    void ApplySettings();
};

}  // namespace Engine
