/*
 * Fills the event that asks for a hit-point bar with what a unit's info holds at that moment.
 */
#include "battle/scene/BattleUnitEvents.h"

#include "engine/object/SceneObject.h"

CommonUtility::EventSystem::Counted<AddPositionSyncEvent> AddPositionSyncEvent::Allocate(
    Engine::SceneObject& usedTarget, GameLogic::IUnitInfo& info, int typeId, int distanceFromTargetHeight,
    float showDamageRate, bool hideOnFull) {
    auto event = EventBase::Allocate();
    event->usedTarget = usedTarget;
    // These two are copies and do not follow the battle; later values have to be read through
    // hpInfo.
    event->nowHpValue = float(info.HpInfo()->NowHp);
    event->maxHpValue = float(info.HpInfo()->MaxHp);
    event->playerId = info.PlayerId;
    event->typeId = typeId;
    event->campId = int(info.CampType);
    event->distanceFromTargetHeight = distanceFromTargetHeight;
    event->showDamageRate = showDamageRate;
    // Held until LetGo clears it on release, once the use count is zero.
    event->hpInfo = GameLogic::Handle<GameLogic::IUnitInfo>(&info);
    event->scaleSize = 1;
    event->hideOnFull = hideOnFull;
    return event;
}
