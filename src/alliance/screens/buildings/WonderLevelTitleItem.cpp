/*
 * Shows the title and folding of one building type and raises an event with that type when it is
 * switched.
 */
#include "alliance/screens/buildings/WonderLevelTitleItem.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LanguageSwitcher.h"

ENGINE_COMPONENT(WonderLevelTitleItem);

void WonderLevelTitleItem::SetBuildingType(EWorldBuildingType type, bool isShown) {
    HOTFIX(SetBuildingType, type, isShown);
    _buildingType = type;
    ShowFolding(isShown);
    // The first match wins; a type that is not listed leaves the text as it was.
    for (const auto& title : titleTexts)
        if (title->buildingType == type) return titleText->SetStringKey(title->titleText.Get());
}

void WonderLevelTitleItem::OnSwitch() {
    HOTFIX(OnSwitch);
    switchInvokeEvent.Raise(int(_buildingType));
}
