#pragma once

#include <string>

#include "engine/ui/Button.h"

/// A picture of the panel.
class EmojiButton : public Engine::Component {
public:
    using OnClick = Engine::Callback<void(const std::string& sprite, int size)>;

    /// Each call adds one that hears of the clicks.
    void Init(OnClick onClick);

private:
    Engine::Field<std::string> SpritePath{this, "SpritePath"};
    Engine::Field<int> SpriteSize{this, "SpriteSize", 25};
};

/// The panel from which the player chooses a picture. It closes after the choice.
class EmojiUI : public Engine::Component {
public:
    void Init(EmojiButton::OnClick onSelect);
    bool IsShow() const { return GetObject().IsActiveSelf(); }
    void Show();
    void Hide();

    void OnEmojiButton(const std::string& sprite, int size);

private:
    Engine::FieldList<EmojiButton> EmojiButtons{this, "EmojiButtons"};

    EmojiButton::OnClick _onSelect;
};
