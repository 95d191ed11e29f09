/*
 * Compares the effect that the tower on the space calls for with the one last started, and
 * replaces it when they differ. The path and key of that effect are kept between looks, so an
 * unchanged charge does not restart it.
 */
#include "defences/screens/towers/PowerTowerBuffUpEffectController.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "base/scene/buildings/BuildingSpace.h"
#include "base/scene/buildings/StopEffect.h"
#include "defences/towers/PowerTowerSystem.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "tables/base/PowerTowerSettings.h"
#include "tables/world/EffectResourcesSettings.h"

ENGINE_COMPONENT(PowerTowerBuffUpEffectController);

void PowerTowerBuffUpEffectController::OnFrame() {
    HOTFIX(OnFrame);
    constexpr float Interval = 0.5f;
    _deltaTime += GetRuntime().Time().delta;
    if (_deltaTime <= Interval) return;
    _deltaTime = 0;
    const std::string path = EffectPath();
    // The same path is enough only if an effect has a key above 0 or none is wanted. Otherwise the
    // start did not succeed, for example without an EffectManager, and this look tries again.
    if (path == _lastEffect && (_key > 0 || path.empty())) return;
    StopEffect(_key);
    _lastEffect = path;
    auto* const effects = Utility::Effect::EffectManager::Instance();
    if (!path.empty() && effects) _key = effects->PlayEffect({.path = path, .target = &GetObject()});
}

void PowerTowerBuffUpEffectController::OnDisabled() {
    HOTFIX(OnDisabled);
    StopEffect(_key);
    // Without this, a charge that still runs when the object is enabled again could pass for one
    // already playing.
    _lastEffect.clear();
}

std::string PowerTowerBuffUpEffectController::EffectPath() {
    HOTFIX(EffectPath);
    // The space found is kept in the field, so the search is repeated only while there is none.
    if (!buildingSpace) buildingSpace = Get<BuildingSpace>();
    const auto* const towers = GetSubsystem<PowerTowerSystem>();
    const auto tower = towers && buildingSpace ? towers->GetPlacedPowerTower(buildingSpace->SpaceId()) : nullptr;
    const auto* const row = tower && tower->IsBuffUp() ? tower->Setting() : nullptr;
    const auto* const effect = row ? row->ChargeEffectSetting() : nullptr;
    return effect ? effect->Path : std::string();
}
