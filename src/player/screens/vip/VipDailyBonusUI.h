#pragma once

#include <memory>

#include "engine/motion/AnimationClip.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/windows/UIRootHandler.h"

class SceneObjectSwitch;

namespace Engine {
class Animator;
}

/// Announces the day's VIP points or a new VIP level. It opens with a boxed VipDailyBonusInfo.
class VipDailyBonusUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;

    void OnConfirmClick();
    void OnDetailClick();

private:
    void PlayBegin();
    Engine::Routine PlayLevelUp();
    Engine::Routine PlayEnd();

    StringInvokeEvent _currentLevel{this, "_currentLevel"};
    StringInvokeEvent _orginalLevel{this, "_orginalLevel"};
    StringInvokeEvent _expText{this, "_expText"};
    Engine::Field<SceneObjectSwitch> _stateSwitch{this, "_stateSwitch"};  ///< 0 a new level, 1 points
    BoolInvokeEvent _isLevelUp{this, "_isLevelUp"};
    Engine::Field<Engine::Animator> _vip{this, "_vip"};                       ///< of the emblem
    Engine::Field<Engine::SceneObject> _vipLevelUpGo{this, "_vipLevelUpGo"};  ///< comes after `_levelUpAnim`
    Engine::Field<Engine::SceneObject> _panelLevel{this, "_panelLevel"};
    // Only their lengths count.
    Engine::Field<std::shared_ptr<Engine::AnimationClip>> _endAnim{this, "_endAnim", Engine::AnimationClip::StandIn()};
    Engine::Field<std::shared_ptr<Engine::AnimationClip>> _levelUpAnim{this, "_levelUpAnim",
                                                                       Engine::AnimationClip::StandIn()};

    bool _canClose = false, _isClosing = false;
};
