/*
 * Looks up a tower type's colour by walking the entries in order, so the first of several entries
 * for one type wins.
 */
#include "defences/screens/towers/PowerTowerTypeColorSetting.h"

#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"

ENGINE_ASSET(PowerTowerTypeColorSetting);

Engine::Color PowerTowerTypeColorSetting::GetColor(PowerTowerType settingType) const {
    HOTFIX(GetColor, settingType);
    for (const auto& setting : settings)
        if (setting->type == settingType) return setting->color;
    return Engine::Color::White();
}
