/*
 * Keeps one shield effect together with its type. Both ways to show a shield go through ChangeTo,
 * which ends the effect only when the type differs. HeldEffect then ignores a second Play, so the
 * same type shown again leaves a running effect alone.
 */
#include "world/scene/tiles/TileShield.h"

#include <algorithm>

#include "render/effects/EffectPlayer.h"
#include "tables/world/EffectResourcesSettings.h"
#include "tables/world/WeaponSettings.h"
#include "world/scene/tiles/WorldMapObject.h"
#include "world/weapons/WeaponEffectClientInfo.h"

void TileShield::Show(SheildType type, EffectPlayer& player, const std::string& effectId) {
    ChangeTo(type);
    _effect.Play(player, effectId);
}

bool TileShield::ShowWeaponEffects(const std::vector<WeaponEffectClientInfo>& effects, const WorldMapObject& object) {
    // The order of this list decides, not that of the effects: the first target type that some
    // effect has wins.
    for (const int target : ConstantDefine::WeaponEffectShileOrder) {
        const auto found = std::ranges::find_if(effects, [target](const WeaponEffectClientInfo& effect) {
            return effect.EffectSetting() && effect.EffectSetting()->TargetType == target;
        });
        if (found == effects.end()) continue;
        ChangeTo(ConstantDefine::WeaponEffectTypeToShieldType(target));
        // The scale follows the side in tiles, so a thing of size 3 gets 3 on each axis.
        const float size = float(object.ObjectSize());
        if (const auto* const resource = found->EffectSetting()->EffectResourceSetting())
            _effect.Play({.path = resource->Path,
                          .needScale = true,
                          .scale = {size, size, size},
                          .target = &object.GetObject(),
                          .withoutCull = true});
        return true;
    }
    Clear();
    return false;
}

void TileShield::ChangeTo(SheildType type) {
    if (type != _type) Clear();
    _type = type;
}

void TileShield::Clear() {
    _effect.Clear();
    _type = SheildType::None;
}
