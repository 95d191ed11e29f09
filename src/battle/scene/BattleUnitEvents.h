#pragma once

#include <utility>
#include <vector>

#include "battle/module/BattleModule.h"
#include "battle/units/records/PlayerBattleInfo.h"
#include "battle/units/settings/BaseBuildingInfo.h"
#include "engine/object/Tracked.h"
#include "events/bus/DeclareEvent.h"

namespace Engine {
class SceneObject;
}

/// Base of the events that carry objects of the battle over the process-wide bus. They let go of them once they have
/// been delivered; T says how in LetGo.
template <class T>
class BattleUnitEventBase : public CommonUtility::EventSystem::EventBase<T> {
protected:
    void OnRelease() override {
        if (this->UseCount() == 0) static_cast<T*>(this)->LetGo();
        CommonUtility::EventSystem::EventBase<T>::OnRelease();
    }
};

/// The object of a unit wants a bar for its hit points.
class AddPositionSyncEvent : public BattleUnitEventBase<AddPositionSyncEvent> {
public:
    Engine::Ref<Engine::SceneObject> usedTarget;
    float nowHpValue = 0, maxHpValue = 0;
    std::uint64_t playerId = 0;
    int typeId = 0;  ///< its icon
    int campId = 0;
    int distanceFromTargetHeight = 0;
    float showDamageRate = 0;
    GameLogic::Handle<GameLogic::IUnitInfo> hpInfo;  ///< whose HpInfo() the bar follows
    int scaleSize = 1;
    bool hideOnFull = false;

    /// Takes the hit points, the owner and the camp from the info, which must have hit points.
    static CommonUtility::EventSystem::Counted<AddPositionSyncEvent> Allocate(Engine::SceneObject& usedTarget,
                                                                              GameLogic::IUnitInfo& info, int typeId,
                                                                              int distanceFromTargetHeight,
                                                                              float showDamageRate, bool hideOnFull);
    void LetGo() { hpInfo = nullptr; }
};

/// A building got its object.
class BattleBuildingInfoSync : public BattleUnitEventBase<BattleBuildingInfoSync> {
public:
    EVENT_FIELDS(Allocate, BattleBuildingInfoSync, (Engine::Ref<Engine::SceneObject>)usedTarget,
                 (GameLogic::Handle<GameLogic::BaseBuildingInfo>)info)
    void LetGo() { info = nullptr; }
};

/// Reinforcements of the defender have come. The sender fills the lists, which are empty at first.
class BattleDefenderPoolUpdateEvent : public BattleUnitEventBase<BattleDefenderPoolUpdateEvent> {
public:
    Core::OrderedMap<int, GameLogic::PlayerBattleInfo> WarPlayers;  ///< by team
    std::vector<GameLogic::Handle<GameLogic::IUnit>> UnitList;

    static CommonUtility::EventSystem::Counted<BattleDefenderPoolUpdateEvent> Allocate() {
        return EventBase::Allocate();
    }
    void LetGo() {
        WarPlayers.clear();
        UnitList.clear();
    }
};

/// Carries an event of the battle's own bus to a later frame.
class ModuleEventPasser : public BattleUnitEventBase<ModuleEventPasser> {
public:
    EVENT_FIELDS(Allocate, ModuleEventPasser, (GameLogic::Handle<BattleEvent::IEvent>)passEvent)
    void LetGo() { passEvent = nullptr; }
};

namespace BattleField {

/// What the sides have left.
class FightForceChangeEvent : public CommonUtility::EventSystem::EventBase<FightForceChangeEvent>,
                              public GameLogic::BattleModule::FightingForce {
public:
    static CommonUtility::EventSystem::Counted<FightForceChangeEvent> Allocate(const FightingForce& fightingForce) {
        auto event = EventBase::Allocate();
        static_cast<FightingForce&>(*event) = fightingForce;
        return event;
    }
};

/// Players joined the battle or left it.
class FightPlayerChangeEvent : public CommonUtility::EventSystem::EventBase<FightPlayerChangeEvent> {
public:
    using ModifyData = GameLogic::BattleModule::ModifyData;

    std::vector<ModifyData> modifys;

    static CommonUtility::EventSystem::Counted<FightPlayerChangeEvent> Allocate(
        const std::vector<ModifyData>& modifys) {
        auto event = EventBase::Allocate();
        event->modifys = modifys;
        return event;
    }
};

}  // namespace BattleField
