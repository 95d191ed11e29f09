/*
 * Chooses a glyph for each character. Find answers from its cache or has Search walk from the
 * wanted font through the fallbacks; Search gets the fonts from Open, which loads a file at the
 * first request and remembers failures too. Where no font serves, a box of fixed width stands in.
 * Emoji and Symbol ask a single font through Picture, and Symbol first reads the names from a
 * style sheet.
 */
#include "engine/text/Fonts.h"

#include <algorithm>
#include <charconv>

#include "engine/loop/Runtime.h"
#include "engine/text/FreeType.h"

namespace Engine {

namespace {

struct FontFile {
    std::string_view path, package;
};
/// In the order of Fonts::File.
constexpr FontFile FontFiles[] = {
    {"fonts/truetype/roboto/unhinted/RobotoTTF/Roboto-Regular.ttf", "fonts-roboto-unhinted"},
    {"fonts/truetype/roboto/unhinted/RobotoTTF/Roboto-Medium.ttf", "fonts-roboto-unhinted"},
    {"fonts/truetype/play/Play-Bold.ttf", "fonts-play"},
    {"fonts/truetype/roboto/unhinted/RobotoTTF/Roboto-Bold.ttf", "fonts-roboto-unhinted"},
    {"fonts/truetype/wqy/wqy-microhei.ttc", "fonts-wqy-microhei"},
    {"fonts/truetype/noto/NotoColorEmoji.ttf", "fonts-noto-color-emoji"},
    {"fonts/truetype/material-design-icons-iconfont/MaterialIcons-Regular.ttf", "fonts-material-design-icons-iconfont"},
};
/// The font of symbols keeps their names in its style sheet.
constexpr std::string_view SymbolNames = "fonts-material-design-icons-iconfont/css/material-design-icons.css";

struct Range {
    char32_t first, last;
};

// Both ends belong to a range. Here and in Joining, ranges must ascend without overlap, because
// IsIn uses a binary search.
constexpr Range Wide[] = {{0x1100, 0x115F},   {0x2E80, 0x303E},  {0x3041, 0x4DBF},   {0x4E00, 0xA4CF},
                          {0xA960, 0xA97F},   {0xAC00, 0xD7A3},  {0xF900, 0xFAFF},   {0xFE30, 0xFE6F},
                          {0xFF00, 0xFF60},   {0xFFE0, 0xFFE6},  {0x1F300, 0x1F64F}, {0x1F680, 0x1F6FF},
                          {0x1F900, 0x1FAFF}, {0x20000, 0x3FFFD}};
constexpr Range Joining[] = {{0x0300, 0x036F}, {0x0483, 0x0489}, {0x0E31, 0x0E31},  {0x0E34, 0x0E3A},
                             {0x0E47, 0x0E4E}, {0x200B, 0x200F}, {0x20D0, 0x20FF},  {0xFE00, 0xFE0F},
                             {0xFE20, 0xFE2F}, {0xFEFF, 0xFEFF}, {0xE0100, 0xE01EF}};

template <std::size_t Count>
bool IsIn(const Range (&ranges)[Count], char32_t character) {
    // The first range that ends at or after the character is the only one that can hold it. For
    // 0x3040 that is 0x3041 to 0x4DBF, which starts too late, so the answer is no.
    const Range* range = std::ranges::lower_bound(ranges, character, {}, &Range::last);
    return range != std::end(ranges) && range->first <= character;
}

float FixedWidth(char32_t character) {
    if (character < 0x20) return character == '\t' ? 2 : 0;
    return IsIn(Wide, character) ? 1 : IsIn(Joining, character) ? 0 : 0.5f;
}

}  // namespace

Fonts::Fonts(Runtime& runtime) : _runtime(runtime), _freeType(runtime.Service<FreeType>()) {}
Fonts::~Fonts() = default;

bool Fonts::IsWide(char32_t character) {
    return character >= Wide[0].first && IsIn(Wide, character);
}

// An entry without a value was not tried yet; one that holds null has failed and is not tried
// again.
const FontFace* Fonts::Open(File file) {
    if (_fixedWidths) return nullptr;
    auto& face = _faces[std::size_t(file)];
    if (face) return face->get();
    const FontFile& wanted = FontFiles[std::size_t(file)];
    try {
        face = std::make_unique<FontFace>(_freeType, folder / wanted.path);
    } catch (const std::runtime_error& error) {
        _runtime.GetLog().Write(LogLevel::Error,
                                "A font is missing; install " + std::string(wanted.package) + ": " + error.what());
        // One error is enough for a package.
        for (std::size_t other = 0; other < _faces.size(); ++other)
            if (FontFiles[other].package == wanted.package && !_faces[other]) _faces[other] = nullptr;
    }
    // A throw leaves this entry empty, but the loop above includes the file itself, so there is a
    // value to read here, if only null.
    return face->get();
}

const Glyph& Fonts::Find(char32_t character, Typeface typeface, bool bold) {
    // The lowest bit is bold, the next two are the typeface: a bold 'A' in Title gives 0x41 << 3 |
    // 2 << 1 | 1, which is 0x20D. References to the values outlast later insertions, as the map
    // does not move its elements.
    const auto [place, isNew] = _glyphs.try_emplace(character << 3 | std::uint32_t(typeface) << 1 | bold);
    if (!isNew) return place->second;
    const bool isTitle = typeface == Typeface::Title;
    // Title has no separate bold file, so it keeps its own, and only its fallback turns bold. The
    // cast works because File begins with the typefaces in their order.
    return place->second = Search(character, bold && !isTitle ? File::Bold : File(typeface), bold || isTitle);
}

Glyph Fonts::Search(char32_t character, File first, bool bold) {
    Glyph box{.advance = FixedWidth(character)};
    // Without the first font no fallback is tried, and the box is not marked as missing.
    if (character < 0x20 || !Open(first)) return box;
    for (const File file : {first, bold ? File::Bold : File::Text, File::Asian, File::Emoji, File::Symbols}) {
        const FontFace* const face = Open(file);
        const std::uint32_t index = face ? face->GlyphOf(character) : 0;
        if (index == 0) continue;
        // The font of emoji lists the marks that join them, and has no pictures for those.
        if (file == File::Emoji && box.advance == 0) break;
        return {face, index, face->Advance(index) * (face->HasColors() ? EmojiAdvance : 1),
                bold && file == File::Asian};
    }
    box.isMissing = box.advance > 0;
    return box;
}

float Fonts::CapitalHeight(Typeface typeface) {
    const FontFace* const face = Open(File(typeface));
    return face ? face->CapitalHeight() : BoxHeight;
}

std::optional<Glyph> Fonts::Picture(File file, char32_t character) {
    const FontFace* const face = Open(file);
    if (!face) return Glyph{.advance = 1};
    const std::uint32_t index = face->GlyphOf(character);
    return index ? std::optional(Glyph{face, index, 1}) : std::nullopt;
}

std::optional<Glyph> Fonts::Emoji(char32_t character) {
    return Picture(File::Emoji, character);
}

std::optional<Glyph> Fonts::Symbol(std::string_view name) {
    if (_symbols.empty() && Open(File::Symbols)) ReadSymbolNames();
    const auto found = _symbols.find(name);
    // 0xFFFF is no character in Unicode, so an unknown name ends in no glyph, yet still in a box
    // while the font is missing.
    return Picture(File::Symbols, found == _symbols.end() ? 0xFFFF : found->second);
}

void Fonts::ReadSymbolNames() {
    // .material-icons.anchor:before { content: "\f1cd"; }
    constexpr std::string_view BeforeName = ".material-icons.";
    std::string sheet;
    _runtime.Guard("reading the names of symbols", [&] { sheet = ReadFile(folder / SymbolNames); });
    for (std::size_t at = 0; (at = sheet.find(BeforeName, at)) != std::string::npos;) {
        at += BeforeName.size();
        // In the sample above, the name is "anchor" and the digits after the backslash give
        // 0xF1CD; parsing stops at the closing quote. Without a colon the second search fails too,
        // which ends the loop.
        const std::size_t nameEnd = sheet.find(':', at), code = sheet.find('\\', nameEnd);
        if (code == std::string::npos) break;
        std::uint32_t character = 0;
        std::from_chars(sheet.data() + code + 1, sheet.data() + sheet.size(), character, 16);
        _symbols.emplace(sheet.substr(at, nameEnd - at), character);
    }
}

}  // namespace Engine
