#pragma once

#include "engine/ui/Text.h"

/// Shows what players write.
class EmojiText : public Engine::Text {
public:
    /// Codes such as ":-)" become emoji, see EmojiIndex. Of markup only that of the chat counts: pictures, hardly
    /// larger than the text, and the labels of links.
    void ShowMessage(const std::string& message);
    /// The same in one line, behind a text that is shown as it is.
    void ShowMessageOf(const std::string& writer, const std::string& message);

    /// A line that is longer than its room ends with "…".
    Engine::TextSettings Settings() const override;
};
