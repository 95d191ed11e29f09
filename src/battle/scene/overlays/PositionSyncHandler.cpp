/*
 * Keeps a list that pairs units with the widgets over them. An event adds an entry at once, and a
 * routine waits for the template, clones it, fills it and hooks it into the entry. Each update
 * first drops the entries whose units are gone, then updates and places the remaining widgets.
 * Entries are shared between the list and the waiting routines, so clearing usedTarget in a
 * dropped entry also tells its routine to stop.
 */
#include "battle/scene/overlays/PositionSyncHandler.h"

#include "battle/scene/BattleUnitEvents.h"
#include "battle/scene/IUpdateEntry.h"
#include "battle/stage/BattleSystem.h"
#include "battle/units/factories/LifeTermInfoSync.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/BattleSceneEvents.h"

ENGINE_COMPONENT(PositionSyncHandler);

void PositionSyncHandler::OnStart() {
    HOTFIX(OnStart);
    if (!updateEntry) {
        CommonUtility::Debug::LogWarning("GetComponent<BattleField.BattleSceneEntry>() NULL, wont create hp hint");
        // Leaves before a listener is registered, so no event can fill a list that nothing would
        // update.
        return Destroy();
    }
    updateEntry->AddUpdateFunc({this, &PositionSyncHandler::DoUpdate});
    AddOn(&PositionSyncHandler::AddHealthBar);
    AddOn(&PositionSyncHandler::AddBuildingInfo);
    AddOn(&PositionSyncHandler::AddLifeTerm);
    RegisterListener(&PositionSyncHandler::OnRemovePositionSync);
    RegisterListener(&PositionSyncHandler::OnPositionSyncMineCamp);
    RegisterListener(&PositionSyncHandler::OnBattleUISwitch);
    // Places the widgets anew without letting time pass for them.
    RegisterListener<BattleSystem::BattleDebugInfoEvent>([this] { DoUpdate(0); });
    usedTemplate->Load();
    usedMineTemplate->Load();
    usedLifeTermTemplate->Load();
    usedBuildingTemplate->Load();
}

void PositionSyncHandler::DoUpdate(float elapsedTime) {
    HOTFIX(DoUpdate, elapsedTime);
    // Has to come before the loop, because Place dereferences the target. The condition is false
    // for every entry, so only those whose objects are gone are dropped.
    Drop([](const PositionSyncBind&) { return false; });
    for (const Bind& bind : _allMapping) {
        if (!bind->followerTarget) continue;
        bind->followerTarget->DoUpdate(elapsedTime);
        Place(*bind);
    }
}

// New widgets.

template <class Event>
void PositionSyncHandler::AddOn(Engine::Routine (PositionSyncHandler::*add)(Counted<Event> event)) {
    RegisterListener<Event>([this, add](Event& event) {
        // An event whose object is already gone starts no routine.
        if (event.usedTarget) StartTask((this->*add)(Counted<Event>(&event)));
    });
}

Engine::Routine PositionSyncHandler::AddHealthBar(Counted<AddPositionSyncEvent> event) {
    HOTFIX_ROUTINE(AddHealthBar, event);
    // The entry is made before the first wait, so that a removal which arrives during loading
    // finds it and can cancel the widget.
    const Bind bind = Follow(*event->usedTarget);
    co_await usedTemplate->UntilLoaded();
    co_await usedMineTemplate->UntilLoaded();
    // The player's id is read after the waits, so one that arrived during loading already counts.
    HPValueContent* const bar = Make(event->playerId == _mineId ? usedMineTemplate : usedTemplate, *bind);
    if (!bar) co_return;
    bar->InitUnitData(*event, *placeTarget, _mineId, _mineType);
    Show(*bind, *bar, event->distanceFromTargetHeight);
}

Engine::Routine PositionSyncHandler::AddBuildingInfo(Counted<BattleBuildingInfoSync> event) {
    HOTFIX_ROUTINE(AddBuildingInfo, event);
    const Bind bind = Follow(*event->usedTarget);
    co_await usedBuildingTemplate->UntilLoaded();
    BaseBuildingInfoUIContent* const panel = Make(usedBuildingTemplate, *bind);
    if (!panel) co_return;
    panel->InitUnitData(event->info, *placeTarget);
    Show(*bind, *panel, panel->distanceFromTargetHeight);
}

Engine::Routine PositionSyncHandler::AddLifeTerm(Counted<LifeTermInfoSync> event) {
    HOTFIX_ROUTINE(AddLifeTerm, event);
    const Bind bind = Follow(*event->usedTarget);
    co_await usedLifeTermTemplate->UntilLoaded();
    LifeTermContent* const gauge = Make(usedLifeTermTemplate, *bind);
    if (!gauge) co_return;
    gauge->Init(event->info, *placeTarget, event->colorIndex);
    // The height is 0 because the gauge adds an offset of its own when it is placed.
    Show(*bind, *gauge, 0);
}

PositionSyncHandler::Bind PositionSyncHandler::Follow(Engine::SceneObject& target) {
    HOTFIX(Follow, target);
    return _allMapping.emplace_back(std::make_shared<PositionSyncBind>(PositionSyncBind{target.GetTransform()}));
}

template <class Widget>
Widget* PositionSyncHandler::Make(const WidgetTemplate<Widget>& source, const PositionSyncBind& bind) const {
    // Drop clears usedTarget, so a cancelled entry gets no widget here.
    const std::shared_ptr<Widget> original = bind.usedTarget ? source->GetData() : nullptr;
    return original ? original->GetObject().Clone(&placeTarget->GetObject()).template Get<Widget>() : nullptr;
}

void PositionSyncHandler::Show(PositionSyncBind& bind, IPositionSync& widget, int distanceFromTargetHeight) const {
    HOTFIX(Show, bind, widget, distanceFromTargetHeight);
    bind.followerTarget = widget;
    bind.distanceFromTargetHeight = distanceFromTargetHeight;
    // A widget that is made while the others are switched away has to join them before it is
    // placed.
    if (!_showAll) widget.MoveToFar();
    Place(bind);
}

void PositionSyncHandler::Place(const PositionSyncBind& bind) const {
    HOTFIX(Place, bind);
    bind.followerTarget->SyncPosition(*bind.usedTarget, *faceTransform, bind.distanceFromTargetHeight);
}

// All widgets.

/// Without an object all of them go. One that is gone takes only its own widgets along.
void PositionSyncHandler::OnRemovePositionSync(const RemovePositionSyncEvent& event) {
    HOTFIX(OnRemovePositionSync, event);
    const Engine::SceneObject* const object = event.usedTarget;
    // The pointer is null both when no object was named and when the named one has gone. WasSet
    // tells these apart; otherwise the loss of one unit would clear the whole list.
    const bool meansAll = !event.usedTarget.WasSet();
    Drop([&](const PositionSyncBind& bind) { return meansAll || &bind.usedTarget->GetObject() == object; });
}

void PositionSyncHandler::Drop(const std::function<bool(const PositionSyncBind&)>& isMeant) {
    HOTFIX(Drop, isMeant);
    std::erase_if(_allMapping, [&isMeant](const Bind& bind) {
        // The condition is not asked about an entry whose object is gone, so it may dereference
        // usedTarget.
        if (bind->usedTarget && !isMeant(*bind)) return false;
        bind->usedTarget = nullptr;  // a widget whose template is still on its way is not made any more
        if (bind->followerTarget) bind->followerTarget->Destroy();
        return true;
    });
}

void PositionSyncHandler::OnPositionSyncMineCamp(const PositionSyncMineCampEvent& event) {
    HOTFIX(OnPositionSyncMineCamp, event);
    // Counts for bars made from now on; those already shown keep their template and colours.
    _mineId = event.mineId;
    _mineType = event.mineType;
}

void PositionSyncHandler::OnBattleUISwitch(const BattleUISwitch& event) {
    HOTFIX(OnBattleUISwitch, event);
    _showAll = event.showAll;
    for (const Bind& bind : _allMapping) {
        // An entry whose object is gone is left for the next Drop, since Place could not read its
        // position.
        if (!bind->usedTarget || !bind->followerTarget) continue;
        _showAll ? bind->followerTarget->MoveToOrigin() : bind->followerTarget->MoveToFar();
        Place(*bind);
    }
}
