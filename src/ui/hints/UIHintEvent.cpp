/*
 * Copies the placeholder values out of their fields and pushes them, with the hint's type and
 * content, to HintManager.
 */
#include "ui/hints/UIHintEvent.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(UIHintEvent);

void UIHintEvent::OnClick() {
    HOTFIX(OnClick);
    HintManager::Parameters parameters;
    for (const auto& parameter : HintParam) parameters.emplace_back(parameter.Get());
    HintManager::PushHintMessage(HintType, HintContent, parameters);
}
