#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/template/Event.h"

/// Shows the player something to know while he waits, and something else every few seconds.
class LoadingTips : public Engine::Component {
public:
    static constexpr float TIPS_LIFETERM = 7;  ///< seconds

    void RefreshTips();

    void OnEnabled() override;
    void OnFrame() override;

private:
    Engine::Event<bool> _isValueAvailable{this, "_isValueAvailable"};
    Engine::Event<std::string> _onTipsChanged{this, "_onTipsChanged"};
    bool _hasTips = false;
    float _elpasedTime = 0;
};
