#include "ui/input/EmojiInputField.h"

#include <algorithm>
#include <ranges>

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/TextGenerator.h"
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
    if (!textComponent || std::exchange(m_init, true)) co_return;
    // Not the field itself, which would end what the player is typing.
    textComponent->SetEnabled(false);
    textComponent->SetEnabled(true);
}

void EmojiInputField::UpdateLabel() {
    HOTFIX(UpdateLabel);
    InputField::UpdateLabel();
    if (textComponent && IsFocused() && inputType != InputType::Password && !GetText().empty())
        textComponent->SetText(VisibleText());
}

std::string EmojiInputField::VisibleText() const {
    HOTFIX(VisibleText);
    const Places places(GetText());
    const Engine::Text& label = *textComponent;
    const Engine::Vector2 room = label.GetRect().Size();
    Engine::TextGenerator generator;
    Engine::TextSettings settings = label.Settings();
    settings.wraps = lineType != LineType::SingleLine;
    const auto fits = [&](int first, int end) {
        const Engine::Vector2 size = generator.Measure(places.Part(first, end - first), settings, room.x);
        return settings.wraps ? size.y <= room.y : size.x <= room.x;
    };

    const int caret = places.CountBefore(CaretPosition()), count = places.Count();
    const auto firsts = std::views::iota(0, caret), ends = std::views::iota(caret + 1, count + 1);
    const int first =
        int(std::ranges::partition_point(firsts, [&](int i) { return !fits(i, caret); }) - firsts.begin());
    const int shown = int(std::ranges::partition_point(ends, [&](int end) { return fits(first, end); }) - ends.begin());
    return places.Part(first, caret + shown - first);
}

}  // namespace UI
