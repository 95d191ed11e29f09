/*
 * Connects the Fingers service with the fields and events of a component. The notices are wired
 * once, on creation, while the settings and the switch follow the component's state.
 */
#include "engine/input/FingerLayer.h"

#include "engine/input/Fingers.h"
#include "engine/loop/Runtime.h"

namespace Engine {

ENGINE_COMPONENT(FingerLayer);

void FingerLayer::OnCreated() {
    Fingers& fingers = GetRuntime().Service<Fingers>();
    // The event is held by reference, so it has to be a member of this component and not a local.
    const auto pass = [this](auto& notices, auto& event) {
        notices.Add(this, [&event](const auto& about) { event.Raise(about); });
    };
    pass(fingers.onDown, onDown);
    pass(fingers.onHeld, onHeld);
    pass(fingers.onUp, onUp);
    pass(fingers.onTap, onTap);
    pass(fingers.onSwipe, onSwipe);
    pass(fingers.onGesture, onGesture);
}

// The settings go first, so the layer does not start with the values it had before.
void FingerLayer::OnEnabled() {
    ApplySettings();
    GetRuntime().Service<Fingers>().SetEnabled(true);
}

void FingerLayer::OnDisabled() {
    GetRuntime().Service<Fingers>().SetEnabled(false);
}

// A change made while this is disabled is not lost: OnEnabled applies all the settings again.
void FingerLayer::OnFieldSet(std::string_view) {
    if (IsActiveAndEnabled()) ApplySettings();
}

void FingerLayer::ApplySettings() {
    Fingers& fingers = GetRuntime().Service<Fingers>();
    fingers.tapSeconds = tapSeconds;
    fingers.tapDistance = tapDistance;
    fingers.swipeDistance = swipeDistance;
}

}  // namespace Engine
