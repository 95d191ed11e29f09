/*
 * Shows what the battle logic reports about a building. Deaths, hits, extra damage and the
 * destruction itself are first noted in _waiting, and OnUpdate plays them out later, so the logic
 * does not change the view in the middle of its own step. Creation sets up the bar and the
 * updates, and recycling gives the model back before the object that holds it.
 */
#include "battle/scene/views/buildings/BuildingUnitClient.h"

#include "battle/scene/BattleUnitEvents.h"
#include "battle/scene/views/buildings/MainTargetUnitClient.h"
#include "battle/scene/views/buildings/TargetableUnitClient.h"
#include "battle/scene/views/units/UnitEffects.h"
#include "battle/scene/views/weapons/MissileTarget.h"
#include "core/log/Debug.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "render/effects/EffectPlayer.h"
#include "render/effects/ExplosionController.h"
#include "resources/loading/LoadManager.h"
#include "resources/loading/ReuseableSceneObject.h"
#include "tables/base/TowerSettings.h"

ENGINE_COMPONENT(BuildingUnitClient);
// This class and the next consist of constructors in their headers, so their registration stands
// here.
ENGINE_COMPONENT(TargetableUnitClient);
ENGINE_COMPONENT(MainTargetUnitClient);

using GameLogic::LogicEventType;

GameLogic::BaseBuildingInfo* BuildingUnitClient::Info() const {
    return Unit() ? Unit()->GetUnitInfo<GameLogic::BaseBuildingInfo>() : nullptr;
}

void BuildingUnitClient::OnUnitCreate() {
    HOTFIX(OnUnitCreate);
    FsmVisibleUnit::OnUnitCreate();
    // The object may have shown another building before. Events left over would be played on the
    // new one, and a set _isDead would keep its death from being shown.
    _waiting.Clear();
    _isDead = _isExploded = false;
    SetTouchable(true);

    GameLogic::BaseBuildingInfo* const info = Info();
    // A unit of another kind gets neither bar nor plugin nor update registration here.
    if (!info) return CommonUtility::Debug::LogErrorFormat("{0} is no building", UnitName());
    if (_traits.barSize > 0) RequestBar();
    RegisterPlugin(Core::Format("Building_{0:000}", info->SerialIdx));
    updateUse().RegisterUpdate(*this);
}

void BuildingUnitClient::RequestBar() {
    HOTFIX(RequestBar);
    // Info() is not checked here, so this may be called only after the check in OnUnitCreate.
    GameLogic::BaseBuildingInfo& info = *Info();
    const auto* const row = TableManager::TowerSettings::Get(info.TableId);
    // Without a row in the table the bar stays visible when full and its icon is 0.
    const bool hidesFullBar = _traits.mayHideFullBar && row && row->HPView == 0;
    const auto event = AddPositionSyncEvent::Allocate(GetObject(), info, row ? row->IconResource : 0, showHpHeight,
                                                      showDamageRate, hidesFullBar);
    event->scaleSize = _traits.barSize;
    SendEvent(event);
}

void BuildingUnitClient::OnLogicEvent(LogicEventType evt, const GameLogic::LogicEventParameter& param) {
    HOTFIX(OnLogicEvent, evt, param);
    FsmVisibleUnit::OnLogicEvent(evt, param);
    GameLogic::BaseBuildingInfo* const info = Info();
    if (!info) return;
    switch (evt) {
        case LogicEventType::IsDead:
            _waiting.Add(evt);
            break;
        case LogicEventType::TriggerSkill:
            if (const auto* const effect = UnitEffects::FindHitEffect(param)) _waiting.Add(evt, *effect);
            break;
        case LogicEventType::TriggerEffect:
        case LogicEventType::EndEffect:
            UnitEffects::NoteEffectIds(*info, evt, param);
            break;
        case LogicEventType::TriggerExtendEvent:
            // The number tells what happened: 0 is for buildings that yield points, 1 for those
            // that do not. With yieldsPoints false, as for the main target, 0 does nothing and 1
            // waits for the next update. OnEngineLogicEvent relies on the test for
            // usedEffectPlayer made here.
            if (const auto* const kind = std::get_if<GameLogic::BoxingInt>(&param); kind && usedEffectPlayer) {
                if (kind->target == 0 && _traits.yieldsPoints)
                    SendEvent(AddTacticsPointEffectEvnet::Alloc(GetTransform().Position()));
                if (kind->target == 1 && !_traits.yieldsPoints) _waiting.Add(evt);
            }
            break;
        case LogicEventType::BeAttackedIsCriticle:
            info->DisplayCriticle = true;
            break;
        default:
            break;
    }
}

void BuildingUnitClient::OnUnitDestroy(bool isDispose) {
    HOTFIX(OnUnitDestroy, isDispose);
    // Only noted, so that events which came before the destruction are still shown.
    _waiting.RequestDestroy(isDispose);
}

void BuildingUnitClient::OnUpdate(float dt) {
    HOTFIX(OnUpdate, dt);
    // The events go first: the destruction may unbind the unit or give back the model on which
    // they are played.
    _waiting.ShowAll([this](const auto& event) { OnEngineLogicEvent(event); });
    if (const auto isDispose = _waiting.TakeDestruction()) DoRealUnitDestroy(*isDispose);
}

void BuildingUnitClient::OnEngineLogicEvent(const WaitingLogicEvents::Entry& event) {
    HOTFIX(OnEngineLogicEvent, event);
    if (event.effect) UnitEffects::PlayHitEffect(*event.effect, GetObject());
    if (event.type == LogicEventType::IsDead) ShowDeath();
    if (event.type == LogicEventType::TriggerExtendEvent && !extraDamageEffectName->empty())
        usedEffectPlayer->PlayEffectById(extraDamageEffectName);
}

void BuildingUnitClient::ShowDeath() {
    HOTFIX(ShowDeath);
    // The first call finds false and goes on, later ones stop here. Both the IsDead event and the
    // destruction lead to this method, but the bar is taken away once.
    if (std::exchange(_isDead, true)) return;
    SendEvent(RemovePositionSyncEvent::Allocate(&GetObject()));
    SetTouchable(false);
}

void BuildingUnitClient::DoRealUnitDestroy(bool isDispose) {
    HOTFIX(DoRealUnitDestroy, isDispose);
    // Read before anything is unbound. On disposal the unit is not touched at all, as the test
    // stops at isDispose.
    const bool hasFallen = !isDispose && Unit()->IsDead();
    if (!isDispose) {
        _isExploded = true;
        onDeadEvent.Raise(_traits.explosion);
        for (ExplosionController* const pieces : GetObject().GetAllInChildren<ExplosionController>()) pieces->Explode();
    }
    // Takes the bar away even if no IsDead event came before.
    ShowDeath();
    // Disposal recycles without an explosion. Otherwise the model is blown apart, and the wreck
    // stays only if the unit is dead.
    hasFallen ? Unbind() : RecycleSceneObject(0, 0);
}

void BuildingUnitClient::OnPlayFinish() {
    HOTFIX(OnPlayFinish);
    RecycleSceneObject(0, 0);
}

void BuildingUnitClient::RecycleSceneObject(int interval, float dt) {
    HOTFIX(RecycleSceneObject, interval, dt);
    if (!IsAlive()) return;
    // The model lies below this object, so it has to leave before the base class recycles the
    // parent.
    GiveBackModel();
    FsmVisibleUnit::RecycleSceneObject(interval, dt);
}

void BuildingUnitClient::GiveBackModel() {
    HOTFIX(GiveBackModel);
    using namespace Utility::Resource;
    LoadManager* const loader = LoadManager::Instance();
    if (!loader) return;
    for (Engine::Transform* const child : GetTransform().Children()) {
        auto* const model = child->Get<ReuseableSceneObject>();
        // Children that are not reusable objects, or have a negative index, stay where they are.
        if (!model || model->Index() < 0) continue;
        if (_isExploded) loader->RemoveReuseableSceneObject(model);  // nobody gets the pieces, so they are destroyed
        loader->Recycle(model);
    }
}

Engine::Vector3 BuildingUnitClient::GetNextHitPoint(const Engine::Vector3& attacker) {
    HOTFIX(GetNextHitPoint, attacker);
    return missileTarget ? missileTarget->GetRandomAttackTargetInArea(0) : Engine::Vector3();
}
