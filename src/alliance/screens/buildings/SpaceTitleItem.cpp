/*
 * Shows the title of one group of bases and hands a click back to the panel with the remembered
 * size, upon which the panel flips the fold and sets its titles again.
 */
#include "alliance/screens/buildings/SpaceTitleItem.h"

#include "alliance/screens/buildings/SpaceListPanel.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LanguageSwitcher.h"

ENGINE_COMPONENT(SpaceTitleItem);

void SpaceTitleItem::SetTitleSetting(int size, const std::string& titleTxt, bool isShown) {
    HOTFIX(SetTitleSetting, size, titleTxt, isShown);
    _size = size;
    titleText->SetStringKey(titleTxt);
    ShowFolding(isShown);
}

void SpaceTitleItem::OnSwitch() {
    HOTFIX(OnSwitch);
    spaceListPanel->OnSwitchClick(_size);
}
