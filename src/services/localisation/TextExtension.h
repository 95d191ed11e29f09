#pragma once

#include <string>

#include "engine/ui/Text.h"

struct TextExtension {
    /// Shows as much of the text as its rectangle has room for, with "…" at the end where something is left out. A
    /// widget that lets its text overflow keeps what it shows, and so does one without room for any character.
    static void SetTextWithEllipsis(Engine::Text& textComponent, const std::string& value);
};
