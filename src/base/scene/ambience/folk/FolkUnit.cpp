/*
 * Moves one walker between the nodes of a map by splitting the work over two calls. Update picks
 * the target and sets speed, height and heading, while OnPhysicsStep applies them over time and
 * counts down the spawn delay and the work. On arrival the target is cleared and the state becomes
 * Effect; when its time is up the state returns to Move, and the next Update draws a new node.
 */
#include "base/scene/ambience/folk/FolkUnit.h"

#include "base/scene/ambience/WindingNode.h"
#include "base/scene/ambience/folk/FolkAgent.h"
#include "base/scene/ambience/folk/FolkConfig.h"
#include "base/scene/ambience/folk/FolkNodeMap.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"

namespace Folk {

using Engine::Vector3;

namespace {

constexpr Vector3 OutOfSight{0, -100, 0};
// Compared with a squared distance, so the walker counts as over the node within about 0.32 units.
constexpr float OverNodeWithinSquared = 0.1f;

}  // namespace

FolkUnit::FolkUnit(const FolkNodeMap& info, const FolkConfig& config, Engine::SceneObject& parent)
    : _info(info),
      _config(config),
      _spawnDelay(config.spawnDelay),
      _trans(config.template_.Get()->Instantiate(&parent).GetTransform()),
      _agent(_trans->Get<FolkAgent>()) {
    if (_agent) _agent->Initial(FolkArea(info.State()));
}

Engine::SceneObject* FolkUnit::GetObject() const {
    HOTFIX(GetObject);
    return _trans ? &_trans->GetObject() : nullptr;
}

void FolkUnit::MoveTo(Vector3 position) {
    HOTFIX(MoveTo, position);
    _position = position;
    if (_trans) _trans->SetPosition(position);
}

void FolkUnit::Dispose() {
    HOTFIX(Dispose);
    if (_trans) _trans->GetObject().DestroyNow();
}

void FolkUnit::Update() {
    HOTFIX(Update);
    if (_spawnDelay > 0 || !_trans) return;
    if (!_targetNode) {
        // A target destroyed on the way also ends up here, since its reference turns null while
        // the state is still Move.
        if (_folkState == eFolkState::Move) ChooseTarget();
        return;
    }
    const Vector3 way = _targetNode->GetPosition() - _position;
    const float squared = Dot(way, way);
    const bool isFever = _agent && _agent->IsFever();
    const float climb = isFever ? _config.feverClimbSpeed : _config.climbSpeed;
    if (squared > _config.touchRange * _config.touchRange) {
        // Climb and acceleration are added per call and not per second, so their configured values
        // depend on how often Update runs.
        _height = std::min<float>(_height + climb, _config.maxHeight);
        _speed = std::min<float>(_speed + _config.accelerate, isFever ? _config.maxFeverSpeed : _config.maxSpeed);
    } else {
        const bool isOverNode = squared < OverNodeWithinSquared;
        _speed = isOverNode ? 0 : std::max<float>(_speed - _config.accelerate, _config.minSpeed);
        if (_height == 0 && isOverNode) return Arrive();
        // Clamping to exactly 0 is what lets the landing test above succeed: from 0.5 with a climb
        // of 0.2 the height goes 0.3, 0.1, 0, and the next Update arrives.
        _height = std::max(_height - climb, 0.0f);
    }
    // Blending shortens the vector in a turn, and OnPhysicsStep multiplies it by the speed, so the
    // walker slows down while turning.
    _facingAngle = Mix(_facingAngle, Normalized(way), std::clamp<float>(_config.facingSpeed, 0, 1));
    // Height is dropped to keep the walker upright; with no horizontal part left, the last
    // rotation stays.
    if (const Vector3 ahead = Normalized(_facingAngle * Vector3(1, 0, 1)); ahead != Vector3())
        _trans->SetRotation(Engine::Quaternion::LookRotation(ahead));
}

void FolkUnit::ChooseTarget() {
    HOTFIX(ChooseTarget);
    _targetNode = _info.GetNode();
    // Where only some of the collected nodes are destroyed, the next frame draws again.
    if (_targetNode || _info.Count() > 0) return;
    _height = 0;
    // This sets the ground position too, so when nodes return the walker sets out from there.
    MoveTo(OutOfSight);
}

void FolkUnit::Arrive() {
    HOTFIX(Arrive);
    _targetNode = nullptr;
    // Without an agent there is no work to wait for: the state stays Move and the next Update
    // chooses again.
    if (!_agent) return;
    _folkState = eFolkState::Effect;
    _stateTime = _agent->EffectTime();
    _agent->PlayEffect(FolkArea(_info.State()));
}

void FolkUnit::OnPhysicsStep(float deltaTime) {
    HOTFIX(OnPhysicsStep, deltaTime);
    if (_spawnDelay > 0) {
        _spawnDelay -= deltaTime;
    } else if (_folkState == eFolkState::Move) {
        if (_targetNode) _position += _facingAngle * _speed * deltaTime;
    } else if (_stateTime > 0) {
        _stateTime -= deltaTime;
    } else {
        _folkState = eFolkState::Move;
        return;
    }
    // Height is added only to the shown position, so the distance measured in Update does not
    // depend on how high the walker floats.
    if (_trans) _trans->SetPosition(_position + Vector3::Up() * _height);
}

}  // namespace Folk
