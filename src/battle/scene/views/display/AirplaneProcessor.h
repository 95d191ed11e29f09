#pragma once

#include "core/state/StateSystem.h"
#include "engine/object/Transform.h"

/// The flight of a carrier's plane in the show: "Idle", "Raise" from the deck, "MoveToTarget" and back, "Down".
namespace AirplaneLogic {

/// The carrier, which opens its doors.
class IAirplaneBehavior {
public:
    virtual void OnStartFly() = 0;
    virtual void OnStartDown() = 0;
    virtual void OnFinishDown() = 0;

protected:
    ~IAirplaneBehavior() = default;
};

/// The plane's weapon.
class IDisplayInterface {
public:
    virtual void FireEnemy() = 0;
    virtual void OnFinishDown() = 0;

protected:
    ~IDisplayInterface() = default;
};

class AirplaneProcessorInitData : public StateSystem::InitData {
public:
    Engine::Ref<IAirplaneBehavior> AirplaneBehaviorInterface;  ///< may be null, like the next one
    Engine::Ref<IDisplayInterface> DisplayInterface;
    Engine::Ref<Engine::Transform> SelfTransform;  ///< of the plane
};

/// Its owner steps it with Update, and launches the plane with the state "Raise".
class AirplaneProcessor : public StateSystem::StateProcessor {
public:
    /// Takes AirplaneProcessorInitData.
    bool Initialize(const std::shared_ptr<const StateSystem::InitData>& initdata) override;

    void SetTargetTransform(Engine::Transform& target);
    void SetOwnerShipTransform(Engine::Transform& ownerShip);
    /// Seconds from the launch until the plane fires, at any distance.
    float GetDestHitTime() const;

protected:
    void SetStateMap() override;
    std::string GetDefaultStateName() const override { return "Idle"; }

private:
    std::shared_ptr<const AirplaneProcessorInitData> _initData;
};

}  // namespace AirplaneLogic
