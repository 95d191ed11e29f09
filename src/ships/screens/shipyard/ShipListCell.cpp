/*
 * Shows one kind of ship in a list as locked, in progress or normal, with a countdown while it has
 * a schedule. RefreshView sets ship and schedule; from then on OnFrame moves the timer, which
 * reports through OnCountdown. Select passes on the shown ship, whatever its state.
 */
#include "ships/screens/shipyard/ShipListCell.h"

#include "app/CommonNames.h"
#include "core/text/ORVUtility.h"
#include "engine/template/Operations.h"
#include "ships/ShipSetInfo.h"
#include "ships/screens/shipyard/ShipyardTools.h"
#include "tutorial/hooks/NewbieBehaviour.h"
#include "views/progress/ScheduleLookup.h"

ENGINE_COMPONENT(ShipListCell);
ENGINE_OPERATION(ShipListCell, Select);

void ShipListCell::OnCreated() {
    _timer.onCountDown = {this, &ShipListCell::OnCountdown};
}

void ShipListCell::RefreshView(const std::shared_ptr<ShipSetInfo>& ship, int scheduleId) {
    ShipInfoView::RefreshView(*ship);
    _shipInfo = ship;
    _scheduleInfo = FindSchedule(scheduleId);
    // Reads _shipInfo and _scheduleInfo, so both must be set before it.
    RefreshState();
    _timer.Initialize(_scheduleInfo);
    // Frames are needed only for the countdown; OnFrame turns them off again when the timer ends.
    SetStepping(_scheduleInfo != nullptr);
    if (_plugin) _plugin->SetPluginName(std::string(Core::EnumName(ship->Type)) + '_' + std::to_string(ship->Level));
}

void ShipListCell::RefreshState() {
    const int conditionId = _shipInfo->UnlockCondition;
    if (conditionId != 0) _lockReason.Raise(ShipyardTools::RequirementText(conditionId));
    // A lock outranks a schedule, so a locked ship never shows as in progress.
    _cellState.Raise(conditionId != 0 ? "Lock" : _scheduleInfo ? "Progress" : "Normal");
}

void ShipListCell::OnFrame() {
    if (_timer.MoveNext()) SetStepping(false);
}

void ShipListCell::OnCountdown(bool isOver, std::int64_t remainingTime, float elapsedRate) {
    _remainTime.Raise(ORVUtility::SecondsToRemainingTimeString(remainingTime));
    _elapsedRate.Raise(elapsedRate);
    if (!isOver) return;
    // The schedule has to go first: RefreshState would otherwise raise "Progress" again.
    _scheduleInfo = nullptr;
    RefreshState();
}

void ShipListCell::Select() {
    _onSelect.Raise(_shipInfo);
}
