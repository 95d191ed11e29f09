/*
 * Builds and removes what is seen of skill units, in code instead of from a template.
 * CreateSceneObject sends a request that carries BuildView as its action, so the scene objects
 * appear when the request is answered. OnDestroy takes away whatever was built up to then, which
 * may be nothing.
 */
#include "battle/units/factories/SkillClientUnits.h"

#include "battle/module/IBattleModule.h"
#include "battle/units/factories/ClientUnitCreateEvent.h"
#include "battle/units/factories/LifeTermInfoSync.h"
#include "battle/units/settings/BattleViewSources.h"
#include "engine/loop/Runtime.h"
#include "engine/object/SceneObject.h"
#include "engine/object/Transform.h"
#include "events/bus/EventSystem.h"
#include "tables/world/EffectResourcesSettings.h"

ENGINE_COMPONENT(GameLogic::ClientAuraUnit);

namespace GameLogic {
namespace {

void RequestOwnView(BaseUnit& unit, std::function<void(BaseUnit&)> build) {
    unit.BattleModule()->EventSystem().SendEvent(
        ClientUnitCreateEvent::Allocate(unit.Context(), &unit, std::move(build)), true);
}

}  // namespace

void EventClientUnit::CreateSceneObject() {
    // The action holds a bare pointer to the unit, so it may run only while the unit exists. The
    // event's Target is what tells the answering side.
    RequestOwnView(*this, [this](BaseUnit&) { BuildView(); });
}

void EventClientUnit::BuildView() {
    const EventUnitSetting& setting = *UnitSetting();
    if (!setting.IsClient) return;
    if (setting.castEffectId != 0)
        TryCreateEffectOnPoint(setting.castEffectId, Engine::Vector3(UnitInfo()->PlacementPosition));
    // The cast yields null for a target without a view or with one that is no engine component,
    // and the hit effect is then left out.
    if (setting.hitEffectId != 0 && setting.hitUnit)
        if (const auto* const view = dynamic_cast<Engine::Component*>(setting.hitUnit->VisibleUnit()))
            TryCreateEffectOnUnit(setting.hitEffectId, view->GetObject());
    if (setting.duration > 0) BuildFollower();
}

void EventClientUnit::BuildFollower() {
    Engine::SceneObject& follower = Engine::SceneObject::Create("EventClientUnit");
    _template = &follower;
    follower.GetTransform().SetPosition(Engine::Vector3(UnitInfo()->PlacementPosition));
    // The empty view reports the unit's moves, and the callback passes each position on to the
    // follower. Without that view the follower stays at the placement position.
    if (EmptyVisibleUnitImpl* const view = EmptyVisibleUnit()) {
        view->SetUnit(this);
        view->onSyncPosition = [this](const Vector3& position) {
            if (_template) _template->GetTransform().SetPosition(Engine::Vector3(position));
        };
    }

    for (const int resId : UnitSetting()->channelEffectId) TryCreateEffectOnUnit(resId, follower);
    // A showDuration of 1 or more is the colour index of the gauge; 0 or less means no gauge.
    if (const int colour = UnitSetting()->showDuration; colour >= 1)
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(
            LifeTermInfoSync::Allocate(&follower, Handle<EventInfo>(UnitInfo()), colour), true);
}

void EventClientUnit::TryCreateEffect(int resId, Engine::SceneObject* target, const Engine::Vector3& point) {
    const auto* const row = TableManager::EffectResourcesSettings::Get(resId);
    const auto& play = Engine::Service<BattleViewSources>().PlayEffect;
    // The key that play returns is kept, since OnDestroy needs it to recycle the effect.
    if (row && play) _listEffectId.push_back(play(row->Path, target, point));
}

void EventClientUnit::OnDestroy() {
    EventUnit::OnDestroy();
    // _template is empty when BuildView never ran or the cast has no duration.
    if (_template) _template->DestroyNow();
    for (const int key : _listEffectId)
        if (const auto& recycle = Engine::Service<BattleViewSources>().RecycleEffect) recycle(key);
    _listEffectId.clear();
}

void AuraClientUnit::CreateSceneObject() {
    RequestOwnView(*this, [this](BaseUnit&) { BuildView(); });
}

void AuraClientUnit::BuildView() {
    _template = &Engine::SceneObject::Create("AuraClientUnit");
    _template->Add<ClientAuraUnit>().Init(*this);
}

void AuraClientUnit::OnDestroy() {
    if (_template) _template->DestroyNow();
}

}  // namespace GameLogic
