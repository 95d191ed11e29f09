#pragma once

#include <functional>
#include <variant>

#include "battle/BattleTypes.h"
#include "battle/Forward.h"

namespace BattleField::Utility {
class Quaternion;
class Vector3;
}  // namespace BattleField::Utility

namespace GameLogic {

namespace AI {
class IFSMState;
}

struct BoxingInt {
    int target;
};
struct BoxingBool {
    bool target;
};

/// What comes with a logic event: nothing, the id of an effect or a skill, a flag, the other unit of an attack, or the
/// state that a mind has entered. It lasts for the call.
using LogicEventParameter = std::variant<std::monostate, BoxingInt, BoxingBool, BaseUnit*, AI::IFSMState*>;

/// The view of a unit. It is told what happens and changes nothing; what it throws never reaches the battle.
///
/// The unit does not own it: a view that ends before its unit takes itself off with SetVisibleUnit(nullptr).
class IVisibleUnit {
public:
    virtual IUnit* Unit() const = 0;
    virtual void SetUnit(IUnit* unit) = 0;

    virtual void OnUnitCreate() = 0;
    virtual void OnUnitDestroy(bool isDispose) = 0;
    virtual void OnPositionChanged(const BattleField::Utility::Vector3& position) = 0;
    virtual void OnRotationChanged(const BattleField::Utility::Quaternion& quaternion) = 0;
    virtual void OnLogicEvent(LogicEventType evt, const LogicEventParameter& param) = 0;

protected:
    ~IVisibleUnit() = default;
};

/// The view of a unit that nobody sees. Each unit has one of its own in store.
class EmptyVisibleUnitImpl final : public IVisibleUnit {
public:
    std::function<void(const BattleField::Utility::Vector3&)> onSyncPosition;

    IUnit* Unit() const override { return _unit; }
    void SetUnit(IUnit* unit) override { _unit = unit; }

    void OnUnitCreate() override {}
    void OnUnitDestroy(bool) override {}
    void OnPositionChanged(const BattleField::Utility::Vector3& position) override {
        if (onSyncPosition) onSyncPosition(position);
    }
    void OnRotationChanged(const BattleField::Utility::Quaternion&) override {}
    void OnLogicEvent(LogicEventType, const LogicEventParameter&) override {}

private:
    IUnit* _unit = nullptr;
};

}  // namespace GameLogic
