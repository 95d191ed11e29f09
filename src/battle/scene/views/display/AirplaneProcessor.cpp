/*
 * Flies a plane through states that hand over to one another: Idle rests, Raise climbs,
 * MoveToTarget goes out, fires and comes back, and Down sinks and ends in Idle again. The states
 * share one AirplaneProcessorInitData, through which they move the plane and tell the carrier and
 * the weapon how far it has come. Initialize has to keep that data before SetStateMap builds the
 * states, and the two transforms can be set once those states exist.
 */
#include "battle/scene/views/display/AirplaneProcessor.h"

#include <algorithm>

#include "engine/script/Hotfix.h"

namespace AirplaneLogic {
namespace {

using Engine::Vector3;

/// Base of the states, and the one that does nothing.
class AirplaneBehavior : public StateSystem::State {
public:
    AirplaneBehavior(AirplaneProcessor& plane, std::string name, const AirplaneProcessorInitData& data)
        : State(plane, std::move(name)), _data(data) {}

    void Enter(const std::string&) override {}
    void Process(float) override {}
    void Exit() override {}

protected:
    // Must be set in the data: it is used without a check, unlike the two interfaces.
    Engine::Transform& Plane() const { return *_data.SelfTransform; }

    // A reference into the data that the processor's _initData holds, so that pointer has to
    // outlive the states' use of it.
    const AirplaneProcessorInitData& _data;
};

class Raise : public AirplaneBehavior {
public:
    static constexpr float _raiseTime = 0.5f;

    using AirplaneBehavior::AirplaneBehavior;

    void Enter(const std::string&) override {
        _startPosition = Plane().Position();
        _restRaiseTime = _raiseTime;
    }
    void Process(float deltaTime) override {
        // 300 / (0.5 * 0.5) gives 1200 units a second, so 0.5 seconds carry the plane 600 units.
        constexpr float _raiseHeight = 300, UnitsPerSecond = _raiseHeight / (_raiseTime * _raiseTime);
        _restRaiseTime = std::max(_restRaiseTime - deltaTime, 0.0f);
        const float way = UnitsPerSecond * (_raiseTime - _restRaiseTime);
        // Reckoned from the start and the time gone, not added up, so uneven frames do not change
        // where the move ends.
        Plane().SetPosition(_startPosition + Vector3{0, Direction() * way, 0});
        // The exact comparison holds because std::max stops the rest at 0.
        if (_restRaiseTime == 0) OnArrived();
    }

protected:
    virtual float Direction() const { return 1; }
    virtual void OnArrived() { _stateProcessor.ChangeState("MoveToTarget"); }

private:
    Vector3 _startPosition;
    float _restRaiseTime = 0;
};

// The climb with its sign turned round: it covers the same height, so a plane that flew level in
// between comes back to the height it rose from.
class Down final : public Raise {
public:
    using Raise::Raise;

    void Enter(const std::string& fromStateName) override {
        Raise::Enter(fromStateName);
        if (_data.AirplaneBehaviorInterface) _data.AirplaneBehaviorInterface->OnStartDown();
    }

private:
    float Direction() const override { return -1; }
    void OnArrived() override {
        // The state changes before the two calls, so that a state which a listener sets in its
        // callback is not replaced by Idle here.
        _stateProcessor.ChangeState("Idle");
        if (_data.AirplaneBehaviorInterface) _data.AirplaneBehaviorInterface->OnFinishDown();
        if (_data.DisplayInterface) _data.DisplayInterface->OnFinishDown();
    }
};

// Two legs in one state, told apart by which rest time is not Over. The outward leg ends 300 units
// short of the target, where the plane fires; the homeward one ends above the carrier.
class MoveToTarget final : public AirplaneBehavior {
public:
    static constexpr float _moveToTargetTime = 1, _moveToOwnerShipTime = 1;

    using AirplaneBehavior::AirplaneBehavior;

    void Enter(const std::string&) override {
        if (_data.AirplaneBehaviorInterface) _data.AirplaneBehaviorInterface->OnStartFly();
        _restMoveToTargetTime = _moveToTargetTime;
        _restMoveToOwnerShipTime = Over;
        _startPosition = Plane().Position();
    }
    void Process(float deltaTime) override {
        constexpr float RangeToFire = 300;
        if (_restMoveToTargetTime != Over &&
            IsLegOver(_restMoveToTargetTime, _moveToTargetTime, TargetTransform, RangeToFire, deltaTime)) {
            if (_data.DisplayInterface) _data.DisplayInterface->FireEnemy();
            _restMoveToOwnerShipTime = _moveToOwnerShipTime;
            // The way home starts from here. The check below then runs in the same call, so a
            // frame of 0.1 seconds already leaves 0.9 of the homeward second.
            _startPosition = Plane().Position();
        }
        if (_restMoveToOwnerShipTime != Over &&
            IsLegOver(_restMoveToOwnerShipTime, _moveToOwnerShipTime, OwnerShipTransform, 0, deltaTime))
            _stateProcessor.ChangeState("Down");
    }

    // One that is gone is not flown to.
    Engine::Ref<Engine::Transform> TargetTransform, OwnerShipTransform;

private:
    static constexpr float Over = -1;

    /// Flies on, at one height, and ends so far before the destination.
    bool IsLegOver(float& rest, float time, const Engine::Ref<Engine::Transform>& destination, float distance,
                   float deltaTime) {
        // Time runs on even when the destination is gone: the plane then stays where it is, but
        // the leg still ends and the states go on.
        rest = std::max(rest - deltaTime, 0.0f);
        if (destination) {
            const Vector3 there = destination->Position();
            // The destination is read again each frame, so a moving ship is followed, while the
            // start stays fixed and lends its height.
            const Vector3 way = Vector3{there.x, _startPosition.y, there.z} - _startPosition;
            if (way != Vector3()) Plane().SetRotation(Engine::Quaternion::LookRotation(way));
            // With a way of 1000, a distance of 300 and half the time gone, the plane is 350 units
            // from the start.
            Plane().SetPosition(_startPosition + (way - Normalized(way) * distance) * (1 - rest / time));
        }
        if (rest > 0) return false;
        rest = Over;
        return true;
    }

    float _restMoveToTargetTime = Over, _restMoveToOwnerShipTime = Over;
    Vector3 _startPosition;
};

}  // namespace

bool AirplaneProcessor::Initialize(const std::shared_ptr<const StateSystem::InitData>& initdata) {
    HOTFIX(Initialize, initdata);
    // Null or data of another type gives null here, and the answer is false without the base being
    // run. It is kept first because SetStateMap dereferences it.
    _initData = std::dynamic_pointer_cast<const AirplaneProcessorInitData>(initdata);
    return _initData && StateProcessor::Initialize(initdata);
}

void AirplaneProcessor::SetStateMap() {
    HOTFIX(SetStateMap);
    _stateMaps.Add(std::make_unique<AirplaneBehavior>(*this, "Idle", *_initData));
    _stateMaps.Add(std::make_unique<Raise>(*this, "Raise", *_initData));
    _stateMaps.Add(std::make_unique<MoveToTarget>(*this, "MoveToTarget", *_initData));
    _stateMaps.Add(std::make_unique<Down>(*this, "Down", *_initData));
}

void AirplaneProcessor::SetTargetTransform(Engine::Transform& target) {
    HOTFIX(SetTargetTransform, target);
    // The cast is unchecked: the name has to stay tied to MoveToTarget in SetStateMap.
    static_cast<MoveToTarget&>(*GetTargetState("MoveToTarget")).TargetTransform = target;
}

void AirplaneProcessor::SetOwnerShipTransform(Engine::Transform& ownerShip) {
    HOTFIX(SetOwnerShipTransform, ownerShip);
    static_cast<MoveToTarget&>(*GetTargetState("MoveToTarget")).OwnerShipTransform = ownerShip;
}

float AirplaneProcessor::GetDestHitTime() const {
    HOTFIX(GetDestHitTime);
    // 0.5 + 1 = 1.5 seconds. Both phases have a fixed length, so a farther target makes the plane
    // faster, not later.
    return Raise::_raiseTime + MoveToTarget::_moveToTargetTime;
}

}  // namespace AirplaneLogic
