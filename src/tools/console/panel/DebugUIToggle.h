#pragma once

#include "engine/input/Finger.h"
#include "engine/object/Component.h"
#include "engine/template/Event.h"

namespace Engine {
class RectTransform;
}

/// Opens and closes the developers' panel at a long press on a place of the screen. Where the developers' tools are
/// hidden it switches itself off.
class DebugUIToggle : public Engine::Component {
public:
    Engine::Field<bool> IgnoreIfOverGui{this, "IgnoreIfOverGui"};
    Engine::Field<bool> senseAnyTouch{this, "senseAnyTouch"};  ///< otherwise it only passes the fingers on
    Engine::Field<float> touchAge{this, "touchAge", 5};        ///< in seconds
    Engine::Field<Engine::RectTransform> touchArea{this, "touchArea", Engine::Unset::StaysEmpty};

    /// In every frame, for each finger on the screen.
    Engine::Event<const Engine::FingerPtr&> OnFingerSet{this, "OnFingerSet"};
    Engine::Event<const Engine::FingerPtr&> OnFingerUp{this, "OnFingerUp"};

    void OnStart() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    static constexpr int None = -1;

    void FingerSet(const Engine::FingerPtr& finger);
    void CheckInput(const Engine::Finger& finger);
    void FingerUp(const Engine::FingerPtr& finger);
    void TriggerHideCheck(int value);

    int _triggerIndex = None;  ///< of the finger that has opened or closed the panel and is still down
};
