/*
 * Carries a battle unit through its life: ReLocate ties it to a module, Initialize creates it and
 * binds its view, OnUpdate steps it and its children, and Destroy takes it apart. Children stand
 * in two collections that Add and Remove change together: one is walked by the updates, the other
 * serves lookup, enabling and destruction. The enabled flag also marks a unit as added, so the
 * order in which it and the parent are set matters.
 */
#include "battle/units/base/BaseUnit.h"

#include "battle/module/IBattleModule.h"
#include "battle/units/base/Guarded.h"
#include "core/log/Debug.h"

namespace GameLogic {

using CommonUtility::Debug;

BaseUnit::BaseUnit() {
    _transform.SetRotation(Quaternion::identity());
}

BaseUnit::~BaseUnit() = default;

void BaseUnit::ReLocate(std::string_view name, IBattleModule& module, Handle<IUnitInfo> info,
                        Handle<IUnitSetting> setting, bool createEmptyVisibleUnit) {
    _index = module.s_Index();
    _name = name;
    _battleModule = &module;
    _unitInfo = std::move(info);
    _unitSetting = std::move(setting);
    // Destroy gives this hold back through LetGo.
    module.Hold(*this);
    if (createEmptyVisibleUnit) SetVisibleUnit(&_emptyView);
    // A camp or type without a name is only logged; the unit stays in use.
    if (Core::EnumName(_unitInfo->CampType).empty() || Core::EnumName(_unitInfo->UnitType).empty())
        Debug::LogError("ERROR ProfilerTag " + ProfilerTag());
    CheckIsRegisterEvent();
}

std::string BaseUnit::ProfilerTag() const {
    // Without unit info, as before ReLocate, the tag is empty.
    if (!_unitInfo) return {};
    const UnitType type = _unitInfo->UnitType;
    return Core::EnumText(_unitInfo->CampType) + ":" + (type == UnitType::WallUnit ? "Wall" : Core::EnumText(type));
}

void BaseUnit::Initialize() {
    // The exchange sets the flag and yields its old value, so a second call ends here.
    if (std::exchange(_isInitialized, true)) return Debug::LogWarning("Initialize Done but enter again");
    OnCreate();
    if (_visibleUnit) BindView();
    if (_unitInfo->IsAppear) UseArrivalSkills();
    CheckIsSendBattleEvent(InvokeEvent::UnitSpawn);
}

void BaseUnit::OnUpdate(float deltaTime) {
    OnSideEffectsUpdate(deltaTime);
    if (_hasApproachEvent) CheckApproach();
    if (_children) UpdateChildren(deltaTime);
}

void BaseUnit::UpdateChildren(float deltaTime) {
    DelayModifyLinkedList<IUnit>& children = _children->_delayModifyUnitList;
    children.Update();
    children.ForEach([deltaTime](IUnit& child) {
        const Handle<IUnit> held(&child);  // its step may destroy the parent, and with it the list
        // Remove disables a child, so one that is taken out during the walk is skipped even if the
        // list still holds it.
        if (!child.IsDestroyed() && child.Enabled()) child.OnUpdate(deltaTime);
    });
    children.Update();
}

void BaseUnit::Destroy(bool isDispose) {
    _hasApproachEvent = false;
    if (_isDestroyed) return Debug::LogFormat("Destroy IsDestroyed == true {0} , {1}", ProfilerTag(), _index);

    // Leaving the parent and the module may drop the last other references, while the steps below
    // still use this unit.
    const Handle<IUnit> held(this);
    Guarded([this] {
        // Sent while the unit still has its parent and does not yet count as destroyed.
        CheckIsSendBattleEvent(InvokeEvent::UnitDestroy);
        OnUnitDestroy();
    });
    if (_battleModule) {
        _battleModule->EventSystem().UnregisterAll(this);
        Guarded([this] { RemoveFromParent(); });
        _battleModule->LetGo(*this);
    }
    _isDestroyed = true;
    if (_children) DestroyChildren(isDispose);
    Guarded([this] { OnDestroy(); });
    if (_visibleUnit) Guarded([&] { _visibleUnit->OnUnitDestroy(isDispose); });
}

void BaseUnit::DestroyChildren(bool isDispose) {
    UnitContainer& children = _children->_unitContainer;
    // A child takes itself out of this container as it is destroyed, so the walk runs backwards.
    // Going upwards, removing position 0 would move the next child from 1 to 0, and the step to 1
    // would miss it.
    for (int position = children.Count() - 1; position >= 0; --position)
        Guarded([&] { children[position].Destroy(isDispose); });
    children.Clear();
    _children->_delayModifyUnitList.Clear();
}

void BaseUnit::SetEnabled(bool enabled) {
    _enabled = enabled;
    if (!_children) return;
    for (IUnit* child : _children->_unitContainer) child->SetEnabled(enabled);
}

void BaseUnit::SetParent(IUnit* parent) {
    if (parent == _parentUnit.Get()) return;
    _parentUnit = Handle<IUnit>(parent);
    // Add enables the unit before it sets the parent, so the hook runs; Remove disables it first,
    // so the hook stays silent.
    if (_enabled) OnParentChanged();
}

void BaseUnit::Add(IUnit* unit) {
    if (!unit || unit->Parent() == this)
        return Debug::LogWarning("unit has been unit == null || unit.Parent == this !");
    if (!unit->CanBeAdded()) return;
    // The collections are made with the first child, so a unit without children carries none.
    if (!_children) _children.emplace(Memory());
    unit->SetEnabled(true);
    unit->SetParent(this);
    _children->_delayModifyUnitList.Add(unit);
    _children->_unitContainer.Add(*unit);
}

bool BaseUnit::CanBeAdded() const {
    if (_isDestroyed)
        Debug::LogWarning("unit has been destroyed !");
    else if (_enabled)
        Debug::LogWarning("unit has been added !");
    return !_isDestroyed && !_enabled;
}

bool BaseUnit::Remove(IUnit* unit) {
    if (!unit) return false;
    // Container() is empty for a unit that never had children, so past this check _children is
    // certain to exist.
    if (!Container().Contains(*unit)) {
        Debug::LogWarning("unit has been 不是 child !");
        return false;
    }
    _children->_delayModifyUnitList.Remove(unit);
    _children->_unitContainer.Remove(*unit);
    unit->SetEnabled(false);
    unit->SetParent(nullptr);
    return true;
}

void BaseUnit::Clear() {
    if (_children) _children->_unitContainer.Clear();
}

void BaseUnit::RemoveFromParent() {
    // The local handle keeps the parent during the call, which clears _parentUnit. A unit without
    // a parent is removed from the module instead.
    if (const Handle<IUnit> parent = _parentUnit)
        parent->Remove(this);
    else
        _battleModule->Remove(this);
}

const UnitContainer& BaseUnit::Container() const {
    static const UnitContainer none{MemorySource()};
    return _children ? _children->_unitContainer : none;
}

void BaseUnit::SetVisibleUnit(IVisibleUnit* view) {
    if (view == _visibleUnit) return;
    _visibleUnit = view;
    // The transform has no view until BindView, so a view that is swapped in after Initialize
    // needs RefreshVisibleUnitProcess.
    _transform.VisibleUnit = nullptr;
}

void BaseUnit::RefreshVisibleUnitProcess() {
    if (!_visibleUnit) return Debug::LogError(" if (VisibleUnit != null)");
    BindView();
}

void BaseUnit::BindView() {
    _transform.VisibleUnit = _visibleUnit;
    Guarded([this] { _visibleUnit->OnUnitCreate(); });
}

void BaseUnit::OnLogicEvent(LogicEventType type, const LogicEventParameter& parameter) {
    if (!_visibleUnit) return;
    try {
        _visibleUnit->OnLogicEvent(type, parameter);
    } catch (const std::exception& error) {
        // An exception from the view ends here, so the battle logic that raised the event goes on.
        Debug::LogErrorFormat("OnLogicEvent {0}", error.what());
    }
}

}  // namespace GameLogic
