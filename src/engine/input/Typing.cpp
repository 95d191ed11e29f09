/*
 * Hands the queued strokes to the text field that has the focus and collects the keys that no
 * field took. Deliver goes through them in the order in which they were typed, keys by way of
 * Press and characters straight into the field. Strokes stay queued while the selected field is
 * about to get the focus; characters that find no focused field are dropped.
 */
#include "engine/input/Typing.h"

#include "engine/device/Device.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "engine/ui/UiEvents.h"

namespace Engine {

namespace {

using CaretMove = InputField::CaretMove;

// Backspace and Delete share the moves of the arrows, because they erase what the caret would pass
// on that way. With control that is a word.
std::optional<CaretMove> CaretMoveOf(Key key, bool control) {
    switch (key) {
        case Key::Left:
        case Key::Backspace:
            return control ? CaretMove::WordBack : CaretMove::Back;
        case Key::Right:
        case Key::Delete:
            return control ? CaretMove::WordOn : CaretMove::On;
        case Key::Up:
            return CaretMove::Up;
        case Key::Down:
            return CaretMove::Down;
        case Key::Home:
            return control ? CaretMove::TextStart : CaretMove::LineStart;
        case Key::End:
            return control ? CaretMove::TextEnd : CaretMove::LineEnd;
        default:
            return std::nullopt;
    }
}

// A parent comes before its children and these in their order, which is the order that Tab
// follows.
void CollectFields(const Transform& below, std::vector<InputField*>& fields) {
    InputField* const field = below.GetObject().Get<InputField>();
    if (field && field->IsActiveAndEnabled() && field->IsInteractable()) fields.push_back(field);
    for (const Transform* child : below.Children()) CollectFields(*child, fields);
}

/// Goes round the fields of the same window.
void SelectNeighbour(InputField& field, int step) {
    Canvas* const canvas = Canvas::Of(field.GetRect());
    std::vector<InputField*> fields;
    if (canvas) CollectFields(canvas->SortedWith().GetTransform(), fields);
    const auto place = std::ranges::find(fields, &field);
    if (place == fields.end()) return;
    const auto count = std::ssize(fields);
    // The count is added so that a step back from the first stays positive: of three fields, (0 +
    // 3 - 1) % 3 is 2, the last. A single field leads back to itself.
    InputField& next = *fields[std::size_t((place - fields.begin() + count + step) % count)];
    next.Select();
    next.ActivateInputField();
    next.SelectAll();
}

}  // namespace

void Typing::Deliver() {
    _untakenKeys.clear();
    while (!_strokes.empty()) {
        // Each key may end the edit, or begin one elsewhere.
        const SceneObject* const selected = _runtime.Service<UiEvents>().Selected();
        InputField* const field = selected ? selected->Get<InputField>() : nullptr;
        // This stroke and those behind it keep their place for a later frame; taken now, they
        // would miss the field.
        if (field && field->IsAboutToBeFocused()) return;
        const Stroke stroke = std::move(_strokes.front());
        _strokes.pop_front();
        const bool hasFocus = field && field->IsFocused();
        if (hasFocus && stroke.key)
            Press(*field, *stroke.key, stroke);
        else if (hasFocus)
            field->Type(stroke.characters);
        // Asked after Press, because Enter may have ended the edit. It then counts as untaken as
        // well, while an Enter that leaves the field focused belongs to the field alone.
        if (stroke.key && (!hasFocus || (stroke.key == Key::Enter && !field->IsFocused())))
            _untakenKeys.push_back(*stroke.key);
    }
}

// Plain letters do nothing here, since their characters arrive as strokes of their own. The order
// of the cases matters: control with A has to be caught before the last case sends it to the
// clipboard.
void Typing::Press(InputField& field, Key key, const Stroke& stroke) {
    const std::optional<CaretMove> move = CaretMoveOf(key, stroke.control);
    // CaretMoveOf has a move for both of these keys, so there is one to read. They must come
    // before the general case, which would only move the caret.
    if (key == Key::Backspace || key == Key::Delete)
        field.Erase(*move);
    else if (move)
        field.MoveCaret(*move, stroke.shift);
    else if (key == Key::Enter)
        field.Submit();
    else if (key == Key::Tab)
        SelectNeighbour(field, stroke.shift ? -1 : 1);
    else if (key == Key::A && stroke.control)
        field.SelectAll();
    else if (key == Key::Insert && stroke.shift)
        UseClipboard(field, Key::V);
    else if (stroke.control)
        UseClipboard(field, key);
}

void Typing::UseClipboard(InputField& field, Key key) {
    std::string& clipboard = _runtime.Service<Device>().clipboard;
    if (key == Key::V && !clipboard.empty()) field.Type(clipboard);
    // Stands after the paste, so a password field takes text from the clipboard but gives none to
    // it.
    if ((key != Key::C && key != Key::X) || field.inputType == InputField::InputType::Password) return;
    // With nothing selected the clipboard keeps what it has, and a cut erases nothing. The text is
    // copied before the field is changed.
    if (std::string selected = field.SelectedText(); !selected.empty()) {
        clipboard = std::move(selected);
        if (key == Key::X) field.Backspace();
    }
}

}  // namespace Engine
