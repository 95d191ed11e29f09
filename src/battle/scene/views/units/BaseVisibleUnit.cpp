/*
 * Ties a scene object to a unit of the battle and releases it again. SetUnit stores the unit,
 * OnUnitCreate places the object, and from then on reported positions and rotations go to the
 * binder, which writes them later. Both ways out, RecycleSceneObject and OnDestroyFromBase, pass
 * through Unbind, so what must end with a unit belongs there. Clicks, camera shakes and tutorial
 * steps leave as events.
 */
#include "battle/scene/views/units/BaseVisibleUnit.h"

#include <stdexcept>

#include "battle/scene/BattleMapOffsets.h"
#include "battle/scene/views/units/TeamColor.h"
#include "core/log/Debug.h"
#include "engine/input/Fingers.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Collider.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "events/catalogue/StageEvents.h"
#include "resources/loading/LoadManager.h"
#include "tables/ships/BattleEffectSettings.h"
#include "tutorial/hooks/PluginManager.h"

ENGINE_COMPONENT(BaseVisibleUnit);

namespace {

struct SharedUpdateRoot {
    Engine::Ref<VisibleUnitUpdateRoot> _updateUse;
};

}  // namespace

// The root is looked up through a Ref, so when its object has gone the next call makes another.
VisibleUnitUpdateRoot& BaseVisibleUnit::updateUse() {
    HOTFIX_STATIC(BaseVisibleUnit, updateUse);
    auto& root = Engine::Service<SharedUpdateRoot>()._updateUse;
    if (!root) root = Engine::SceneObject::Create("VisibleUnitUpdateRoot").Add<VisibleUnitUpdateRoot>();
    return *root;
}

void BaseVisibleUnit::SetUnit(GameLogic::IUnit* unit) {
    HOTFIX(SetUnit, unit);
    _unit = GameLogic::Handle<GameLogic::IUnit>(unit);
    // Null only lets go: index, name and binding number stay those of the last unit.
    if (!unit) return;
    ++_bindingCount;
    _unitIndex = unit->Index();
    _unitName = unit->Name();
}

void BaseVisibleUnit::OnUnitCreate() {
    HOTFIX(OnUnitCreate);
    const auto& place = _unit->Transform();
    GetTransform().SetPosition(Engine::Vector3(place.position()));
    GetTransform().SetRotation(Engine::Quaternion(place.rotation()));
    // The binder reads its starting place from the object, so the object must be placed before.
    // The flag goes back on because the last use may have switched it off.
    _binder.SetTransform(GetTransform());
    _binder.needUpdateBind = true;
}

void BaseVisibleUnit::OnUnitDestroy(bool isDispose) {
    HOTFIX(OnUnitDestroy, isDispose);
}

void BaseVisibleUnit::OnUpdate(float dt) {
    HOTFIX(OnUpdate, dt);
}

void BaseVisibleUnit::OnLateUpdate(float dt) {
    HOTFIX(OnLateUpdate, dt);
}

void BaseVisibleUnit::OnPositionChanged(const BattleField::Utility::Vector3& position) {
    HOTFIX(OnPositionChanged, position);
    _binder.SetPosition(Engine::Vector3(position));
}

void BaseVisibleUnit::OnRotationChanged(const BattleField::Utility::Quaternion& rotation) {
    HOTFIX(OnRotationChanged, rotation);
    _binder.SetRotation(Engine::Quaternion(rotation));
}

void BaseVisibleUnit::OnLogicEvent(GameLogic::LogicEventType evt, const GameLogic::LogicEventParameter& param) {
    HOTFIX(OnLogicEvent, evt, param);
    if (evt != GameLogic::LogicEventType::ShakeCamera) return;
    // Throws if the event carries anything but a BoxingInt; an id without a row is only logged.
    const int effectId = std::get<GameLogic::BoxingInt>(param).target;
    if (const auto* const row = TableManager::BattleEffectSettings::Get(effectId))
        SendEvent(ShakeCameraEvent::Allocate(row->Value2, row->Duration), true);
    else
        CommonUtility::Debug::LogErrorFormat("No battle effect {0} to shake the camera", effectId);
}

void BaseVisibleUnit::RecycleSceneObject(int interval, float dt) {
    HOTFIX(RecycleSceneObject, interval, dt);
    if (!IsAlive()) return;
    // The loader may lend the object to another unit, so nothing of this one may be left on it.
    Unbind();
    if (auto* const loader = Utility::Resource::LoadManager::Instance())
        loader->Recycle(&GetObject());
    else
        GetObject().Destroy();
}

void BaseVisibleUnit::PaintForSide(const Engine::SceneObject& model) const {
    HOTFIX(PaintForSide, model);
    constexpr Engine::Color Friends{0.184f, 0.498f, 0.816f, 1}, Enemies{0.80f, 0.19f, 0.15f, 1};
    PaintTeam(model, Unit()->UnitInfo()->CampType == updateUse().playersCamp ? Friends : Enemies);
}

void BaseVisibleUnit::SetTouchable(bool isTouchable) {
    HOTFIX(SetTouchable, isTouchable);
    if (auto* const collider = GetObject().Get<Engine::Collider>()) collider->SetEnabled(isTouchable);
}

void BaseVisibleUnit::Unbind() {
    HOTFIX(Unbind);
    UnregisterAllEvent();
    UnshceduleAll();
    // updateUse() is avoided here, since it would make a new root during the teardown of a scene.
    if (const auto& root = GetRuntime().Service<SharedUpdateRoot>()._updateUse) root->UnRegisterUpdate(*this);
    GetRuntime().Service<Utility::Newbie::PluginManager>().Unregister(*this);
    _pluginName.clear();
    // The unit may already have another view, whose link must stay.
    if (_unit && _unit->VisibleUnit() == this) _unit->SetVisibleUnit(nullptr);
    _unit = nullptr;
}

Engine::Routine BaseVisibleUnit::Execute(const TableManager::PerformSetting& setting) {
    HOTFIX_ROUTINE(Execute, setting);
    // Ends at once and does not wait for the camera.
    SendEvent(CameraFocusEvent::Allocate(
        GetTransform().Position() + BattleMapOffsets::Turned(BattleMapOffsets::SStageCameraOffset), false));
    co_return;
}

void BaseVisibleUnit::OnPointerClick(Engine::PointerEvent& event) {
    HOTFIX(OnPointerClick, event);
    // The sea follows a finger that drags it, and this unit with it.
    if (Distance(event.position, event.pressPosition) > Engine::Service<Engine::Fingers>().tapDistance) return;
    SendEvent(OnAerialViewUnitClicked::Alloc(this));
    SendEvent(OnStageBattleUnitClicked::Alloc(this));
}

void BaseVisibleUnit::RegisterPlugin(std::string name) {
    HOTFIX(RegisterPlugin, name);
    auto& plugins = GetRuntime().Service<Utility::Newbie::PluginManager>();
    // Taken out first, while the view still has its old name, so that a second call renames it
    // instead of entering it twice.
    plugins.Unregister(*this);
    _pluginName = std::move(name);
    plugins.Register(*this);
}
