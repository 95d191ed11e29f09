/*
 * Paints glyphs into the atlas and finds them there again by glyph and look. On a miss, Find has
 * Paint make the pixels, from the font face or as a hollow box, and stores their place and corner.
 * Prepare sends characters through Fonts and LookInText into the same Find.
 */
#include "engine/text/FontTextures.h"

#include "engine/loop/Runtime.h"
#include "engine/ui/Utf8.h"

namespace Engine {

namespace {

// At size 28, advance 0.5 and no outline, the line is 2 thick and the box 10 by 20 with its corner
// at (2, 0). An outline of 1 adds a pixel on every side and 2 to the line.
GlyphPicture PaintBox(float advance, const GlyphLook& look) {
    const int grown = int(std::lround(look.outline)), line = std::max(int(look.size / 14), 1) + 2 * grown;
    const int margin = int(std::lround(look.size * 0.08f));
    const int width = std::max(int(std::lround(advance * look.size)) - 2 * margin, 1) + 2 * grown;
    const int height = std::max(int(std::lround(Fonts::BoxHeight * look.size)), 1) + 2 * grown;
    GlyphPicture box{Texture(width, height), {float(margin - grown), float(-grown)}};
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            const bool isOnLine = std::min({x, y, width - 1 - x, height - 1 - y}) < line;
            box.picture.pixels.push_back(ToPixel(isOnLine ? Color::White() : Color::Clear()));
        }
    return box;
}

}  // namespace

FontTextures::FontTextures(Runtime& runtime) : _fonts(runtime.Service<Fonts>()), _atlas(runtime.Service<Atlas>()) {}

GlyphPicture FontTextures::Paint(const Glyph& glyph, const GlyphLook& look) {
    if (glyph.face) return glyph.face->Paint(glyph.index, look);
    return glyph.advance > 0 ? PaintBox(glyph.advance, look) : GlyphPicture{};
}

// A size of 13.1 is 52.4 quarters, rounded to 52, so 13.
GlyphLook FontTextures::LookInText(const Glyph& glyph, float size) {
    // Sizes that nobody could tell apart share their pictures.
    return {.size = std::round(size * 4) / 4, .thickened = glyph.thickened, .hinted = true};
}

const FontTextures::Picture& FontTextures::Find(const Glyph& glyph, const GlyphLook& look) {
    // Boxes all have a null face and index 0, so the key needs the advance to tell narrow ones
    // from wide ones.
    const Key key{glyph.face, glyph.index,  glyph.advance,  look.size,
                  look.shift, look.outline, look.thickened, look.slanted};
    return _pictures.Find(_atlas, key, [&] {
        ++_painted;
        const GlyphPicture painted = Paint(glyph, look);
        return Picture{_atlas.Add(painted.picture), painted.corner};
    });
}

void FontTextures::Prepare(Typeface typeface, std::string_view characters, int size) {
    while (!characters.empty()) {
        const Glyph& glyph = _fonts.Find(TakeCharacter(characters), typeface, false);
        Find(glyph, LookInText(glyph, float(size)));
    }
}

}  // namespace Engine
