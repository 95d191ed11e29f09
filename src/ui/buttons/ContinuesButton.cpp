/*
 * Counts frame time while the button is pressed and raises onClick in batches, as the current
 * stage in spaceData says. Letting go resets stage and timers.
 */
#include "ui/buttons/ContinuesButton.h"

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "ui/buttons/ButtonScale.h"

ENGINE_COMPONENT(ContinuesButton);

void ContinuesButton::ShowState(State state, Pace pace) {
    HOTFIX(ShowState, state, pace);
    Button::ShowState(state, pace);
    GetTransform().SetLocalScale(state == State::Pressed ? ButtonScale::s_scaleSize : Engine::Vector3::One());
}

void ContinuesButton::OnFrame() {
    HOTFIX(OnFrame);
    if (GetState() != State::Pressed) {
        _serialIdx = 0;
        _timer = _waitTimer = 0;
        return;
    }
    if (spaceData.Empty()) return;
    _timer += GetRuntime().Time().delta;
    const float delay = spaceData[_serialIdx]->delayTime;
    // The surplus is not carried over: with a delay of 0.2 and frames of 0.15, it clicks every
    // second frame.
    if (delay <= 0 || _timer > delay) Repeat(std::exchange(_timer, 0.0f));
}

void ContinuesButton::Repeat(float seconds) {
    HOTFIX(Repeat, seconds);
    _waitTimer += seconds;
    const TriggerSpaceInfo& stage = *spaceData[_serialIdx];
    // The held time runs on across stages, so bounds of 2 and 5 give the second stage about 3
    // seconds.
    const bool isOver = _waitTimer > stage.upperBound;
    const int clicks = stage.addtionCount;
    if (isOver && _serialIdx + 1 < spaceData.Size()) ++_serialIdx;
    for (int click = 0; click < clicks; ++click) onClick.Raise();
}
