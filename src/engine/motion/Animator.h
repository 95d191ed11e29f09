#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/motion/AnimatorController.h"
#include "engine/motion/Playback.h"
#include "engine/motion/StateBehaviour.h"
#include "engine/template/Event.h"

namespace Engine {

/// Is in one state at a time, plays its clip and changes to others when parameters ask for it.
///
/// Animators move on in Stage::Motion. A disabled one stands still and goes on later; one whose object was inactive
/// starts anew, with all parameters back at zero. A state that the controller does not know, or all of them when there
/// is no controller, plays the stand-in clip, so that whoever waits for its end is served. A feature that relies on
/// more, such as a parameter that leads to a state whose end calls it, gives the animator a controller where data names
/// none.
class Animator final : public Playback {
public:
    Field<std::shared_ptr<AnimatorController>> controller{this, "controller"};
    Field<float> speed{this, "speed", 1};
    /// Raised with the state's name when its clip is over for the first time.
    Event<std::string> onPlayedOut{this, "onPlayedOut"};

    /// Begins the state from its start, also when it is the current one.
    void Play(NameId state) { PlayFrom(state, 0); }
    /// The progress runs from 0, the start of the clip, to 1, its end.
    void PlayFrom(NameId state, float progress);
    /// Back to the first state, with all parameters at zero.
    void Restart();

    struct Current {
        NameId state;
        float length;    ///< in seconds at the speed of the moment
        float progress;  ///< 1 at the end of the clip; grows on after that, by 1 for each repetition
        bool loops;
    };
    Current GetCurrent() const;
    /// The name may be written with that of its layer: "Base Layer.Closed".
    bool IsIn(NameId state) const;

    // Parameters, 0 or false until they are set.
    void SetFlag(NameId parameter, bool value) { Parameter(parameter).value = value; }
    void SetInteger(NameId parameter, int value) { Parameter(parameter).value = value; }
    void SetNumber(NameId parameter, float value) { Parameter(parameter).value = value; }
    /// Set until a transition has used it.
    void SetTrigger(NameId parameter) { Parameter(parameter) = {1, true}; }
    void ResetTrigger(NameId parameter) { Parameter(parameter) = {}; }
    bool Flag(NameId parameter) const { return ValueOf(parameter) != 0; }
    int Integer(NameId parameter) const { return int(ValueOf(parameter)); }
    float Number(NameId parameter) const { return float(ValueOf(parameter)); }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct Setting {
        double value = 0;
        bool isTrigger = false;
    };

    void Advance(float seconds) override;
    void TakeController();
    void BeginFirstState();
    // These answer false when a hook or event has begun yet another state or ended the animator.
    bool Begin(NameId state, float progress);
    bool TellEntered();
    bool TellStaying();
    bool AdvanceClip(float seconds);
    bool IsStillIn(std::uint64_t entry) const { return _entries == entry && IsClockRunning(); }
    const AnimatorTransition* FindTransition() const;
    void ForBehaviours(const std::function<void(StateBehaviour&)>& visit);

    const AnimationClip& Clip() const { return _state ? _state->Clip() : *AnimationClip::StandIn(); }
    float Speed() const { return speed * (_state ? _state->speed.Get() : 1); }
    Setting& Parameter(NameId name);
    double ValueOf(NameId name) const;

    std::vector<std::pair<NameId, Setting>> _parameters;
    std::shared_ptr<AnimatorController> _used;
    const AnimatorState* _state = nullptr;  ///< null for one that the controller does not know
    NameId _name;
    ClipCursor _cursor;
    std::uint64_t _entries = 0;  ///< tells whether a hook or event began another state
    bool _fresh = true;          ///< no state has begun
    bool _entered = false;       ///< the state's behaviours know of it
    bool _playedOut = false;
    std::vector<Ref<StateBehaviour>> _behaviours;  ///< of the current state
};

}  // namespace Engine
