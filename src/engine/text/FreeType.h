#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <span>

#include "engine/device/Files.h"
#include "engine/render/Texture.h"

struct FT_FaceRec_;
struct FT_LibraryRec_;

namespace Engine {

/// The library that reads fonts and fills outlines: `runtime.Service<FreeType>()`.
class FreeType {
public:
    FreeType();
    ~FreeType();
    FreeType(const FreeType&) = delete;
    FreeType& operator=(const FreeType&) = delete;

    /// Hears of pixels in a row that an outline covers by the same share.
    using Covered = std::function<void(int x, int y, int length, float share)>;
    /// Tells what a polygon covers of a picture with this size. Corners are in pixels.
    void Fill(std::span<const Vector2> corners, int width, int height, const Covered& covered) const;

private:
    friend class FontFace;

    FT_LibraryRec_* _library = nullptr;
};

/// How a glyph is painted; lengths are pixels.
struct GlyphLook {
    float size = 0;
    float shift = 0;    ///< to the right, less than a pixel
    float outline = 0;  ///< how much it grows all round
    bool thickened = false, slanted = false;
    bool hinted = false;  ///< level strokes move onto rows of pixels; widths stay

    friend bool operator==(const GlyphLook&, const GlyphLook&) = default;
};

struct GlyphPicture {
    Texture picture;  ///< premultiplied; white unless the font has colours
    Vector2 corner;   ///< the lower left one, in whole pixels from the pen on the baseline
};

/// One font file. Its measures are shares of the font size, the same at all sizes and on all machines.
class FontFace {
public:
    /// Throws std::runtime_error when the file cannot be read or holds no font.
    FontFace(const FreeType& freeType, const std::filesystem::path& file);
    ~FontFace();
    FontFace(const FontFace&) = delete;
    FontFace& operator=(const FontFace&) = delete;

    /// 0 for a character that the font lacks.
    std::uint32_t GlyphOf(char32_t character) const;
    float Advance(std::uint32_t glyph) const;
    float CapitalHeight() const { return _capitalHeight; }
    /// Its glyphs are square pictures as high as the font size, which stand on the baseline.
    bool HasColors() const;

    /// Without pixels for a glyph that shows nothing or is broken.
    GlyphPicture Paint(std::uint32_t glyph, const GlyphLook& look) const;

private:
    GlyphPicture PaintColors(std::uint32_t glyph, int side) const;

    MappedFile _file;
    FT_FaceRec_* _face = nullptr;
    float _capitalHeight = 0;
};

}  // namespace Engine
