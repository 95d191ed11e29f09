/*
 * Fits a string into a text widget by setting it in full, asking the widget how many characters it
 * shows, and then shortening it if some are left out.
 */
#include "services/localisation/TextExtension.h"

#include "engine/script/Hotfix.h"
#include "engine/ui/Utf8.h"

void TextExtension::SetTextWithEllipsis(Engine::Text& textComponent, const std::string& value) {
    HOTFIX_STATIC(TextExtension, SetTextWithEllipsis, textComponent, value);
    using Engine::Text;
    if (textComponent.GetVerticalOverflow() == Text::VerticalOverflow::Overflow ||
        textComponent.GetHorizontalOverflow() == Text::HorizontalOverflow::Overflow)
        return;
    const std::string before = textComponent.GetText();
    textComponent.SetText(value);
    const int visible = textComponent.VisibleCharacterCount();
    const std::u32string characters = Engine::FromUtf8(value);
    // With 5 visible out of 8 characters, the first 4 and "…" remain. Cutting the UTF-32 form
    // keeps multi-byte characters whole.
    if (visible <= 0)
        textComponent.SetText(before);
    else if (std::size_t(visible) < characters.size())
        textComponent.SetText(Engine::ToUtf8(characters.substr(0, std::size_t(visible) - 1)) + "…");
}
