/*
 * Fills one row from a line and then keeps it current. Init sets what belongs to the line as a
 * whole, such as name, icon and colours, and ends with UpdateUI, which each frame asks the line
 * again for its progress, remaining time and button. The last two are compared with what was shown
 * before, so unchanged values touch neither the text nor the events. Disabling the row ends the
 * pulse and forgets the button, so that the next update sets both again.
 */
#include "jobs/screens/MainScheduleItemUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "defences/works/WorksBureauSystem.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "jobs/lines/BaseScheduleInfo.h"
#include "player/system/PlayerSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/numbers/AmountText.h"
#include "ui/switches/ColorSwitcher.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(MainScheduleItemUI);

namespace {

/// From the background's own alpha to full and back.
constexpr float PulseSeconds = 1.5f;

}  // namespace

// The line must not be null, since it is read at once.
void MainScheduleItemUI::Init(std::shared_ptr<BaseScheduleInfo> info, bool policy) {
    HOTFIX(Init, info, policy);
    _info = std::move(info);
    _isPolicy = policy;
    // A row can be given another line, and one with the same time left would otherwise keep the
    // former text. The button needs no reset, as its look depends on nothing but the pair that
    // SetButtonType compares.
    _shownTime.reset();
    Name->SetStringKey(_info->NameKey);
    if (Status) Status->SetStringKey(_info->StatusKey);
    ShowIcon();
    if (FrontIcon) FrontIcon->Switch(_info->FrontIconIndex());
    if (StateSwitch) StateSwitch->Switch(_info->IsIdleSchedule() ? 1 : 0);
    if (BarColor) BarColor->Switch(_info->GetBarColorIndex());
    SetPluginName.Raise(_info->GetFocusPluginName());
    SetHintContent.Raise(_info->GetHintContent());
    SetButtonPluginName.Raise(_info->GetButtonPluginName());
    ShowShipEvent.Raise(_info->IsShowShip());
    if (ShipCountText) ShipCountText->SetAmount(_info->GetShipCount());
    UpdateUI();
}

// A troop's icon goes first, then a numbered icon, then a picture loaded by its path. A row
// without a ShipIcon takes the index as -1 and so shows the ordinary icon.
void MainScheduleItemUI::ShowIcon() {
    HOTFIX(ShowIcon);
    const int troop = ShipIcon ? _info->TroopIconIndex() : -1;
    if (ShipIcon) ShipIcon->GetObject().SetActive(troop != -1);
    Icon->GetObject().SetActive(troop == -1);
    // Done before the choice, so that a picture asked for by the former line does not replace the
    // icon of this one.
    _picture.Forget();
    if (troop != -1)
        ShipIcon->Switch(troop);
    else if (_info->IconIndex != BaseScheduleInfo::IconType::None)
        Icon->Switch(int(_info->IconIndex));
    else
        _picture.Load(_info->IconPath, {this, [this](std::shared_ptr<Engine::Sprite> sprite) {
                                            if (sprite) Icon->SetSprite(std::move(sprite));
                                        }});
}

void MainScheduleItemUI::UpdateUI() {
    HOTFIX(UpdateUI);
    if (!_info) return;
    ShowProgress();
    ShowRemainingTime();
    SetButtonType(_info->GetButtonType(FreeTime()), _info->GetButtonInteractable());
}

// With a policy, PolicyBar takes the whole progress and Bar the part reached without the bonus. At
// 0.6 in all and 0.45 without it, the stretch from 0.45 to 0.6 stands out. Without one, Bar takes
// the whole and the other is emptied.
void MainScheduleItemUI::ShowProgress() {
    HOTFIX(ShowProgress);
    const auto* const player = _isPolicy ? GetSubsystem<PlayerSystem>() : nullptr;
    const auto* const works = _isPolicy ? GetSubsystem<WorksBureauSystem>() : nullptr;
    const WorksBureauData* const data = works ? works->CurrentWorksBureauData() : nullptr;
    const float progress = _info->GetPercent();
    if (!player || !data) {
        if (Bar) Bar->SetFillAmount(progress);
        if (PolicyBar) PolicyBar->SetFillAmount(0);
        return;
    }
    const auto attribute = [player](int attributeId) { return player->GetAttributeValue(attributeId); };
    const float bonus = data->PolicyWorkBonus[std::size_t(data->Policy())];
    if (Bar) Bar->SetFillAmount(_info->GetNoPolicyPercent(bonus, attribute));
    if (PolicyBar) PolicyBar->SetFillAmount(progress);
}

void MainScheduleItemUI::ShowRemainingTime() {
    HOTFIX(ShowRemainingTime);
    const std::int64_t time = _info->GetRemainTime();
    if (!CountDown || _shownTime == time) return;
    _shownTime = time;
    CountDown->SetText(_info->GetRemainTimeString());
}

void MainScheduleItemUI::SetButtonType(ScheduleButtonType type, bool interactable) {
    HOTFIX(SetButtonType, type, interactable);
    // Stores the new pair and compares it with the old one in a single step. An empty old value
    // equals no pair, so the first call goes through.
    if (std::pair button(type, interactable); std::exchange(_shownButton, button) == button) return;
    if (ButtonSwitch) {
        ButtonSwitch->GetObject().SetActive(type != ScheduleButtonType::None);
        if (type != ScheduleButtonType::None) ButtonSwitch->Switch(int(type));
    }
    ButtonInteractable.Raise(interactable);
    ShowFreeObj.Raise(type == ScheduleButtonType::Free);
    SetPulse(type == ScheduleButtonType::Free);
}

void MainScheduleItemUI::SetPulse(bool pulses) {
    HOTFIX(SetPulse, pulses);
    // Starting twice would store a half-faded alpha as the background's own, and stopping would
    // then restore the wrong one.
    if (!Background || pulses == _tween.IsRunning()) return;
    if (pulses) {
        _tweenAlpha = Background->GetColor().a;
        _tween = Engine::FadeTo(*Background, 1, PulseSeconds)
                     .With(Engine::Ease::Linear)
                     .Times(Engine::Tween::Forever, Engine::Repeat::BackAndForth);
    } else {
        _tween.Stop();
        Engine::Color color = Background->GetColor();
        color.a = _tweenAlpha;
        Background->SetColor(color);
    }
}

void MainScheduleItemUI::OnDisabled() {
    HOTFIX(OnDisabled);
    SetPulse(false);
    _shownButton.reset();
}

int MainScheduleItemUI::FreeTime() {
    HOTFIX_STATIC(MainScheduleItemUI, FreeTime);
    const auto* const player = GetSubsystem<PlayerSystem>();
    return player ? player->FreeSpeedUpTime().Value() : 0;
}

void MainScheduleItemUI::OnClickBar() {
    HOTFIX(OnClickBar);
    if (_info) _info->OnBarClick();
}

// Reads the free time at the moment of the tap, not the value of the last frame.
void MainScheduleItemUI::OnClickButton() {
    HOTFIX(OnClickButton);
    if (_info) _info->OnButtonClick(FreeTime());
}
