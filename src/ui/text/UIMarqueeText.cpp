/*
 * Runs a cycle from frame to frame: wait at the start, move left until the right end shows, wait
 * there, then jump back through SetUp. OnFrame counts the waits and Move does the way between
 * them.
 */
#include "ui/text/UIMarqueeText.h"

#include "engine/loop/Runtime.h"

ENGINE_COMPONENT(UIMarqueeText);

void UIMarqueeText::SetUp() {
    PlaceLeftEdge(0);
    _countDown = StartDelayTime;
    _state = State::Start;
}

void UIMarqueeText::OnFrame() {
    if (_state == State::Moving) {
        Move();
        return;
    }
    if (_countDown > 0) _countDown -= GetRuntime().Time().delta;
    if (_countDown > 0) return;
    if (_state == State::Start)
        _state = State::Moving;
    else
        SetUp();
}

void UIMarqueeText::Move() {
    const Engine::RectTransform* const rect = GetTransform().AsRect();
    if (!rect || !rect->ParentRect()) return;
    const float distance = rect->Width() - rect->ParentRect()->Width();
    if (distance <= 0) {
        PlaceLeftEdge(0);  // a shorter text may have taken the place of one that was on its way
        return;
    }
    const float left = rect->OffsetMin().x;
    // A text of 300 in a parent of 200 has a distance of 100 and is at its end with the left edge
    // at -100. The std::max below stops exactly there, so the next frame gets in here.
    if (left <= -distance) {
        _countDown = EndDelayTime;
        _state = State::End;
        return;
    }
    PlaceLeftEdge(std::max(left - MovingSpeed * GetRuntime().Time().delta, -distance));
}

void UIMarqueeText::PlaceLeftEdge(float offset) {
    Engine::RectTransform* const rect = GetTransform().AsRect();
    if (!rect) return;
    const Engine::Vector2 position = rect->AnchoredPosition();
    rect->SetAnchoredPosition({position.x + offset - rect->OffsetMin().x, position.y});
}
