/*
 * Runs the window that holds the alliance's building panels: it opens on the fundationToggle tab,
 * steps back out of panels and closes when the player leaves for the map.
 */
#include "alliance/screens/buildings/GuildBuildingUI.h"

#include "app/CommonNames.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Toggle.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/windows/UIManager.h"
#include "world/WorldSceneUtility.h"

ENGINE_COMPONENT(GuildBuildingUI);

void GuildBuildingUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    fundationToggle->SetOn(true);
    // Switched off one by one, so a tab left on by an earlier showing does not remain on.
    for (const auto* const toggle : {&allianceTowerToggle, &wonderToggle, &specialToggle, &superMineListToggle})
        (*toggle)->SetOn(false);
}

void GuildBuildingUI::OnBackClick() {
    HOTFIX(OnBackClick);
    // Each press closes one panel, the first active in this order, and resets the title. With
    // detailObj and wonderList both active, the third press closes the window.
    for (const auto* const panel : {&detailObj, &wonderList, &allianceList}) {
        if (!(*panel)->IsActive()) continue;
        (*panel)->SetActive(false);
        return titleText->SetStringKey("{UI_GuildBuilding_AllianceBuilding}");
    }
    DestroyUI();
}

void GuildBuildingUI::LeaveFor(const WorldMapPosition& position, int size) {
    HOTFIX_STATIC(GuildBuildingUI, LeaveFor, position, size);
    WorldSceneUtility::MoveCameraToWorldScenePosition(position, size);
    UIManager::Instance()->DestroyAllBacktrack();
    // Closed by name because this method is static; GuildBuildingItem calls it without an
    // instance.
    UIManager::Instance()->DestroyUI(UIName::GuildBuildingUI);
}
