#pragma once

#include <string>

#include "battle/scene/views/units/TransformBinder.h"
#include "battle/scene/views/units/VisibleUnitUpdateRoot.h"
#include "battle/units/base/BaseUnit.h"
#include "engine/ui/PointerEvents.h"
#include "events/component/BaseComponent.h"
#include "tutorial/hooks/ICursorLocator.h"
#include "tutorial/hooks/IPlugin.h"

/// Base of the views of a battle's units: components of templates that the scene lends for a unit and takes back.
///
/// A view only shows. It holds its unit from SetUnit until it is given back or destroyed, and the next unit may get the
/// same component. So OnUnitCreate starts clean and registers the listeners and timers, which end with the binding;
/// whatever cannot be ended, such as a model that loads, asks with Binding() whether the view still has the same unit.
///
/// Everything that a unit tells comes inside a step of the battle. What touches the scene waits for OnUpdate
/// (WaitingLogicEvents.h), which only registered views get: `updateUse().RegisterUpdate(*this)`.
class BaseVisibleUnit : public BaseComponent,
                        public GameLogic::IVisibleUnit,
                        public Utility::Newbie::IPlugin,
                        public ICursorLocator,
                        public Engine::PointerClickHandler {
public:
    /// The one for all views of the scene; made when there is none.
    static VisibleUnitUpdateRoot& updateUse();

    GameLogic::IUnit* Unit() const final { return _unit.Get(); }
    void SetUnit(GameLogic::IUnit* unit) final;
    /// Stay when the unit goes.
    int UnitIndex() const { return _unitIndex; }
    const std::string& UnitName() const { return _unitName; }
    /// Another number for each unit that the view is given.
    int Binding() const { return _bindingCount; }

    /// Places the object where the unit is. Subclasses call it first.
    void OnUnitCreate() override;
    void OnUnitDestroy(bool isDispose) override;
    /// Once a frame, with the seconds of the engine.
    virtual void OnUpdate(float dt);
    /// After the updates of all views.
    virtual void OnLateUpdate(float dt);
    void OnPositionChanged(const BattleField::Utility::Vector3& position) override;
    void OnRotationChanged(const BattleField::Utility::Quaternion& rotation) override;
    /// Shakes the camera for ShakeCamera. Subclasses call it first.
    void OnLogicEvent(GameLogic::LogicEventType evt, const GameLogic::LogicEventParameter& param) override;
    /// Lets go of the unit and gives the object back to the load manager. The arguments are those of a timer.
    virtual void RecycleSceneObject(int interval, float dt);

    /// Whether the battle has moved the unit since the object was last placed. A view that moves itself clears it.
    bool isTransformDirty() const { return _binder.dirty; }
    void SetTransformDirty(bool isDirty) { _binder.dirty = isDirty; }
    /// From now on the view moves itself, until the next OnUnitCreate.
    void DisableTransformUpdate() { _binder.needUpdateBind = false; }

    // The tutorial can point at a unit, and look at it.
    bool IsRunnable() const override { return IsEnabled(); }
    const std::string& pluginName() const override { return _pluginName; }
    Engine::Transform& transform() const override { return GetTransform(); }
    Engine::Routine Execute(const TableManager::PerformSetting& setting) override;
    eCursorDirection CursorDir() const override { return eCursorDirection::TopRight; }
    eCursorHintDirection CursorHintDir() const override { return eCursorHintDirection::Right; }
    std::string Hint() const override { return "{Stage_Battle1}"; }

    void OnPointerClick(Engine::PointerEvent& event) override;

protected:
    /// Makes it known to the tutorial under this name until it is given back.
    void RegisterPlugin(std::string name);
    /// Overrides call it.
    void OnDestroyFromBase() override { Unbind(); }

    /// In the colour of the player's side or of those against him.
    void PaintForSide(const Engine::SceneObject& model) const;
    /// Whether the player can tap it. The last unit's show may go on when there is nobody left to tap.
    void SetTouchable(bool isTouchable);
    /// Lets go of the unit, and with it of all listeners and timers of this component.
    void Unbind();

    TransformBinder _binder;

private:
    int _unitIndex = 0;
    std::string _unitName;
    GameLogic::Handle<GameLogic::IUnit> _unit;
    int _bindingCount = 0;
    std::string _pluginName;
};
