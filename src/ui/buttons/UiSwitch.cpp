#include "ui/buttons/UiSwitch.h"

#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"

namespace Utility::UI {

ENGINE_COMPONENT(UiSwitch);

void UiSwitch::OnStart() {
    HOTFIX(OnStart);
    _uiName = ORVUtility::GetCurrentEnumValueFromString<UIName>(UIKey.Get());
}

void UiSwitch::ShowUi() {
    HOTFIX(ShowUi);
    UIManager* const manager = UIManager::Instance();
    if (!manager->IsShow(_uiName)) manager->Show(_uiName, nullptr, {this, &UiSwitch::OnUiLoaded});
}

void UiSwitch::HideUi() {
    HOTFIX(HideUi);
    UIManager* const manager = UIManager::Instance();
    if (manager->IsShow(_uiName)) manager->Hide(_uiName);
}

void UiSwitch::DestroyUi() {
    HOTFIX(DestroyUi);
    UIManager* const manager = UIManager::Instance();
    if (manager->IsShow(_uiName)) manager->DestroyUI(_uiName);
}

void UiSwitch::OnUiLoaded(bool isSuccess, const std::string& path, Engine::LoadScene mode) {
    HOTFIX(OnUiLoaded, isSuccess, path, mode);
    if (isSuccess) return;
    const std::string content = Core::Format("ui({0}) loading failed", Core::EnumName(_uiName));
    MessageBoxManager::Instance()->Show(MessageBoxRequest::CreateSingleButton("Notice", content, "Ok", nullptr));
}

}  // namespace Utility::UI
