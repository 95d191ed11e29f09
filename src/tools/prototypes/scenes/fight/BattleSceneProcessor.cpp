/*
 * Sets up a battle for display and lets toggles decide which parts of it are seen. At the start it
 * makes itself the interface that ships, weapons and ship minds ask, then builds ships on the
 * slots of both sides. Each frame drives the shared AI manager, and the late frame can draw debug
 * shapes for the units kept in _BattleUnitInfo. Lasting objects follow a toggle through a
 * listener, while short effects check it once when they are to be played.
 */
#include "tools/prototypes/scenes/fight/BattleSceneProcessor.h"

#include <algorithm>
#include <array>

#include "battle/scene/views/display/BaseWeapon.h"
#include "battle/views/display/ShiAIManager.h"
#include "engine/loop/Runtime.h"
#include "engine/template/Operations.h"
#include "render/devtools/DebugDrawRuntime.h"
#include "render/devtools/DebugMeshDrawer.h"
#include "render/devtools/ParticleManager.h"
#include "ships/scene/models/AvatarProcessor.h"
#include "tools/prototypes/scenes/fight/DisplayShip.h"

ENGINE_COMPONENT(BattleSceneProcessor);
ENGINE_OPERATION(BattleSceneProcessor, ChangeEnableAIState);

using AISystem::ShiAIManager;
using Engine::Quaternion;
using Engine::SceneObject;
using Engine::Toggle;
using Engine::Vector3;

namespace {

/// Shows the object as the toggle says, from its next change on.
void ShowWith(Toggle& toggle, SceneObject& shown) {
    // Adding the listener does not apply the present state of the toggle, so the object stays as
    // it is until then.
    toggle.onValueChanged.Add(&shown, [&shown](bool isOn) { shown.SetActive(isOn); });
}

void PlayIf(const Toggle& toggle, const std::shared_ptr<Engine::Template>& effect, const Vector3& position,
            const Quaternion& rotation, float size) {
    // Read only at this moment: switching the toggle off later does not stop an effect that
    // already plays, and switching it on does not bring back one that was skipped.
    if (toggle.IsOn()) ParticleManager::Instance()->PlayParticle(effect, position, rotation, size);
}

}  // namespace

// Keeps the mind, display and object of the built ship; the model is needed only while the ship is
// set up.
BattleSceneProcessor::BattleUnitInfo::BattleUnitInfo(const DisplayShip& ship)
    : _mind(ship.mind), _display(ship.display), _object(ship.object) {}

void BattleSceneProcessor::ChangeEnableAIState(bool bEnable) {
    // The flag belongs to the one shared manager and so holds for the ships of both sides.
    ShiAIManager::Instance().EnableUpdate = bEnable;
}

void BattleSceneProcessor::OnStart() {
    // This object is entered in all three places before the first ship is built, so that whatever
    // is asked during the building already finds it.
    AISystem::ShipAI::RVOParameterInterface() = this;
    WeaponSystem::BaseWeapon::WeaponSystemInterface() = this;
    ShiAIManager::Instance().Initialize();
    _rootTransform = &GetTransform();
    ShipDisplay::ShipDisplayInterface() = this;
    // Either side may be left without slots, and the other is still built.
    if (_selfSpawnerSlotProcessr) BuildShips(*_selfSpawnerSlotProcessr, false);
    if (_enemySpawnerSlotProcessr) BuildShips(*_enemySpawnerSlotProcessr, true);
}

void BattleSceneProcessor::BuildShips(const SlotProcessor& slots, bool isEnemy) {
    const std::array templates{&_template1, &_template2, &_template3, &_template4, &_template5};
    constexpr std::size_t ShipsOfATemplate = 10, LoweredTemplate = 4;
    std::size_t count = 0;
    for (const auto& [name, slot] : slots.GetSlotContainer()) {
        // Every ten slots share a template: slot 23 falls into group 2 and gets _template3. The
        // count rises before the checks below, so a slot that stays empty still uses up a place in
        // its group.
        const std::size_t group = count++ / ShipsOfATemplate;
        // The bound keeps the index inside the array when there are more than fifty slots.
        const auto& ship = templates[std::min(group, templates.size() - 1)]->Get();
        if (!ship || !slot) continue;
        const DisplayShip built =
            DisplayShip::Build(*ship, isEnemy, *slot, group == LoweredTemplate ? -50.0f : 0.0f, *_rootTransform);
        // A ship without a mind gets no listeners and no entry among the units.
        if (!built.mind) continue;
        std::vector<Engine::Transform*> guns;
        built.model->FindSlotTransforms("ShootSlot", guns);
        // Only the first slot found is used; a model without one keeps what the display had
        // before.
        if (!guns.empty()) built.display->ShootSlotTransform = guns.front();
        AddListeners(built);
        // The size before the insertion serves as the key. As no entry is removed here, the keys
        // run on from 0 without gaps, through the own ships and then the enemies.
        _BattleUnitInfo.emplace(int(_BattleUnitInfo.size()), BattleUnitInfo(built));
    }
}

void BattleSceneProcessor::AddListeners(const DisplayShip& ship) {
    // The listeners copy the single pointers out of the ship, because the DisplayShip itself is
    // gone after the loop step that built it.
    _shipMeshToggle->onValueChanged.Add(ship.model, [model = ship.model](bool isOn) { model->SetMeshShowState(isOn); });
    _sailEffectToggle->onValueChanged.Add(
        ship.display, [display = ship.display](bool isOn) { display->ChangeSailEffectState(isOn); });
    // The mind is held as a Ref and tested at each change, since the toggle can be used after it
    // is gone. Switching on shows fire only on a ship that burns at that moment; switching off
    // hides it on any.
    _shipBurnToggle->onValueChanged.Add(
        ship.display, [display = ship.display, mind = Engine::Ref<AISystem::ShipAI>(ship.mind)](bool isOn) {
            display->SetBurnEffectState(isOn && mind && mind->IsBurn());
        });
}

void BattleSceneProcessor::OnFrame() {
    ShiAIManager::Instance().Update(GetRuntime().Time().delta);
}

void BattleSceneProcessor::OnLateFrame() {
    // Nothing is set up for drawing unless the debug view is wanted.
    if (!_drawDebugInfo) return;
    DebugMeshDrawer::Setup();
    const DebugDrawRuntime lines;
    const auto placeOf = [](const AISystem::ShipAI& mind) {
        // Agents live in a plane, so their second coordinate becomes z and the height is zero.
        const Engine::Vector2 place = mind.TargetAgent()->position;
        return Vector3{place.x, 0, place.y};
    };
    for (const auto& [index, unit] : _BattleUnitInfo) {
        AISystem::ShipAI* const mind = unit.DestShipAI();
        // Entries stay in the map when a ship dies, so each one has to be checked before its agent
        // is used.
        if (!mind || mind->IsDeath()) continue;
        const Vector3 own = placeOf(*mind);
        const float radius = mind->TargetAgent()->radius;
        // Yellow and nearly clear, as large as the radius the agent has.
        DebugMeshDrawer::DrawSphere(own, radius, {1, 1, 0, 0.1f});
        const AISystem::ShipAI* const enemy = mind->GetEnemyAI();
        if (!enemy) continue;
        // The mark on the enemy is scaled from the radius of the ship that aims: with a radius of
        // 10 it measures 3. Several ships with the same enemy therefore draw several marks there.
        DebugMeshDrawer::DrawSphere(placeOf(*enemy), radius * 0.3f, {1, 0, 0, 0.3f});
        // The second argument is the way from the start, not the end point, hence the difference.
        lines.DrawLine(own, placeOf(*enemy) - own, Engine::Color::White());
    }
}

void BattleSceneProcessor::OnDestroyed() {
    // The manager is shared and outlives this object, so it is released here and does not go with
    // the component.
    ShiAIManager::Instance().Release();
    ChangeEnableAIState(true);  // for the next scene
}

void BattleSceneProcessor::PlayBrokenEffect(const Vector3& position, const Quaternion& rotation, float fScaleSize) {
    PlayIf(*_brokenEffectToggle, _brokenEffectTemplate, position, rotation, fScaleSize);
}

// Called for one body at a time; every call adds another listener to the same toggle, so one
// switch acts on all bodies set up so far.
void BattleSceneProcessor::SetupMissileMeshBody(SceneObject& body) {
    ShowWith(*_missileMeshToggle, body);
}

void BattleSceneProcessor::SetupTorpdeoMeshBody(SceneObject& body) {
    ShowWith(*_torpdeoMeshToggle, body);
}

void BattleSceneProcessor::SetupAirplaneMeshBody(SceneObject& body) {
    ShowWith(*_airplaneMeshToggle, body);
}

void BattleSceneProcessor::SetupMissileFireEffect(SceneObject& effect) {
    ShowWith(*_missleFireToggle, effect);
}

void BattleSceneProcessor::SetupMissileSmokeEffect(SceneObject& effect) {
    ShowWith(*_missleSmokeToggle, effect);
}

void BattleSceneProcessor::PlayMissileHitEffect(const Effect& effect, const Vector3& position,
                                                const Quaternion& rotation, float fScaleSize) {
    PlayIf(*_missileHitEffectToggle, effect, position, rotation, fScaleSize);
}

void BattleSceneProcessor::PlayMissileShootFireEffect(const Effect& effect, const Vector3& position,
                                                      const Quaternion& rotation, float fScaleSize) {
    PlayIf(*_missileShootFireEffectToggle, effect, position, rotation, fScaleSize);
}

void BattleSceneProcessor::PlayLaserHitEffect(const Effect& effect, const Vector3& position, const Quaternion& rotation,
                                              float fScaleSize) {
    PlayIf(*_laserHitEffectToggle, effect, position, rotation, fScaleSize);
}

void BattleSceneProcessor::PlayLaserShootFireEffect(const Effect& effect, const Vector3& position,
                                                    const Quaternion& rotation, float fScaleSize) {
    PlayIf(*_laserShootFireEffectToggle, effect, position, rotation, fScaleSize);
}

// Gives the state at the time of the call, with no listener behind it, so a caller sees a change
// only by asking again.
bool BattleSceneProcessor::IsShowCohesionEffect() const {
    return _laserCohesionEffectToggle->IsOn();
}

void BattleSceneProcessor::SetupTorpdeoEffect(SceneObject& effect) {
    ShowWith(*_torpdeoEffectToggle, effect);
}

void BattleSceneProcessor::PlayTorpdeoHitEffect(const Effect& effect, const Vector3& position,
                                                const Quaternion& rotation, float fScaleSize) {
    PlayIf(*_torpdeoHitEffectToggle, effect, position, rotation, fScaleSize);
}

void BattleSceneProcessor::SetupAirplaneEffect(SceneObject& effect) {
    ShowWith(*_airplaneEffectToggle, effect);
}

bool BattleSceneProcessor::IsShowLaserLinerRender() const {
    return _laserLineRendersToggle->IsOn();
}

void BattleSceneProcessor::SetupAirplaneTrailRender(SceneObject& trail) {
    ShowWith(*_airplaneTrailRenderToggle, trail);
}
