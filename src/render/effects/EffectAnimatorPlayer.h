#pragma once

#include <optional>

#include "engine/motion/Animator.h"

/// Plays a state of an animator as an effect and tells when it begins and ends.
class EffectAnimatorPlayer : public Engine::Component {
public:
    Engine::Field<bool> AutoPlay{this, "AutoPlay"};
    /// The one on the same object when it is not set.
    Engine::Field<Engine::Animator> Animator{this, "Animator", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::NameId> StateName{this, "StateName"};
    Engine::Event<> onStart{this, "OnStart"};
    Engine::Event<> onEnd{this, "OnEnd"};

    /// From the start, also when it plays already. An inactive object plays nothing.
    void Play();
    void Play(Engine::NameId state);
    void Stop();
    /// Ends the play and leaves the animator running.
    void OnVFXEnd();
    bool IsPlaying() const { return _playing; }
    /// 1 at the end of the state; none while nothing plays.
    std::optional<float> GetNormalizedTime() const;

    void OnStart() override;
    void OnFrame() override;

private:
    bool _playing = false;
};
