#pragma once

#include "captains/screens/captain/CaptainUI.h"

class EffectAnimatorPlayer;

/// Celebrates a captain over his window, until the player taps on it.
class CaptainVFX : public Engine::Component {
public:
    using State = CaptainUI::CaptainInitData::State;

    /// The name changes its colour when the effect has come to its end.
    void Init(const std::shared_ptr<Captain>& captain, State state, const Engine::Color& oldColor,
              const Engine::Color& newColor, Engine::Callback<void()> onEnd);
    /// The effect has ended and waits for the player.
    void OnVFXEnd();
    /// Goes away, unless the effect still plays or the server has not sent the captain yet.
    void OnClick();

private:
    Engine::Field<LanguageSwitcher> NameText{this, "NameText"};
    Engine::Field<LanguageSwitcher> TipText{this, "TipText"};
    Engine::Field<EffectAnimatorPlayer> UpgradeVFX{this, "UpgradeVFX"};
    BoolInvokeEvent OnShowGotEvent{this, "OnShowGotEvent"};
    BoolInvokeEvent OnVFXEndEvent{this, "OnVFXEndEvent"};

    std::shared_ptr<Captain> _captain;
    Engine::Callback<void()> _onEnd;
    Engine::Color _endColor = Engine::Color::White();
    bool _isEnd = false;
};
