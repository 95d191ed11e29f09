#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/ui/InputField.h"
#include "events/component/BaseComponent.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "ui/text/UITextHandler.h"

/// The game's own keypad for numbers. It lies hidden in the window that uses it:
///
///     keyboard->Init("0", 1, shipCount, {this, &ScrapUI::OnCountChosen});
class UIKeyboard : public BaseComponent {
public:
    using OnKeyboardConfirm = Engine::Event<float>;

    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> audioPlayer{this, "audioPlayer", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::InputField> NumberText{this, "NumberText"};
    /// Raised with each confirmed number, after the callback of Init.
    OnKeyboardConfirm onKeyboardConfirm{this, "_onKeyboardConfirm"};
    /// Shows the hint in place of the input field's own placeholder.
    Engine::Field<UITextHandler> PlaceholderText{this, "PlaceholderText", Engine::Unset::StaysEmpty};
    Engine::Field<int> minValue{this, "_min"};
    Engine::Field<std::int64_t> maxValue{this, "_max"};
    /// Called when the keypad closes without a number.
    Engine::Callback<void()> OnClose;

    /// Opens the keypad. The callback gets a number between the bounds. The default value is what the field shows at
    /// first and again when the keypad closes without a number.
    void Init(const std::string& placeholder, int min, std::int64_t max, Engine::Callback<void(std::int64_t)> onConfirm,
              std::optional<int> defaultValue = {});

    /// The last confirmed number.
    std::int64_t value() const { return _value; }
    /// Shows a number, brought within the bounds.
    void SetValue(std::int64_t value);

    // The buttons.
    void OnInputNumber(const std::string& number);
    void OnBackSpaceButton();
    void OnConfirm();
    void OnClickClose();

    /// The keys of a real keyboard do what the buttons do.
    void OnFrame() override;

private:
    void PlayClick() const;
    /// Nothing when the field holds no number. One that is too large for its type counts as the largest.
    std::optional<std::int64_t> TypedNumber() const;
    /// The minimum does not hold while digits are taken away.
    enum class Bounds { Maximum, Both };
    void Apply(Bounds bounds);

    Engine::Field<Engine::Text> _placeholderText{this, "_placeholderText", Engine::Unset::StaysEmpty};
    Engine::Field<int> _defaultValue{this, "_defaultValue"};
    Engine::Callback<void(std::int64_t)> _onConfirm;
    std::int64_t _value = 0;
    bool _placeholderMin = false;  ///< the hint has been taken over or cleared since the keypad opened
};
