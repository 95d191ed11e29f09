#include "engine/ui/Text.h"

#include "engine/template/AssetFields.h"
#include "engine/template/Operations.h"
#include "engine/ui/Utf8.h"

namespace Engine {

ENGINE_OPERATION(TextGraphic, SetText);
ENGINE_COMPONENT(TextGraphic);
ENGINE_COMPONENT(Text);
template class Field<Text>;
ENGINE_OPERATION(Text, SetFontSize);
ENGINE_COMPONENT(SdfText);
ENGINE_OPERATION(SdfText, SetFontSize);
ENGINE_ASSET(SdfFont);

namespace {

constexpr float AnyWidth = 1e9f;

}  // namespace

bool FontAsset::HasCharacter(char32_t character) const {
    return characters->find(ToUtf8({&character, 1})) != std::string::npos;
}

void TextGraphic::SetCharacters(std::string_view text) {
    if (GetText() == text) return;
    _text->assign(text);
    SetAllDirty();
}

TextSettings TextGraphic::CommonSettings() const {
    return {.place = GetRect().LocalRect(),
            .lineSpacing = _lineSpacing,
            .alignment = _alignment,
            .color = GetColor(),
            .markup = _richText};
}

Vector2 TextGraphic::PreferredSize() const {
    const TextSettings settings = Settings();
    const float width = settings.wraps ? settings.place.size.x : AnyWidth;
    Measured& last = _measured;
    if (last.width == width && last.fontSize == settings.fontSize && last.lineSpacing == settings.lineSpacing &&
        last.wraps == settings.wraps && last.markup == settings.markup && last.text == GetText())
        return last.size;
    last.text = GetText();
    last.width = width;
    last.fontSize = settings.fontSize;
    last.lineSpacing = settings.lineSpacing;
    last.wraps = settings.wraps;
    last.markup = settings.markup;
    TextGenerator measurer;
    last.size = measurer.Measure(GetText(), settings, AnyWidth);
    if (settings.wraps && last.size.x > width) last.size.y = measurer.Measure(GetText(), settings, width).y;
    return last.size;
}

int TextGraphic::VisibleCharacterCount() {
    Mesh();
    return _generator.VisibleCharacterCount();
}

LayoutWish TextGraphic::Wish(Axis axis) const {
    return {0, Along(PreferredSize(), axis), -1};
}

void TextGraphic::OnPopulateMesh(UiMesh& mesh) {
    _generator.Populate(GetText(), Settings());
    const std::span<const UiVertex> vertices = _generator.Vertices();
    for (std::size_t i = 0; i + 8 <= vertices.size(); i += 4) mesh.AddQuad(vertices.subspan(i).first<4>());
}

void Text::SetBestFitLimits(int least, int most) {
    Set(_leastSize, std::max(least, 0));
    Set(_mostSize, std::max(most, least));
}

TextSettings Text::Settings() const {
    TextSettings settings = CommonSettings();
    settings.fontSize = float(_fontSize);
    settings.wraps = _horizontalOverflow == HorizontalOverflow::Wrap;
    settings.cutsHeight = _verticalOverflow == VerticalOverflow::Truncate;
    if (!_bestFit) return settings;
    TextGenerator measurer;
    const Vector2 room = settings.place.size + Vector2{0.01f, 0.01f};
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
    TextSettings settings = CommonSettings();
    settings.fontSize = _fontSize;
    settings.wraps = _wraps;
    settings.cutsWidth = settings.cutsHeight = _overflow != Overflow::Overflow;
    settings.ellipsis = _overflow == Overflow::Ellipsis;
    return settings;
}

}  // namespace Engine
