/*
 * Plays the announcement of a new VIP level or of the day's points. OnShow picks one of the two
 * states and lets the panel grow; confirming starts PlayEnd, which shrinks the panel and destroys
 * the window after the end clip's length. The two flags let that end start only once per showing.
 */
#include "player/screens/vip/VipDailyBonusUI.h"

#include "app/CommonNames.h"
#include "core/types/Format.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/object/Transform.h"
#include "engine/template/Operations.h"
#include "player/system/PlayerRecords.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(VipDailyBonusUI);
ENGINE_OPERATION(VipDailyBonusUI, OnConfirmClick);
ENGINE_OPERATION(VipDailyBonusUI, OnDetailClick);

namespace {

constexpr float PanelSeconds = 0.8f;

}

void VipDailyBonusUI::OnShow() {
    UIRootHandler::OnShow();
    _canClose = _isClosing = false;
    // A trigger left over from an earlier end would otherwise cut the start animation short.
    _vip->ResetTrigger("IsEnding");
    _vip->Play("VFX_VIP_start");
    // Opened without data, the window stores an example of its own, so that the next line has
    // something to read.
    if (!InitData()) SetInitData(Engine::MakeData(VipDailyBonusInfo{.gainPoint = 123, .level = 2}));
    const auto& info = Engine::TakeData<VipDailyBonusInfo>(InitData());

    _currentLevel.Raise(std::to_string(info.level));
    _isLevelUp.Raise(info.isLevelUp);
    _vipLevelUpGo->SetActive(false);
    // The old level is shown as level - 1, so a rise to level 1 is announced with the points
    // instead.
    if (info.isLevelUp && info.level >= 2) {
        _stateSwitch->Switch(0);
        _orginalLevel.Raise(std::to_string(info.level - 1));
        StartRoutine(PlayLevelUp());
    } else {
        _stateSwitch->Switch(1);
        _expText.Raise(Core::Format("{0:#,0}", info.gainPoint));
    }
    PlayBegin();
}

void VipDailyBonusUI::OnHide() {
    // An end that is under way must not close the next announcement.
    StopRoutines();
}

void VipDailyBonusUI::PlayBegin() {
    Engine::Transform& panel = _panelLevel->GetTransform();
    // An earlier tween still running would go on changing the scale that is set next.
    Engine::StopTweens(panel);
    panel.SetLocalScale({});
    Engine::ScaleTo(panel, Engine::Vector3::One(), PanelSeconds);
    _canClose = true;
}

Engine::Routine VipDailyBonusUI::PlayLevelUp() {
    co_await Engine::Seconds(_levelUpAnim.Get()->length);
    _vipLevelUpGo->SetActive(true);
}

void VipDailyBonusUI::OnConfirmClick() {
    if (!_canClose || _isClosing) return;
    // Set before the routine starts, so further taps do not start a second end.
    _isClosing = true;
    StartRoutine(PlayEnd());
}

Engine::Routine VipDailyBonusUI::PlayEnd() {
    _vip->SetTrigger("IsEnding");
    Engine::StopTweens(_panelLevel->GetTransform());
    Engine::ScaleTo(_panelLevel->GetTransform(), {}, PanelSeconds);
    // The shrinking runs alongside this wait; the clip's length alone decides when the window
    // goes.
    co_await Engine::Seconds(_endAnim.Get()->length);
    UIManager::Instance()->DestroyUI(UIName::VipDailyBonusUI);
}

void VipDailyBonusUI::OnDetailClick() {
    DestroyUI();
    UIManager::Instance()->Show(UIName::VipWelfareUI, false);
}
