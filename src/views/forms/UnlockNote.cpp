/*
 * Walks a level's unlocks in list order and returns at the first area or shipyard, so the order
 * decides when both occur.
 */
#include "views/forms/UnlockNote.h"

#include "tables/base/BuildingSettings.h"
#include "tables/base/TechLevelSettings.h"

std::string UnlockNoteOf(const TableManager::BuildingLevelUpSetting& level) {
    for (const TableManager::UnlockSetting* const unlock : level.GetUnlockList()) {
        if (unlock->Type == int(UnlockType::Area)) return "{MainUI_UnlockNewArea}";
        if (unlock->Type == int(UnlockType::Shipyard)) return "{MainUI_NewShipyard}";
    }
    return "";
}
