/*
 * Finds which part of a long text the label shows when codes in it appear as pictures, and
 * switches the label off and on once for a mask above it. ShownStretch turns the caret from a
 * character index into a place, lets StretchWithRoom choose among places, and turns the result
 * back into characters. Places does the counting, with the EmojiCodes service or, where the text
 * has no codes, with one place per character.
 */
#include "ui/input/EmojiInputField.h"

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Utf8.h"
#include "ui/input/EmojiCodes.h"

namespace UI {

ENGINE_COMPONENT(EmojiInputField);

namespace {

/// A text as places that characters and pictures fill.
class Places {
public:
    explicit Places(std::string_view text) : _text(text), _characters(Engine::FromUtf8(text)) {
        const auto& codes = Engine::Service<EmojiCodes>();
        if (codes.HasEmoji && codes.HasEmoji(text)) _codes = &codes;
    }

    int Count() const { return _codes ? _codes->GetEmojiStringLength(_text) : int(_characters.size()); }
    /// How many places the first characters fill.
    int CountBefore(int character) const {
        if (!_codes) return character;
        return _codes->GetEmojiStringLength(Engine::ToUtf8(_characters.substr(0, std::size_t(character))));
    }
    std::string Part(int first, int count) const {
        if (_codes) return _codes->GetEmojiString(_text, first, count);
        return Engine::ToUtf8(_characters.substr(std::size_t(first), std::size_t(count)));
    }

private:
    // Only a view, so the text must outlive this object.
    std::string_view _text;
    std::u32string _characters;
    const EmojiCodes* _codes = nullptr;
};

}  // namespace

void EmojiInputField::OnCreated() {
    HOTFIX(OnCreated);
    InputField::OnCreated();
    onValueChanged.Add(this, [this](const std::string&) {
        if (m_HasParentMask && !m_init && IsActiveAndEnabled()) StartRoutine(FixParentMask());
    });
}

Engine::Routine EmojiInputField::FixParentMask() {
    HOTFIX_ROUTINE(FixParentMask);
    co_await Engine::EndOfFrame();
    // Several changes in one frame can each start this routine; the first to wake sets m_init and
    // the others stop. Without a label m_init stays false, so a later change tries again.
    if (!textComponent || std::exchange(m_init, true)) co_return;
    // Not the field itself, which would end what the player is typing.
    textComponent->SetEnabled(false);
    textComponent->SetEnabled(true);
}

EmojiInputField::Stretch EmojiInputField::ShownStretch(std::u32string_view text) const {
    HOTFIX(ShownStretch, text);
    if (inputType == InputType::Password || text.empty()) return InputField::ShownStretch(text);
    const Places places(GetText());
    const TextOf textOf = [&](Stretch part) { return places.Part(part.first, part.end - part.first); };
    const auto [first, end] = StretchWithRoom(0, places.CountBefore(CaretPosition()), places.Count(), textOf);
    // The text of the first places, once decoded, has as many characters as lie before the place
    // asked for.
    const auto characters = [&](int count) { return int(Engine::FromUtf8(places.Part(0, count)).size()); };
    return {characters(first), characters(end)};
}

}  // namespace UI
