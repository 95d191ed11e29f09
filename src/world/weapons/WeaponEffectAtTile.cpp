/*
 * Replaces the key and the whole list of effects by those of a response; nothing is merged.
 */
#include "world/weapons/WeaponEffectAtTile.h"

#include "engine/script/Hotfix.h"
#include "protocol/messages/WorldMap.h"

void WeaponEffectAtTile::Update(const Wire::MSG_GS2CL_WEAPON_QUERY_WAEPON_EFFECTS_RESPONSE& response) {
    HOTFIX(Update, response);
    _dataKey = response.areaObjectId;
    WeaponEffects = WeaponEffectClientInfo::Sorted(response.weaponEffects.get());
}
