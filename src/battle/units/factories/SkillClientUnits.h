#pragma once

#include "battle/units/stage/AuraUnit.h"
#include "battle/units/stage/EventUnit.h"
#include "engine/object/Component.h"

// The units of skills have no template. Their request carries an action that builds what is seen of them, and they take
// it away again when they are destroyed. Until that action has run they need no engine.
namespace GameLogic {

/// Shows the cast at its point and the hit on its target. A cast that lasts also gets an object that follows it and
/// carries its lasting effects and the gauge of its life.
class EventClientUnit final : public EventUnit {
public:
    static constexpr bool BattleSwitches::*PoolSwitch = &BattleSwitches::USE_CLIENT_UNIT_POOL;

    void CreateSceneObject();

    // They play a row of EffectResources until the unit ends. Without the row, or an effect manager, they do nothing.
    void TryCreateEffectOnPoint(int resId, const Engine::Vector3& point) { TryCreateEffect(resId, nullptr, point); }
    void TryCreateEffectOnUnit(int resId, Engine::SceneObject& target) { TryCreateEffect(resId, &target, {}); }

private:
    void BuildView();
    void BuildFollower();
    void TryCreateEffect(int resId, Engine::SceneObject* target, const Engine::Vector3& point);
    void OnDestroy() override;

    Engine::Ref<Engine::SceneObject> _template;
    BattleList<int> _listEffectId{Memory()};
};

/// Gets an object by which developers find it in the scene.
class AuraClientUnit final : public AuraUnit {
public:
    static constexpr bool BattleSwitches::*PoolSwitch = &BattleSwitches::USE_CLIENT_UNIT_POOL;

    void CreateSceneObject();

private:
    void BuildView();
    void OnDestroy() override;

    Engine::Ref<Engine::SceneObject> _template;
};

/// Names the aura on that object.
class ClientAuraUnit : public Engine::Component {
public:
    void Init(const AuraUnit& unit) { _unit = &unit; }
    const AuraUnit* Unit() const { return _unit; }

private:
    const AuraUnit* _unit = nullptr;  ///< which destroys this object before it ends
};

}  // namespace GameLogic
