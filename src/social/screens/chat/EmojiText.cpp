/*
 * Turns a chat message into displayable text: codes become emoji first, then Core::AsWritten gets
 * the result with the few pieces of markup the chat writes itself. Both entry points go through
 * Written.
 */
#include "social/screens/chat/EmojiText.h"

#include <algorithm>

#include "core/text/AsWritten.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "social/chat/ChatRelatedContent.h"
#include "social/screens/chat/EmojiIndex.h"

ENGINE_COMPONENT(EmojiText);

namespace {

/// With the markup that the chat itself writes: pictures and the labels of links.
std::string Written(std::string_view message) {
    using Link = ChatRelatedContent;
    // Cut before the search for codes, so the bytes past MostBytes cost no work.
    const std::string shown =
        Engine::Service<EmojiIndex>().Replace(message.substr(0, Engine::TextGenerator::MostBytes));
    // Only a tag at the very start is set apart from the player's text. Behind it "</color>" joins
    // the list too; without such a tag it does not.
    for (const std::string_view tag : {Link::PlaceTag, Link::BattleTag, Link::ShipTag})
        if (shown.starts_with(tag))
            return std::string(tag) + Core::AsWritten(shown.substr(tag.size()), {"\n", "{", "_", "<quad ", "</color>"});
    return Core::AsWritten(shown, {"\n", "{", "_", "<quad "});
}

}  // namespace

void EmojiText::ShowMessage(const std::string& message) {
    HOTFIX(ShowMessage, message);
    SetText(Written(message));
}

void EmojiText::ShowMessageOf(const std::string& writer, const std::string& message) {
    HOTFIX(ShowMessageOf, writer, message);
    std::string line = writer + Written(message);
    // Runs over the joined line, so breaks in the writer's part become spaces as well.
    std::ranges::replace(line, '\n', ' ');
    SetText(line);
}

Engine::TextSettings EmojiText::Settings() const {
    Engine::TextSettings settings = Text::Settings();
    settings.cutsWidth = settings.ellipsis = !settings.wraps;
    return settings;
}
