#pragma once

#include <string>

#include "engine/ui/Text.h"

/// What a label shows, without the markup that it has read. A picture shows as "<".
inline std::string SeenText(Engine::TextGraphic& label) {
    const Engine::TextGenerator& lines = label.Lines();
    std::string seen;
    for (int i = 0; i < lines.CharacterCount(); ++i)
        if (lines.CellOf(i).size.x > 0)
            seen += label.GetText().substr(lines.BytesOf(i), lines.BytesOf(i + 1) - lines.BytesOf(i));
    return seen;
}
