/*
 * Keeps a row of captain icons in step with the fleet chosen for a stage. It listens for the fleet
 * event from its creation on, and can also be given the captain ids directly.
 */
#include "battle/screens/setup/StageFleetInfo.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "battle/screens/setup/StageFleetSave.h"
#include "captains/Captain.h"
#include "captains/CaptainSystem.h"
#include "captains/screens/captain/CaptainIconUI.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/StageEvents.h"

ENGINE_COMPONENT(StageFleetInfo);

void StageFleetInfo::OnCreated() {
    HOTFIX(OnCreated);
    RegisterListener(&StageFleetInfo::OnFleetChanged);
}

void StageFleetInfo::OnFleetChanged(const OnStageFleetChanged& event) {
    HOTFIX(OnFleetChanged, event);
    // An event without a fleet leaves the icons as they are.
    if (event.fleetSave) RefreshView(event.fleetSave->captains);
}

void StageFleetInfo::RefreshView(std::span<const int> captains) {
    HOTFIX(RefreshView, captains);
    const auto* const system = GetSubsystem<CaptainSystem>();
    for (std::size_t slot = 0; slot < _captains.Size(); ++slot) {
        // Null for a slot beyond the given ids, for an id that finds no captain, or without the
        // captain system; each of these hides the icon.
        const auto captain = system && slot < captains.size() ? system->GetCaptain(captains[slot]) : nullptr;
        _captains[slot]->GetObject().SetActive(captain != nullptr);
        _captains[slot]->Refresh(captain, CaptainIconUI::IconType::Head);
    }
}
