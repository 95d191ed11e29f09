/*
 * Filters what enters a text field, stores it, and opens and closes its edit. Typed keys and
 * SetText both send characters through Validate and HasRoomFor and end in Store, which sets text
 * and caret, redraws the label and then raises the change event. The text is kept as UTF-8 but
 * edited as UTF-32, so a caret position is an index into the decoded text. Focus arrives through a
 * routine one frame after the request and ends in DeactivateInputField.
 */
#include "engine/ui/InputField.h"

#include "engine/template/Operations.h"
#include "engine/ui/InputCaret.h"
#include "engine/ui/Utf8.h"

namespace Engine {

ENGINE_COMPONENT(InputField);
ENGINE_OPERATION(InputField, SetText);
ENGINE_OPERATION(InputField, ActivateInputField);
ENGINE_OPERATION(InputField, DeactivateInputField);

namespace {

/// Typing stops here even without a limit.
constexpr std::size_t MostCharacters = 16382;

bool IsDigit(char32_t c) {
    return c >= '0' && c <= '9';
}
bool IsLower(char32_t c) {
    return c >= 'a' && c <= 'z';
}
bool IsUpper(char32_t c) {
    return c >= 'A' && c <= 'Z';
}

/// Names begin with a capital letter in each word and hold single spaces and one apostrophe.
char32_t ValidateName(std::u32string_view text, std::size_t position, char32_t c) {
    const char32_t before = position > 0 ? text[position - 1] : U' ';
    const char32_t after = position < text.size() ? text[position] : U'\0';
    if (IsLower(c)) return before == ' ' ? c - 'a' + 'A' : c;
    // A capital stays only at the start of a word or after the apostrophe: "McDonald" turns into
    // "Mcdonald", while "O'Brien" and "O'brien" both stay as typed.
    if (IsUpper(c)) return before == ' ' || before == '\'' ? c : c - 'A' + 'a';
    if (c >= 0x80) return c;
    const auto parts = [](char32_t other) { return other == ' ' || other == '\''; };
    if (c == '\'') return text.find(c) == text.npos && !parts(before) && !parts(after) ? c : 0;
    return c == ' ' && !parts(before) && !parts(after) ? c : 0;
}

// Judges one character at a time, so an incomplete address passes. A point is refused beside
// another, which turns "a..b" into "a.b".
char32_t ValidateAddress(std::u32string_view text, std::size_t position, char32_t c) {
    constexpr std::u32string_view Special = U"!#$%&'*+-/=?^_`{|}~";
    if (IsLower(c) || IsUpper(c) || IsDigit(c) || Special.find(c) != Special.npos) return c;
    if (c == '@') return text.find(c) == text.npos ? c : 0;
    const bool besidePoint =
        (position > 0 && text[position - 1] == '.') || (position < text.size() && text[position] == '.');
    return c == '.' && !besidePoint ? c : 0;
}

}  // namespace

void InputField::SetValidator(const Tracked* owner, Validator validator) {
    _validatorOwner = owner;
    _validator = std::move(validator);
}

char32_t InputField::Validate(std::u32string_view text, int position, char32_t c) const {
    if (_validator && _validatorOwner) return _validator(text, position, c);
    const auto at = std::size_t(position);
    // Nothing may go in front of a leading minus. In "12" a minus at position 0 gives "-12"; after
    // that, position 0 refuses digits and a second minus alike.
    const bool beforeMinus = at == 0 && !text.empty() && text[0] == '-';
    switch (characterValidation) {
        case CharacterValidation::None:
            return c;
        case CharacterValidation::Integer:
        case CharacterValidation::Decimal:
            if (beforeMinus) return 0;
            if (IsDigit(c) || (c == '-' && at == 0)) return c;
            return c == '.' && characterValidation == CharacterValidation::Decimal && text.find(c) == text.npos ? c : 0;
        case CharacterValidation::Alphanumeric:
            return IsLower(c) || IsUpper(c) || IsDigit(c) ? c : 0;
        case CharacterValidation::Name:
            return ValidateName(text, at, c);
        case CharacterValidation::EmailAddress:
            return ValidateAddress(text, at, c);
    }
    return c;
}

// The new character counts too. At a limit of 3, "ab" has room for "c" but not for an emoji of two
// units, since 2 + 2 is 4.
bool InputField::HasRoomFor(std::u32string_view text, char32_t character) const {
    if (characterLimit <= 0) return true;
    int units = Utf16Units(character);
    for (const char32_t present : text) units += Utf16Units(present);
    return units <= characterLimit;
}

void InputField::SetText(const std::string& text) {
    if (text == GetText()) return;
    std::u32string offered;
    // The limit cuts first and the validation comes after, so refused characters use up room too:
    // a limit of 3 and integer validation make "12" of "a1234".
    for (const char32_t c : FromUtf8(text)) {
        if (c == 0 || (lineType == LineType::SingleLine && (c == '\n' || c == '\t'))) continue;
        if (!HasRoomFor(offered, c)) break;
        offered += c;
    }
    std::u32string taken;
    for (const char32_t c : offered)
        if (const char32_t valid = Validate(taken, int(taken.size()), c)) taken += valid;
    Store(taken, _caret);
}

// Drops the selection and clamps the caret even if the text is the same. The event comes last, so
// its receivers find text, caret and label already updated.
void InputField::Store(std::u32string_view text, int caret) {
    const bool changed = _text.Change(ToUtf8(text));
    _caret = _anchor = std::clamp(caret, 0, int(text.size()));
    UpdateLabel();
    if (changed) onValueChanged.Raise(GetText());
}

void InputField::SetContentType(ContentType type) {
    struct Preset {
        InputType input;
        KeyboardType keyboard;
        CharacterValidation validation;
    };
    using Keyboard = KeyboardType;
    using Validation = CharacterValidation;
    // The rows stand in the order of ContentType, which is the index: Pin is 8 and takes the ninth
    // row. Custom has no row and must return before the lookup.
    static constexpr Preset Presets[] = {{InputType::Standard, Keyboard::Default, Validation::None},
                                         {InputType::AutoCorrect, Keyboard::Default, Validation::None},
                                         {InputType::Standard, Keyboard::NumberPad, Validation::Integer},
                                         {InputType::Standard, Keyboard::NumbersAndPunctuation, Validation::Decimal},
                                         {InputType::Standard, Keyboard::Ascii, Validation::Alphanumeric},
                                         {InputType::Standard, Keyboard::NamePhonePad, Validation::Name},
                                         {InputType::Standard, Keyboard::EmailAddress, Validation::EmailAddress},
                                         {InputType::Password, Keyboard::Default, Validation::None},
                                         {InputType::Password, Keyboard::NumberPad, Validation::Integer}};
    _contentType = type;
    if (type == ContentType::Custom) return;
    const Preset& preset = Presets[int(type)];
    inputType = preset.input;
    keyboardType = preset.keyboard;
    characterValidation = preset.validation;
    if (type != ContentType::Standard && type != ContentType::Autocorrected) lineType = LineType::SingleLine;
    UpdateLabel();
}

void InputField::ActivateInputField() {
    if (_isFocused || _activation.IsRunning() || !IsActiveAndEnabled() || !IsInteractable()) return;
    _activation = StartRoutine(Activate());
}

Routine InputField::Activate() {
    co_await NextFrame();
    if (!IsInteractable()) co_return;
    _isFocused = true;
    Select();
    // A press or SelectAll during the wait has already placed the caret. The flag is used up here,
    // so that the next activation goes to the end again.
    if (std::exchange(_keepsSelection, false))
        UpdateLabel();
    else
        MoveTextEnd(false);
}

void InputField::DeactivateInputField() {
    // Stops a request that still waits, or the field could take the focus a frame after it was
    // deselected or disabled. Without focus there is no edit to end and no onEndEdit.
    _activation.Stop();
    _keepsSelection = false;
    if (!_isFocused) return;
    // Cleared before the label and the event: UpdateLabel then shows the whole text and hides the
    // caret, and a receiver that calls this method again causes no second event.
    _isFocused = false;
    _anchor = _caret;
    UpdateLabel();
    onEndEdit.Raise(GetText());
}

void InputField::SetSelection(int anchor, int caret) {
    const int length = int(FromUtf8(GetText()).size());
    _anchor = std::clamp(anchor, 0, length);
    _caret = std::clamp(caret, 0, length);
    UpdateLabel();
}

void InputField::Type(std::string_view characters) {
    if (!CanEdit()) return;
    std::u32string text = FromUtf8(GetText());
    // These refer to the members themselves, so they hold only until Store moves the caret. The
    // selection goes even if no typed character is accepted.
    const auto [start, end] = std::minmax(_caret, _anchor);
    text.erase(std::size_t(start), std::size_t(end - start));
    int caret = start;
    for (const char32_t c : FromUtf8(characters)) {
        const bool isControl = (c < 0x20 && c != '\t' && c != '\n') || c == 0x7F;
        if (isControl || (lineType == LineType::SingleLine && c < 0x20)) continue;
        if (text.size() >= MostCharacters) break;
        const char32_t valid = Validate(text, caret, c);
        // The limit is tested on what Validate returned, which may differ from the key. A
        // character without room is skipped, since a narrower one behind it may still fit.
        if (valid == 0 || !HasRoomFor(text, valid)) continue;
        text.insert(std::size_t(caret++), 1, valid);
    }
    Store(text, caret);
}

void InputField::Erase(CaretMove move) {
    if (!CanEdit()) return;
    std::u32string text = FromUtf8(GetText());
    // Without a selection the move names the far end: in "abc def" with the caret at 7, WordBack
    // leads to 4 and "abc " remains.
    const int other = _anchor == _caret ? CaretAfter(move) : _anchor;
    const int start = std::min(_caret, other);
    text.erase(std::size_t(start), std::size_t(std::abs(_caret - other)));
    Store(text, start);
}

void InputField::Submit() {
    if (lineType == LineType::MultiLineNewline)
        Type("\n");
    else
        DeactivateInputField();
}

void InputField::OnCreated() {
    Selectable::OnCreated();
    // Standard is left out, since its preset would overwrite an input type, keyboard and
    // validation that were set on their own.
    if (_contentType != ContentType::Standard) SetContentType(_contentType);
}

void InputField::OnEnabled() {
    Selectable::OnEnabled();
    UpdateLabel();
}

void InputField::OnDisabled() {
    DeactivateInputField();
    Selectable::OnDisabled();
}

void InputField::OnFieldSet(std::string_view name) {
    Selectable::OnFieldSet(name);
    if (name == "contentType") SetContentType(_contentType);
    UpdateLabel();
    if (name == "text") onValueChanged.Raise(GetText());
}

void InputField::OnSelect() {
    Selectable::OnSelect();
    ActivateInputField();
}

void InputField::OnDeselect() {
    DeactivateInputField();
    Selectable::OnDeselect();
}

void InputField::OnPointerClick(PointerEvent& event) {
    if (event.button == PointerButton::Left) ActivateInputField();
}

}  // namespace Engine
