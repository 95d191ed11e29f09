#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

namespace Engine {
class Toggle;
}

/// A pair of toggles for some notifications. It shows the state of the first one and sets all of them.
class NotificationSwitch : public BaseComponent {
public:
    /// Of either toggle.
    void OnToggleValueChange(bool value);

    void OnCreated() override;
    void OnEnabled() override;

private:
    Engine::Field<Engine::Toggle> on{this, "on"};
    Engine::Field<Engine::Toggle> off{this, "off"};
    Engine::FieldList<int> notificationIds{this, "notificationIds"};  ///< none for the switch of all

    bool _initialized = false;
};
