/*
 * Starts a single warning effect when a building's ammunition falls to the configured threshold.
 * InitUnitData supplies building and threshold, DoUpdate compares them, and Destroy drops the
 * building, which ends the checks.
 */
#include "battle/scene/overlays/BaseBuildingInfoUIContent.h"

#include "battle/units/settings/BaseBuildingInfo.h"
#include "engine/script/Hotfix.h"
#include "render/effects/EffectPlayer.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"

ENGINE_COMPONENT(BaseBuildingInfoUIContent);

void BaseBuildingInfoUIContent::InitUnitData(GameLogic::Handle<GameLogic::BaseBuildingInfo> info,
                                             Engine::Transform& placeParent) {
    HOTFIX(InitUnitData, info, placeParent);
    _info = std::move(info);
    JoinOverlay(placeParent);
    _minAmmoCount = TableManager::BattleParameterSettings::SingleSetting().GateAmmoResult_Base;
}

void BaseBuildingInfoUIContent::Destroy() {
    HOTFIX(Destroy);
    _info = nullptr;
    GetObject().SetActive(false);
}

void BaseBuildingInfoUIContent::DoUpdate(float deltaTime) {
    HOTFIX(DoUpdate, deltaTime);
    // The building is tested first because Destroy leaves it null. With a threshold of 10, a count
    // of 11 still waits and 10 warns.
    if (!_info || _isCreatedEffect || _info->AmmoCount() > _minAmmoCount) return;
    _isCreatedEffect = true;
    effectPlayer->PlayEffectSingle();
}
