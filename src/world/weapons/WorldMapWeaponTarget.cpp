/*
 * Copies the notice of a strike into a target, where fields that the notice lacks keep their
 * values. Tile is not filled here.
 */
#include "world/weapons/WorldMapWeaponTarget.h"

#include "engine/script/Hotfix.h"
#include "protocol/messages/WorldMap.h"
#include "tables/world/WeaponSettings.h"
#include "world/map/SyncFields.h"

WorldMapWeaponTarget::WorldMapWeaponTarget(const Notice& info) : StartTime(Utility::Time::WireTimeStart) {
    Update(info);
}

void WorldMapWeaponTarget::Update(const Notice& info) {
    HOTFIX(Update, info);
    Sync::Take(info.areaObjId, AreaObjectId);
    Sync::Take(info.positionX, X);
    Sync::Take(info.positionY, Y);
    Sync::TakeTime(info.usingTimeOffset, StartTime);
    Sync::Take(info.weaponCategory, Type);
    // The row is looked up again only when an id came, so it keeps matching WeaponId.
    if (Sync::Take(info.weaponId, WeaponId)) WarWeaponSetting = TableManager::WarWeaponSettings::Get(WeaponId);
    Sync::Take(info.casterId, Caster);
}
