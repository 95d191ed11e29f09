/*
 * Turns the pointers of a frame into finger records and these into notices. Input calls Follow
 * before the interface gets its pointer events and Report after them, so a finger knows what lay
 * under it before a click could change that. Follow drops the fingers lifted in the frame before,
 * which keeps a lifted one listed for a single frame. Listeners may call Clear during a round of
 * notices; the mark it leaves on each finger and the copy in _reported allow for that.
 */
#include "engine/input/Fingers.h"

#include <algorithm>
#include <utility>

#include "engine/loop/Runtime.h"

namespace Engine {

bool Fingers::IsInterfaceInUse() const {
    return std::ranges::any_of(
        _fingers, [](const FingerPtr& finger) { return finger->StartedOverInterface() || finger->IsOverInterface(); });
}

// The mark is needed because Report may still hold these records. A finger that stays down is then
// unknown to Follow, which takes in new ones only when they are pressed.
void Fingers::Clear() {
    for (const FingerPtr& finger : _fingers) finger->_dropped = true;
    _fingers.clear();
}

void Fingers::SetEnabled(bool enabled) {
    _enabled = enabled;
    if (!enabled) Clear();
}

// With 0 and 2 on the screen the next finger gets 1.
int Fingers::FreeIndex() const {
    int index = 0;
    while (std::ranges::any_of(_fingers, [index](const FingerPtr& finger) { return finger->Index() == index; }))
        ++index;
    return index;
}

void Fingers::Follow(std::span<const PointerState> pointers) {
    std::erase_if(_fingers, [](const FingerPtr& finger) { return finger->IsUp(); });
    if (!_enabled) return;
    for (const PointerState& pointer : pointers) {
        if (pointer.button != PointerButton::Left) continue;
        const auto known =
            std::ranges::find(_fingers, pointer.id, [](const FingerPtr& finger) { return finger->_pointer; });
        if (known != _fingers.end()) {
            Follow(**known, pointer);
        } else if (pointer.phase == PointerState::Phase::Pressed) {
            // The record is not moved in its first frame: its age is 0, and it stays new until
            // Report has told of it.
            const auto finger = std::make_shared<Finger>(FreeIndex(), pointer.id, pointer.position);
            finger->_overInterface = finger->_startedOverInterface =
                _runtime.Service<PointerSource>().IsOverInterface(pointer.position);
            _fingers.push_back(finger);
        }
    }
}

void Fingers::Follow(Finger& finger, const PointerState& pointer) {
    const bool wasNew = std::exchange(finger._isNew, false);
    const bool isLifted = pointer.phase == PointerState::Phase::Released;
    // However long a frame takes, a finger that is lifted in the next one may only have tapped.
    const float time = _runtime.Time().realDelta;
    // With the default of 0.5 seconds, a frame of 0.8 between down and up counts as 0.5, which
    // still passes as a tap.
    finger.Move(pointer.position, finger._age + (wasNew && isLifted ? std::min(time, tapSeconds) : time));
    finger._overInterface = _runtime.Service<PointerSource>().IsOverInterface(pointer.position);
    if (isLifted) finger._phase = Finger::Phase::Lifted;
    if (pointer.phase == PointerState::Phase::Cancelled) finger._phase = Finger::Phase::Cancelled;

    // From where it was when the last moments began.
    const auto& snapshots = finger._snapshots;
    // Goes from the newest back to the first that is old enough: at age 2 with 0.5 seconds, one
    // from 1.5 or before. A finger that has rested that long finds its present place, so its swipe
    // is zero. A younger finger is measured from its oldest snapshot.
    const auto before = std::ranges::find_if(snapshots.rbegin(), snapshots.rend(), [&](const FingerSnapshot& snapshot) {
        return snapshot.age <= finger._age - tapSeconds;
    });
    finger._swipe = finger._position - (before == snapshots.rend() ? snapshots.front() : *before).position;
}

void Fingers::Tell(const Notice& notice, const FingerPtr& finger) {
    if (!finger->_dropped) _runtime.Guard("a finger's notice", [&] { notice.Raise(finger); });
}

void Fingers::Report() {
    if (_fingers.empty()) return;
    _reported = _fingers;
    for (const FingerPtr& finger : _reported) {
        if (finger->_isNew) Tell(onDown, finger);
        if (finger->IsDown()) {
            Tell(onHeld, finger);
            continue;
        }
        Tell(onUp, finger);
        if (finger->_phase == Finger::Phase::Cancelled) continue;
        // The farthest distance counts, not the last, so a finger that strays and comes back is no
        // tap. With the default distances a tap is never a swipe as well: points within 20 of the
        // start are at most 40 apart, and a swipe needs 50.
        if (finger->Age() <= tapSeconds && finger->_farthest <= tapDistance) Tell(onTap, finger);
        if (Length(finger->SwipeMovement()) >= swipeDistance) Tell(onSwipe, finger);
    }
    // The list is empty here if a listener has cleared it, and then the gesture is left out too.
    if (!_fingers.empty()) _runtime.Guard("a gesture's notice", [&] { onGesture.Raise(_reported); });
    _reported.clear();
}

}  // namespace Engine
