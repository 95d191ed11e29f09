#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "protocol/messages/Forward.h"

class InputSlider;

namespace Engine {
class Toggle;
}

/// Of what the player wants to be warned. What he changes is sent a second after his last change, or when he leaves the
/// page. Before the server has told the present setting nothing can be changed.
class AlertSetting : public BaseComponent {
public:
    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;

    void OnToggleChanged();
    void OnSliderChanged();

protected:
    void OnDisableFromBase() override;

private:
    /// Shows what the server has told.
    void Refresh();
    void SetInteractable(bool interactable);
    void DelayRequest();
    Engine::Routine DoDelayRequest();
    void SendRequest();

    // Each kind of approach can be announced, from a level or a power on.
    Engine::Field<Engine::Toggle> _attackSign{this, "_attackSign"};
    Engine::Field<Engine::Toggle> _scoutSign{this, "_scoutSign"};
    Engine::Field<Engine::Toggle> _assistSign{this, "_assistSign"};
    Engine::Field<InputSlider> _attackRange{this, "_attackRange"};
    Engine::Field<InputSlider> _scoutRange{this, "_scoutRange"};
    Engine::Field<InputSlider> _assistRange{this, "_assistRange"};

    std::shared_ptr<const Wire::MSG_GS2CL_INFORMATION_CENTER_GET_SETTING_RESPONSE> _shown;
    bool _isFilling = false;  ///< by code, which sends nothing
    bool _isChanged = false;  ///< and not sent yet
    Engine::RoutineHandle _delayRequester;
};
