/*
 * Keeps a deadline on the clock of the fixed steps. A held touch or a busy lesson moves it to
 * _duration from now and hides the arrow, and the first fixed frame past it shows the arrow.
 */
#include "tutorial/screens/quests/IdleGuide.h"

#include <limits>

#include "engine/input/Fingers.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "tutorial/NewbieManager.h"
#include "tutorial/perform/PerformController.h"

ENGINE_COMPONENT(IdleGuide);

void IdleGuide::OnCreated() {
    HOTFIX(OnCreated);
    if (_arrowGo) _arrowGo->SetActive(false);
}

void IdleGuide::OnEnabled() {
    HOTFIX(OnEnabled);
    ResetTimer();
    Engine::Service<Engine::Fingers>().onHeld.Add(this, &IdleGuide::ResetTimer);
}

void IdleGuide::OnDisabled() {
    HOTFIX(OnDisabled);
    Engine::Service<Engine::Fingers>().onHeld.RemoveOwnedBy(this);
}

void IdleGuide::ResetTimer() {
    HOTFIX(ResetTimer);
    _nextGuideTime = GetRuntime().Time().fixedNow + _duration;
    if (_arrowGo) _arrowGo->SetActive(false);
}

void IdleGuide::OnFixedFrame() {
    HOTFIX(OnFixedFrame);
    const NewbieManager* const director = NewbieManager::Instance();
    if (!_arrowGo || !director) return;
    if (director->PerformController().IsBusy()) return ResetTimer();
    if (_nextGuideTime >= GetRuntime().Time().fixedNow) return;
    // The clock cannot pass this value, so the arrow is switched on once until ResetTimer sets a
    // real deadline. With a _duration of 5, a reset at 100 shows it just after 105.
    _nextGuideTime = std::numeric_limits<double>::max();
    _arrowGo->SetActive(true);
}
