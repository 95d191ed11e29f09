/*
 * Edits a number as the text of an input field and hands it over when confirmed. Init shows the
 * keypad and stores bounds and callback; buttons and real keys then change the text, and Apply
 * parses it and brings it within the bounds after each change. OnConfirm hides the keypad, clamps
 * once more and calls the callback with the exact number before raising the event with a float.
 * With no number in the field it goes through OnClickClose, which calls OnClose instead.
 */
#include "ui/input/UIKeyboard.h"

#include <algorithm>
#include <charconv>
#include <limits>

#include "engine/input/Input.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Utf8.h"
#include "services/audio/SoundIds.h"

ENGINE_COMPONENT(UIKeyboard);

namespace {

std::string WithoutLast(const std::string& text) {
    // Works on decoded characters, as taking away a single byte could split one.
    std::u32string characters = Engine::FromUtf8(text);
    if (!characters.empty()) characters.pop_back();
    return Engine::ToUtf8(characters);
}

}  // namespace

void UIKeyboard::Init(const std::string& placeholder, int min, std::int64_t max,
                      Engine::Callback<void(std::int64_t)> onConfirm, std::optional<int> defaultValue) {
    HOTFIX(Init, placeholder, min, max, onConfirm, defaultValue);
    GetObject().SetActive(true);
    _placeholderMin = false;
    if (!_placeholderText && !PlaceholderText)
        _placeholderText = dynamic_cast<Engine::Text*>(NumberText->placeholder.Get());
    if (PlaceholderText)
        PlaceholderText->SetText(placeholder);
    else if (_placeholderText)
        _placeholderText->SetText(placeholder);
    if (defaultValue) _defaultValue = *defaultValue;
    NumberText->SetText(defaultValue ? std::to_string(*defaultValue) : "");
    _onConfirm = std::move(onConfirm);
    minValue = min;
    maxValue = max;
}

std::optional<std::int64_t> UIKeyboard::TypedNumber() const {
    HOTFIX(TypedNumber);
    const std::string& text = NumberText->GetText();
    std::int64_t number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text has to be used up, so 12a is no number. For a number that is too large, end
    // still lies behind its last digit, so it passes this check and becomes the largest one below.
    if (text.empty() || end != text.data() + text.size()) return {};
    return error == std::errc::result_out_of_range ? std::numeric_limits<std::int64_t>::max() : number;
}

void UIKeyboard::Apply(Bounds bounds) {
    HOTFIX(Apply, bounds);
    const std::optional<std::int64_t> number = TypedNumber();
    if (!number) return NumberText->SetText("");
    std::int64_t value = std::min<std::int64_t>(*number, maxValue);
    if (bounds == Bounds::Both) value = std::max<std::int64_t>(value, minValue);
    NumberText->SetText(std::to_string(value));
}

void UIKeyboard::SetValue(std::int64_t value) {
    HOTFIX(SetValue, value);
    NumberText->SetText(std::to_string(value));
    Apply(Bounds::Both);
}

void UIKeyboard::PlayClick() const {
    HOTFIX(PlayClick);
    if (audioPlayer) audioPlayer->PlayAudioById(SoundIds::EVENTS::UI_GENERAL);
}

void UIKeyboard::OnInputNumber(const std::string& number) {
    HOTFIX(OnInputNumber, number);
    PlayClick();
    NumberText->SetText(NumberText->GetText() + number);
    if (!_placeholderMin && _placeholderText) {
        _placeholderText->SetText("0");
        _placeholderMin = true;
    }
    // With bounds of 1 and 50, a 7 followed by a 5 makes 75 and shows 50.
    Apply(Bounds::Both);
}

void UIKeyboard::OnBackSpaceButton() {
    HOTFIX(OnBackSpaceButton);
    PlayClick();
    if (!NumberText->GetText().empty()) {
        NumberText->SetText(WithoutLast(NumberText->GetText()));
    } else if (!_placeholderMin && _placeholderText) {
        // On an empty field the first backspace edits the hint as if it had been typed: 1,234
        // becomes 123. The flag lets this happen at most once per opening.
        _placeholderMin = true;
        std::string hint = _placeholderText->GetText();
        std::erase(hint, ',');  // it may be written for reading
        NumberText->SetText(WithoutLast(hint));
        _placeholderText->SetText("0");
    }
    // The minimum waits here: with a minimum of 10, taking the 0 from 50 leaves 5 until OnConfirm
    // raises it to 10.
    Apply(Bounds::Maximum);
}

void UIKeyboard::OnConfirm() {
    HOTFIX(OnConfirm);
    const std::optional<std::int64_t> number = TypedNumber();
    if (!number) {
        _value = minValue;
        return OnClickClose();
    }
    PlayClick();
    GetObject().SetActive(false);
    _value = std::max<std::int64_t>(std::min<std::int64_t>(*number, maxValue), minValue);
    _onConfirm(_value);
    onKeyboardConfirm.Raise(float(_value));
}

void UIKeyboard::OnClickClose() {
    HOTFIX(OnClickClose);
    PlayClick();
    GetObject().SetActive(false);
    NumberText->SetText(std::to_string(_defaultValue));
    OnClose();
}

void UIKeyboard::OnFrame() {
    HOTFIX(OnFrame);
    using Engine::Key;
    for (const Key key : Engine::Service<Engine::Input>().UntakenKeys()) {
        if (key >= Key::Digit0 && key <= Key::Digit9) OnInputNumber(std::to_string(int(key) - int(Key::Digit0)));
        if (key == Key::Backspace) OnBackSpaceButton();
        // The keypad is closed by now, so later keys of this frame are dropped.
        if (key == Key::Enter) return OnConfirm();
    }
}
