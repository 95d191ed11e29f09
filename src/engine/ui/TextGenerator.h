#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "engine/ui/Alignment.h"
#include "engine/ui/UiMesh.h"

namespace Engine {

struct TextSettings {
    Rect place;  ///< what the text is aligned in
    float fontSize = 14;
    float lineSpacing = 1;
    Alignment alignment = Alignment::UpperLeft;
    Color color;
    bool wraps = true;       ///< breaks lines that are wider than the place
    bool cutsWidth = false;  ///< shows nothing right of the place
    bool cutsHeight = true;  ///< shows no line that ends below the place
    bool ellipsis = false;   ///< the last character before a cut shows as "…"
    bool markup = true;      ///< reads <b>, <i>, <u>, <s>, <size=20>, <color=#FF8000> and their ends
};

/// Lays out texts. Every character has a fixed width, a share of the font size that is the same for all fonts and on
/// every machine, so a layout can be foretold. Texts are UTF-8; what is no UTF-8 counts as one character a byte.
class TextGenerator {
public:
    static constexpr float LineHeight = 1.2f;
    /// As a share of the font size: 1 for the wide characters of Asian scripts and for pictures, 0 for marks that join
    /// the one before, else a half.
    static float WidthOf(char32_t character);

    void Populate(std::string_view text, const TextSettings& settings);
    /// The size that the text needs, in lines not wider than `width`.
    Vector2 Measure(std::string_view text, const TextSettings& settings, float width);

    int CharacterCount() const { return int(_characters.size()); }
    /// How many characters from the start have room.
    int VisibleCharacterCount() const { return _visible; }
    int LineCount() const { return int(_lines.size()); }
    /// The first bytes of the text that hold this many characters.
    std::size_t BytesOf(int characters) const;

    /// Four for each character of the text, at upper left, upper right, lower right and lower left; all in one place
    /// for characters that show nothing. Four more follow at the end of the text, which are not drawn.
    std::span<const UiVertex> Vertices() const { return _vertices; }

private:
    struct Character {
        char32_t code;
        std::uint32_t offset;
        float width, size;
        Color color;
        bool isMarkup;
    };
    struct Line {
        int first, end;
        float width, height;
    };

    void Read(std::string_view text, const TextSettings& settings);
    void BreakLines(float width, bool wraps, float emptyHeight);
    void AddVertices(const Character& character, Vector2 upperLeft, float width, float height);

    // Kept from text to text, so that a layout allocates nothing once they are large enough.
    std::vector<Character> _characters;
    std::vector<Line> _lines;
    std::vector<UiVertex> _vertices;
    std::uint32_t _length = 0;
    int _visible = 0;
};

}  // namespace Engine
