#pragma once

#include "ui/windows/UIRootHandler.h"
#include "views/language/LanguageSelectionListView.h"

/// The window in which a language is chosen. It opens with a LanguageInitData.
class LanguageUI : public Utility::UI::UIRootHandler {
public:
    LanguageUI() { UIKey = "LanguageSelectionUI"; }

    void OnShow() override;

private:
    Engine::Field<LanguageSelectionListView> ListScrollRect{this, "ListScrollRect"};
};
