/*
 * Turns the characters that a TextGenerator has arranged into vertices and triangles of a UiMesh.
 * With pixels per unit given, AddTo hands over to a Printer, which reserves four vertices for each
 * character first and then adds triangles from back to front: shadows, outlines, and last the
 * glyphs with their lines. Sizes and places are worked out in pixels relative to the first
 * baseline, and SetQuad alone turns them back into units. Without pixels AddTo fills the cells
 * itself and asks for no textures.
 */
#include "engine/loop/Runtime.h"
#include "engine/text/FontTextures.h"
#include "engine/ui/TextGenerator.h"

namespace Engine {

namespace {

// In the order upper left, upper right, lower right, lower left, with y pointing up. Positions and
// texture coordinates both go through this table, so they stay matched.
constexpr Vector2 QuadCorners[] = {{0, 1}, {1, 1}, {1, 0}, {0, 0}};

}  // namespace

/// Turns arranged characters into quads that cover whole pixels, counted from the start of the first baseline.
class TextGenerator::Printer {
public:
    // The text needs at least one line, since the origin is read from the first. The printer keeps
    // references to the text, its style and the mesh, so it must not outlive them.
    Printer(const TextGenerator& text, UiMesh& mesh, float pixelsPerUnit)
        : _text(text),
          _style(text._settings.style),
          _mesh(mesh),
          _textures(Service<FontTextures>()),
          _scale(pixelsPerUnit),
          _origin{text._lines.front().left, text._lines.front().baseline},
          _first(mesh.vertices.size()) {}

    void Print() {
        // The quads lie on whole pixels only relative to this point, so the mesh has to be moved
        // as a whole by it.
        _mesh.anchor = _origin;
        // Characters own the vertices from _first on, four each, whether they show or not, so that
        // the quad of a character can be found by its index. Those that are never set stay
        // collapsed at the origin and get no triangles.
        _mesh.vertices.resize(_first + 4 * _text._characters.size(), {.position = _origin});
        // Outlines go in steps of half a pixel and are at least one pixel wide: 0.8 units at 1.6
        // pixels each are 1.28 pixels, doubled 2.56, rounded 3, which gives 1.5.
        const float outline =
            _style.outlineWidth > 0 ? std::max(std::round(_style.outlineWidth * _scale * 2) / 2, 1.0f) : 0;
        if (_style.shadowOffset != Vector2{}) {
            const Vector2 offset = _style.shadowOffset * _scale;
            // The shadow gets the outline's width too, so that it has the shape of the outlined
            // glyph.
            PrintBehind(_style.shadowColor, outline, {AtLeastAPixel(offset.x), AtLeastAPixel(offset.y)});
        }
        if (outline > 0) PrintBehind(_style.outlineColor, outline, {});
        ForVisible([&](int index, const Character& character, float baseline) {
            if (_text.Shows(index))
                PrintGlyph(_first + 4 * std::size_t(index), character, baseline, character.look.color, 0, {});
            // Lines do not ask Shows, so they run on without gaps below characters that show
            // nothing.
            if (character.look.underlined) PrintLine(character, baseline, UnderlineHeight);
            if (character.look.struck) PrintLine(character, baseline, StrikeHeight);
        });
    }

private:
    // Shares of the font size above the baseline.
    static constexpr float UnderlineHeight = -0.15f, StrikeHeight = 0.25f, EmojiBottom = -0.2f;
    static constexpr float LineThickness = 0.06f, EmojiSide = 1.1f;
    /// Small glyphs are painted for so many places within a pixel, which keeps the gaps between them even.
    static constexpr float Shifts = 4, LargestShifted = 40;
    /// In pixels. Larger glyphs are stretched, or a stranger's markup could fill all memory.
    static constexpr float LargestPainted = 256;

    // Zero stays zero, but anything else moves at least one whole pixel and keeps its sign: 0.3
    // becomes 1, -0.3 becomes -1 and -2.6 becomes -3.
    static float AtLeastAPixel(float way) {
        return way == 0 ? 0 : std::copysign(std::max(std::round(std::abs(way)), 1.0f), way);
    }

    // Visits the characters before _visible, line by line. Baselines are rounded here once for a
    // whole line, so its glyphs cannot end up on different rows of pixels.
    template <class Visit>
    void ForVisible(const Visit& visit) const {
        for (const Line& line : _text._lines)
            for (int i = line.first; i < std::min(line.end, _text._visible); ++i)
                visit(i, _text._characters[std::size_t(i)], std::round((line.baseline - _origin.y) * _scale));
    }

    void PrintBehind(const Color& color, float outline, Vector2 offset) {
        ForVisible([&](int index, const Character& character, float baseline) {
            // The glyph is null for markup, so Shows has to be asked before IsEmoji follows the
            // pointer.
            if (!_text.Shows(index) || IsEmoji(character)) return;
            // Fades along with the character: a shadow of alpha 0.5 behind a character of alpha
            // 0.5 gets 0.25.
            const Color faded{color.r, color.g, color.b, color.a * character.look.color.a};
            PrintGlyph(NewQuad(), character, baseline, faded, outline, offset);
        });
    }

    static bool IsEmoji(const Character& character) {
        return character.glyph->face && character.glyph->face->HasColors();
    }

    void PrintGlyph(std::size_t quad, const Character& character, float baseline, Color color, float outline,
                    Vector2 offset) {
        float size = character.look.size * _scale;
        Vector2 pen{(character.left - _origin.x) * _scale, baseline};
        if (IsEmoji(character)) {
            // Half the difference between advance and side centres the picture in the width of its
            // character.
            pen += Vector2{(Fonts::EmojiAdvance - EmojiSide) / 2 * size, std::round(EmojiBottom * size)};
            size *= EmojiSide;
            // Emojis bring their own colours, so the text's colour must not tint them; only its
            // alpha is kept.
            color = {1, 1, 1, color.a};
        }
        // A glyph of 512 pixels gets a stretch of 2: it is painted at 256, and its corner and size
        // are doubled below. The outline is divided by the same factor, so it comes out at its
        // full width.
        const float stretch = std::max(size / LargestPainted, 1.0f);
        GlyphLook look = FontTextures::LookInText(*character.glyph, size / stretch);
        look.outline = std::min(outline / stretch, LargestPainted);
        look.slanted = character.look.italic;
        const bool isShifted = size <= LargestShifted && !Fonts::IsWide(character.code) && !IsEmoji(character);
        // The pen is split into a whole pixel and a shift from 0 to below 1 that is painted into
        // the glyph. 12.3 is rounded to 12.25, which is pixel 12 and shift 0.25; -0.3 becomes
        // -0.25, which is pixel -1 and shift 0.75. Without shifting the pen is a whole number and
        // the shift 0.
        pen.x = isShifted ? std::round(pen.x * Shifts) / Shifts : std::round(pen.x);
        look.shift = pen.x - std::floor(pen.x);
        pen.x -= look.shift;

        const auto& [place, corner] = _textures.Find(*character.glyph, look);
        if (!place.page) return;
        // Has to come before SetQuad, because triangles belong to the texture that was in use when
        // they were added.
        _mesh.UseTexture(place.page);
        SetQuad(quad, {pen + offset + corner * stretch, place.size * stretch}, color, place.uv);
    }

    void PrintLine(const Character& character, float baseline, float height) {
        const float size = character.look.size * _scale, start = (character.left - _origin.x) * _scale;
        // Both ends are rounded, not the width, so that pieces of neighbours meet. A character
        // from 10.4 with width 7.3 gets 10 to 18, and the next one, which starts at 17.7, begins
        // at 18 as well.
        const float left = std::round(start), right = std::round(start + character.width * _scale);
        const Rect line{{left, baseline + std::round(height * size)},
                        {right - left, AtLeastAPixel(LineThickness * size)}};
        // Every page of the atlas is white at its origin.
        SetQuad(NewQuad(), line, character.look.color, {});
    }

    // Answers an index and no pointer, since the vertices may move in memory when more are added.
    std::size_t NewQuad() {
        _mesh.vertices.resize(_mesh.vertices.size() + 4, {.position = _origin});
        return _mesh.vertices.size() - 4;
    }

    void SetQuad(std::size_t quad, const Rect& pixels, const Color& color, const Rect& uv) {
        const Rect place{_origin + pixels.min / _scale, pixels.size / _scale};
        for (std::size_t i = 0; i < 4; ++i)
            _mesh.vertices[quad + i] = {.position = place.min + place.size * QuadCorners[i],
                                        .color = color,
                                        .uv = {uv.min + uv.size * QuadCorners[i]}};
        const auto first = std::uint32_t(quad);
        _mesh.AddTriangle(first, first + 1, first + 2);
        _mesh.AddTriangle(first + 2, first + 3, first);
    }

    const TextGenerator& _text;
    const TextStyle& _style;
    UiMesh& _mesh;
    FontTextures& _textures;
    const float _scale;
    const Vector2 _origin;
    const std::size_t _first;  ///< the first vertex of the first character
};

void TextGenerator::AddTo(UiMesh& mesh, float pixelsPerUnit) const {
    if (pixelsPerUnit > 0) return Printer(*this, mesh, pixelsPerUnit).Print();
    for (int i = 0; i < CharacterCount(); ++i) {
        // What has no room or shows nothing still gets its four vertices, all at the corner of its
        // cell, so the count for each character stays the same.
        const Rect cell = i < _visible && Shows(i) ? CellOf(i) : Rect{CellOf(i).min, {}};
        std::array<UiVertex, 4> quad;
        for (std::size_t corner = 0; corner < 4; ++corner)
            quad[corner] = {.position = cell.min + cell.size * QuadCorners[corner],
                            .color = _characters[std::size_t(i)].look.color};
        mesh.AddQuad(quad);
    }
}

}  // namespace Engine
