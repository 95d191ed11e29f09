// The caret of a text field: where keys and pointers take it, and which part of the text is shown around it.

#include <ranges>

#include "engine/ui/Canvas.h"
#include "engine/ui/InputCaret.h"
#include "engine/ui/InputField.h"
#include "engine/ui/UiEvents.h"
#include "engine/ui/Utf8.h"

namespace Engine {

namespace {

constexpr double DoubleClickSeconds = 0.4;

// Everything from 0x80 on counts as a letter, and testing that first keeps such values from
// isalnum, which is defined only for the range of unsigned char.
bool IsPartOfWord(char32_t c) {
    return c >= 0x80 || c == '_' || std::isalnum(int(c));
}

/// From a position, as far as the characters in that direction (1 or -1) pass the test.
template <class Test>
int PassCharacters(std::u32string_view text, int position, int step, Test passes) {
    // Going back from position 0 wraps to the largest size_t, which fails the bound below and ends
    // the walk.
    const auto next = [&] { return std::size_t(step > 0 ? position : position - 1); };
    while (next() < text.size() && passes(text[next()])) position += step;
    return position;
}

}  // namespace

std::u32string InputField::ShownCharacters() const {
    std::u32string text = FromUtf8(GetText());
    const std::u32string star = FromUtf8(asterisk.Get());
    // One star per character keeps caret positions valid for text and label alike; only the first
    // character of the asterisk field is used.
    if (inputType == InputType::Password) text.assign(text.size(), star.empty() ? U'*' : star[0]);
    return text;
}

int InputField::CaretAfter(CaretMove move) const {
    const std::u32string text = ShownCharacters();
    const int end = int(text.size());
    // Passes what separates words first, then the word: from 6 in "ab  cd" back to 4, then to 0.
    const auto word = [&](int step) {
        const int reached = PassCharacters(text, _caret, step, std::not_fn(IsPartOfWord));
        return PassCharacters(text, reached, step, IsPartOfWord);
    };
    const auto line = [&](int step) {
        return PassCharacters(text, _caret, step, [](char32_t c) { return c != '\n'; });
    };
    switch (move) {
        case CaretMove::Back:
            return std::max(_caret - 1, 0);
        case CaretMove::On:
            return std::min(_caret + 1, end);
        case CaretMove::WordBack:
            return word(-1);
        case CaretMove::WordOn:
            return word(1);
        case CaretMove::Up:
            return CaretInNextLine(text, 1).value_or(0);
        case CaretMove::Down:
            return CaretInNextLine(text, -1).value_or(end);
        case CaretMove::LineStart:
            return line(-1);
        case CaretMove::LineEnd:
            return line(1);
        case CaretMove::TextStart:
            return 0;
        case CaretMove::TextEnd:
            break;
    }
    return end;
}

std::optional<int> InputField::CaretInNextLine(std::u32string_view text, float upwards) const {
    if (!textComponent || lineType == LineType::SingleLine) return std::nullopt;
    // The label may show only a part.
    TextSettings settings = textComponent->Settings();
    settings.cutsHeight = false;
    TextGenerator whole;
    whole.Arrange(ToUtf8(text), settings);
    const Rect cell = whole.CellOf(_caret);
    // Aims one line above or below the middle of the caret's cell: with a centre at -30, a height
    // of 20 and a spacing of 1, at -10 or -50.
    const int next = whole.CharacterAt({cell.min.x, cell.Center().y + upwards * cell.size.y * settings.lineSpacing});
    // The same height means that there is no further line that way; CaretAfter then goes to the
    // start or end of the text.
    return whole.CellOf(next).min.y == cell.min.y ? std::nullopt : std::optional(next);
}

void InputField::MoveCaret(CaretMove move, bool extendSelection) {
    int caret = CaretAfter(move);
    if (!extendSelection && _anchor != _caret) {
        // An arrow collapses a selection to its near side: with anchor 2 and caret 5, Back gives 2
        // and On gives 5, not 4 and 6.
        if (move == CaretMove::Back) caret = std::min(_anchor, _caret);
        if (move == CaretMove::On) caret = std::max(_anchor, _caret);
    }
    SetSelection(extendSelection ? _anchor : caret, caret);
}

void InputField::SelectAll() {
    SetSelection(0, CaretAfter(CaretMove::TextEnd));
    // Without the flag the pending Activate would move the caret to the end and lose the
    // selection.
    _keepsSelection = IsAboutToBeFocused();
}

std::string InputField::SelectedText() const {
    const auto [start, end] = std::minmax(_caret, _anchor);
    const std::u32string text = FromUtf8(GetText());
    return ToUtf8(text.substr(std::min(std::size_t(start), text.size()), std::size_t(end - start)));
}

int InputField::CaretUnder(const PointerEvent& event) const {
    const auto point = textComponent ? Canvas::ToLocal(textComponent->GetRect(), event.position) : std::nullopt;
    if (!point) return _caret;
    // Beyond an edge it goes on into what is not shown.
    const Rect room = textComponent->GetRect().LocalRect();
    // Is 1, -1 or 0. With 10 as the first shown and 5 characters in the label, a drag past the
    // right edge gives 16, and the label scrolls to follow. The sum can leave the text;
    // SetSelection clamps it.
    const int beyond = lineType != LineType::SingleLine ? 0 : (point->x > room.Max().x) - (point->x < room.min.x);
    return _firstShown + textComponent->Lines().CharacterAt(*point) + (event.isDragging ? beyond : 0);
}

void InputField::OnPointerDown(PointerEvent& event) {
    const int caret = CaretUnder(event);
    Selectable::OnPointerDown(event);
    if (event.button != PointerButton::Left || !IsInteractable()) return;
    const double now = GetRuntime().Time().realNow;
    // The exchange stands first so that each left press records its time. A second press counts
    // only in a focused field and at the same position.
    const bool isSecond = now - std::exchange(_pressedAt, now) < DoubleClickSeconds && _isFocused && caret == _caret;
    if (isSecond) {
        const std::u32string text = ShownCharacters();
        SetSelection(PassCharacters(text, caret, -1, IsPartOfWord), PassCharacters(text, caret, 1, IsPartOfWord));
    } else {
        SetCaretPosition(caret);
    }
    ActivateInputField();
    _keepsSelection = IsAboutToBeFocused();
}

bool InputField::Hears(PointerNotice notice) const {
    // Until it is edited, a drag on it belongs to the list that it stands in.
    return notice != PointerNotice::Drag || _isFocused || !UiEvents::FindHandler<DragHandler>(GetObject().Parent());
}

void InputField::OnDrag(PointerEvent& event) {
    if (event.button == PointerButton::Left && _isFocused) SetSelection(_anchor, CaretUnder(event));
}

InputField::Stretch InputField::StretchWithRoom(int earliest, int caret, int count, const TextOf& textOf) const {
    TextSettings settings = textComponent->Settings();
    settings.wraps = lineType != LineType::SingleLine;
    const Vector2 room = settings.place.size;
    TextGenerator measurer;
    const auto fits = [&](int first, int end) {
        const Vector2 size = measurer.Measure(textOf({first, end}), settings, room.x);
        return settings.wraps ? size.y <= room.y : size.x <= room.x;
    };
    // Both are searched by halves, which needs that a part of a fitting stretch fits too, and that
    // earliest <= caret <= count. With room for 4 equal characters, earliest 0, caret 6 and count
    // 10, the stretch is 2 to 6. If nothing before the caret fits, it begins at the caret.
    const auto firsts = std::views::iota(earliest, caret), ends = std::views::iota(caret + 1, count + 1);
    const int first =
        earliest + int(std::ranges::partition_point(firsts, [&](int i) { return !fits(i, caret); }) - firsts.begin());
    const auto end = std::ranges::partition_point(ends, [&](int i) { return fits(first, i); });
    return {first, caret + int(end - ends.begin())};
}

InputField::Stretch InputField::ShownStretch(std::u32string_view text) const {
    const TextOf textOf = [&](Stretch part) { return ToUtf8(part.Of(text)); };
    const int count = int(text.size());
    // It moves only when the caret would leave it, or when there is room to spare behind the text.
    const int latest = StretchWithRoom(0, count, count, textOf).first;
    // With room for 4 of ten equal characters and 3 as the first shown, caret 5 keeps 3 to 7,
    // caret 1 gives 1 to 5 and caret 9 gives 5 to 9. After deletions, latest pulls the start back
    // to fill the label.
    return StretchWithRoom(std::min({_firstShown, _caret, latest}), _caret, count, textOf);
}

void InputField::UpdateLabel() {
    if (placeholder && placeholder->IsEnabled() != GetText().empty()) placeholder->SetEnabled(GetText().empty());
    if (!textComponent) return;
    const std::u32string text = ShownCharacters();
    // The text may have become shorter without Store, as when the field is set by name, and
    // ShownStretch needs a caret within it.
    _caret = std::min(_caret, int(text.size()));
    _anchor = std::min(_anchor, int(text.size()));
    const Stretch shown = _isFocused ? ShownStretch(text) : Stretch{0, int(text.size())};
    _firstShown = shown.first;
    textComponent->SetText(ToUtf8(shown.Of(text)));
    // Made at the first focus, then only shown and hidden. Its positions are relative to the first
    // shown character, so an anchor before that comes out negative.
    if (_isFocused && !_caretView) _caretView = &InputCaret::CreateOn(*textComponent);
    if (_isFocused)
        _caretView->Show(_anchor - _firstShown, _caret - _firstShown);
    else if (_caretView)
        _caretView->Hide();
}

}  // namespace Engine
