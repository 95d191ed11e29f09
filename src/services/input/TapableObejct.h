#pragma once

#include "engine/input/Finger.h"
#include "engine/template/Event.h"
#include "engine/ui/PointerEvents.h"

namespace Utility::Input {

/// Something that can be tapped, in the scene or in the interface.
class TapableObejct : public Engine::Component, public Engine::PointerClickHandler {
public:
    using FingerEvent = Engine::Event<const Engine::FingerPtr&>;

    /// Raised with the finger, or without one for a click in the interface.
    FingerEvent onTap{this, "onTap"};

    void OnFingerTap(const Engine::FingerPtr& finger) { onTap.Raise(finger); }
    void OnPointerClick(Engine::PointerEvent& event) override {
        // In the scene the finger layer tells of the same tap.
        if (event.pressHit.isInterface) onTap.Raise(nullptr);
    }
};

}  // namespace Utility::Input
