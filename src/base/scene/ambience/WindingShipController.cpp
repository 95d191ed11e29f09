/*
 * Turns the enabling and disabling of an object into calls to the WindingSystem: enabling queues
 * boats for the entries that the current quality allows, and disabling empties their paths.
 */
#include "base/scene/ambience/WindingShipController.h"

#include "base/scene/ambience/WindingSystem.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/BuildingEvents.h"
#include "render/environment/QualityInForce.h"

ENGINE_COMPONENT(WindingShipController);

void WindingShipController::OnEnabled() {
    HOTFIX(OnEnabled);
    if (!activeWhenEnable) return;
    // Initialize stores the instance before it sends the event, so the listener's SendShips finds
    // a system.
    if (WindingSystem::Instance())
        SendShips();
    else
        RegisterListener<OnWinidingSystemInitialized>([this] { SendShips(); });
}

void WindingShipController::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    // Comes first, so that a system announced later sends no boats for a disabled object.
    UnregisterAllEvent();
    UnBindAll();
}

void WindingShipController::SendShips() {
    HOTFIX(SendShips);
    WindingSystem* const system = WindingSystem::Instance();
    // The flag is set only when there is a system, so a call without one can be repeated later.
    if (!system || std::exchange(_binded, true)) return;
    const auto quality = QualityInForce();
    for (const auto& ships : shipSettings)
        if (quality && ships->quilityLevel.Get() <= *quality)
            system->AddBugsOnRandomNode(ships->windingSettingName, ships->windingRoot, ships->count, ships->gapTime);
}

void WindingShipController::UnBindAll() {
    HOTFIX(UnBindAll);
    // A system that is gone has taken the boats with it.
    _binded = false;
    WindingSystem* const system = WindingSystem::Instance();
    for (const auto& ships : shipSettings)
        if (system && ships->windingRoot && system->IsBinded(*ships->windingRoot))
            system->UnbindAll(ships->windingRoot, true);
}
