#pragma once

#include "battle/units/settings/EventInfo.h"
#include "engine/object/SceneObject.h"
#include "events/bus/DeclareEvent.h"

/// Asks the battle's overlay, on the game's bus, for a gauge over this object that shows how long a cast still lasts.
EVENT(LifeTermInfoSync, (Engine::Ref<Engine::SceneObject>)usedTarget, (GameLogic::Handle<GameLogic::EventInfo>)info,
      (int)colorIndex);
