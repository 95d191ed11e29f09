#pragma once

#include "engine/object/Component.h"
#include "engine/template/Field.h"

namespace Engine {
class Toggle;
}

/// A pair of toggles for some notifications. It shows the state of the first one and sets all of them.
class NotificationSwitch : public Engine::Component {
public:
    /// Of either toggle.
    void OnToggleValueChange(bool value);

    void OnEnabled() override;

private:
    Engine::Field<Engine::Toggle> on{this, "on"};
    Engine::Field<Engine::Toggle> off{this, "off"};
    Engine::FieldList<int> notificationIds{this, "notificationIds"};  ///< none for the switch of all

    bool _initialized = false;
};
