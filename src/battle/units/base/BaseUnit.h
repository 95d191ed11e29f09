#pragma once

#include <atomic>
#include <optional>
#include <string>
#include <string_view>

#include "battle/field/DelayModifyLinkedList.h"
#include "battle/field/UnitContainer.h"
#include "battle/maths/Transform.h"
#include "battle/module/BattleContext.h"
#include "battle/units/base/IVisibleUnit.h"
#include "battle/units/records/BaseSetting.h"
#include "battle/units/records/BaseUnitInfo.h"
#include "battle/units/records/SideEffects.h"
#include "battle/units/records/UnitEventData.h"

namespace TableManager {
class SkillSetting;
}

namespace GameLogic {

class OnUnitKilledEvent;
class UnitActionEvent;

/// Everything that takes part in a battle.
///
/// **Life.** A factory makes the unit and places it in its battle: `Context().Make<Kind>()`, `ReLocate`, `Initialize`.
/// Its maker adds it to the module or to a parent, which steps it while it is enabled. From ReLocate until Destroy the
/// module holds it. After that it stays readable, with its info and setting, for as long as any Handle names it:
/// whoever keeps a unit beyond a call keeps a handle and asks IsDestroyed(). Handles of other units are dropped in
/// OnDestroy, since two units that hold each other would never end.
///
/// **Kinds** derive from it virtually, along with their roles (UnitRoles.h), and have default constructors:
///
///     class FsmUnit : public virtual BaseUnit { FsmUnit() { _roles.fsm = this; } };
///     class BaseShip : public FsmUnit, public IAttackableUnit, public ITargetableUnit { ... };
///
/// So a target or an attacker is a unit, and a unit knows its roles without a search: AsTarget(), AsShip().
class BaseUnit : public Pooled {
public:
    static constexpr int NEED_ADD_OBSTACLE_DISTANCE_SQR = 144;
    static constexpr float MIN_CHECK_POLY_VALID_RANGE = 0.3f;
    static constexpr int JOIN_BATTLE_SPEED_UP_SKILL = 999901;
    static constexpr int DEFENCE_REDUCE_RATE_SKILL = 999911;  ///< every target uses it when it enters the field

    // For the whole process. A battle reads its copies, Context().switches.
    static inline std::atomic<bool> USE_SERVER_UNIT_POOL = true, USE_CLIENT_UNIT_POOL = true, USE_INFO_POOL = true,
                                    USE_SETTING_POOL = true, USE_POOL = true, SHIP_CAN_ATTACK = true;
    static constexpr bool BattleSwitches::*PoolSwitch = &BattleSwitches::USE_SERVER_UNIT_POOL;

    /// Places a new unit in a battle: it draws its index and listens for the orders of its script. It is disabled.
    virtual void ReLocate(std::string_view name, IBattleModule& module, Handle<IUnitInfo> info,
                          Handle<IUnitSetting> setting, bool createEmptyVisibleUnit);
    /// Once: OnCreate, the view, the skills of a unit that is on the field already, and the spawn trigger.
    void Initialize();
    /// The effects, the approach trigger and the children. Seconds.
    virtual void OnUpdate(float deltaTime);
    virtual void OnLateUpdate(float) {}
    /// Takes the unit and its children out of the battle. It may be the unit's end: a caller that goes on using it is
    /// either being stepped, and so held, or holds a handle.
    void Destroy(bool isDispose);

    int Index() const { return _index; }
    const std::string& Name() const { return _name; }
    /// "Attacker:Destroyer"
    std::string ProfilerTag() const;
    int Layer() const { return _layer; }
    bool Enabled() const { return _enabled; }
    /// For all descendants too.
    void SetEnabled(bool enabled);
    bool IsDestroyed() const { return _isDestroyed; }
    bool IsDead() const { return _isDead; }
    void SetIsDead(bool isDead) { _isDead = isDead; }
    virtual bool hasTarget() const { return false; }

    BattleField::Utility::Transform& Transform() { return _transform; }
    const BattleField::Utility::Transform& Transform() const { return _transform; }
    const BattleField::Utility::Vector3& unitPosition() const { return _transform.position(); }

    // Null before ReLocate. Kinds hide the last two with their own types.
    IBattleModule* BattleModule() const { return _battleModule; }
    IUnitInfo* UnitInfo() const { return _unitInfo.Get(); }
    IUnitSetting* UnitSetting() const { return _unitSetting.Get(); }
    template <class T>
    T* GetUnitInfo() const {
        return As<T>(_unitInfo.Get());
    }
    template <class T>
    T* GetUnitSetting() const {
        return As<T>(_unitSetting.Get());
    }

    // The unit in one of its roles, or null.
    ITargetableUnit* AsTarget() const { return _roles.target; }
    IAttackableUnit* AsAttacker() const { return _roles.attacker; }
    IMainTargetUnit* AsMainTarget() const { return _roles.mainTarget; }
    FsmUnit* AsFsm() const { return _roles.fsm; }
    BaseShip* AsShip() const { return _roles.ship; }
    EventUnit* AsEventUnit() const { return _roles.eventUnit; }
    Weapon* AsWeapon() const { return _roles.weapon; }

    // The tree of units.
    IUnit* Parent() const { return _parentUnit.Get(); }
    void SetParent(IUnit* parent);
    /// Enables the unit and makes it a child. Its steps begin with this unit's next one. Refusals are logged.
    void Add(IUnit* unit);
    /// False, with a warning, for a unit that is destroyed or, being enabled, counts as added.
    bool CanBeAdded() const;
    /// Whether it was a child.
    bool Remove(IUnit* unit);
    /// Empties Container() and nothing else: the children keep their parent and are still stepped.
    void Clear();
    /// A unit without a parent leaves the module.
    void RemoveFromParent();
    /// The children, in the order in which they were added.
    const UnitContainer& Container() const;
    int Count() const { return Container().Count(); }

    // The view.
    IVisibleUnit* VisibleUnit() const { return _visibleUnit; }
    /// A view that comes after Initialize hears nothing of the transform before RefreshVisibleUnitProcess.
    void SetVisibleUnit(IVisibleUnit* view);
    /// Null unless the view is the empty one.
    EmptyVisibleUnitImpl* EmptyVisibleUnit() { return _visibleUnit == &_emptyView ? &_emptyView : nullptr; }
    void RefreshVisibleUnitProcess();
    void OnLogicEvent(LogicEventType type, const LogicEventParameter& parameter = {});

    // Battle effects.
    const SideEffectList& Effects() const { return effects; }
    /// An effect never stacks with itself. Only interval damage needs the skill, for its weapon.
    virtual void AttatchBattleEffect(int battleEffectId, const TableManager::SkillSetting* s = nullptr);
    virtual void OnSideEffectsUpdate(float dt);
    /// Fires the triggers that answer an attack on the target, if there is one, and those of the unit's own states.
    virtual void UseBattleSkill(IUnit* target);
    /// Attaches the effects of a skill to the unit or to the target, which may be null.
    void UseBattleSkill(int battleSkillId, IUnit* target);
    virtual float HandleBattleEffectWithDetect() { return cachedDetect = 0; }
    virtual float HandleBattleEffectWithAntiDetect() { return cachedAntiDetect = 0; }

    // The script of the stage.
    /// Listens for what the script of the info asks for.
    void CheckIsRegisterEvent();
    virtual void OnReceieveEvent(const UnitEventData& data);

protected:
    /// The constructor of each role fills in its own.
    struct Roles {
        ITargetableUnit* target = nullptr;
        IAttackableUnit* attacker = nullptr;
        IMainTargetUnit* mainTarget = nullptr;
        FsmUnit* fsm = nullptr;
        BaseShip* ship = nullptr;
        EventUnit* eventUnit = nullptr;
        Weapon* weapon = nullptr;
    };

    BaseUnit();
    ~BaseUnit() override;

    virtual void OnCreate() = 0;
    /// At the start of Destroy, while the unit is still in the battle.
    virtual void OnUnitDestroy() {}
    /// At its end, after the children.
    virtual void OnDestroy() = 0;
    virtual void OnParentChanged() {}
    void SetLayer(int layer) { _layer = layer; }

    /// The ticks of a buff since the last pass.
    virtual void HandleBuffEffect(const TableManager::BattleEffectSetting&, int) {}
    /// The row of an effect that can be attached now. Null for id 0, for an effect that the unit has, and, with an
    /// error in the log, for an unknown one.
    const TableManager::BattleEffectSetting* FindNewEffect(int battleEffectId) const;
    /// Logs the effect and attaches it, with the setting of this weapon.
    void AddIntervalEffect(const TableManager::BattleEffectSetting& row, int weaponIndex);

    /// Sends the orders of all triggers of this kind.
    void CheckIsSendBattleEvent(InvokeEvent kind);
    virtual void OnUnitActionEvent(const UnitActionEvent& event);

    Roles _roles;
    SideEffectList effects{Memory()};
    float cachedDetect = 0;
    float cachedAntiDetect = 0;

private:
    friend class IBattleModule;

    struct Children {
        explicit Children(MemorySource memory) : _unitContainer(memory), _delayModifyUnitList(memory) {}

        UnitContainer _unitContainer;
        DelayModifyLinkedList<IUnit> _delayModifyUnitList;
    };

    struct TriggerChain;

    void UpdateChildren(float deltaTime);
    void DestroyChildren(bool isDispose);
    void BindView();
    void UseArrivalSkills();
    void LogTrigger(const TableManager::BattleEffectSetting& row);
    void AddTimedEffect(const TableManager::BattleEffectSetting& row);
    void AttachAll(const BattleList<int>& battleEffectIds);
    /// Attaches what answers to this new state.
    void FireTriggers(const TableManager::BattleEffectSetting& state);
    void OnUnitKilled(const OnUnitKilledEvent& event);
    void CheckApproach();
    void SendOrder(const EventListenerInfo& trigger);

    bool _enabled = false;
    bool _isDestroyed = false;
    bool _isDead = false;
    bool _isInitialized = false;
    bool _hasApproachEvent = false;
    int _index = 0;
    Handle<IUnitInfo> _unitInfo;
    BattleField::Utility::Transform _transform;
    IBattleModule* _battleModule = nullptr;
    IVisibleUnit* _visibleUnit = nullptr;
    Handle<IUnitSetting> _unitSetting;
    Handle<IUnit> _parentUnit;
    int _layer = 0;
    float _approachRadius = 0;
    int _killedUnitId = 0;
    int _placeAmongLiving = -1;  ///< where the module holds it
    const TriggerChain* _triggerChain = nullptr;
    std::optional<Children> _children;  ///< made for the first child
    std::string _name;
    EmptyVisibleUnitImpl _emptyView;
};

}  // namespace GameLogic
