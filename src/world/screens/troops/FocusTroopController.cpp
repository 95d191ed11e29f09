/*
 * Lists the troops that have a march on schedule, and keeps the detail view of one of them up to
 * date. OnEnabled and four events all lead to Refresh, which builds the rows anew from the fleets
 * and schedules, so it does not matter which event came. The listeners last until
 * OnDisableFromBase.
 */
#include "world/screens/troops/FocusTroopController.h"

#include <algorithm>
#include <vector>

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "jobs/schedules/ScheduleListEvents.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "world/fleets/FleetEvents.h"
#include "world/screens/troops/FocusTroopDetail.h"
#include "world/screens/troops/FocusTroopProgress.h"

ENGINE_COMPONENT(FocusTroopController);

void FocusTroopController::OnEnabled() {
    HOTFIX(OnEnabled);
    RegisterListener<ScheduleListInitializeEvent>(&FocusTroopController::Refresh);
    RegisterListener<ScheduleListChangeEvent>(&FocusTroopController::Refresh);
    RegisterListener<TroopModifiedEvent>(&FocusTroopController::Refresh);
    RegisterListener<TroopRemovedEvent>(&FocusTroopController::Refresh);
    // Hidden before the first Refresh, which updates the detail view only if it is active.
    _detail->GetObject().SetActive(false);
    Refresh();
}

void FocusTroopController::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnregisterAllEvent();
}

void FocusTroopController::Refresh() {
    HOTFIX(Refresh);
    // Stays empty when a subsystem is missing, and the empty hint then shows.
    std::vector<FocusTroopInfo> troops;
    auto* const schedules = GetSubsystem<ScheduleSystem>();
    if (const auto* const fleets = GetSubsystem<FleetSystem>(); fleets && schedules) {
        std::vector<std::shared_ptr<ScheduleInfoBind>> marches;
        schedules->GetTroopScheduleList(marches);
        // Troops without a march are left out. The match uses the first entry of State, which must
        // therefore not be empty: one that holds 7 and 12 belongs to troop 7.
        for (const auto& [id, troop] : fleets->TroopGroupInst().TroopDict) {
            // A rally's id may follow that of the troop.
            const auto march = std::ranges::find(marches, id, [](const auto& job) { return job->State.front(); });
            if (march != marches.end())
                troops.push_back({troop->FleetInst.GetShipCount(), troop,
                                  fleets->GetTroopContent(troop->Type, troop->Status), *march});
        }
    }
    _listTroopInfo.Update(*itemTemplate, troops, &FocusTroopProgress::UpdateView);
    _emptyHintGo->SetActive(troops.empty());
    const auto detailed =
        std::ranges::find(troops, _detail->TroopID(), [](const auto& row) { return row.troop->TroopID; });
    // The detailed troop is no longer listed, so its view closes instead of showing old data.
    if (detailed == troops.end())
        _detail->GetObject().SetActive(false);
    else if (_detail->GetObject().IsActive())
        _detail->RefreshView(*detailed->troop);
}
