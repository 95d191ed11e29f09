/*
 * Turns what a ship's mind decides into what is seen: place, heading, height, fire and breaking
 * apart. OnStart makes the weapon from its template and notes the starting height, on which
 * SetHeightRatio depends; StartWeapon passes a shot to that weapon.
 */
#include "battle/scene/views/display/ShipDisplay.h"

#include "battle/scene/views/display/BaseWeapon.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(ShipDisplay);

namespace {

struct SceneOfShipDisplays {
    Engine::Ref<IShipDisplay> scene;
};

}  // namespace

Engine::Ref<IShipDisplay>& ShipDisplay::ShipDisplayInterface() {
    HOTFIX_STATIC(ShipDisplay, ShipDisplayInterface);
    return Engine::Service<SceneOfShipDisplays>().scene;
}

void ShipDisplay::OnStart() {
    HOTFIX(OnStart);
    _startHeightValue = GetTransform().Position().y;
    // A ship without a template keeps _targetWeapon null, and StartWeapon then answers 0.
    if (!_weaponTemplate.Get()) return;
    _targetWeapon = _weaponTemplate.Get()->Instantiate().Get<WeaponSystem::BaseWeapon>();
    SetBurnEffectState(false);
}

void ShipDisplay::ChangeSailEffectState(bool enable) {
    HOTFIX(ChangeSailEffectState, enable);
    if (_sailEffect) _sailEffect->SetActive(enable);
}

void ShipDisplay::SetBurnEffectState(bool show) {
    HOTFIX(SetBurnEffectState, show);
    if (_burnEffect) _burnEffect->SetActive(show);
}

void ShipDisplay::SetPosition(Engine::Vector2 position) {
    HOTFIX(SetPosition, position);
    // The plane's y becomes the scene's z. The height is kept, since SetHeightRatio governs it.
    GetTransform().SetLocalPosition({position.x, GetTransform().LocalPosition().y, position.y});
}

void ShipDisplay::SetDirection(Engine::Vector2 direction) {
    HOTFIX(SetDirection, direction);
    // A zero direction has no heading, so the ship keeps the one it has.
    if (Length(direction) > 0)
        GetTransform().SetRotation(Engine::Quaternion::LookRotation({direction.x, 0, direction.y}));
}

void ShipDisplay::SetHeightRatio(float ratio) {
    HOTFIX(SetHeightRatio, ratio);
    const Engine::Vector3& place = GetTransform().LocalPosition();
    // From a starting height of -40, a ratio of 0.5 gives -20 and 0 gives 0. It is reckoned from
    // the start, so repeated calls do not add up.
    GetTransform().SetLocalPosition({place.x, _startHeightValue * ratio, place.z});
}

void ShipDisplay::Broken() {
    HOTFIX(Broken);
    // The scene plays the effect at the ship's place, as the ship's own object is switched off
    // next.
    if (const auto& scene = ShipDisplayInterface())
        scene->PlayBrokenEffect(GetTransform().LocalPosition(), GetTransform().LocalRotation(), 1);
    GetObject().SetActive(false);
    SetBurnEffectState(false);
}

float ShipDisplay::StartWeapon(AISystem::ShipAI& targetAI) {
    HOTFIX(StartWeapon, targetAI);
    if (!_targetWeapon) return 0;
    // Without a slot the shot leaves from the ship's own place.
    return _targetWeapon->StartFight(ShootSlotTransform ? *ShootSlotTransform : GetTransform(), targetAI);
}
