#pragma once

#include <string>
#include <string_view>

#include "core/memory/RefCountedObject.h"
#include "core/types/ITextElementHandle.h"
#include "engine/ui/Text.h"

namespace Utility::UI {

class ICountedTextElement : public Utility::MemoryManagement::IRefCountedObject, public ITextElementHandle {};

/// Writes and reads the text of either kind of text widget. Without a widget, or once it is destroyed, reads give
/// nothing and writes do nothing.
class TextElementWrapper final
    : public Utility::MemoryManagement::RefCountedObject<TextElementWrapper, ICountedTextElement> {
public:
    static constexpr int ReserveSize = 100;

    static Utility::MemoryManagement::Counted<TextElementWrapper> Allocate(Engine::Graphic* graphic);

    /// Binds another widget. One that shows no text is reported as an error; none leaves everything as it is.
    void UpdateHandle(Engine::Graphic* graphic);
    void UpdateHandle() override { UpdateHandle(_graphic); }

    Engine::Text* TextUI() const { return dynamic_cast<Engine::Text*>(_text.Get()); }
    Engine::SdfText* TextSdf() const { return dynamic_cast<Engine::SdfText*>(_text.Get()); }
    Engine::RectTransform* RectTransform() const { return _text ? &_text->GetRect() : nullptr; }
    /// Whether the widget cuts off lines that have no room.
    bool IsTextTruncateMode() const;

    const std::type_info& GetElementType() const override;
    void SetCharArray(std::string_view characters) override;
    float PreferredWidth() const override { return _text ? _text->PreferredWidth() : 0; }
    float PreferredHeight() const override { return _text ? _text->PreferredHeight() : 0; }
    float FontSize() const override;
    /// The basic widget has whole sizes only; the rest is cut off.
    void SetFontSize(float size) override;
    /// The basic widget fits its font to the rectangle, the other one the rectangle to the text.
    bool BestFit() const override;
    void SetBestFit(bool fit) override;
    std::string Text() const override { return _text ? _text->GetText() : std::string(); }
    void SetText(std::string text) override { SetCharArray(text); }
    Engine::Color Color() const override { return _text ? _text->GetColor() : Engine::Color::Black(); }
    void SetColor(const Engine::Color& color) override;

protected:
    void OnRelease() override;

private:
    Engine::Ref<Engine::Graphic> _graphic;
    Engine::Ref<Engine::TextGraphic> _text;  ///< the same, if it shows text
};

}  // namespace Utility::UI
