#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/text/TextStyle.h"
#include "engine/ui/Alignment.h"
#include "engine/ui/UiMesh.h"

namespace Engine {

struct Glyph;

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
    TextStyle style;
};

/// Lays out texts with the widths of Fonts. Texts are UTF-8; what is no UTF-8 counts as one character a byte.
class TextGenerator {
public:
    static constexpr float LineHeight = 1.2f;
    /// Of a longer text only so many bytes count: more than a window can show, and few enough for one frame.
    static constexpr std::size_t MostBytes = 1 << 14;

    /// The size that the text needs, in lines not wider than `width`.
    Vector2 Measure(std::string_view text, const TextSettings& settings, float width);
    /// Gives each character its place. All that follows tells about the text that was arranged last.
    void Arrange(std::string_view text, const TextSettings& settings);

    int CharacterCount() const { return int(_characters.size()); }
    /// How many characters from the start have room.
    int VisibleCharacterCount() const { return _visible; }
    int LineCount() const { return int(_lines.size()); }
    /// The first bytes of the text that hold this many characters.
    std::size_t BytesOf(int characters) const;
    /// Whether something that would show has no room, or reaches beyond the place.
    bool IsCut() const;
    /// Those that no font has, each once.
    std::u32string MissingCharacters() const;

    /// The character's width and its line's height. For the count of characters it is the empty place after the last.
    Rect CellOf(int character) const;
    /// The character whose left edge is nearest to a point, or their count.
    int CharacterAt(Vector2 point) const;

    /// Adds four vertices for each character, at upper left, upper right, lower right and lower left; all in one place
    /// for characters that show nothing. Those of shadows, outlines and lines come after them. With no pixels per unit
    /// nothing is painted, and characters fill their cells.
    void AddTo(UiMesh& mesh, float pixelsPerUnit) const;

private:
    struct Look {
        Color color;
        float size;
        bool bold, italic, underlined, struck;
    };
    struct Character {
        char32_t code;
        std::uint32_t offset;
        const Glyph* glyph;  ///< null for markup
        Look look;
        float width;
        float left = 0;
    };
    struct Line {
        int first, end;
        float width, height;  ///< the height is the largest font size
        float left = 0, bottom = 0, baseline = 0;
    };
    class Markup;
    class Printer;

    void Read(std::string_view text, const TextSettings& settings);
    void BreakLines(float width, bool wraps, float emptyHeight);
    /// Finds what is visible, and answers the height of those lines.
    float Cut();
    void EndWithEllipsis();
    float HeightOf(const Line& line) const { return line.height * LineHeight * _settings.lineSpacing; }
    const Line& LineOf(int character) const;
    bool Shows(int character) const;

    // Kept from text to text, so that a layout allocates nothing once they are large enough.
    std::vector<Character> _characters;
    std::vector<Line> _lines;
    TextSettings _settings;
    std::uint32_t _length = 0;
    int _visible = 0;
};

}  // namespace Engine
