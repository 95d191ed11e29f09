/*
 * The mind of one display ship: its states choose a wanted velocity and an enemy, and this class
 * turns that into movement, shots and damage. The wish goes into the crowd agent, the simulator
 * answers with a velocity, PostUpdate settles direction and position, and AfterPostUpdate shows
 * the position. Fights run from mind to mind, as AttackEnemy calls the enemy's Beaten, and the
 * display is optional throughout.
 */
#include "battle/views/display/ShipAI.h"

#include <algorithm>
#include <array>

#include "battle/views/display/ShipStates.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"

namespace AISystem {

using Engine::Vector2;

namespace {

struct ShipAIServices {
    Engine::Ref<IAIManagement> management;
    Engine::Ref<IRVOParameter> parameters;
};

}  // namespace

Engine::Ref<IAIManagement>& ShipAI::AIManagementInterface() {
    HOTFIX_STATIC(ShipAI, AIManagementInterface);
    return Engine::Service<ShipAIServices>().management;
}

Engine::Ref<IRVOParameter>& ShipAI::RVOParameterInterface() {
    HOTFIX_STATIC(ShipAI, RVOParameterInterface);
    return Engine::Service<ShipAIServices>().parameters;
}

bool ShipAI::Initialize(const std::shared_ptr<const StateSystem::InitData>& initdata) {
    HOTFIX(Initialize, initdata);
    constexpr float RoomForRounding = 1.01f;  // so that a ship with a free course gets just the velocity it wants
    // The ship keeps its own copy, which it changes later, for example when it loses its
    // invisibility. A record of another type throws std::bad_cast.
    _initParameters = dynamic_cast<const ShipAIInitData&>(*initdata);
    _direction = _initParameters.Direction;
    _currentHP = _initParameters.MaxHP;
    _oldPosition = _initParameters.Position;
    const auto& parameters = RVOParameterInterface();
    // Without a hosting scene no agent is made, which is why the later steps check _targetAgent.
    if (!parameters) return false;
    _targetAgent =
        Engine::Service<CrowdSimulator>().AddAgent({.position = _initParameters.Position,
                                                    .velocity = {},
                                                    .preferredVelocity = {},
                                                    .radius = _initParameters.ScopeRadius,
                                                    .maxSpeed = _initParameters.MaxMoveSpeed * RoomForRounding,
                                                    .neighborDistance = parameters->GetNeighborDistance(),
                                                    .maxNeighbors = parameters->GetMaxNeighbors(),
                                                    .timeHorizon = parameters->GetTimeHorizon(),
                                                    .owner = this});
    return StateProcessor::Initialize(initdata);
}

bool ShipAI::Release() {
    HOTFIX(Release);
    // The agent is shared and can outlive this call; it must no longer ask this mind whom to
    // avoid.
    if (_targetAgent) _targetAgent->owner = nullptr;
    return true;
}

// The names are keys: Beaten and LookForNextEnemy change state by them, and IsIn searches them.
void ShipAI::SetStateMap() {
    HOTFIX(SetStateMap);
    _stateMaps.Add(std::make_unique<MoveToTarget>(*this, "MoveToTarget", *this));
    _stateMaps.Add(std::make_unique<EncircleWithTarget>(*this, "EncircleWithTarget", *this));
    _stateMaps.Add(std::make_unique<Death>(*this, "Death", *this));
    _stateMaps.Add(std::make_unique<Idle>(*this, "Idle", *this));
    _stateMaps.Add(std::make_unique<Floating>(*this, "Floating", *this));
}

bool ShipAI::Update(float deltaTime) {
    HOTFIX(Update, deltaTime);
    StateProcessor::Update(deltaTime);
    // A dying ship must not become idle, or it would never sink.
    if (_enemyAI && _enemyAI->IsDeath() && !IsDeath()) LookForNextEnemy();
    return true;
}

bool ShipAI::PostUpdate(float deltaTime) {
    HOTFIX(PostUpdate, deltaTime);
    if (!_targetAgent) return true;
    // The wish is taken out and zeroed, so a ship whose state sets none in the next frame wants to
    // stand still.
    const Vector2 wanted = std::exchange(_targetAgent->preferredVelocity, {}), reached = _targetAgent->velocity;
    if (wanted == reached) {
        // The course was free and the simulator has already moved the agent, so just the movement
        // is recorded.
        _finalMovement = wanted * deltaTime;
    } else {
        _direction = ShipBehavior::ProcessFaceTarget(_direction, {}, reached, _initParameters.RotateSpeed, deltaTime);
        // The ship sails where it faces after turning, at the mean of both speeds: wanting 4 and
        // getting 2 for 0.5 seconds moves it by 1.5.
        _finalMovement = _direction * ((Length(wanted) + Length(reached)) / 2 * deltaTime);
        // Replaces the position that the simulator set, starting again from where the ship stood
        // before the step.
        _targetAgent->position = _oldPosition + _finalMovement;
    }
    if (DisplayInterface) DisplayInterface->SetDirection(_direction);
    return true;
}

bool ShipAI::AfterPostUpdate(float deltaTime) {
    HOTFIX(AfterPostUpdate, deltaTime);
    if (!_targetAgent) return true;
    // Must follow PostUpdate, which still needs the previous position as its starting point.
    _oldPosition = _targetAgent->position;
    if (DisplayInterface) DisplayInterface->SetPosition(_oldPosition);
    return true;
}

Type ShipAI::DesierType() const {
    HOTFIX(DesierType);
    static constexpr std::array _desierType{Type::ALL, Type::Submarine, Type::Destroy, Type::AircraftCarrier};
    // The ship's own type is the index: the type numbered 1 prefers Submarine. Numbers outside the
    // table, negative ones included, have no preference.
    const auto own = std::size_t(SelfType());
    return own < _desierType.size() ? _desierType[own] : Type::ALL;
}

Vector2 ShipAI::TargetPosition() const {
    HOTFIX(TargetPosition);
    if (const auto* const sailing = dynamic_cast<const MoveToTarget*>(_stateMaps.Current()))
        return sailing->TargetPosition();
    return _oldPosition;
}

// Part of a name is enough: "Target" fits both MoveToTarget and EncircleWithTarget. False while
// there is no state.
bool ShipAI::IsIn(std::string_view partOfStateName) const {
    const StateSystem::State* const state = _stateMaps.Current();
    return state && state->GetStateName().find(partOfStateName) != std::string::npos;
}

bool ShipAI::IsFinishBroken() const {
    HOTFIX(IsFinishBroken);
    const auto* const death = dynamic_cast<const Death*>(_stateMaps.Current());
    return death && death->IsFinishBroken();
}

bool ShipAI::Beaten(int AttackPower, float hitTime) {
    HOTFIX(Beaten, AttackPower, hitTime);
    // A ship already dying also answers true, so that a late attacker turns to another enemy.
    if (IsDeath()) return true;
    _currentHP = std::max(_currentHP - AttackPower, 0);
    if (_currentHP > 0) {
        // From half the hit points down the ship burns: with 100 at most, a hit of 60 leaves 40
        // and lights it.
        if (float(_currentHP) <= float(_initParameters.MaxHP) * 0.5f && DisplayInterface)
            DisplayInterface->SetBurnEffectState(true);
        return false;
    }
    if (auto* const death = static_cast<Death*>(GetTargetState("Death"))) {
        // Set before the change of state, so that Death has the time when it begins.
        death->DethTime = hitTime;
        ChangeState("Death");
    }
    return true;
}

bool ShipAI::IsNeedProcessCollision(const ShipAI& targetAI) const {
    HOTFIX(IsNeedProcessCollision, targetAI);
    // Asked separately for each side of a pair: an invisible ship still steers around visible
    // ones, while they ignore it.
    return !targetAI.IsInvisible() && !targetAI.IsDeath();
}

Vector2 ShipAI::projectUonV(Vector2 u, Vector2 v) {
    HOTFIX_STATIC(ShipAI, projectUonV, u, v);
    // For u (3, 4) and v (2, 0) the factor is 6 / 4 and the result (3, 0). The length of v must
    // not be zero, as its square is the divisor.
    return v * (Dot(u, v) / Dot(v, v));
}

ShipAI* ShipAI::GetEnemyAI() {
    HOTFIX(GetEnemyAI);
    // A chosen enemy is kept until LookForNextEnemy drops it, so the search over all minds runs
    // just when there is none.
    if (!_enemyAI && AIManagementInterface()) _enemyAI = AIManagementInterface()->FindEnemy(*this);
    return _enemyAI;
}

float ShipAI::GetSqrshootDistance(float nearDistance) const {
    HOTFIX(GetSqrshootDistance, nearDistance);
    // A range of 10, an enemy radius of 3 and a near distance of 1 give 12, hence 144; without an
    // enemy it is 100.
    const float distance = _initParameters.ShootDistance + (_enemyAI ? _enemyAI->ScopeRadius() - nearDistance : 0);
    return distance * distance;
}

void ShipAI::LookForNextEnemy() {
    // Has to be cleared first, or GetEnemyAI would return the old enemy again.
    _enemyAI = nullptr;
    if (!GetEnemyAI()) ChangeState("Idle");
}

bool ShipAI::AttackEnemy() {
    HOTFIX(AttackEnemy);
    if (!_enemyAI) return false;
    // Firing reveals the ship, so from now on FindEnemy can pick it and others steer around it.
    _initParameters.IsInvisible = false;
    const float hitTime = DisplayInterface ? DisplayInterface->StartWeapon(*_enemyAI) : 0;
    if (!_enemyAI->Beaten(_initParameters.AttackPower, hitTime)) return false;
    LookForNextEnemy();
    return true;
}

void ShipAI::SetHeightRatio(float ratio) {
    HOTFIX(SetHeightRatio, ratio);
    if (DisplayInterface) DisplayInterface->SetHeightRatio(ratio);
    if (ratio <= 0) _initParameters.IsInvisible = false;
}

void ShipAI::BrokenDisplay() {
    HOTFIX(BrokenDisplay);
    if (DisplayInterface) DisplayInterface->Broken();
}

}  // namespace AISystem
