/*
 * Fills one row with the name, level, icon and place of a resource tile, and on a click moves the
 * camera to the gathering troop found at that position. Refresh runs the base row first, because
 * that stores the packet from which Tile reads its target, and sets the position and schedule that
 * a later click relies on.
 */
#include "world/screens/alerts/AlertConflictItem.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "protocol/messages/WorldMap.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/world/ResourceTileSettings.h"
#include "ui/images/ImageLoader.h"
#include "ui/text/LocationTextUI.h"
#include "ui/text/UITextHandler.h"
#include "ui/windows/UIManager.h"
#include "world/WorldSceneUtility.h"
#include "world/fleets/FleetSystem.h"
#include "world/fleets/Troop.h"

ENGINE_COMPONENT(AlertConflictItem);

const TableManager::ResourceFieldSetting* AlertConflictItem::Tile() const {
    const Wire::TroopTargetInfo& target = Target();
    // The two kinds of tile have separate tables, so the id alone does not tell which to ask. A
    // type other than the super alert falls to the ordinary table.
    if (target.type == EBattleTargetType::eSuperResourceTileAlert)
        return TableManager::SuperResourceTileSettings::Get(target.resourceTileID);
    return TableManager::ResourceTileSettings::Get(target.resourceTileID);
}

void AlertConflictItem::Refresh(const Packet& packet) {
    HOTFIX(Refresh, packet);
    AlertRow::Refresh(packet);
    const auto* const tile = Tile();
    // The base part is refreshed by now; icon, name and place keep what they showed before.
    if (!tile) return;
    ImageLoader::LoadByIconResourceId(tile->IconResources1, _targetIcon);
    _targetName->SetText(LocalizationManager::LevelString(LocalizationManager::GetTextValue(tile->Name), tile->Level));
    ShowPlace(_targetLocation, _location, tile->Area);
}

void AlertConflictItem::OnClickGotoTroop() {
    HOTFIX(OnClickGotoTroop);
    const auto* const fleets = GetSubsystem<FleetSystem>();
    const auto troop = fleets && _location
                           ? fleets->GetTroopByPosition(_location->x, _location->y, ETroopType::eGATHER_RESOURCE)
                           : nullptr;
    if (!troop) return;
    if (troop->Status == ETroopStatus::eAPPROACHING) {
        WorldSceneUtility::FollowTroop(troop->TroopID, _schedule.PassedTimeFinalPercantage());
    } else if (troop->Status == ETroopStatus::eARRIVED) {
        const auto* const tile = Tile();
        // An area of 1 stands in when the tables lack the tile, so the camera still moves.
        WorldSceneUtility::MoveCameraToWorldScenePosition(*_location, tile ? tile->Area : 1);
    } else {
        return;
    }
    UIManager::Instance()->DestroyAllBacktrack();
}
