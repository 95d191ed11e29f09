/*
 * Ties an effect player and a text to the player's power. Changes enter through OnPowerChange and
 * are shown by AddPowerEvent, while SetPause keeps the flag that holds them back.
 */
#pragma once

#include <cstdint>

#include "events/component/BaseComponent.h"
#include "events/properties/SubscribableField.h"
#include "render/effects/EffectAnimatorPlayer.h"
#include "ui/text/UITextHandler.h"

/// Celebrates each rise of the player's total power, at home and on the world map.
class PowerUpVFX : public BaseComponent {
public:
    void OnStart() override;

protected:
    void OnDisableFromBase() override;
    void OnDestroyFromBase() override;

private:
    using PowerChange = CommonUtility::EventSystem::SubscribableFieldEvent<std::int64_t>;

    void OnPowerChange(const PowerChange& change);
    void SetPause(bool isPause);
    void AddPowerEvent(std::int64_t addPower);

    Engine::Field<EffectAnimatorPlayer> PowerAnimator{this, "PowerAnimator"};
    Engine::Field<UITextHandler> PowerText{this, "PowerText"};

    // Kept so that it can be unregistered on destruction; empty if there was no player system at
    // the start.
    Counted<EventListener> _powerListener;
    bool _isPause = false;
};
