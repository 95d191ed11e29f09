/*
 * Gives one interface to two kinds of text widget, TextSdf and TextUI. UpdateHandle binds the
 * wrapper to a widget, and the other methods ask for the first kind and then the second. Without a
 * text, the setters do nothing and the getters answer false or zero. OnRelease lets go of the
 * widget after the last use.
 */
#include "services/localisation/TextElementWrapper.h"

#include "core/log/Debug.h"

namespace Utility::UI {

Utility::MemoryManagement::Counted<TextElementWrapper> TextElementWrapper::Allocate(Engine::Graphic* graphic) {
    auto wrapper = RefCountedObject::Allocate();
    wrapper->UpdateHandle(graphic);
    return wrapper;
}

void TextElementWrapper::UpdateHandle(Engine::Graphic* graphic) {
    // Null keeps the former widget.
    if (!graphic) return;
    // The widget belongs to the same tree as most holders of the wrapper, so it outlasts loans.
    _graphic = Engine::Ref<Engine::Graphic>::Lasting(graphic);
    // For a graphic that is no text this is null, while _graphic stays set, so GetElementType
    // still answers.
    _text = Engine::Ref<Engine::TextGraphic>::Lasting(dynamic_cast<Engine::TextGraphic*>(graphic));
    if (!_text)
        CommonUtility::Debug::LogErrorFormat(
            "element shouble not be null, please check graphics compoenent! ({0} on {1})",
            Engine::ClassName(typeid(*graphic)), graphic->GetObject().Name(), Utility::Log::LogTagEx::UI);
}

bool TextElementWrapper::IsTextTruncateMode() const {
    if (const auto* const text = TextSdf()) return text->GetOverflow() == Engine::SdfText::Overflow::Truncate;
    const auto* const text = TextUI();
    return text && text->GetVerticalOverflow() == Engine::Text::VerticalOverflow::Truncate;
}

const std::type_info& TextElementWrapper::GetElementType() const {
    const Engine::Graphic* const graphic = _graphic;
    // Gives the class of the actual object, not Graphic; void stands for no widget.
    return graphic ? typeid(*graphic) : typeid(void);
}

void TextElementWrapper::SetCharArray(std::string_view characters) {
    if (_text) _text->SetCharacters(characters);
}

float TextElementWrapper::FontSize() const {
    if (const auto* const text = TextSdf()) return text->FontSize();
    const auto* const text = TextUI();
    return text ? float(text->FontSize()) : 0;
}

void TextElementWrapper::SetFontSize(float size) {
    if (auto* const text = TextSdf())
        text->SetFontSize(size);
    else if (auto* const basic = TextUI())
        basic->SetFontSize(int(size));
}

bool TextElementWrapper::BestFit() const {
    if (const auto* const text = TextSdf()) return text->SizesContainer();
    const auto* const text = TextUI();
    return text && text->IsBestFit();
}

void TextElementWrapper::SetBestFit(bool fit) {
    if (auto* const text = TextSdf())
        text->SetSizesContainer(fit);
    else if (auto* const basic = TextUI())
        basic->SetBestFit(fit);
}

void TextElementWrapper::SetColor(const Engine::Color& color) {
    if (_text) _text->SetColor(color);
}

void TextElementWrapper::OnRelease() {
    // While others still hold the wrapper, its references must stay.
    if (UseCount() == 0) {
        _graphic = nullptr;
        _text = nullptr;
    }
    RefCountedObject::OnRelease();
}

}  // namespace Utility::UI
