/*
 * Drives a state machine over clips. Each Advance tells the behaviours that the state was entered
 * or goes on, poses the object and passes clip events, then follows transitions whose conditions
 * hold. Hooks and events may call back into Play or disable the animator, so Begin counts entries
 * and the steps compare that count before going on; a false answer means that the caller must
 * stop. Play only selects the state: its behaviours hear of it in the next Advance.
 */
#include "engine/motion/Animator.h"

#include "engine/loop/Runtime.h"
#include "engine/template/Operations.h"

namespace Engine {

ENGINE_COMPONENT(Animator);
ENGINE_OPERATION(Animator, Play);
ENGINE_OPERATION(Animator, Restart);
ENGINE_OPERATION(Animator, SetTrigger);
ENGINE_OPERATION(Animator, ResetTrigger);

namespace {

/// Keeps states that lead to each other at once from holding up the frame.
constexpr int MostStatesInAFrame = 8;

NameId WithoutLayer(NameId state) {
    constexpr std::string_view layer = "Base Layer.";
    return state.Text().starts_with(layer) ? NameId(state.Text().substr(layer.size())) : state;
}

}  // namespace

// A state chosen by Play before the animator was enabled has cleared _fresh and is kept.
void Animator::OnEnabled() {
    if (_fresh) BeginFirstState();
    StartClock();
}

void Animator::OnDisabled() {
    StopClock();
    // While the object is still active, state and parameters are kept. Otherwise _entered is
    // cleared too, so the next Begin calls no OnStateLeft.
    if (GetObject().IsActive()) return;
    _parameters.clear();
    _fresh = true;
    _entered = false;
}

void Animator::Restart() {
    _parameters.clear();
    BeginFirstState();
}

void Animator::TakeController() {
    if (_used == controller.Get()) return;
    _state = nullptr;  // it belongs to the other controller
    _used = controller;
}

void Animator::BeginFirstState() {
    TakeController();
    Begin(_used && !_used->states.Empty() ? _used->states[0]->name.Get() : NameId(), 0);
}

void Animator::PlayFrom(NameId state, float progress) {
    TakeController();
    Begin(WithoutLayer(state), progress);
    if (IsClockRunning()) StartClock();
}

bool Animator::Begin(NameId state, float progress) {
    // OnStateLeft may begin another state, which raises _entries; the newer request then wins and
    // this one gives up. Clearing _entered first keeps the nested Begin from telling the
    // behaviours twice.
    const std::uint64_t entry = ++_entries;
    if (std::exchange(_entered, false)) {
        ForBehaviours([this](StateBehaviour& behaviour) { behaviour.OnStateLeft(*this); });
        if (_entries != entry) return false;
    }
    _fresh = false;
    _playedOut = false;
    _name = state;
    _state = _used ? _used->Find(state) : nullptr;
    if (_used && !_state)
        GetRuntime().GetLog().Write(
            LogLevel::Warning, "The animator of \"" + GetObject().Name() + "\" has no state \"" + state.Text() + "\"");
    _cursor.Start(Clip(), progress * Clip().length);
    return true;
}

void Animator::ForBehaviours(const std::function<void(StateBehaviour&)>& visit) {
    for (const Ref<StateBehaviour>& behaviour : _behaviours)
        if (behaviour && behaviour->IsActiveAndEnabled())
            GetRuntime().Guard("a state's behaviour", [&] { visit(*behaviour); });
}

bool Animator::TellEntered() {
    // Set before the hooks run, so that one which begins another state causes OnStateLeft for this
    // one.
    _entered = true;
    _behaviours.clear();
    for (Component* component : GetObject().Components())
        if (auto* behaviour = dynamic_cast<StateBehaviour*>(component);
            behaviour && WithoutLayer(behaviour->state) == _name)
            _behaviours.emplace_back(behaviour);
    const std::uint64_t entry = _entries;
    ForBehaviours([&](StateBehaviour& behaviour) {
        if (IsStillIn(entry)) behaviour.OnStateEntered(*this);
    });
    return IsStillIn(entry);
}

bool Animator::TellStaying() {
    const std::uint64_t entry = _entries;
    ForBehaviours([&](StateBehaviour& behaviour) {
        if (IsStillIn(entry)) behaviour.OnStateStaying(*this);
    });
    return IsStillIn(entry);
}

bool Animator::AdvanceClip(float seconds) {
    const std::uint64_t entry = _entries;
    const std::shared_ptr<AnimatorController> used = _used;  // an event may take it away
    const AnimationClip& clip = Clip();
    clip.Pose(GetObject(), _cursor.Seconds() + std::max(seconds, 0.0f));
    _cursor.Advance(clip, seconds, [&](const AnimationEvent& event) {
        event.CallOn(GetObject());
        return IsStillIn(entry);
    });
    // A looping clip counts as played out after its first round; the flag keeps onPlayedOut to
    // once for each entry.
    if (IsStillIn(entry) && !_playedOut && _cursor.Seconds() >= clip.length) {
        _playedOut = true;
        onPlayedOut.Raise(_name.Text());
    }
    return IsStillIn(entry);
}

const AnimatorTransition* Animator::FindTransition() const {
    if (!_used) return nullptr;
    const auto leads = [this](const AnimatorTransition& transition) {
        if ((transition.atEnd || transition.when->empty()) && !_playedOut) return false;
        return std::ranges::all_of(transition.when.Get(), [this](const AnimatorCondition& condition) {
            return condition.Holds(ValueOf(condition.parameter));
        });
    };
    // The first match wins, so the order within the lists is the priority.
    for (const auto& transition : _used->fromAnyState)
        if (leads(transition.Get())) return &transition.Get();
    if (_state)
        for (const auto& transition : _state->transitions)
            if (leads(transition.Get())) return &transition.Get();
    return nullptr;
}

void Animator::Advance(float seconds) {
    if (_used != controller.Get()) BeginFirstState();
    if (!(_entered ? TellStaying() : TellEntered()) || !AdvanceClip(seconds * Speed())) return;
    for (int i = 0; i < MostStatesInAFrame; ++i) {
        const AnimatorTransition* const transition = FindTransition();
        if (!transition) return;
        // Only the transition taken uses up its triggers. Reset before Begin, they cannot lead on
        // again in the next pass unless a hook or event sets them.
        for (const AnimatorCondition& condition : transition->when.Get())
            if (Setting& used = Parameter(condition.parameter); used.isTrigger) used = {};
        // A clip that ended during the frame leaves its rest to the next one.
        const bool waited = transition->atEnd || transition->when->empty();
        // Taken before Begin, which resets the cursor. A clip of 1 second that stands at 1.2
        // passes 0.2 on to the next state; after a transition that did not wait, the next clip
        // starts at 0.
        const float rest = waited ? std::max(_cursor.Seconds() - Clip().length, 0.0f) : 0;
        if (!Begin(transition->to, 0) || !TellEntered() || !AdvanceClip(rest)) return;
    }
}

Animator::Current Animator::GetCurrent() const {
    const AnimationClip& clip = Clip();
    // A clip of 2 seconds at speed 2 has length 1 here; progress uses clip time, so with the
    // cursor at 3 it is 1.5.
    return {_name, clip.length / Speed(), clip.length > 0 ? _cursor.Seconds() / clip.length : 1, clip.loops};
}

bool Animator::IsIn(NameId state) const {
    return WithoutLayer(state) == _name;
}

// The reference lasts only until another name is added, since the vector may then move its
// elements.
Animator::Setting& Animator::Parameter(NameId name) {
    for (auto& [known, setting] : _parameters)
        if (known == name) return setting;
    return _parameters.emplace_back(name, Setting()).second;
}

double Animator::ValueOf(NameId name) const {
    // Reading an unset parameter does not add it.
    for (const auto& [known, setting] : _parameters)
        if (known == name) return setting.value;
    return 0;
}

}  // namespace Engine
