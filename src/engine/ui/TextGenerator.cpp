#include "engine/ui/TextGenerator.h"

#include <algorithm>
#include <charconv>
#include <optional>

#include "engine/maths/ColorText.h"
#include "engine/ui/Utf8.h"

namespace Engine {

namespace {

struct Range {
    char32_t first, last;
};

constexpr Range Wide[] = {{0x1100, 0x115F},   {0x2E80, 0x303E},  {0x3041, 0x4DBF},   {0x4E00, 0xA4CF},
                          {0xA960, 0xA97F},   {0xAC00, 0xD7A3},  {0xF900, 0xFAFF},   {0xFE30, 0xFE6F},
                          {0xFF00, 0xFF60},   {0xFFE0, 0xFFE6},  {0x1F300, 0x1F64F}, {0x1F680, 0x1F6FF},
                          {0x1F900, 0x1FAFF}, {0x20000, 0x3FFFD}};
constexpr Range Joining[] = {{0x0300, 0x036F}, {0x0483, 0x0489}, {0x0E31, 0x0E31},  {0x0E34, 0x0E3A},
                             {0x0E47, 0x0E4E}, {0x200B, 0x200F}, {0x20D0, 0x20FF},  {0xFE00, 0xFE0F},
                             {0xFE20, 0xFE2F}, {0xFEFF, 0xFEFF}, {0xE0100, 0xE01EF}};

template <std::size_t Count>
bool IsIn(const Range (&ranges)[Count], char32_t character) {
    const Range* range = std::ranges::lower_bound(ranges, character, {}, &Range::last);
    return range != std::end(ranges) && range->first <= character;
}

bool IsBlank(char32_t character) {
    return character == ' ' || character == '\t' || character == '\n';
}

struct NamedColor {
    std::string_view name, code;
};
constexpr NamedColor Colors[] = {{"black", "#000"},    {"blue", "#00F"},    {"cyan", "#0FF"},
                                 {"green", "#008000"}, {"grey", "#808080"}, {"orange", "#FFA500"},
                                 {"red", "#F00"},      {"white", "#FFF"},   {"yellow", "#FF0"}};

std::optional<Color> ReadColor(std::string_view text) {
    if (text.size() >= 2 && text.front() == '"' && text.back() == '"') text = text.substr(1, text.size() - 2);
    const auto* named = std::ranges::find(Colors, text, &NamedColor::name);
    return ParseColor(named == std::end(Colors) ? text : named->code);
}

/// The look of the characters that follow a piece of markup.
class Styles {
public:
    Styles(const Color& color, float size) : _colors{color}, _sizes{size} {}

    const Color& TextColor() const { return _colors.back(); }
    float Size() const { return _sizes.back(); }

    /// The length of the piece of markup that the text begins with, or 0; what it says holds from now on.
    std::size_t Read(std::string_view text) {
        const std::size_t end = text.find('>');
        if (end == std::string_view::npos) return 0;
        const std::string_view tag = text.substr(1, end - 1);
        const std::string_view value = tag.substr(std::min(tag.find('=') + 1, tag.size()));
        if (tag.starts_with("color=")) {
            const auto color = ReadColor(value);
            if (!color) return 0;
            _colors.push_back(*color);
        } else if (tag.starts_with("size=")) {
            float size = 0;
            if (std::from_chars(value.data(), value.data() + value.size(), size).ec != std::errc() || size < 0)
                return 0;
            _sizes.push_back(size);
        } else if (tag == "/color") {
            if (_colors.size() > 1) _colors.pop_back();
        } else if (tag == "/size") {
            if (_sizes.size() > 1) _sizes.pop_back();
        } else if (std::string_view plain[] = {"b", "/b", "i", "/i", "u", "/u", "s", "/s"};
                   !std::ranges::count(plain, tag)) {
            return 0;
        }
        return end + 1;
    }

private:
    std::vector<Color> _colors;
    std::vector<float> _sizes;
};

}  // namespace

float TextGenerator::WidthOf(char32_t character) {
    if (character < 0x20) return character == '\t' ? 2 : 0;
    if (character < 0x300) return 0.5f;
    return IsIn(Wide, character) ? 1 : IsIn(Joining, character) ? 0 : 0.5f;
}

void TextGenerator::Read(std::string_view text, const TextSettings& settings) {
    _characters.clear();
    _length = std::uint32_t(text.size());
    const char* const start = text.data();
    std::optional<Styles> styles;
    std::size_t markupEnd = 0;
    while (!text.empty()) {
        const auto offset = std::size_t(text.data() - start);
        if (settings.markup && text.front() == '<' && offset >= markupEnd) {
            if (!styles) styles.emplace(settings.color, settings.fontSize);
            markupEnd = offset + styles->Read(text);
        }
        const bool isMarkup = offset < markupEnd;
        const float size = styles ? styles->Size() : settings.fontSize;
        const char32_t code = TakeCharacter(text);
        _characters.push_back({code, std::uint32_t(offset), isMarkup ? 0 : WidthOf(code) * size, size,
                               styles ? styles->TextColor() : settings.color, isMarkup});
    }
}

void TextGenerator::BreakLines(float width, bool wraps, float emptyHeight) {
    _lines.clear();
    const int count = CharacterCount();
    // Rounding must not break a line in a place that was measured for it.
    const float most = width + 0.01f;
    int first = 0;
    for (;;) {
        float used = 0, shown = 0, height = 0;
        int breakAfter = -1;
        float shownAtBreak = 0;
        int end = first;
        for (; end < count; ++end) {
            const Character& character = _characters[std::size_t(end)];
            if (character.code == '\n' && !character.isMarkup) break;
            const bool blank = IsBlank(character.code);
            if (wraps && !blank && used + character.width > most && shown > 0) {
                // Words go to the next line whole; a word that fills a line, and wide characters, break anywhere.
                if (breakAfter >= 0 && character.width < character.size) {
                    end = breakAfter;
                    shown = shownAtBreak;
                }
                break;
            }
            used += character.width;
            if (!blank) shown = used;
            if (!character.isMarkup) height = std::max(height, character.size);
            if (blank || character.width >= character.size) {
                breakAfter = end + 1;
                shownAtBreak = shown;
            }
        }
        const bool atLineFeed = end < count && _characters[std::size_t(end)].code == '\n';
        if (atLineFeed) ++end;
        _lines.push_back({first, end, shown, height > 0 ? height : emptyHeight});
        first = end;
        // A line feed at the very end opens one more line.
        if (first == count && !atLineFeed) return;
    }
}

Vector2 TextGenerator::Measure(std::string_view text, const TextSettings& settings, float width) {
    if (text.empty()) return {};
    Read(text, settings);
    BreakLines(width, settings.wraps, settings.fontSize);
    Vector2 size;
    for (const Line& line : _lines) {
        size.x = std::max(size.x, line.width);
        size.y += line.height * LineHeight * settings.lineSpacing;
    }
    return size;
}

void TextGenerator::Populate(std::string_view text, const TextSettings& settings) {
    _vertices.clear();
    const Rect& place = settings.place;
    const Vector2 size = Measure(text, settings, place.size.x);
    if (text.empty()) {
        _characters.clear();
        _lines.clear();
    }
    const float most = place.size.y + 0.01f;
    float shownHeight = size.y;
    std::size_t shownLines = _lines.size();
    if (settings.cutsHeight)
        while (shownLines > 0 && shownHeight > most)
            shownHeight -= _lines[--shownLines].height * LineHeight * settings.lineSpacing;
    _visible = shownLines < _lines.size() ? _lines[shownLines].first : CharacterCount();
    const float widest = place.size.x + 0.01f;
    const auto shown = std::span(_lines).first(shownLines);
    const auto tooWide = std::ranges::find_if(shown, [widest](const Line& line) { return line.width > widest; });
    if (settings.cutsWidth && tooWide != shown.end()) {
        float used = 0;
        for (_visible = tooWide->first; (used += _characters[std::size_t(_visible)].width) <= widest;) ++_visible;
    }
    int dots = -1;
    if (settings.ellipsis && _visible > 0 && _visible < CharacterCount()) dots = _visible - 1;

    const Vector2 before = RoomBefore(settings.alignment);
    Vector2 pen{place.min.x, place.min.y + shownHeight + (place.size.y - shownHeight) * before.y};
    for (const Line& line : _lines) {
        const float height = line.height * LineHeight * settings.lineSpacing;
        pen.x = place.min.x + (place.size.x - line.width) * before.x;
        for (int i = line.first; i < line.end; ++i) {
            Character character = _characters[std::size_t(i)];
            if (i == dots)
                character = {U'…', character.offset, character.size / 2, character.size, character.color, false};
            const bool shows = i < _visible && !IsBlank(character.code) && character.width > 0;
            AddVertices(character, pen, shows ? character.width : 0, shows ? height : 0);
            if (i < _visible) pen.x += character.width;
        }
        pen.y -= height;
    }
    AddVertices({0, 0, 0, 0, settings.color, false}, pen, 0, 0);
}

void TextGenerator::AddVertices(const Character& character, Vector2 upperLeft, float width, float height) {
    const Vector2 corners[] = {{0, 0}, {width, 0}, {width, -height}, {0, -height}};
    for (const Vector2 corner : corners)
        _vertices.push_back({.position = upperLeft + corner, .color = character.color});
}

std::size_t TextGenerator::BytesOf(int characters) const {
    if (characters <= 0) return 0;
    return characters < CharacterCount() ? _characters[std::size_t(characters)].offset : _length;
}

}  // namespace Engine
