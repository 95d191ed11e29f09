/*
 * Brings a scroll bar to rest on evenly spaced steps and tells listeners which one it reached.
 * Drag ends and wheel turns arrive through a relay on the scroll view's object. A drag end calls
 * CheckSnap, which OnFrame repeats while the view still glides; the wheel goes through AddStep and
 * MoveTo. SetSteps has to come first, since until then MoveTo turns down every step.
 */
#include "ui/scroll/ScrollBarSnapHelper.h"

#include <cmath>

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/PointerRelay.h"

ENGINE_COMPONENT(ScrollBarSnapHelper);

void ScrollBarSnapHelper::OnCreated() {
    HOTFIX(OnCreated);
    auto& relay = scrollRect->GetObject().GetOrAdd<Engine::PointerRelay>();
    relay.Add(Engine::PointerNotice::EndDrag, this, &ScrollBarSnapHelper::OnEndDrag);
    relay.Add(Engine::PointerNotice::Wheel, this, &ScrollBarSnapHelper::OnWheel);
}

void ScrollBarSnapHelper::SetSteps(int steps) {
    HOTFIX(SetSteps, steps);
    _maxSteps = steps;
    // The first step sits at 0 and the last at 1, so 5 steps lie 0.25 apart; a bar at 0.6 then
    // gives 2.4, which NearestStep rounds to 2.
    _perStep = steps > 1 ? 1 / float(steps - 1) : 0;
}

int ScrollBarSnapHelper::NearestStep() const {
    HOTFIX(NearestStep);
    return _perStep > 0 ? int(std::nearbyint(scrollBar->Value() / _perStep)) : 0;
}

void ScrollBarSnapHelper::MoveTo(int targetStep) {
    HOTFIX(MoveTo, targetStep);
    if (targetStep < 0 || targetStep >= _maxSteps) return;
    const float value = float(targetStep) * _perStep;
    // The view may be on its way elsewhere while the bar stands there already.
    scrollRect->StopMovement();
    if (scrollBar->Value() == value)
        scrollBar->onValueChanged.Raise(value);
    else
        scrollBar->SetValue(value);
    onSnap.Raise(targetStep);
}

void ScrollBarSnapHelper::AddStep(int i) {
    HOTFIX(AddStep, i);
    MoveTo(i + NearestStep());
}

void ScrollBarSnapHelper::OnEndDrag(Engine::PointerEvent& event) {
    HOTFIX(OnEndDrag, event);
    CheckSnap();
}

void ScrollBarSnapHelper::OnWheel(Engine::PointerEvent& event) {
    HOTFIX(OnWheel, event);
    scrollRect->StopMovement();
    // Upright bars count from the bottom.
    _notches += scrollRect->vertical ? event.notches.y : Engine::WheelHandler::NotchesOn(event, true);
    const int steps = int(_notches);
    // Keeps the fraction for the next turn: 2.5 notches leave 0.5, though the bar moves by a
    // single step.
    _notches -= float(steps);
    if (steps != 0) AddStep(std::clamp(steps, -1, 1));
}

void ScrollBarSnapHelper::OnFrame() {
    HOTFIX(OnFrame);
    if (_hasInertia) CheckSnap();
}

void ScrollBarSnapHelper::CheckSnap() {
    HOTFIX(CheckSnap);
    const float way = Engine::Length(scrollRect->Velocity()) * GetRuntime().Time().delta;
    _hasInertia = snapLimit <= way;
    if (_hasInertia) return;
    const int step = NearestStep();
    scrollRect->StopMovement();
    scrollBar->SetValue(float(step) * _perStep);
    onSnap.Raise(step);
}
