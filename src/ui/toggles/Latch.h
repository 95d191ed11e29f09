#pragma once

#include "engine/ui/Graphic.h"
#include "events/component/BaseComponent.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/toggles/LatchGroup.h"

/// A widget that is on or off and fades a mark in and out. Of the latches of a group one is on at a time.
class Latch : public BaseComponent {
public:
    bool IsOn() const { return _isOn; }
    /// Also for a latch that cannot be selected, whose mark then stays hidden.
    void SetIsOn(bool value);
    // For clicks.
    void Select();
    void OnSelect();

    void RefreshGraphic(bool instantly);

    void OnEnabled() override;

protected:
    // Hooks of the subclasses.
    virtual bool CanSelect() const { return true; }
    virtual void OnRegistered() {}
    virtual void OnUnregistered() {}
    virtual void OnRefreshGraphic() {}

    void OnDisableFromBase() override;

    Engine::Field<LatchGroup> _group{this, "_group", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Graphic> _mark{this, "_mark", Engine::Unset::StaysEmpty};
    Engine::Field<bool> _isOn{this, "_isOn"};
    BoolInvokeEvent _onValueChanged{this, "_onValueChanged"};
    Engine::Field<float> _duration{this, "_duration", 0.2f};  ///< of the fading, in real seconds
};
