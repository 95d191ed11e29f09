/*
 * Fills polygons, and measures and paints the glyphs of a font file, by means of FreeType.
 * FontFace measures in unscaled font units. It paints outlines by loading, reshaping, growing and
 * rendering them in that order, while fonts of colour bitmaps take the shorter way through
 * PaintColors. Pictures leave with their lowest row first.
 */
#include "engine/text/FreeType.h"

#include <freetype/freetype.h>
#include <freetype/ftadvanc.h>
#include <freetype/ftglyph.h>
#include <freetype/ftoutln.h>
#include <freetype/ftstroke.h>

#include <array>
#include <stdexcept>

#include "engine/render/Picture.h"

namespace Engine {

namespace {

/// FreeType counts in 64ths of a pixel.
FT_Pos Subpixels(float pixels) {
    return std::lround(pixels * 64);
}

/// Pixels are mixed as they are stored, in which light letters on dark ground come out too thin.
std::uint8_t Strengthened(std::uint8_t coverage) {
    // Computed once. The ends stay at 0 and 255 and the middle rises: 128 becomes 142.
    static const auto table = [] {
        std::array<std::uint8_t, 256> values;
        for (std::size_t i = 0; i < values.size(); ++i)
            values[i] = std::uint8_t(std::lround(255 * std::pow(float(i) / 255, 0.85f)));
        return values;
    }();
    return table[coverage];
}

// Swaps the glyph for its outer border and frees the old one. If no stroker can be made, the glyph
// stays as it was.
void Grow(FT_Library library, FT_Glyph& glyph, float pixels) {
    FT_Stroker stroker = nullptr;
    if (FT_Stroker_New(library, &stroker)) return;
    FT_Stroker_Set(stroker, Subpixels(pixels), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
    FT_Stroker_Done(stroker);
}

/// `read` makes a pixel of the bytes of a row and a column in it.
template <class Read>
Texture PictureOf(const FT_Bitmap& bitmap, Read read) {
    Texture picture(int(bitmap.width), int(bitmap.rows));
    picture.pixels.reserve(std::size_t(bitmap.width) * bitmap.rows);
    // The bitmap begins with its top row, so reading starts at the last. Rows are pitch bytes
    // apart, which may be more than their pixels fill.
    for (int row = picture.height - 1; row >= 0; --row)
        for (int x = 0; x < picture.width; ++x) picture.pixels.push_back(read(bitmap.buffer + row * bitmap.pitch, x));
    return picture;
}

}  // namespace

FreeType::FreeType() {
    if (FT_Init_FreeType(&_library)) throw std::runtime_error("FreeType cannot start");
}

FreeType::~FreeType() {
    // Faces need the library for their own release, so every FontFace must be gone before this.
    FT_Done_FreeType(_library);
}

void FreeType::Fill(std::span<const Vector2> corners, int width, int height, const Covered& covered) const {
    FT_Outline outline;
    if (corners.size() < 3 || FT_Outline_New(_library, FT_UInt(corners.size()), 1, &outline)) return;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        outline.points[i] = {Subpixels(corners[i].x), Subpixels(corners[i].y)};
        outline.tags[i] = FT_CURVE_TAG_ON;
    }
    outline.contours[0] = short(corners.size() - 1);
    FT_Raster_Params raster{};
    // Direct mode draws no bitmap but hands over spans, and clipping keeps them inside the
    // picture.
    raster.flags = FT_RASTER_FLAG_AA | FT_RASTER_FLAG_DIRECT | FT_RASTER_FLAG_CLIP;
    raster.clip_box = {0, 0, width, height};
    raster.user = const_cast<Covered*>(&covered);
    raster.gray_spans = [](int y, int count, const FT_Span* spans, void* listener) {
        for (const FT_Span& span : std::span(spans, std::size_t(count)))
            (*static_cast<const Covered*>(listener))(span.x, y, span.len, float(span.coverage) / 255);
    };
    FT_Outline_Render(_library, &outline, &raster);
    FT_Outline_Done(_library, &outline);
}

FontFace::FontFace(const FreeType& freeType, const std::filesystem::path& file) : _file(file) {
    const auto* const bytes = reinterpret_cast<const FT_Byte*>(_file.Bytes().data());
    // The face reads these bytes without copying them, so _file has to stay mapped until
    // FT_Done_Face. Index 0 takes the first font of a collection.
    if (FT_New_Memory_Face(freeType._library, bytes, FT_Long(_file.Bytes().size()), 0, &_face))
        throw std::runtime_error(file.string() + " holds no font");
    // A font of bitmaps comes in fixed sizes, one of which must be selected before glyphs are
    // loaded.
    if (HasColors())
        FT_Select_Size(_face, 0);
    else if (FT_Load_Char(_face, 'H', FT_LOAD_NO_SCALE) == 0)
        _capitalHeight = float(_face->glyph->metrics.horiBearingY) / _face->units_per_EM;
}

FontFace::~FontFace() {
    FT_Done_Face(_face);
}

std::uint32_t FontFace::GlyphOf(char32_t character) const {
    return FT_Get_Char_Index(_face, character);
}

bool FontFace::HasColors() const {
    // Fonts without scalable outlines count as coloured; PaintColors turns away bitmaps of other
    // kinds.
    return !FT_IS_SCALABLE(_face);
}

float FontFace::Advance(std::uint32_t glyph) const {
    if (HasColors()) return 1;
    FT_Fixed advance = 0;
    // The result is in font units: 1024 of 2048 per em give 0.5. After an error the advance stays
    // 0.
    FT_Get_Advance(_face, glyph, FT_LOAD_NO_SCALE, &advance);
    return float(advance) / _face->units_per_EM;
}

GlyphPicture FontFace::Paint(std::uint32_t glyph, const GlyphLook& look) const {
    if (HasColors()) return PaintColors(glyph, int(std::lround(look.size)));
    const FT_Int32 hints = look.hinted ? FT_LOAD_FORCE_AUTOHINT | FT_LOAD_TARGET_LIGHT : FT_LOAD_NO_HINTING;
    // At 72 dots per inch a point is a pixel, so the size needs no conversion beyond 64ths.
    if (FT_Set_Char_Size(_face, 0, Subpixels(look.size), 72, 72) ||
        FT_Load_Glyph(_face, glyph, hints | FT_LOAD_NO_BITMAP))
        return {};
    FT_Outline& outline = _face->glyph->outline;
    if (look.thickened) FT_Outline_EmboldenXY(&outline, Subpixels(look.size / 28), 0);
    if (look.slanted) {
        constexpr FT_Fixed One = 0x10000;
        // Moves a point right by a fifth of its height: 2 pixels at 10 pixels above the baseline,
        // which itself stays.
        constexpr FT_Matrix Slant{One, One / 5, 0, One};
        FT_Outline_Transform(&outline, &Slant);
    }
    FT_Outline_Translate(&outline, Subpixels(look.shift), 0);

    FT_Glyph shape = nullptr;
    if (FT_Get_Glyph(_face->glyph, &shape)) return {};
    if (look.outline > 0) Grow(_face->glyph->library, shape, look.outline);
    GlyphPicture painted;
    // On success the outline glyph is freed and shape points to the bitmap glyph; on failure it is
    // unchanged. FT_Done_Glyph fits both.
    if (FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, nullptr, true) == 0) {
        const auto& filled = *reinterpret_cast<FT_BitmapGlyph>(shape);
        painted.picture = PictureOf(filled.bitmap, [&look](const std::uint8_t* row, int x) {
            const std::uint8_t white = look.hinted ? Strengthened(row[x]) : row[x];
            return Pixel{white, white, white, white};
        });
        // With the top 9 rows above the baseline and a height of 12, the corner lies at -3.
        painted.corner = {float(filled.left), float(filled.top - painted.picture.height)};
    }
    FT_Done_Glyph(shape);
    return painted;
}

GlyphPicture FontFace::PaintColors(std::uint32_t glyph, int side) const {
    if (side <= 0 || FT_Load_Glyph(_face, glyph, FT_LOAD_COLOR)) return {};
    const FT_Bitmap& bitmap = _face->glyph->bitmap;
    if (bitmap.pixel_mode != FT_PIXEL_MODE_BGRA) return {};
    // FreeType stores blue first. A bitmap of 136 by 128 then loses 4 columns on each side before
    // it is resized.
    const Texture whole = PictureOf(bitmap, [](const std::uint8_t* row, int x) {
        return Pixel{row[4 * x + 2], row[4 * x + 1], row[4 * x], row[4 * x + 3]};
    });
    // The pictures are a little wider than high, and empty at their sides.
    const Texture square = Crop(whole, (whole.width - whole.height) / 2, 0, whole.height, whole.height);
    return {Resize(square, side, side), {}};
}

}  // namespace Engine
