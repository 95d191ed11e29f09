/*
 * Fills the strip with the heads that a player can choose and links each entry to the tab that
 * previews it. A click tells the tab, which shows the picture, and the panel, which moves the
 * strip; coming to rest tells the tab alone, since the strip is already there.
 */
#include "player/screens/portraits/PlayerPortraitPanel.h"

#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "player/screens/portraits/PlayerPortraitTab.h"
#include "player/system/PlayerSystem.h"
#include "tables/growth/PlayerLevelSettings.h"

ENGINE_COMPONENT(PortraitBtn);
ENGINE_COMPONENT(PlayerPortraitPanel);

void PortraitBtn::SetPortraitSetting(const TableManager::PortraitSetting* setting) {
    HOTFIX(SetPortraitSetting, setting);
    portraitImage->SetSprite(Take(*setting));
}

void PortraitBtn::OnClick() {
    HOTFIX(OnClick);
    portraitTab->OnPortraitBtnClick(Setting());
    playerPortraitPanel->OnPortraitBtnClick(Setting());
}

void PortraitBtn::OnSnap() {
    HOTFIX(OnSnap);
    portraitTab->OnPortraitBtnClick(Setting());
}

void PlayerPortraitPanel::OnEnabled() {
    HOTFIX(OnEnabled);
    RefreshAllPortraitBtn();
}

void PlayerPortraitPanel::RefreshAllPortraitBtn() {
    HOTFIX(RefreshAllPortraitBtn);
    if (uploadBtn) uploadBtn->SetActive(false);
    // Entries are reused, so enabling the panel again adds no second set of heads.
    Fill(*buildinBtn, TableManager::PortraitSettings::GetAllPlayerPortraits());
}

void PlayerPortraitPanel::OnPortraitBtnClick(const TableManager::PortraitSetting* setting) {
    HOTFIX(OnPortraitBtnClick, setting);
    MoveTo(setting);
}

int PlayerPortraitPanel::GetPortraitId() const {
    HOTFIX(GetPortraitId);
    return CurrentId();
}

// MoveToOwn() of the base looks up the row to start from by this id.
int PlayerPortraitPanel::OwnId(const PlayerSystem& player) const {
    return player.PlayerPortraitID();
}
