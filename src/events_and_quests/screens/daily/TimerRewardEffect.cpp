/*
 * Each OnPlayTimerRewardEffect with a sender starts a coroutine that flies a copy of a loaded
 * template from the sender's place to _targetTrans. Copies in flight are kept in _listTrans, so
 * that disabling the component can destroy them.
 */
#include "events_and_quests/screens/daily/TimerRewardEffect.h"

#include <algorithm>

#include "base/scene/buildings/ScenePin.h"
#include "engine/template/Template.h"
#include "engine/ui/Canvas.h"
#include "events/catalogue/TimerRewardEvents.h"

ENGINE_COMPONENT(TimerRewardEffect);

void TimerRewardEffect::OnEnabled() {
    RegisterListener(&TimerRewardEffect::OnPlay);
}

void TimerRewardEffect::OnDisableFromBase() {
    UnregisterAllEvent();
    // The exchange empties the member first, so no destroyed point stays listed.
    for (const auto& point : std::exchange(_listTrans, {}))
        if (point) point->Destroy();
}

void TimerRewardEffect::OnPlay(const OnPlayTimerRewardEffect& event) {
    if (event.Sender) StartTask(Fly(event.Sender->Position()));
}

Engine::Routine TimerRewardEffect::Fly(Engine::Vector3 from) {
    co_await _pointTransLoader->UntilLoaded();
    const auto original = _pointTransLoader->GetData();
    auto* const canvas = GetObject().GetInParents<Engine::Canvas>();
    if (!original || !canvas) co_return;
    const Engine::Vector3 end = _targetTrans->Position();
    Engine::Vector3 place = ScenePin::Over(*canvas, from);
    // With the target's depth, only x and y are left to cover.
    place.z = end.z;
    const Engine::Ref<Engine::SceneObject> point(original->Instantiate(&GetObject()));
    _listTrans.push_back(point);
    constexpr float Near = 0.1f;
    // With the defaults, a way of 100 shrinks to 98, then to 94.08, as the rate grows from 0.02 to
    // 0.04. A point destroyed during the wait ends the loop.
    for (float rate = _pointInitSpeed; point && Engine::Distance(place, end) > Near; rate += _pointAccelerate) {
        point->GetTransform().SetPosition(place);
        co_await Engine::NextFrame();
        // The cap keeps a grown rate from carrying the point past its target.
        place = place + (end - place) * std::min(rate, 1.0f);
    }
    std::erase(_listTrans, point);
    if (point) point->Destroy();
}
