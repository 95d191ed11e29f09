/*
 * Opens the hint window through UIManager, handing over its own rectangle as the target and either
 * the given text or the stored Content.
 */
#include "ui/hints/BaseHintComponent.h"

#include "engine/script/Hotfix.h"
#include "ui/hints/BaseHintUI.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(BaseHintComponent);

void BaseHintComponent::OnClick() {
    HOTFIX(OnClick);
    OnClick(Content);
}

void BaseHintComponent::OnClick(const std::string& content) {
    HOTFIX(OnClick, content);
    Utility::UI::UIManager::Instance()->Show(
        UIName::BaseHintUI, std::make_shared<BaseHintUI::BaseHintInitData>(GetTransform().AsRect(), content));
}
