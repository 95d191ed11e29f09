/*
 * Hands a text to the listeners of one slot and keeps a copy by index, so that it can be read
 * back.
 */
#include "ui/text/TextListItemView.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(TextListItemView);

void TextListItemView::SetContent(int idx, const std::string& content) {
    HOTFIX(SetContent, idx, content);
    if (idx < 0 || idx >= int(texts.Size())) return;
    auto& onText = texts[std::size_t(idx)]->onText;
    // With nobody bound nothing is cached either, so GetContent goes on returning what it did
    // before.
    if (onText.Empty()) return;
    cachedValue[idx] = content;
    onText.Raise(content);
}

std::string TextListItemView::GetContent(int idx) const {
    HOTFIX(GetContent, idx);
    const auto found = cachedValue.find(idx);
    return found == cachedValue.end() ? std::string() : found->second;
}

void TextListItemView::Show() {
    HOTFIX(Show);
    GetObject().SetActive(true);
}

void TextListItemView::Hide() {
    HOTFIX(Hide);
    GetObject().SetActive(false);
}
