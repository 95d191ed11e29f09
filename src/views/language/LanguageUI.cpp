/*
 * Hands the data that the window was opened with to the language list. Data that is missing or of
 * another type makes the window destroy itself.
 */
#include "views/language/LanguageUI.h"

#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(LanguageUI);

void LanguageUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto initData = std::dynamic_pointer_cast<const LanguageInitData>(InitData());
    if (!initData) {
        DestroyUI();
        CommonUtility::Debug::LogError("LanguageInitData is null!");
        return;
    }
    // The list is filled before it is made active.
    ListScrollRect->InitSetting(initData);
    ListScrollRect->GetObject().SetActive(true);
}
