#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/motion/AnimationClip.h"
#include "engine/object/NameId.h"

namespace Engine {

/// What a parameter of an animator must be for a transition. Written as "dying" (set, or triggered), "!dying",
/// "BattleStep = 2", "speed > 0.5" or "speed < 0.5".
struct AnimatorCondition {
    enum class Test { Set, NotSet, Equal, Above, Below };

    AnimatorCondition(std::string_view text);
    AnimatorCondition(const char* text) : AnimatorCondition(std::string_view(text)) {}

    bool Holds(double value) const;
    std::string Text() const;

    NameId parameter;
    Test test = Test::Set;
    double number = 0;
};

template <>
struct Convert<AnimatorCondition> {
    static Value To(const AnimatorCondition& condition) { return Value(condition.Text()); }
    static AnimatorCondition From(const Value& value) { return std::string_view(FromValue<std::string>(value)); }
};

/// Leads to another state as soon as all conditions hold; one without conditions waits for the end of the clip.
struct AnimatorTransition : Record {
    Field<NameId> to{this, "to"};
    Field<std::vector<AnimatorCondition>> when{this, "when"};
    Field<bool> atEnd{this, "atEnd"};  ///< waits for the end of the clip as well
};

struct AnimatorState : Record {
    Field<NameId> name{this, "name"};
    Field<std::shared_ptr<AnimationClip>> clip{this, "clip"};
    Field<float> speed{this, "speed", 1};
    FieldList<AnimatorTransition> transitions{this, "transitions"};

    const AnimationClip& Clip() const { return clip.Get() ? *clip.Get() : *AnimationClip::StandIn(); }
    /// For controllers made by code.
    AnimatorState& LeadsTo(NameId state, std::vector<AnimatorCondition> when = {});
};

/// The states that an animator may be in and what leads from one to another. Animators share it.
///
///     {"states": [{"name": "Idle", "clip": {"loops": true}, "transitions": [{"to": "Die", "when": ["dying"]}]},
///                 {"name": "Die", "clip": {"length": 2, "events": [{"operation": "OnSunk"}]}}]}
class AnimatorController : public Asset, public FieldOwner {
public:
    FieldList<AnimatorState> states{this, "states"};                   ///< an animator begins in the first
    FieldList<AnimatorTransition> fromAnyState{this, "fromAnyState"};  ///< looked at before the state's own

    const AnimatorState* Find(NameId state) const;
    /// For controllers made by code.
    AnimatorState& Add(NameId state, AnimationClip clip);
};

}  // namespace Engine
