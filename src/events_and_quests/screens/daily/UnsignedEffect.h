#pragma once

#include "core/types/DateTime.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/time/Ticker.h"

/// A badge that tells whether today is signed.
class UnsignedEffect : public BaseComponent {
public:
    void OnStart() override;
    void OnFrame() override;

private:
    void UpdateEffectState();
    void SetServerTime();

    Engine::Field<Engine::SceneObject> Unsigned{this, "Unsigned"};
    Engine::Field<Engine::SceneObject> Signed{this, "Signed"};

    Ticker _clock{0.3f};
    Core::DateTime _serverTime;  ///< when it last looked whether the day is signed
};
