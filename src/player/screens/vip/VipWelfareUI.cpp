/*
 * Shows neighbouring VIP levels in panels and lets the player leaf through them. Opening the
 * window and each change of the VIP level go back to the player's own level, while leafing moves
 * on from _vip. Both go through ShowLevel, which keeps the level in range.
 */
#include "player/screens/vip/VipWelfareUI.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/template/Operations.h"
#include "player/screens/vip/PlayerVipInfoView.h"
#include "player/screens/vip/VipLevelWelfare.h"
#include "player/system/PlayerSystem.h"
#include "store/StoreMenuRequest.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(VipWelfareUI);
ENGINE_OPERATION(VipWelfareUI, AddVipLevel);
ENGINE_OPERATION(VipWelfareUI, ShowVipStore);

void VipWelfareUI::OnShow() {
    UIRootHandler::OnShow();
    auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return;
    player->EnableShowVIP = true;
    // Showing the window again without hiding it must not add a second listener.
    if (!_vipListener) _vipListener = player->Vip().AddValueChangeListener(&VipWelfareUI::OnVipChanged, this);
    OnVipChanged();
    vipInfoView->Refresh();
}

void VipWelfareUI::OnHide() {
    if (auto* const player = GetSubsystem<PlayerSystem>()) player->EnableShowVIP = false;
    // Taken out of the field first, so the next OnShow registers afresh.
    if (const auto listener = std::exchange(_vipListener, nullptr)) listener->Unregister();
}

void VipWelfareUI::OnVipChanged() {
    if (const auto* const player = GetSubsystem<PlayerSystem>()) ShowLevel(player->Vip().Value());
}

void VipWelfareUI::AddVipLevel(int step) {
    // Steps past either end are harmless, as ShowLevel clamps the sum.
    ShowLevel(_vip + step);
}

// A table up to level 10 lets the first panel reach 9, one up to level 20 stops it at 14, and a
// table with fewer than two levels keeps it at 1.
void VipWelfareUI::ShowLevel(int level) {
    // The highest level of the table stands in the second panel.
    const int last = std::clamp(TableManager::VIPDataSettings::MaxLevel() - 1, 1, 14);
    _vip = std::clamp(level, 1, last);
    // Every panel gets the same level and adds its own offset.
    for (VipLevelWelfare* const panel : vipLevelWelfare) panel->Refresh(_vip);
}

void VipWelfareUI::ShowVipStore() {
    constexpr int VipPointStore = 41;
    StoreMenuRequest request;
    request.autoHideTab = request.buyImmediately = request.keepAfterBuy = true;
    request.title = "{UI_Vip_10010}";
    request.hint = std::make_shared<StoreMenuProgressData>();
    request.tabs = {{0, "", VipPointStore}};
    UIManager::Instance()->Show(UIName::StoreMenuUI, Engine::MakeData(request));
}
