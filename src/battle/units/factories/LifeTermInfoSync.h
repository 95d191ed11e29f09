#pragma once

#include "battle/units/settings/EventInfo.h"
#include "engine/object/SceneObject.h"
#include "events/bus/DeclareEvent.h"

/// Asks the battle's overlay, on the game's bus, for a gauge over this object that shows how long a cast still lasts.
class LifeTermInfoSync : public CommonUtility::EventSystem::EventBase<LifeTermInfoSync> {
public:
    EVENT_FIELDS(Allocate, LifeTermInfoSync, (Engine::Ref<Engine::SceneObject>)usedTarget,
                 (GameLogic::Handle<GameLogic::EventInfo>)info, (int)colorIndex)

private:
    /// In its pool it must not keep a battle alive.
    void OnRelease() override {
        if (UseCount() == 0) info = nullptr;
        EventBase::OnRelease();
    }
};
