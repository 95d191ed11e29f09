/*
 * Shows the groups of researches whenever the window comes up, and answers a click on one by
 * opening its tree with no single tech chosen beforehand.
 */
#include "research/screens/tech/TechUI.h"

#include "app/CommonNames.h"
#include "engine/script/Hotfix.h"
#include "research/screens/tech/TechGroupUI.h"
#include "research/tech/TechInitData.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(TechUI);

void TechUI::OnShow() {
    HOTFIX(OnShow);
    // Not the base's part as well: no lesson begins here.
    GroupUI->Init({this, &TechUI::ShowGroupTree});
}

void TechUI::ShowGroupTree(int groupId) {
    HOTFIX(ShowGroupTree, groupId);
    UIManager::Instance()->Show(UIName::TechTreeUI, std::make_shared<TechTreeInitData>(groupId, nullptr));
}
