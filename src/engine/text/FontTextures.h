#pragma once

#include <string_view>
#include <tuple>

#include "engine/artwork/Atlas.h"
#include "engine/text/Fonts.h"
#include "engine/text/FreeType.h"

namespace Engine {

/// The pictures from which texts are drawn, painted into the atlas on first use: `runtime.Service<FontTextures>()`.
class FontTextures {
public:
    explicit FontTextures(Runtime& runtime);

    struct Picture {
        AtlasPlace place;  ///< without a page for a glyph that shows nothing
        Vector2 corner;    ///< the lower left one, in whole pixels from the pen on the baseline
    };
    /// Good until the atlas has a new edition.
    const Picture& Find(const Glyph& glyph, const GlyphLook& look);
    /// The same picture, but not kept.
    static GlyphPicture Paint(const Glyph& glyph, const GlyphLook& look);
    /// The look of a character of a text with this size in pixels, at a whole pixel.
    static GlyphLook LookInText(const Glyph& glyph, float size);

    /// Paints characters ahead of their first use, so that no text has to wait for them. The size is in pixels.
    void Prepare(Typeface typeface, std::string_view characters, int size);
    /// How many pictures were painted so far.
    int PaintedCount() const { return _painted; }

private:
    using Key = std::tuple<const FontFace*, std::uint32_t, float, float, float, float, bool, bool>;

    Fonts& _fonts;
    Atlas& _atlas;
    AtlasEntries<Key, Picture> _pictures;
    int _painted = 0;
};

}  // namespace Engine
