#pragma once

#include <deque>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/input/Key.h"

namespace Engine {

class InputField;
class Runtime;

/// Brings characters and keys to the text field that has the focus, in their order.
///
/// The keys are the usual ones: arrows, Home and End move the caret, with Shift they select, with Control they go by
/// words or to the ends of the text; Backspace and Delete; Control with A, C, X and V; Enter; Tab for the next field.
class Typing {
public:
    struct Stroke {
        std::string characters;
        std::optional<Key> key;
        bool shift = false, control = false;
    };

    explicit Typing(Runtime& runtime) : _runtime(runtime) {}

    void Add(Stroke stroke) { _strokes.push_back(std::move(stroke)); }
    /// Strokes wait for a field that is about to get the focus.
    void Deliver();
    bool HasStrokes() const { return !_strokes.empty(); }
    /// Of the last delivery: what went to no field, and the Enter that ended an edit.
    std::span<const Key> UntakenKeys() const { return _untakenKeys; }

private:
    void Press(InputField& field, Key key, const Stroke& stroke);
    void UseClipboard(InputField& field, Key key);

    Runtime& _runtime;
    std::deque<Stroke> _strokes;
    std::vector<Key> _untakenKeys;
};

}  // namespace Engine
