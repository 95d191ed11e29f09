#include "battle/scene/views/display/BaseWeapon.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(WeaponSystem::BaseWeapon);

namespace WeaponSystem {

void BaseWeapon::OnStart() {
    HOTFIX(OnStart);
    GetObject().SetActive(false);
}

float BaseWeapon::StartFight(Engine::Transform& startTransform, AISystem::ShipAI& enemyAI) {
    HOTFIX(StartFight, startTransform, enemyAI);
    GetTransform().SetPosition(startTransform.Position());
    GetTransform().SetRotation(startTransform.Rotation());
    GetObject().SetActive(true);
    return GetDestHitTime();
}

}  // namespace WeaponSystem
