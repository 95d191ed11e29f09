#pragma once

#include "core/types/EnumNames.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class Countdown;
class FiniteStateChanger;

namespace Engine {
class Image;
}

/// Shows whether the player is in war fever, and for how long.
class CapitalBuffIcon : public BaseComponent {
public:
    /// Icon resources.
    enum class CapitalBuffIconType { Battling = 9996, Kindom = 9997, InProtect = 9998, Other = 9999 };
    /// Named like the states of the view.
    NESTED_NAMED_ENUM(CapitalBuffViewType, IconOnly = 0, NameAndCountdown = 1);

    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    void RefreshIcon();

    Engine::Field<Engine::Image> _targetIcon{this, "_targetIcon"};
    Engine::Field<Countdown> _targetCountdown{this, "_targetCountdown"};
    Engine::Field<FiniteStateChanger> _stateChanger{this, "_stateChanger"};
};
