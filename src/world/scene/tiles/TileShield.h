#pragma once

#include <string>
#include <vector>

#include "core/config/ConstantDefine.h"
#include "world/scene/tiles/HeldEffect.h"

class WeaponEffectClientInfo;
class WorldMapObject;

/// The one shield over a thing on the world map. It stays while the same is shown again, and another one takes its
/// place.
class TileShield {
public:
    /// One that comes from the state of the thing itself.
    void Show(SheildType type, EffectPlayer& player, const std::string& effectId);
    /// That of the war weapons' effects on it, or none. Answers whether there is one.
    bool ShowWeaponEffects(const std::vector<WeaponEffectClientInfo>& effects, const WorldMapObject& object);
    void Clear();

    SheildType Type() const { return _type; }

private:
    void ChangeTo(SheildType type);

    SheildType _type = SheildType::None;
    HeldEffect _effect;
};
