/*
 * Picks the picture for one side of a battle by the type of that side. Buildings and both kinds of
 * resource tile take their icon from a table row, and every other type is drawn as a player by
 * name. When the table has no such row nothing is drawn, so the portrait keeps whatever it showed
 * before.
 */
#include "world/screens/rallies/AttackOrDefenceTargetIcon.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Records.h"
#include "protocol/messages/WorldMap.h"
#include "tables/world/ResourceTileSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "views/players/PlayerPortraitIconUI.h"

ENGINE_COMPONENT(AttackOrDefenceTargetIcon);

void AttackOrDefenceTargetIcon::SetTarget(const Wire::RallyObjectInfo& side) {
    HOTFIX(SetTarget, side);
    using IconType = PlayerPortraitIconUI::IconType;
    if (!PlayerPortraitIcon) return;
    if (side.type == EBattleTargetType::eGuildBuilding) {
        // The key joins both numbers: building 3 at level 12 gives 3 * 100 + 12 = 312. Keys stay
        // distinct only while levels are below 100.
        const int level = side.worldBuildingId * 100 + side.worldBuildingLevel;
        if (const auto* const row = TableManager::WorldBuildingLevelSettings::Get(level))
            PlayerPortraitIcon->ShowIconCollection(row->IconResource, IconType::WorldBuilding);
    } else if (side.type == EBattleTargetType::eResourceTile) {
        if (const auto* const row = TableManager::ResourceTileSettings::Get(side.resourceTileID))
            PlayerPortraitIcon->ShowIconCollection(row->IconResources1, IconType::Resource);
    } else if (side.type == EBattleTargetType::eSuperResourceTile) {
        if (const auto* const row = TableManager::SuperResourceTileSettings::Get(side.resourceTileID))
            PlayerPortraitIcon->ShowIconCollection(row->IconResources1, IconType::SuperResource);
    } else {
        PlayerPortraitIcon->ShowOtherPlayer(side.name);
    }
}
