/*
 * Parses, tests and prints the conditions of transitions, and lets code build controllers and look
 * up their states. The constructor and Text of a condition mirror each other, since Convert uses
 * both to load and store it, so a change in the notation has to be made in both.
 */
#include "engine/motion/AnimatorController.h"

#include <charconv>

#include "engine/template/AssetFields.h"
#include "engine/text/Trimmed.h"

namespace Engine {

ENGINE_ASSET(AnimatorController);

namespace {

// In the order of Equal, Above and Below in Test, as the index is added to Equal: < has index 2
// and becomes Below.
constexpr std::string_view Signs = "=><";

}  // namespace

AnimatorCondition::AnimatorCondition(std::string_view text) {
    const std::size_t sign = text.find_first_of(Signs);
    std::string_view name = Trimmed(text.substr(0, sign));
    if (sign != std::string_view::npos) {
        test = Test(int(Test::Equal) + int(Signs.find(text[sign])));
        const std::string_view digits = Trimmed(text.substr(sign + 1));
        const char* const end = digits.data() + digits.size();
        const auto [stop, error] = std::from_chars(digits.data(), end, number);
        // No digits, or anything left after them as in "step = 2x", empties the name, which leads
        // to the throw below.
        if (error != std::errc() || stop != end) name = {};
    } else if (name.starts_with('!')) {
        test = Test::NotSet;
        name.remove_prefix(1);
    }
    if (name.empty())
        throw WrongValue("\"" + std::string(text) + "\" is not a condition like \"dying\" or \"step = 2\"");
    parameter = name;
}

bool AnimatorCondition::Holds(double value) const {
    switch (test) {
        case Test::Set:
            return value != 0;
        case Test::NotSet:
            return value == 0;
        case Test::Equal:
            return value == number;
        case Test::Above:
            return value > number;
        case Test::Below:
            return value < number;
    }
    return false;
}

std::string AnimatorCondition::Text() const {
    if (test == Test::Set) return parameter.Text();
    if (test == Test::NotSet) return "!" + parameter.Text();
    std::array<char, 32> digits;
    // Without a format this writes the shortest digits that read back as the same number, which
    // fit into 32 characters.
    const auto [end, error] = std::to_chars(digits.data(), digits.data() + digits.size(), number);
    return parameter.Text() + " " + Signs[std::size_t(test) - std::size_t(Test::Equal)] + " " +
           std::string(digits.data(), end);
}

AnimatorState& AnimatorState::LeadsTo(NameId state, std::vector<AnimatorCondition> when) {
    AnimatorTransition& transition = transitions.Add().Get();
    transition.to = state;
    transition.when = std::move(when);
    return *this;
}

const AnimatorState* AnimatorController::Find(NameId state) const {
    // With two states of the same name the first is found.
    for (const auto& candidate : states)
        if (candidate->name == state) return &candidate.Get();
    return nullptr;
}

AnimatorState& AnimatorController::Add(NameId state, AnimationClip clip) {
    AnimatorState& added = states.Add().Get();
    added.name = state;
    added.clip = std::make_shared<AnimationClip>(std::move(clip));
    return added;
}

}  // namespace Engine
