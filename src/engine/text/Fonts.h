#pragma once

#include <array>
#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/text/TextStyle.h"

namespace Engine {

class FontFace;
class FreeType;
class Runtime;

/// What stands for a character.
struct Glyph {
    const FontFace* face = nullptr;  ///< null for the built-in font, whose glyphs are boxes
    std::uint32_t index = 0;
    float advance = 0;       ///< as a share of the font size
    bool thickened = false;  ///< bold is wanted, and its font has no such cut
    bool isMissing = false;  ///< no font has the character
};

/// The system's fonts, opened when they are first needed: `runtime.Service<Fonts>()`.
///
/// What a typeface lacks comes from the text font, then from those for Chinese, Japanese and Korean, for emoji and for
/// symbols. Widths are those of the font files without hints, so every machine lays out alike at every scale. There is
/// no kerning, shaping or right-to-left text. A font that is missing is logged once, with its package; the built-in
/// font takes its place.
class Fonts {
public:
    // Shares of the font size.
    static constexpr float EmojiAdvance = 1.2f;
    static constexpr float BoxHeight = 0.7f;  ///< of the glyphs of the built-in font

    explicit Fonts(Runtime& runtime);
    ~Fonts();

    /// Where the packages put their files. Change it before any text is measured.
    std::filesystem::path folder = "/usr/share";

    /// Takes the built-in font for everything, so that a test can foretell widths: the font size for wide characters,
    /// nothing for marks that join the one before, else half of the size. Call it before any text is measured.
    void UseFixedWidths() { _fixedWidths = true; }

    const Glyph& Find(char32_t character, Typeface typeface, bool bold);
    /// As a share of the font size.
    float CapitalHeight(Typeface typeface);

    // Pictures that fill a square of the font size. Nothing for what the font does not know; a box while it is missing.
    std::optional<Glyph> Symbol(std::string_view name);
    std::optional<Glyph> Emoji(char32_t character);

    /// The characters of Asian scripts and pictures, between any two of which a line may break.
    static bool IsWide(char32_t character);

private:
    /// The first are those of the typefaces.
    enum class File { Text, Medium, Title, Bold, Asian, Emoji, Symbols, Count };

    /// Null when it is missing.
    const FontFace* Open(File file);
    Glyph Search(char32_t character, File first, bool bold);
    std::optional<Glyph> Picture(File file, char32_t character);
    void ReadSymbolNames();

    Runtime& _runtime;
    const FreeType& _freeType;
    bool _fixedWidths = false;
    /// Empty until it was tried.
    std::array<std::optional<std::unique_ptr<FontFace>>, std::size_t(File::Count)> _faces;
    std::unordered_map<std::uint32_t, Glyph> _glyphs;
    std::map<std::string, char32_t, std::less<>> _symbols;
};

}  // namespace Engine
