/*
 * Splits text into characters with a glyph and a look, breaks them into lines, and gives each a
 * place in a rectangle. Measure runs Read and BreakLines; Arrange runs Measure, then cuts what has
 * no room, adds an ellipsis and sets the positions. Markup stays in the list as characters without
 * a glyph or width, so that indices and byte offsets still match the source text. The queries
 * about places and cuts read what Arrange left behind, so it has to run first. Heights grow
 * upwards, and lines go down from the top.
 */
#include "engine/ui/TextGenerator.h"

#include <algorithm>
#include <charconv>
#include <optional>

#include "engine/loop/Runtime.h"
#include "engine/maths/ColorText.h"
#include "engine/text/Fonts.h"
#include "engine/ui/Utf8.h"

namespace Engine {

namespace {

/// Markup makes nothing larger than so many times the text, since strangers write it too.
constexpr float LargestMarkup = 3, LargestPicture = 1.5f;
/// Rounding must not break or cut a line in a place that was measured for it.
constexpr float Leeway = 0.01f;

bool IsBlank(char32_t character) {
    return character == ' ' || character == '\t' || character == '\n';
}

/// Ends with a whole character.
std::string_view Shortened(std::string_view text) {
    constexpr std::size_t LongestCharacter = 4;
    if (text.size() <= TextGenerator::MostBytes) return text;
    // Bytes of the form 10xxxxxx continue a character, so the end moves back to the byte that
    // begins one, and that character is dropped whole. The bound keeps malformed text from moving
    // it further than a character's length.
    std::size_t end = TextGenerator::MostBytes;
    while (end > TextGenerator::MostBytes - LongestCharacter && (text[end] & 0xC0) == 0x80) --end;
    return text.substr(0, end);
}

/// The length of the tag that a text begins with, or 0 when it has no end nearby.
std::size_t TagLength(std::string_view text) {
    constexpr std::size_t LongestTag = 100;
    // When nothing is found, npos + 1 wraps round to 0, which is the answer for no tag. For "<b>x"
    // it is 2 + 1 = 3.
    return text.substr(0, LongestTag).find('>') + 1;
}

struct NamedColor {
    std::string_view name, code;
};
constexpr NamedColor Colors[] = {{"black", "#000"},    {"blue", "#00F"},    {"cyan", "#0FF"},
                                 {"green", "#008000"}, {"grey", "#808080"}, {"orange", "#FFA500"},
                                 {"red", "#F00"},      {"white", "#FFF"},   {"yellow", "#FF0"}};

std::optional<Color> ReadColor(std::string_view text) {
    // The length is tested first, because a lone quotation mark is both the first and the last
    // character.
    if (text.size() >= 2 && text.front() == '"' && text.back() == '"') text = text.substr(1, text.size() - 2);
    const auto* named = std::ranges::find(Colors, text, &NamedColor::name);
    return ParseColor(named == std::end(Colors) ? text : named->code);
}

/// The value of ` name=value` in a tag.
std::string_view ValueIn(std::string_view tag, std::string_view name) {
    std::size_t start = tag.find(name);
    if (start == std::string_view::npos) return {};
    start += name.size();
    // When nothing ends the value, the count is larger than what is left, and substr stops at the
    // end of the tag. The name is passed with its leading space and equals sign, so " size=" finds
    // 25 in " size=25 width=1".
    return tag.substr(start, tag.find_first_of(" /", start) - start);
}

/// An emoji as markup: <quad name=🚢 size=25 width=1 />.
struct Quad {
    std::size_t length = 0;  ///< of the markup; 0 when the text does not begin with any
    char32_t emoji = 0;
    float size = 0;  ///< 0 for that of the text

    static Quad Read(std::string_view text) {
        const std::size_t length = TagLength(text);
        if (!text.starts_with("<quad ") || length == 0) return {};
        const std::string_view tag = text.substr(0, length - 1), size = ValueIn(tag, " size=");
        std::string_view name = ValueIn(tag, " name=");
        if (name.empty()) return {};
        // TakeCharacter removes what it reads from the name. Anything left over means more than
        // one character, and the markup is then refused.
        Quad quad{length, TakeCharacter(name)};
        if (!name.empty() || !Service<Fonts>().Emoji(quad.emoji)) return {};
        // A size that cannot be read leaves 0, which means the size of the text. from_chars also
        // accepts "inf" and "nan", hence the test that follows.
        std::from_chars(size.data(), size.data() + size.size(), quad.size);
        if (!std::isfinite(quad.size) || quad.size < 0) quad.size = 0;
        return quad;
    }
};

}  // namespace

/// The look of the characters that follow a piece of markup.
class TextGenerator::Markup {
public:
    explicit Markup(const Look& plain) : _plain(plain) {}

    // The innermost open colour and size win. The letters are counted, not switched, so in
    // "<b>a<b>b</b>c</b>" the c is still bold. Markup can add to a plain style that is bold but
    // not take it away.
    Look Present() const {
        const auto isOpen = [this](char letter) { return _open[Letters.find(letter)] > 0; };
        Look look{_colors.empty() ? _plain.color : _colors.back(),
                  _sizes.empty() ? _plain.size : _sizes.back(),
                  _plain.bold || isOpen('b'),
                  _plain.italic || isOpen('i'),
                  _plain.underlined || isOpen('u'),
                  isOpen('s')};
        // Coloured words fade with their text.
        if (!_colors.empty()) look.color.a *= _plain.color.a;
        return look;
    }

    /// The length of the piece of markup that the text begins with, or 0; what it says holds from now on.
    std::size_t Read(std::string_view text) {
        // The text has to begin with '<'; a tag found is then at least two bytes long, and taking
        // off its brackets cannot underflow. Returning 0 leaves the look as it was, and the caller
        // shows the '<' as ordinary text.
        const std::size_t length = TagLength(text);
        if (length == 0) return 0;
        const std::string_view tag = text.substr(1, length - 2);
        const std::string_view value = tag.substr(std::min(tag.find('=') + 1, tag.size()));
        const bool closes = tag.starts_with('/');
        if (tag.starts_with("color=")) {
            const auto color = ReadColor(value);
            if (!color) return 0;
            _colors.push_back(*color);
        } else if (tag.starts_with("size=")) {
            float size = 0;
            const std::errc error = std::from_chars(value.data(), value.data() + value.size(), size).ec;
            if (error != std::errc() || !std::isfinite(size) || size < 0) return 0;
            // With a plain size of 20, a tag that asks for 100 gets 60.
            _sizes.push_back(std::min(size, LargestMarkup * _plain.size));
        } else if (tag == "/color") {
            // A closing tag with nothing open is still swallowed as markup, but changes nothing.
            if (!_colors.empty()) _colors.pop_back();
        } else if (tag == "/size") {
            // The length is tested before back() is called, since the tag in "<>" is empty.
            if (!_sizes.empty()) _sizes.pop_back();
        } else if (tag.size() == (closes ? 2 : 1) && Letters.find(tag.back()) != std::string_view::npos) {
            int& open = _open[Letters.find(tag.back())];
            // Without the lower bound a stray closing tag would cancel the next opening one.
            open = closes ? std::max(open - 1, 0) : open + 1;
        } else if (!tag.starts_with("mspace=") && tag != "/mspace") {  // for clocks; our digits are of one width anyway
            return 0;
        }
        return length;
    }

private:
    static constexpr std::string_view Letters = "bius";

    Look _plain;
    std::vector<Color> _colors;
    std::vector<float> _sizes;
    int _open[Letters.size()]{};
};

void TextGenerator::Read(std::string_view text, const TextSettings& settings) {
    _characters.clear();
    _settings = settings;
    text = Shortened(text);
    _length = std::uint32_t(text.size());
    Fonts& fonts = Service<Fonts>();
    const TextStyle& style = settings.style;
    Look look{settings.color, settings.fontSize, style.bold, style.italic, style.underline, false};
    Markup markup(look);
    const char* const start = text.data();
    // Characters before this offset belong to markup already read. They get no glyph, and a '<'
    // among them does not begin another tag.
    std::size_t markupEnd = 0;
    while (!text.empty()) {
        const auto offset = std::size_t(text.data() - start);
        if (settings.markup && text.front() == '<' && offset >= markupEnd) {
            if (const Quad quad = Quad::Read(text); quad.length > 0) {
                markupEnd = offset + quad.length;
                Look shown = look;
                // The limit goes by the font size of the settings, not by a size tag around the
                // picture: at 20, a picture of 50 becomes 30.
                if (quad.size > 0) shown.size = std::min(quad.size, LargestPicture * settings.fontSize);
                const Glyph& glyph = fonts.Find(quad.emoji, style.typeface, look.bold);
                _characters.push_back({quad.emoji, std::uint32_t(offset), &glyph, shown, glyph.advance * shown.size});
                // The emoji takes the place of the '<' alone. The rest of its markup follows as
                // characters without a glyph, because markupEnd is now past it.
                text.remove_prefix(1);
                continue;
            }
            // If nothing was read, markupEnd equals offset, and the '<' gets a glyph below.
            markupEnd = offset + markup.Read(text);
            look = markup.Present();
        }
        const char32_t code = TakeCharacter(text);
        const Glyph* const glyph = offset < markupEnd ? nullptr : &fonts.Find(code, style.typeface, look.bold);
        // The advance is for a size of 1, so it is scaled by the size of the look.
        _characters.push_back({code, std::uint32_t(offset), glyph, look, glyph ? glyph->advance * look.size : 0});
    }
}

// Fills _lines with ranges that follow each other without gaps and cover all characters. There is
// at least one line even for empty text, which LineOf and CharacterAt rely on. Only what reaches
// the last character that is not blank counts as a line's width.
void TextGenerator::BreakLines(float width, bool wraps, float emptyHeight) {
    _lines.clear();
    const int count = CharacterCount();
    const float most = width + Leeway;
    int first = 0;
    for (;;) {
        float used = 0, shown = 0, height = 0;
        int breakAfter = -1;
        float shownAtBreak = 0;
        int end = first;
        for (; end < count; ++end) {
            const Character& character = _characters[std::size_t(end)];
            // A line feed inside a tag has no glyph and breaks nothing.
            if (character.code == '\n' && character.glyph) break;
            const bool blank = IsBlank(character.code), wide = Fonts::IsWide(character.code);
            // Blanks may hang over the end, and the test of shown lets at least one character with
            // width onto each line, however narrow, so that the loop advances. With characters 10
            // wide and a width of 50, "abc defg" overflows at the e; the line goes back to end
            // after the blank, 30 wide, and "defg" begins the next.
            if (wraps && !blank && used + character.width > most && shown > 0) {
                // Words go to the next line whole; a word that fills a line, and wide characters, break anywhere.
                if (breakAfter >= 0 && !wide) {
                    end = breakAfter;
                    shown = shownAtBreak;
                }
                break;
            }
            used += character.width;
            if (!blank) shown = used;
            if (character.glyph) height = std::max(height, character.look.size);
            // The break lies after the blank, which therefore stays on the line that it ends.
            if (blank || wide) {
                breakAfter = end + 1;
                shownAtBreak = shown;
            }
        }
        const bool atLineFeed = end < count && _characters[std::size_t(end)].code == '\n';
        // The line feed belongs to the line that it ends, so "a\n" gives the ranges 0 to 2 and 2
        // to 2.
        if (atLineFeed) ++end;
        _lines.push_back({first, end, shown, height > 0 ? height : emptyHeight});
        first = end;
        // A line feed at the very end opens one more line.
        if (first == count && !atLineFeed) return;
    }
}

Vector2 TextGenerator::Measure(std::string_view text, const TextSettings& settings, float width) {
    Read(text, settings);
    BreakLines(width, settings.wraps, settings.fontSize);
    // Empty text measures nothing, yet its one line has been made and Arrange can still place it.
    if (text.empty()) return {};
    Vector2 size;
    for (const Line& line : _lines) {
        size.x = std::max(size.x, line.width);
        size.y += HeightOf(line);
    }
    return size;
}

void TextGenerator::Arrange(std::string_view text, const TextSettings& settings) {
    const Rect& place = settings.place;
    // Called for the characters and lines that it leaves behind; the size is not needed.
    Measure(text, settings, place.size.x);
    const float shownHeight = Cut();
    // Comes after Cut, which decides where the text ends, and before the lines are placed, because
    // it changes the width of one.
    if (settings.ellipsis && _visible > 0 && _visible < CharacterCount()) EndWithEllipsis();

    const float capitalHeight = Service<Fonts>().CapitalHeight(settings.style.typeface);
    const Vector2 before = RoomBefore(settings.alignment);
    // Only the lines that Cut kept count as the height. With 40 of 100 in use and a share of 0.5,
    // the top lies at 70 and the last shown line ends at 30.
    float top = place.min.y + shownHeight + (place.size.y - shownHeight) * before.y;
    for (Line& line : _lines) {
        const float room = place.size.x - line.width;
        // A line of 140 centred in 100 would begin 20 before the rectangle. When the width is cut
        // it begins at the edge instead, so that its start is what stays visible.
        line.left = place.min.x + (settings.cutsWidth ? std::max(room, 0.0f) : room) * before.x;
        line.bottom = top - HeightOf(line);
        // Capitals stand in the middle of the line, so that all typefaces agree with icons beside them.
        line.baseline = (top + line.bottom - capitalHeight * line.height) / 2;
        float left = line.left;
        // Characters past the cut get places too, so CellOf answers for them as well.
        for (int i = line.first; i < line.end; ++i) {
            _characters[std::size_t(i)].left = left;
            left += _characters[std::size_t(i)].width;
        }
        top = line.bottom;
    }
}

float TextGenerator::Cut() {
    const Vector2 most = _settings.place.size + Vector2{Leeway, Leeway};
    _visible = CharacterCount();
    float height = 0;
    for (const Line& line : _lines) {
        // A line that does not fit in height goes as a whole, with all after it. Empty text keeps
        // its line however low the rectangle is.
        if (_settings.cutsHeight && height + HeightOf(line) > most.y && !_characters.empty()) {
            _visible = std::min(_visible, line.first);
            break;
        }
        height += HeightOf(line);
        // What shows is one run from the start of the text, so once a line is cut in width, later
        // lines cannot extend it, though their height still counts.
        if (!_settings.cutsWidth || line.width <= most.x || _visible < line.end) continue;
        float used = 0;
        // With characters 10 wide and room for 35, the sum passes the limit at the fourth, and
        // three remain.
        _visible = line.first;
        while (_visible < line.end && (used += _characters[std::size_t(_visible)].width) <= most.x) ++_visible;
    }
    return height;
}

// Puts the dots in place of the last visible character. Arrange calls it only when at least one
// character shows and at least one does not.
void TextGenerator::EndWithEllipsis() {
    auto& line = const_cast<Line&>(LineOf(_visible - 1));
    const Look look = _characters[std::size_t(_visible - 1)].look;
    const Glyph& dots = Service<Fonts>().Find(U'…', _settings.style.typeface, look.bold);
    line.width = dots.advance * look.size;
    // Say three characters of 10 show in a room of 32 and the dots are 15 wide. Dots and two
    // characters make 35, so one more goes and 25 remains. The first place in the line is kept for
    // the dots even if they are too wide.
    for (int i = line.first; i < _visible - 1; ++i) line.width += _characters[std::size_t(i)].width;
    // The dots may be wider than the character whose place they take.
    while (line.width > _settings.place.size.x + Leeway && _visible - 1 > line.first)
        line.width -= _characters[std::size_t(--_visible - 1)].width;
    Character& last = _characters[std::size_t(_visible - 1)];
    // The offset is kept, so BytesOf still answers in bytes of the source text.
    last = {U'…', last.offset, &dots, look, dots.advance * look.size};
}

const TextGenerator::Line& TextGenerator::LineOf(int character) const {
    // Finds the first line that begins after the character and steps back one. With lines
    // beginning at 0, 4 and 8, character 5 is in the one at 4. The index must not be negative.
    return *std::prev(std::ranges::upper_bound(_lines, character, {}, &Line::first));
}

bool TextGenerator::Shows(int character) const {
    const Character& asked = _characters[std::size_t(character)];
    // Markup and blanks do not count as shown, and a glyph without a face counts only if it takes
    // up width.
    return asked.glyph && !IsBlank(asked.code) && (asked.glyph->face || asked.width > 0);
}

bool TextGenerator::IsCut() const {
    // Losing nothing but blanks or markup is no cut.
    for (int i = _visible; i < CharacterCount(); ++i)
        if (Shows(i)) return true;
    const Vector2 most = _settings.place.size + Vector2{Leeway, Leeway};
    float height = 0;
    for (const Line& line : _lines) {
        height += HeightOf(line);
        // Tells of lines that reach beyond the rectangle even where the settings cut nothing.
        // Lines without width are let pass in height, so trailing line feeds do not count.
        if (line.width > most.x || (line.width > 0 && height > most.y)) return true;
    }
    return false;
}

std::u32string TextGenerator::MissingCharacters() const {
    std::u32string missing;
    // Each character is listed once, in the order of its first appearance.
    for (const Character& character : _characters)
        if (character.glyph && character.glyph->isMissing && missing.find(character.code) == std::u32string::npos)
            missing += character.code;
    return missing;
}

Rect TextGenerator::CellOf(int character) const {
    character = std::clamp(character, 0, CharacterCount());
    const Line& line = LineOf(character);
    if (character < CharacterCount()) {
        const Character& asked = _characters[std::size_t(character)];
        return {{asked.left, line.bottom}, {asked.width, HeightOf(line)}};
    }
    // The place after the last character is a cell without width at its right edge. On an empty
    // line, as after a final line feed, it is at the line's start.
    const float end = line.first < line.end ? _characters.back().left + _characters.back().width : line.left;
    return {{end, line.bottom}, {0, HeightOf(line)}};
}

int TextGenerator::CharacterAt(Vector2 point) const {
    const auto last = std::prev(_lines.end());
    // Lines go downwards, so the first whose bottom is not above the point is the one. A point
    // above the text gets the first line, and one below it the last.
    const auto line = std::find_if(_lines.begin(), last, [&](const Line& each) { return each.bottom <= point.y; });
    // The place after the end of a line belongs to the next one.
    const int end = line == last ? line->end : line->end - 1;
    // The middle of a cell decides: with cells 10 wide from 0, a point at 14 gives 1 and a point
    // at 16 gives 2.
    for (int i = line->first; i < end; ++i)
        if (point.x < CellOf(i).Center().x) return i;
    return end;
}

std::size_t TextGenerator::BytesOf(int characters) const {
    if (characters <= 0) return 0;
    // The offset of a character is the number of bytes before it. Counts past the end give the
    // length of the text as Read shortened it.
    return characters < CharacterCount() ? _characters[std::size_t(characters)].offset : _length;
}

}  // namespace Engine
