#pragma once

#include "engine/motion/Curve.h"
#include "engine/motion/Tween.h"
#include "engine/template/Event.h"

namespace Engine {

/// A tween set up by data: hands a number on its way to whatever data binds to it, such as the alpha of a picture.
class TweenAnimation final : public Component {
public:
    Field<float> from{this, "from"}, to{this, "to", 1};
    Field<float> delay{this, "delay"}, duration{this, "duration", 1};  ///< in seconds
    Field<Curve> curve{this, "curve"};             ///< see Tween::With; without keys the usual ease is used
    Field<bool> playsAtOnce{this, "playsAtOnce"};  ///< as soon as it is enabled
    Event<float> onStep{this, "onStep"};
    Event<> onEnd{this, "onEnd"};

    /// From the start, also when it plays already.
    void Play();
    void Stop() { _tween.Stop(); }
    bool IsPlaying() const { return _tween.IsRunning(); }

    void OnEnabled() override;
    void OnDisabled() override { Stop(); }

private:
    Tween _tween;
};

}  // namespace Engine
