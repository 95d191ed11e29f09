/*
 * Runs one clip on the playback clock: Play samples the start and starts the clock, Advance then
 * poses the object, passes events and stops a clip that does not loop once its length is reached.
 */
#include "engine/motion/Animation.h"

#include "engine/template/Operations.h"

namespace Engine {

ENGINE_COMPONENT(Animation);
ENGINE_OPERATION(Animation, Play);
ENGINE_OPERATION(Animation, Stop);

void Animation::Play() {
    if (IsPlaying() || !IsActiveAndEnabled()) return;
    Sample(0);
    StartClock();
}

void Animation::Sample(float seconds) {
    _cursor.Start(Clip(), seconds);
    Clip().Pose(GetObject(), seconds);
}

void Animation::OnEnabled() {
    if (playsAtOnce) Play();
}

void Animation::Advance(float seconds) {
    const auto played = clip.Get() ? clip.Get() : AnimationClip::StandIn();  // an event may take it away
    // Posed before the cursor moves, so that events find the object already in its new pose.
    played->Pose(GetObject(), _cursor.Seconds() + seconds);
    _cursor.Advance(*played, seconds, [this](const AnimationEvent& event) {
        event.CallOn(GetObject());
        return IsPlaying();
    });
    if (!played->loops && _cursor.Seconds() >= played->length) Stop();
}

}  // namespace Engine
