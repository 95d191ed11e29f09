#pragma once

#include "core/types/EnumNames.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class SceneObjectSwitch;

/// The way into the store; it shines while a reward waits there.
class ShopButton : public BaseComponent {
public:
    NESTED_NAMED_ENUM(State, Normal = 0, VFX = 1);

    void OnEnabled() override;
    void Refresh();

protected:
    void OnDisableFromBase() override;

private:
    Engine::Field<SceneObjectSwitch> StateObj{this, "StateObj"};
};
