#pragma once

#include "engine/object/Tracked.h"
#include "events/bus/DeclareEvent.h"

namespace Engine {
class SceneObject;
class Transform;
}  // namespace Engine
class TimerRewardObject;

/// The state of the reward for time spent online changed.
EVENT(OnTimerRewardInfoUpdated);

/// A timer reward was collected.
EVENT(OnGetTimerReward);

/// A timer-reward object asks for a label made from the template.
EVENT(OnAddTimerRewardRoot, (Engine::Ref<TimerRewardObject>)Root, (Engine::Ref<Engine::SceneObject>)LabelTemplate);

/// Asks for the reward effect, which starts at the sender.
EVENT(OnPlayTimerRewardEffect, (Engine::Ref<Engine::Transform>)Sender);
