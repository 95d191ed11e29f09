#pragma once

#include <optional>
#include <string>

#include "engine/assets/Asset.h"
#include "engine/render/Material.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/TextGenerator.h"

namespace Engine {

/// What both kinds of font have in common.
class FontAsset : public Asset, public FieldOwner {
public:
    /// All that the font can draw, as one text.
    Field<std::string> characters{this, "characters"};
    /// Draws the texts that have this font and no typeface of their own.
    Field<Typeface> typeface{this, "typeface"};
    bool HasCharacter(char32_t character) const;
};
class Font : public FontAsset {};
/// A font of the signed-distance-field renderer.
class SdfFont : public FontAsset {
public:
    /// These draw the characters that it lacks itself.
    std::vector<std::shared_ptr<SdfFont>> fallbacks;
};

/// What both kinds of text have in common.
class TextGraphic : public Graphic {
public:
    const std::string& GetText() const { return _text; }
    void SetText(const std::string& text) { SetCharacters(text); }
    /// The same for characters in any buffer; allocates nothing once the text has held as many.
    void SetCharacters(std::string_view text);

    void SetAlignment(Alignment alignment) { Set(_alignment, alignment); }
    /// Whether markup such as <color=#FF8000> is read; see TextSettings.
    void SetRichText(bool rich) { Set(_richText, rich); }

    TextStyle Style() const;
    void SetStyle(const TextStyle& style);

    /// The width of the text without line breaks of ours.
    float PreferredWidth() const { return PreferredSize().x; }
    /// The height that it needs at the present width.
    float PreferredHeight() const { return PreferredSize().y; }
    /// How many characters from the start have room.
    int VisibleCharacterCount() { return Lines().VisibleCharacterCount(); }
    /// Whether something has no room, or reaches beyond the rectangle.
    bool IsCut() { return Lines().IsCut(); }
    /// Those that no font has.
    std::u32string MissingCharacters() { return Lines().MissingCharacters(); }
    /// Lays the text out as it stands now. Good until the next call or drawing.
    const TextGenerator& Lines();
    /// How the text is laid out in a rectangle of the present size.
    virtual TextSettings Settings() const = 0;

    LayoutWish Wish(Axis axis) const override;

protected:
    template <class T>
    void Set(Field<T>& field, const std::type_identity_t<T>& value) {
        if (field.Change(value)) SetAllDirty();
    }
    TextSettings CommonSettings(const FontAsset* font) const;
    void OnPopulateMesh(UiMesh& mesh) override;

private:
    Vector2 PreferredSize() const;

    Field<std::string> _text{this, "text"};
    Field<Alignment> _alignment{this, "alignment"};
    Field<bool> _richText{this, "richText", true};
    Field<float> _lineSpacing{this, "lineSpacing", 1};
    Field<Typeface> _typeface{this, "typeface"};
    Field<bool> _bold{this, "bold"};
    Field<bool> _italic{this, "italic"};
    Field<bool> _underline{this, "underline"};
    Field<float> _outlineWidth{this, "outlineWidth"};
    Field<Color> _outlineColor{this, "outlineColor", Color::Black()};
    Field<Vector2> _shadowOffset{this, "shadowOffset"};
    Field<Color> _shadowColor{this, "shadowColor", Color::Black()};
    TextGenerator _generator;

    /// Of the last measurement, and what it was made for.
    struct Measured {
        std::string text;
        float width = -1, fontSize = -1, lineSpacing = -1;
        bool wraps = false, markup = false;
        TextStyle style;
        Vector2 size;
    };
    mutable Measured _measured;
};

/// The basic text widget.
class Text : public TextGraphic {
public:
    enum class HorizontalOverflow { Wrap, Overflow };
    enum class VerticalOverflow { Truncate, Overflow };

    int FontSize() const { return _fontSize; }
    void SetFontSize(int size) { Set(_fontSize, std::max(size, 0)); }
    HorizontalOverflow GetHorizontalOverflow() const { return _horizontalOverflow; }
    void SetHorizontalOverflow(HorizontalOverflow overflow) { Set(_horizontalOverflow, overflow); }
    VerticalOverflow GetVerticalOverflow() const { return _verticalOverflow; }
    void SetVerticalOverflow(VerticalOverflow overflow) { Set(_verticalOverflow, overflow); }
    /// Takes the largest font size between the limits with which everything fits.
    bool IsBestFit() const { return _bestFit; }
    void SetBestFit(bool bestFit) { Set(_bestFit, bestFit); }
    void SetBestFitLimits(int least, int most);
    const std::shared_ptr<Font>& GetFont() const { return _font; }
    void SetFont(std::shared_ptr<Font> font) { Set(_font, font); }

    TextSettings Settings() const override;

private:
    Field<int> _fontSize{this, "fontSize", 14};
    Field<HorizontalOverflow> _horizontalOverflow{this, "horizontalOverflow"};
    Field<VerticalOverflow> _verticalOverflow{this, "verticalOverflow"};
    Field<bool> _bestFit{this, "bestFit"};
    Field<int> _leastSize{this, "bestFitMinSize", 10};
    Field<int> _mostSize{this, "bestFitMaxSize", 40};
    Field<std::shared_ptr<Font>> _font{this, "font"};
};

/// The text widget of the signed-distance-field renderer.
class SdfText : public TextGraphic {
public:
    enum class Overflow { Overflow, Ellipsis, Truncate };

    float FontSize() const { return _fontSize; }
    void SetFontSize(float size) { Set(_fontSize, std::max(size, 0.0f)); }
    void SetWraps(bool wraps) { Set(_wraps, wraps); }
    Overflow GetOverflow() const { return _overflow; }
    void SetOverflow(Overflow overflow) { Set(_overflow, overflow); }
    /// Gives the rectangle the size of the text.
    bool SizesContainer() const { return _autoSizeContainer; }
    void SetSizesContainer(bool sizes) { Set(_autoSizeContainer, sizes); }
    const std::shared_ptr<SdfFont>& GetFont() const { return _font; }
    void SetFont(std::shared_ptr<SdfFont> font) { Set(_font, font); }
    /// Gives the glyphs an outline (_OutlineWidth, _OutlineColor) or a shadow (_ShadowOffset, _ShadowColor); null for
    /// plain ones.
    const std::shared_ptr<Material>& GetMaterial() const { return material; }
    void SetMaterial(std::shared_ptr<Material> effect) { Set(material, effect); }

    bool SizesItself() const override { return _autoSizeContainer; }
    void Arrange(Axis axis) override;
    const Material* DrawnWith() const override { return nullptr; }
    TextSettings Settings() const override;

private:
    Field<float> _fontSize{this, "fontSize", 14};
    Field<bool> _wraps{this, "wordWrapping", true};
    Field<Overflow> _overflow{this, "overflow"};
    Field<bool> _autoSizeContainer{this, "autoSizeContainer"};
    Field<std::shared_ptr<SdfFont>> _font{this, "font"};
};

}  // namespace Engine
