/*
 * Turns the fields of text widgets into TextSettings, by which a TextGenerator measures or lays
 * out the text. Both widgets start from CommonSettings and add their own font size, wrapping and
 * cutting. Preferred sizes come from one shared generator and the last result is remembered, while
 * drawing and the queries use the widget's own generator, so that measuring does not disturb lines
 * already handed out.
 */
#include "engine/ui/Text.h"

#include "engine/loop/Runtime.h"
#include "engine/template/AssetFields.h"
#include "engine/template/Operations.h"
#include "engine/ui/Utf8.h"

namespace Engine {

ENGINE_OPERATION(TextGraphic, SetText);
ENGINE_COMPONENT(TextGraphic);
ENGINE_COMPONENT(Text);
ENGINE_OPERATION(Text, SetFontSize);
ENGINE_COMPONENT(SdfText);
ENGINE_OPERATION(SdfText, SetFontSize);
ENGINE_ASSET(SdfFont);

namespace {

// Stands for no limit, so that only line feeds end a line.
constexpr float AnyWidth = 1e9f;

/// One for all texts, so that measuring allocates nothing.
TextGenerator& Measurer() {
    // Each measurement overwrites the one before, so take the result at once and keep no reference
    // to the lines.
    return Service<TextGenerator>();
}

}  // namespace

bool FontAsset::HasCharacter(char32_t character) const {
    // Comparing bytes is enough: in UTF-8 no character's bytes begin in the middle of another's.
    return characters->find(ToUtf8({&character, 1})) != std::string::npos;
}

void TextGraphic::SetCharacters(std::string_view text) {
    if (GetText() == text) return;
    _text->assign(text);
    SetAllDirty();
}

TextStyle TextGraphic::Style() const {
    return {_typeface, _bold, _italic, _underline, _outlineWidth, _outlineColor, _shadowOffset, _shadowColor};
}

void TextGraphic::SetStyle(const TextStyle& style) {
    // The style is compared as a whole and stored field by field, so that a change of several
    // parts marks the graphic dirty once.
    if (style == Style()) return;
    _typeface = style.typeface;
    _bold = style.bold;
    _italic = style.italic;
    _underline = style.underline;
    _outlineWidth = style.outlineWidth;
    _outlineColor = style.outlineColor;
    _shadowOffset = style.shadowOffset;
    _shadowColor = style.shadowColor;
    SetAllDirty();
}

TextSettings TextGraphic::CommonSettings(const FontAsset* font) const {
    TextStyle style = Style();
    // Typeface::Text counts as having no typeface of its own, and then the font's is taken.
    if (font && style.typeface == Typeface::Text) style.typeface = font->typeface;
    return {.place = GetRect().LocalRect(),
            .lineSpacing = _lineSpacing,
            .alignment = _alignment,
            .color = GetColor(),
            .markup = _richText,
            .style = style};
}

Vector2 TextGraphic::PreferredSize() const {
    const TextSettings settings = Settings();
    // Without wrapping the width of the rectangle does not matter, so resizing it keeps the
    // remembered size valid.
    const float width = settings.wraps ? settings.place.size.x : AnyWidth;
    Measured& last = _measured;
    // Whatever can alter the size has to be compared here and stored below, or a stale size is
    // returned. The text comes last, being the longest to compare.
    if (last.width == width && last.fontSize == settings.fontSize && last.lineSpacing == settings.lineSpacing &&
        last.wraps == settings.wraps && last.markup == settings.markup && last.style == settings.style &&
        last.text == GetText())
        return last.size;
    last.text = GetText();
    last.width = width;
    last.fontSize = settings.fontSize;
    last.lineSpacing = settings.lineSpacing;
    last.wraps = settings.wraps;
    last.markup = settings.markup;
    last.style = settings.style;
    TextGenerator& measurer = Measurer();
    last.size = measurer.Measure(GetText(), settings, AnyWidth);
    // The width stays that of the unbroken text, and only the height is measured again. Text 250
    // wide that breaks into three lines of 20 in a width of 100 gives 250 by 60.
    if (settings.wraps && last.size.x > width) last.size.y = measurer.Measure(GetText(), settings, width).y;
    return last.size;
}

const TextGenerator& TextGraphic::Lines() {
    _generator.Arrange(GetText(), Settings());
    return _generator;
}

LayoutWish TextGraphic::Wish(Axis axis) const {
    // For wrapped text the height depends on the present width, so the width has to be settled
    // first.
    return {0, Along(PreferredSize(), axis), -1};
}

void TextGraphic::OnPopulateMesh(UiMesh& mesh) {
    Lines().AddTo(mesh, PixelsPerUnit());
}

void Text::SetBestFitLimits(int least, int most) {
    Set(_leastSize, std::max(least, 0));
    Set(_mostSize, std::max(most, least));
}

TextSettings Text::Settings() const {
    TextSettings settings = CommonSettings(_font->get());
    settings.fontSize = float(_fontSize);
    settings.wraps = _horizontalOverflow == HorizontalOverflow::Wrap;
    settings.cutsHeight = _verticalOverflow == VerticalOverflow::Truncate;
    if (!_bestFit) return settings;
    TextGenerator& measurer = Measurer();
    const Vector2 room = settings.place.size + Vector2{0.01f, 0.01f};
    // Goes down from the largest size and stops at the first that fits. If none does, the smallest
    // one tried remains. Limits of 10 and 40 can cost 31 measurements on each call.
    for (int size = _mostSize; size >= _leastSize; --size) {
        settings.fontSize = float(size);
        const Vector2 needed = measurer.Measure(GetText(), settings, settings.place.size.x);
        if (needed.x <= room.x && needed.y <= room.y) break;
    }
    return settings;
}

void SdfText::Arrange(Axis axis) {
    if (_autoSizeContainer) GetRect().SetSize(axis, axis == Axis::Horizontal ? PreferredWidth() : PreferredHeight());
}

TextSettings SdfText::Settings() const {
    TextSettings settings = CommonSettings(_font->get());
    settings.fontSize = _fontSize;
    settings.wraps = _wraps;
    settings.cutsWidth = settings.cutsHeight = _overflow != Overflow::Overflow;
    settings.ellipsis = _overflow == Overflow::Ellipsis;
    const Material* const effect = material->get();
    static const NameId OutlineWidth("_OutlineWidth"), OutlineColor("_OutlineColor");
    static const NameId ShadowOffset("_ShadowOffset"), ShadowColor("_ShadowColor");
    if (!effect) return settings;
    // The material only supplies numbers here, and each property that it lacks leaves the widget's
    // own style in force.
    TextStyle& style = settings.style;
    if (effect->Has(OutlineWidth)) style.outlineWidth = effect->Number(OutlineWidth);
    if (effect->Has(OutlineColor)) style.outlineColor = effect->GetColor(OutlineColor);
    if (effect->Has(ShadowOffset))
        style.shadowOffset = {effect->Vector(ShadowOffset).x, effect->Vector(ShadowOffset).y};
    if (effect->Has(ShadowColor)) style.shadowColor = effect->GetColor(ShadowColor);
    return settings;
}

}  // namespace Engine
