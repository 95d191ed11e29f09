/*
 * Answers OnAddTimerRewardRoot by cloning the label template that the event carries under
 * canvasTrans and handing the clone's transform to the event's root.
 */
#include "events_and_quests/screens/daily/TimerRewardController.h"

#include "base/scene/buildings/ScenePin.h"
#include "engine/object/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "events/catalogue/TimerRewardEvents.h"
#include "events_and_quests/scene/TimerRewardObject.h"

ENGINE_COMPONENT(TimerRewardController);

void TimerRewardController::OnCreated() {
    // Without a canvas among the parents this step is skipped, and labels are still made.
    if (auto* const canvas = GetObject().GetInParents<Engine::Canvas>()) ScenePin::ShowWithWindows(*canvas);
    RegisterListener(&TimerRewardController::OnAddRoot);
}

void TimerRewardController::OnAddRoot(const OnAddTimerRewardRoot& event) {
    if (!event.Root || !event.LabelTemplate) return;
    event.Root->BindLabel(event.LabelTemplate->Clone(&canvasTrans->GetObject()).GetTransform());
}
