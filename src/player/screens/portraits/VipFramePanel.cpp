/*
 * Fills a strip with the VIP frames and puts a lock on those that the player's VIP level does not
 * grant. Each time the panel is enabled it passes its template and the table's frames to Fill, and
 * an entry draws itself from the setting it is given. A click reports to the tab and to the panel,
 * which moves the strip to that frame; a snap reports to the tab alone and so starts no further
 * move.
 */
#include "player/screens/portraits/VipFramePanel.h"

#include <algorithm>

#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "player/screens/portraits/PlayerPortraitTab.h"
#include "player/system/PlayerSystem.h"
#include "tables/growth/PlayerLevelSettings.h"

ENGINE_COMPONENT(VipFrameBtn);
ENGINE_COMPONENT(VipFramePanel);

bool VipFrameBtn::IsUnlocked(const TableManager::PortraitSetting& frame) {
    HOTFIX_STATIC(VipFrameBtn, IsUnlocked, frame);
    const auto* const player = GetSubsystem<PlayerSystem>();
    const auto* const privileges = player ? TableManager::VIPDataSettings::GetLevelDic(player->Vip().Value()) : nullptr;
    // One privilege whose Value1 equals the PortraitID is enough. Without a player, or without
    // privileges for his level, the frame counts as locked.
    return privileges && std::any_of(privileges->begin(), privileges->end(),
                                     [&](const auto& entry) { return entry.second->Value1 == frame.PortraitID; });
}

void VipFrameBtn::SetPortraitSetting(const TableManager::PortraitSetting* setting) {
    HOTFIX(SetPortraitSetting, setting);
    frame->SetSprite(Take(*setting));
    lockRoot->SetActive(!IsUnlocked(*setting));
    // Searched over the levels, not taken from the player's own, so the text names what the frame
    // needs. A frame that no level unlocks gives 0.
    const auto level = TableManager::VIPDataSettings::FindLevelByValue1(
        int(TableManager::VIPDataSettingType::HeadIconUnlock), setting->PortraitID);
    lockText->SetText(ORVUtility::VIPString(level.value_or(0)));
}

void VipFrameBtn::OnClick() {
    HOTFIX(OnClick);
    portraitTab->OnVipFrameBtnClick(Setting());
    vipFramePanel->OnVipFrameBtnClick(Setting());
}

void VipFrameBtn::OnSnap() {
    HOTFIX(OnSnap);
    portraitTab->OnVipFrameBtnClick(Setting());
}

void VipFramePanel::OnEnabled() {
    HOTFIX(OnEnabled);
    RefreshAllVipFrameBtn();
}

void VipFramePanel::RefreshAllVipFrameBtn() {
    HOTFIX(RefreshAllVipFrameBtn);
    Fill(*vipFrameBtn, TableManager::PortraitSettings::GetAllVipFrames());
}

void VipFramePanel::OnVipFrameBtnClick(const TableManager::PortraitSetting* setting) {
    HOTFIX(OnVipFrameBtnClick, setting);
    MoveTo(setting);
}

int VipFramePanel::GetFrameId() const {
    HOTFIX(GetFrameId);
    return CurrentId();
}

int VipFramePanel::OwnId(const PlayerSystem& player) const {
    return player.VipFrameId();
}
