/*
 * Ties the graphic of a widget to one counted wrapper, through which all reads and writes of the
 * text go. The wrapper is made on creation or at the first access, whichever comes first.
 */
#include "ui/text/UITextHandler.h"

#include "engine/loop/Runtime.h"
#include "services/localisation/LanguageDataManager.h"

ENGINE_COMPONENT(UITextHandler);

UITextHandler::TextElementWrapper& UITextHandler::MakeHandle() const {
    // Reading binds the widget too: a label may be asked for its text before it was ever active.
    if (!element) const_cast<UITextHandler*>(this)->UpdateTextElemment();
    return *element;
}

bool UITextHandler::ConnectTextComponent() {
    if (!graphic) graphic = Get<Engine::TextGraphic>();
    return bool(graphic);
}

void UITextHandler::UpdateTextElemment() {
    if (!graphic) graphic = Get<Engine::Graphic>();
    UpdateHandle();
}

void UITextHandler::UpdateHandle() {
    // An existing wrapper is pointed at the graphic rather than replaced, so whoever holds it from
    // Handle() keeps the current one.
    if (element)
        element->UpdateHandle(graphic);
    else
        element = TextElementWrapper::Allocate(graphic);
    UseLanguageFont();
}

void UITextHandler::UseLanguageFont() {
    Engine::SdfText* const text = element->TextSdf();
    if (!text || !text->GetFont() || text->GetFont()->name.find("NotoSans SDF") == std::string::npos) return;
    LanguageDataManager::Instance().Dress(*text);
}
