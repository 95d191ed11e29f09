/*
 * Each late frame this takes the main camera's view, finds where its line of sight meets height 0,
 * and places its own object around that point with the offsets that the curves give for the
 * current progress.
 */
#include "base/scene/entry/OpeningFlight.h"

#include <algorithm>

#include "engine/loop/Runtime.h"
#include "engine/motion/SequencePlayer.h"
#include "engine/object/Transform.h"
#include "engine/view/Cameras.h"

ENGINE_COMPONENT(OpeningFlight);

void OpeningFlight::OnLateFrame() {
    const Engine::Camera* const port = Engine::Service<Engine::Cameras>().Main();
    if (!port) return;
    // Progress stays 0 until the sequence first plays. Once it has played, stopping sets 1, even
    // if the last frame seen fell short of the end.
    if (sequence->IsPlaying())
        _progress = std::min(sequence->Seconds() / sequence->duration, 1.0f);
    else if (_progress > 0)
        _progress = 1;

    const Engine::Transform& eye = port->GetTransform();
    // Distance along the line of sight down to height 0: at height 30 with a forward y of -0.6 it
    // is 30 / 0.6 = 50. The camera must not look level, as forward y is the divisor.
    const float reach = -eye.Position().y / eye.Forward().y;
    const Engine::Vector3 middle = eye.Position() + eye.Forward() * reach;
    Engine::Transform& own = GetTransform();
    own.SetEulerAngles(eye.EulerAngles() + Engine::Vector3{tilt->At(_progress), turn->At(_progress), 0});
    // The angles have to be set before this, because the object backs away from the point along
    // its own new forward direction.
    own.SetPosition(middle - own.Forward() * (reach + distance->At(_progress)));
}
