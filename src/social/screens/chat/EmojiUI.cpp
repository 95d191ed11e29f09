/*
 * Passes a click on a picture on to whoever opened the panel: the button reports its sprite and
 * size to OnEmojiButton, which calls the stored callback and then hides the panel.
 */
#include "social/screens/chat/EmojiUI.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(EmojiButton);
ENGINE_COMPONENT(EmojiUI);

void EmojiButton::Init(OnClick onClick) {
    HOTFIX(Init, onClick);
    // The fields are read at the click, not here, so the callback gets their values of that
    // moment.
    GetObject().Get<Engine::Button>()->onClick.Add(
        this, [this, onClick = std::move(onClick)] { onClick(SpritePath.Get(), SpriteSize); });
}

void EmojiUI::Init(EmojiButton::OnClick onSelect) {
    HOTFIX(Init, onSelect);
    _onSelect = std::move(onSelect);
    // Entries of the list may be unset and are passed over.
    for (auto& button : EmojiButtons)
        if (button) button->Init({this, &EmojiUI::OnEmojiButton});
}

void EmojiUI::Show() {
    HOTFIX(Show);
    GetObject().SetActive(true);
}

void EmojiUI::Hide() {
    HOTFIX(Hide);
    GetObject().SetActive(false);
}

void EmojiUI::OnEmojiButton(const std::string& sprite, int size) {
    HOTFIX(OnEmojiButton, sprite, size);
    _onSelect(sprite, size);
    Hide();
}
