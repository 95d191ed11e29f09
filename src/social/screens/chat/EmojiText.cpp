#include "social/screens/chat/EmojiText.h"

#include <charconv>

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "social/screens/chat/EmojiIndex.h"

ENGINE_COMPONENT(EmojiText);

namespace {

/// So many times the text's own size.
constexpr float LargestMarkup = 1.5f;

/// Lowers the sizes in the tags of a text.
std::string LimitSizes(std::string text, float largest) {
    constexpr std::string_view Size = "<size=", Quad = "<quad ", SizeOfQuad = " size=";
    const std::string limit = std::to_string(int(largest));
    for (std::size_t tag = text.find('<'); tag != std::string::npos; tag = text.find('<', tag + 1)) {
        const bool isQuad = text.compare(tag, Quad.size(), Quad) == 0;
        if (!isQuad && text.compare(tag, Size.size(), Size) != 0) continue;
        const std::size_t place = isQuad ? text.find(SizeOfQuad, tag) : tag;
        if (place >= text.find('>', tag)) continue;
        const std::size_t start = place + Size.size();
        float size = 0;
        const auto [stop, error] = std::from_chars(text.data() + start, text.data() + text.size(), size);
        if (error == std::errc() && !(size <= largest))
            text.replace(start, std::size_t(stop - text.data()) - start, limit);
    }
    return text;
}

}  // namespace

void EmojiText::ShowMessage(const std::string& message) {
    HOTFIX(ShowMessage, message);
    ShowMessageOf({}, message);
}

void EmojiText::ShowMessageOf(const std::string& writer, const std::string& message) {
    HOTFIX(ShowMessageOf, writer, message);
    SetText(writer + Engine::Service<EmojiIndex>().Replace(LimitSizes(message, float(FontSize()) * LargestMarkup)));
}

Engine::TextSettings EmojiText::Settings() const {
    Engine::TextSettings settings = Text::Settings();
    settings.cutsWidth = settings.ellipsis = !settings.wraps;
    return settings;
}
