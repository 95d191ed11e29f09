/*
 * Keeps a list with one row for each troop job of the player. Events only set _isDue; the next
 * OnFrame then reads the list anew through RefreshSchedule, while other frames just refresh the
 * rows that exist. UpdateRow gives a row its time first and then, if the fleet system knows the
 * troop, its name, icon and button. Folding the list switches objects on and off and leaves the
 * rows alone.
 */
#include "views/progress/ProgressBarController.h"

#include <algorithm>
#include <functional>
#include <stdexcept>

#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "jobs/schedules/ScheduleListEvents.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "ui/switches/SceneObjectExtensionMethods.h"
#include "world/fleets/FleetEvents.h"
#include "world/fleets/FleetSystem.h"

ENGINE_COMPONENT(ProgressBarController);

namespace {

// Looks the subsystem up on first use and keeps it. While none is found the result is null, and
// the next call tries again.
template <class T>
T* Find(Engine::Ref<T>& subsystem) {
    if (!subsystem) subsystem = GetSubsystem<T>();
    return subsystem;
}

}  // namespace

void ProgressBarController::OnCreated() {
    HOTFIX(OnCreated);
    // The starting state is taken from showObj, and ShowState brings the other objects in line
    // with it. Without a showObj the list starts folded.
    ShowState(showObj && showObj->IsActiveSelf() ? PrgressBarState::Show : PrgressBarState::Hide);
}

void ProgressBarController::OnStart() {
    HOTFIX(OnStart);
    // Several events between two frames cost a single rebuild: three of them set the same flag.
    const auto refreshLater = [this] { _isDue = true; };
    RegisterListener<ScheduleListInitializeEvent>(refreshLater);
    RegisterListener<ScheduleListChangeEvent>(refreshLater);
    RegisterListener<TroopRemovedEvent>(refreshLater);
    RefreshSchedule();
}

void ProgressBarController::OnFrame() {
    HOTFIX(OnFrame);
    if (_isDue)
        RefreshSchedule();
    else
        _rows.Refresh();
}

void ProgressBarController::OnClickShow() {
    HOTFIX(OnClickShow);
    ShowState(PrgressBarState::Show);
}

void ProgressBarController::OnClickHide() {
    HOTFIX(OnClickHide);
    ShowState(PrgressBarState::Hide);
}

void ProgressBarController::ShowState(PrgressBarState state) {
    HOTFIX(ShowState, state);
    if (state != PrgressBarState::Show && state != PrgressBarState::Hide)
        throw std::out_of_range("a list of troops is either shown or hidden");
    const bool isShown = state == PrgressBarState::Show;
    SceneObjectExtensionMethods::SetActiveSafe(scrollRect, isShown);
    SceneObjectExtensionMethods::SetActiveSafe(showObj, isShown);
    SceneObjectExtensionMethods::SetActiveSafe(hideObj, !isShown);
}

void ProgressBarController::RefreshSchedule() {
    HOTFIX(RefreshSchedule);
    // Cleared first, so that an event raised during the rebuild asks for another one.
    _isDue = false;
    std::vector<std::shared_ptr<ScheduleInfoBind>> troops;
    if (auto* const schedules = Find(_scheduleSystem)) schedules->GetTroopScheduleList(troops);
    // Highest id first: 3, 9, 5 become 9, 5, 3.
    std::ranges::stable_sort(troops, std::greater(), [](const auto& schedule) { return schedule->UId; });
    SceneObjectExtensionMethods::SetActiveSafe(newIconRoot, !troops.empty());
    // At least two digits: 3 reads "03", 12 reads "12".
    if (newText && !troops.empty()) newText->SetText(Core::Format("{0:D2}", int(troops.size())));
    _rows.Show(*scheduleItemTemplate, troops, std::bind_front(&ProgressBarController::UpdateRow, this));
}

void ProgressBarController::UpdateRow(ProgressBarItem& row, const std::shared_ptr<ScheduleInfoBind>& schedule) {
    HOTFIX(UpdateRow, row, schedule);
    row.UpdateSchedule(schedule);
    const auto* const fleets = Find(_fleetSystem);
    // The troop is looked up by State[0], so State must not be empty.
    if (!fleets || !schedule->IsWorldTroop() || schedule->State.empty()) return;
    const auto& troops = fleets->TroopGroupInst().TroopDict;
    if (const auto troop = troops.find(schedule->State[0]); troop != troops.end())
        row.UpdateTroop(*troop->second, fleets->GetTroopContent(troop->second->Type, troop->second->Status));
}
