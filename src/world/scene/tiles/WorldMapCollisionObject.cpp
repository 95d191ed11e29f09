/*
 * Passes changes of visibility from the detector on a model to the tile object and to the model's
 * flag. Init subscribes to the detector, from OnStart or from an earlier IsVisible, and
 * OnVisibilityChanged then chooses between the two calls.
 */
#include "world/scene/tiles/WorldMapCollisionObject.h"

#include <utility>

#include "defences/screens/towers/PowerTowerPositionOnTemplate.h"
#include "engine/script/Hotfix.h"
#include "services/visibility/VisibilityDetectableObjectController.h"
#include "views/flags/FlagRequester.h"
#include "world/scene/tiles/WorldMapObject.h"

ENGINE_COMPONENT(WorldMapCollisionObject);

void WorldMapCollisionObject::OnStart() {
    HOTFIX(OnStart);
    Init();
}

void WorldMapCollisionObject::Init() {
    HOTFIX(Init);
    // The exchange sets the flag and yields its old value, so a later call leaves here and doesn't
    // add the handler a second time.
    if (std::exchange(_initialized, true)) return;
    GetObject().GetOrAdd<VisibilityDetectableObjectController>().onVisiblityChange.Add(
        this, &WorldMapCollisionObject::OnVisibilityChanged);
}

bool WorldMapCollisionObject::IsVisible() {
    HOTFIX(IsVisible);
    // The question may come before OnStart, and GetOrAdd in Init provides the detector that is
    // asked below.
    Init();
    auto* const controller = Get<VisibilityDetectableObjectController>();
    return controller && controller->IsVisible();
}

::FlagRequester* WorldMapCollisionObject::FlagRequester() const {
    HOTFIX(FlagRequester);
    return Get<::FlagRequester>();
}

PowerTowerPositionOnTemplate* WorldMapCollisionObject::PowerTowerPosition() const {
    HOTFIX(PowerTowerPosition);
    return Get<PowerTowerPositionOnTemplate>();
}

void WorldMapCollisionObject::OnVisibilityChanged(bool visible) {
    HOTFIX(OnVisibilityChanged, visible);
    if (visible)
        DoBecameVisible();
    else
        DoBecameInvisible();
}

void WorldMapCollisionObject::DoBecameVisible() {
    HOTFIX(DoBecameVisible);
    if (worldMapObject) worldMapObject->DoBecameVisible();
    if (auto* const flag = FlagRequester()) flag->DoBecameVisible();
}

void WorldMapCollisionObject::DoBecameInvisible() {
    HOTFIX(DoBecameInvisible);
    if (worldMapObject) worldMapObject->DoBecameInvisible();
    if (auto* const flag = FlagRequester()) flag->DoBecameInvisible();
}

void WorldMapCollisionObject::OnRecycle() {
    HOTFIX(OnRecycle);
    DefaultReuseableSceneObject::OnRecycle();
    // A model that was given back must not report to the tile object that showed it last.
    worldMapObject = nullptr;
}
