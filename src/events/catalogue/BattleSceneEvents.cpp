/*
 * Makes the event around a reference from Lasting, because delivery may come after the object was
 * given up.
 */
#include "events/catalogue/BattleSceneEvents.h"

#include "engine/object/SceneObject.h"

CommonUtility::EventSystem::Counted<RemovePositionSyncEvent> RemovePositionSyncEvent::Allocate(
    Engine::SceneObject* usedTarget) {
    auto event = EventBase::Allocate();
    event->usedTarget = Engine::Ref<Engine::SceneObject>::Lasting(usedTarget);
    return event;
}
