/*
 * Draws one row for a troop and carries out its clicks. UpdateSchedule stores the job in _bind and
 * UpdateTroop sets the button type; both are read later, when the bar or the button is clicked. A
 * click on the bar follows the troop on the map, one on the button speeds the job up or recalls
 * the troop.
 */
#include "views/progress/ProgressBarItem.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "items/SpeedUpItemUiInitData.h"
#include "jobs/schedules/NormalScheduleInfo.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "protocol/messages/HomeBase.h"
#include "ui/windows/UIManager.h"
#include "world/WorldSceneUtility.h"
#include "world/fleets/FleetSystem.h"

ENGINE_COMPONENT(ProgressBarItem);

namespace {

/// The store with the items for marches.
constexpr int TroopStore = 8;

}  // namespace

// The schedule must not be null, as it is read right after it is stored.
void ProgressBarItem::UpdateSchedule(std::shared_ptr<ScheduleInfoBind> schedule) {
    HOTFIX(UpdateSchedule, schedule);
    _bind = std::move(schedule);
    if (timeText) timeText->SetSeconds(_bind->RemainingTime());
    if (slider) slider->SetValue(_bind->PassedTimeFinalPercantage());
}

void ProgressBarItem::UpdateTroop(const Troop& troop, const TroopContent& content) {
    HOTFIX(UpdateTroop, troop, content);
    SetIconType(content.IconType);
    if (nameLanguageSwitcher) nameLanguageSwitcher->SetStringKey(content.StringKey);
    // For an approaching rally attack the button depends on the particular troop, so it is asked
    // for by TroopID; otherwise the one from the content is used.
    const bool leavesToRally =
        troop.Type == ETroopType::eRALLY_ATTACK_PLAYER && troop.Status == ETroopStatus::eAPPROACHING;
    SetButtonType(leavesToRally ? NormalScheduleInfo::GetRallyButtonType(troop.TroopID) : content.ButtonType,
                  troop.IsRecallButtonActive());
    const int ships = troop.FleetInst.GetShipCount();
    // Raised with false as well, so that a row that showed ships before is told when there are
    // none.
    ShowShipEvent.Raise(ships > 0);
    if (ShipCountText) ShipCountText->SetAmount(ships);
}

void ProgressBarItem::SetIconType(int type) {
    HOTFIX(SetIconType, type);
    if (IconImage) IconImage->Switch(type);
}

void ProgressBarItem::SetButtonType(ScheduleButtonType type, bool interactable) {
    HOTFIX(SetButtonType, type, interactable);
    // Kept even without an ActionButton, since OnButtonClick decides by it.
    _buttonType = type;
    if (ActionButton) {
        ActionButton->SetInteractable(interactable);
        ActionButton->GetObject().SetActive(type != ScheduleButtonType::None);
    }
    if (ButtonImage) ButtonImage->Switch(int(type));
}

void ProgressBarItem::OnBarClick() {
    HOTFIX(OnBarClick);
    if (_bind && _bind->IsWorldTroop() && !_bind->State.empty())
        WorldSceneUtility::FollowTroop(_bind->State[0], _bind->PassedTimeFinalPercantage());
}

void ProgressBarItem::OnButtonClick() {
    HOTFIX(OnButtonClick);
    if (!_bind) return;
    // Any type other than SpeedUp and Return does nothing.
    if (_buttonType == ScheduleButtonType::SpeedUp) {
        auto data = std::make_shared<SpeedUpItemUiInitData>(_bind->UId, EScheduleType::eUnknown);
        data->storeNumber = TroopStore;
        Utility::UI::UIManager::Instance()->Show(UIName::SpeedUpItemUseUI, std::move(data));
    } else if (_buttonType == ScheduleButtonType::Return && _bind->IsWorldTroop()) {
        RecallTroop();
    }
}

void ProgressBarItem::RecallTroop() {
    HOTFIX(RecallTroop);
    auto* const fleets = GetSubsystem<FleetSystem>();
    const auto& state = _bind->State;
    // State holds the troop id and, optionally, a second value: {41} calls RecallTroop(41, 0), and
    // {41, 7} calls RecallTroop(41, 7).
    if (fleets && !state.empty()) fleets->RecallTroop(state[0], state.size() > 1 ? state[1] : 0);
}
