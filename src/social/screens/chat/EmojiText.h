#pragma once

#include "engine/ui/Text.h"

/// Shows what players write.
class EmojiText : public Engine::Text {
public:
    /// Codes such as ":-)" become emoji, see EmojiIndex, and nobody's markup makes the text much larger than it is.
    void ShowMessage(const std::string& message);
    /// The same behind a text that is shown as it is.
    void ShowMessageOf(const std::string& writer, const std::string& message);

    /// A line that is longer than its room ends with "…".
    Engine::TextSettings Settings() const override;
};
