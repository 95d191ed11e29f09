/*
 * Keeps a floating label over a reward object in the scene and passes taps on to the activity
 * system. The label takes a round trip: AskForLabel sends the loaded template out in an event, and
 * whoever makes the label hands it back through BindLabel. Until then OnLateFrame has nothing to
 * move.
 */
#include "events_and_quests/scene/TimerRewardObject.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "base/scene/buildings/ScenePin.h"
#include "engine/template/Operations.h"
#include "engine/template/Template.h"
#include "engine/ui/Canvas.h"
#include "events/catalogue/TimerRewardEvents.h"
#include "events_and_quests/activities/ActivitySystem.h"

ENGINE_COMPONENT(TimerRewardObject);
ENGINE_OPERATION(TimerRewardObject, OnTapped);

Engine::Routine TimerRewardObject::AskForLabel() {
    co_await _labelTemplate->UntilLoaded();
    co_await Engine::NextFrame();
    // The event goes out even if the template gave no data; its second reference is then empty.
    const auto label = _labelTemplate->GetData();
    SendEvent(OnAddTimerRewardRoot::Allocate(
        Engine::Ref<TimerRewardObject>(*this),
        label ? Engine::Ref<Engine::SceneObject>(label->Prototype()) : Engine::Ref<Engine::SceneObject>()));
}

void TimerRewardObject::BindLabel(Engine::Transform& label) {
    _labelTrans = Engine::Ref<Engine::Transform>(label);
}

void TimerRewardObject::OnEnabled() {
    if (!_labelTrans) StartTask(AskForLabel());  // the port may have been hidden before it came
    // Paired with UnregisterAllEvent on disabling. Without that, each new enabling would add a
    // listener and the effect would be asked for several times per reward.
    RegisterListener<OnGetTimerReward>(
        [this] { SendEvent(OnPlayTimerRewardEffect::Allocate(Engine::Ref<Engine::Transform>(GetTransform()))); });
}

void TimerRewardObject::OnDisableFromBase() {
    UnregisterAllEvent();
}

void TimerRewardObject::OnLateFrame() {
    if (!_labelTrans) return;
    if (auto* const canvas = _labelTrans->GetObject().GetInParents<Engine::Canvas>())
        _labelTrans->SetPosition(ScenePin::Over(*canvas, GetTransform().Position()));
}

void TimerRewardObject::OnTapped() {
    if (auto* const activities = GetSubsystem<ActivitySystem>()) activities->RequestGetTimerReward();
}

void TimerRewardObject::OnDestroyFromBase() {
    // The label hangs under a canvas and not under this object, so it would outlive it if it were
    // not destroyed here.
    if (_labelTrans) _labelTrans->GetObject().Destroy();
}
