/*
 * Runs a countdown for either a marching troop or the phase of a rally. Both forms of SetData set
 * or clear _playerTroopInfo, start the countdown and choose the status text. SetTime then redraws
 * the time and the speed up button and, once the time is up, notifies KickLogic where there is
 * one. Type comes from the layout and decides whether the end of the time also hides the slider.
 */
#include "world/screens/rallies/TroopCountdownSlider.h"

#include "alliance/screens/battles/GuildBattleKickLogic.h"
#include "app/CommonNames.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Slider.h"
#include "items/SpeedUpItemUiInitData.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Records.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/time/WireTime.h"
#include "ui/text/UITextHandler.h"
#include "ui/windows/UIManager.h"
#include "world/screens/rallies/RallyStatusText.h"

ENGINE_COMPONENT(TroopCountdownSlider);

void TroopCountdownSlider::SetData(const std::shared_ptr<Wire::PlayerTroopInfo>& troop) {
    HOTFIX(SetData, troop);
    _playerTroopInfo = troop;
    InitMarchCountdown(troop->start_time_offset, troop->duration);
    // The record's own times drive the countdown, but its status text is fixed: a troop shows as
    // eRALLY_TROOP.
    UpdateRallyState(int(EGuildRallyStatus::eRALLY_TROOP));
}

void TroopCountdownSlider::SetData(const Wire::RallyInfo& rally) {
    HOTFIX(SetData, rally);
    // Forgets the troop of an earlier use, which also hides the speed up button and makes
    // OnClickSpeedUp do nothing.
    _playerTroopInfo = nullptr;
    InitMarchCountdown(rally.startTimeOffset, rally.waitingTime);
    UpdateRallyState(rally.status);
}

void TroopCountdownSlider::InitMarchCountdown(std::int64_t startTime, std::int64_t duration) {
    HOTFIX(InitMarchCountdown, startTime, duration);
    _countdown.Start(startTime, duration, {this, &TroopCountdownSlider::SetTime});
}

void TroopCountdownSlider::SetTime() {
    HOTFIX(SetTime);
    const bool isTimeUp = _countdown.IsTimeUp();
    UpdateTroopMarchState(isTimeUp);
    _countdown.Show(*RemainTimeText, *RemainTimeSlider);
    if (SpeedUpButton) SpeedUpButton->SetActive(IsSelf && _playerTroopInfo && !isTimeUp);
    if (isTimeUp && KickLogic) KickLogic->DeliverTroop();
}

void TroopCountdownSlider::UpdateTroopMarchState(bool isTimeUp) {
    HOTFIX(UpdateTroopMarchState, isTimeUp);
    // A slider for a rally's phase stays in view when its time is up; only a march gives way to
    // ArrivalItem.
    if (Type != CountdownType::TroopMarch) return;
    if (ArrivalItem) ArrivalItem->SetActive(isTimeUp);
    // Set in both directions, so that a reused slider that showed an arrival comes back for a
    // troop under way.
    SetActive(!isTimeUp);
}

void TroopCountdownSlider::SetActive(bool isActive) {
    HOTFIX(SetActive, isActive);
    RemainTimeText->GetObject().SetActive(isActive);
    SliderBg->SetActive(isActive);
    RallyState->GetObject().SetActive(isActive);
}

void TroopCountdownSlider::UpdateRallyState(int status) {
    HOTFIX(UpdateRallyState, status);
    ShowRallyStatus(*RallyState, status);
}

void TroopCountdownSlider::OnClickSpeedUp() {
    HOTFIX(OnClickSpeedUp);
    if (!_playerTroopInfo || !_playerTroopInfo->troop) return;
    // The offset counts from WireTimeStart, which has to be added back: an offset of 100 starts
    // the march at WireTimeStart + 100. The duration is a length and stays as it is.
    const BaseSchedule march(_playerTroopInfo->start_time_offset + Utility::Time::WireTimeStart,
                             _playerTroopInfo->duration);
    const auto data =
        std::make_shared<SpeedUpItemUiInitData>(march, _playerTroopInfo->u64PlayerId, _playerTroopInfo->troop->id);
    data->storeNumber = 8;
    UIManager::Instance()->Show(UIName::SpeedUpItemUseUI, data);
}
