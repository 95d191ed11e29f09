/*
 * Poses objects from a clip's tracks and passes its events in time. Pose works from the given time
 * alone, whereas a ClipCursor remembers its time, round and next event between calls, so Start
 * must come before Advance when the clip changes. The cursor relies on the events being sorted by
 * time.
 */
#include "engine/motion/AnimationClip.h"

#include "engine/object/Transform.h"
#include "engine/template/AssetFields.h"
#include "engine/template/Operations.h"

namespace Engine {

ENGINE_ASSET(AnimationClip);

void AnimationEvent::CallOn(SceneObject& object) const {
    const std::span<const Value> arguments(&argument.Get(), argument->IsNothing() ? 0 : 1);
    Operations::CallAll(object, operation.Get(), arguments);
}

AnimationClip& AnimationClip::Call(std::string operation, float time) {
    AnimationEvent& event = events.Add().Get();
    event.time = time;
    event.operation = std::move(operation);
    return *this;
}

void AnimationClip::Pose(const SceneObject& object, float seconds) const {
    // After 4 seconds a clip of 1.5 stands at 1 if it loops and at 1.5 if not; a length of 0 never
    // reaches fmod.
    const float time = loops && length > 0 ? std::fmod(seconds, length.Get()) : std::min(seconds, length.Get());
    for (const auto& track : tracks) {
        Transform* const moved =
            track->path->empty() ? &object.GetTransform() : object.GetTransform().Find(track->path.Get());
        if (!moved) continue;
        const auto axis = [time](const Curve& curve, float kept) { return curve.keys.empty() ? kept : curve.At(time); };
        const auto over = [&](const Vector3& kept) {
            return Vector3{axis(track->x, kept.x), axis(track->y, kept.y), axis(track->z, kept.z)};
        };
        switch (track->moves) {
            case AnimationTrack::Moves::Place:
                moved->SetLocalPosition(over(moved->LocalPosition()));
                break;
            case AnimationTrack::Moves::Turn:
                moved->SetLocalEulerAngles(over({}));
                break;
            case AnimationTrack::Moves::Size:
                moved->SetLocalScale(over(moved->LocalScale()));
                break;
        }
    }
}

const std::shared_ptr<AnimationClip>& AnimationClip::StandIn() {
    static const auto clip = std::make_shared<AnimationClip>();
    return clip;
}

void ClipCursor::Start(const AnimationClip& clip, float seconds) {
    _seconds = seconds;
    _round = clip.loops && clip.length > 0 ? int(seconds / clip.length) : 0;
    const float start = seconds - float(_round) * clip.length;
    for (_nextEvent = 0; _nextEvent < clip.events.Size(); ++_nextEvent)
        if (clip.events[_nextEvent]->time >= start) break;
}

void ClipCursor::Advance(const AnimationClip& clip, float seconds,
                         const std::function<bool(const AnimationEvent&)>& pass) {
    _seconds += std::max(seconds, 0.0f);
    for (;; ++_round, _nextEvent = 0) {
        const float here = _seconds - float(_round) * clip.length;
        while (_nextEvent < clip.events.Size()) {
            const AnimationEvent& event = clip.events[_nextEvent].Get();
            // Events timed past the end, such as those at AtEnd, are due at the length.
            if (std::min(event.time.Get(), clip.length.Get()) > here) break;
            // Counted before the call, so that a callback which restarts the cursor keeps its new
            // place.
            ++_nextEvent;
            if (!pass(event)) return;
        }
        // One step may span several rounds: from 0.9 to 2.2 with a length of 1, the loop finishes
        // round 0, passes all of round 1 and enters round 2 at 0.2. A looping clip of length 0 has
        // to return here, or the loop would not end.
        if (!clip.loops || clip.length <= 0 || here < clip.length) return;
    }
}

}  // namespace Engine
