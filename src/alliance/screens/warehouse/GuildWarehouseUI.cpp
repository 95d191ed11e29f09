/*
 * Shows the alliance's territory and tax rate, the exchanges of its warehouse, the tax records and
 * the switch for automatic conversion. While the page is shown, changes to the warehouse lead to
 * Refresh, and answers to a conversion become hints. The switch is not sent when it is moved:
 * _shownAutoConvert holds the last known setting, and OnHide sends a request only if the switch
 * differs from it.
 */
#include "alliance/screens/warehouse/GuildWarehouseUI.h"

#include "alliance/GuildAnswerEvents.h"
#include "alliance/GuildChangeEvents.h"
#include "alliance/model/WareHouseInfo.h"
#include "alliance/screens/warehouse/TaxRecordListScrollView.h"
#include "alliance/screens/warehouse/WareHouseExchangeItem.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Toggle.h"
#include "player/system/PlayerSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/growth/GuildSettings.h"
#include "ui/hints/HintManager.h"

ENGINE_COMPONENT(GuildWarehouseUI);

void GuildWarehouseUI::OnShow() {
    HOTFIX(OnShow);
    RegisterListener<WareHouseInfoModifyEvent>(&GuildWarehouseUI::Refresh);
    RegisterListener(&GuildWarehouseUI::OnRecvConvert);
    // Must come before Refresh: ShowAutoConvert takes any difference between the switch and this
    // value for a move by the player, and would then not show the stored setting.
    _shownAutoConvert = AutoConvert->IsOn();
    // The answer at the login may have been lost.
    auto* const guilds = GetSubsystem<GuildSystem>();
    if (guilds && guilds->GuildInfo() && !guilds->WareHouseInfo()) guilds->RequestWareHouseInfo();
    Refresh();
    Records->GetObject().SetActive(true);
}

void GuildWarehouseUI::OnReloaded() {
    HOTFIX(OnReloaded);
    Refresh();
    // The log begins anew.
    Records->GetObject().SetActive(false);
    Records->GetObject().SetActive(true);
}

void GuildWarehouseUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    UnregisterAllEvent();
    Records->GetObject().SetActive(false);
    auto* const guilds = GetSubsystem<GuildSystem>();
    // Compared at closing, so switching on and off again sends nothing.
    if (guilds && AutoConvert->IsOn() != _shownAutoConvert)
        guilds->RequestSetWareHouseAutoConvertSetting(AutoConvert->IsOn());
}

// Does nothing without an alliance or a player. Without warehouse data the rows are still filled,
// with null for the item, and the switch is left alone.
void GuildWarehouseUI::Refresh() {
    HOTFIX(Refresh);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!guilds || !guilds->GuildInfo() || !player) return;
    Territory->SetStringKey("{UI_Guild_Warehouse_Area}", {guilds->GuildInfo()->Territory});
    // The rate is a fraction, shown in percent: 0.05 becomes 5.
    TaxRatio->SetStringKey("{UI_Guild_Warehouse_TaxRate}", {player->GuildAreaTaxRate().Value() * 100});
    const WareHouseInfo* const info = guilds->WareHouseInfo();
    if (info) ShowAutoConvert(info->AutoConvert);

    const auto& exchanges = TableManager::GuildWarehouseSettings::GetAll();
    auto exchange = exchanges.begin();
    // Rows and settings advance together. With 5 rows and 3 settings the last 2 rows are hidden,
    // which is why the loop continues instead of stopping; settings beyond the last row are not
    // shown.
    for (WareHouseExchangeItem* const row : ItemList) {
        row->GetObject().SetActive(exchange != exchanges.end());
        if (exchange == exchanges.end()) continue;
        const int itemId = exchange->RequirementID;
        row->Set(itemId, info ? info->GetItemInfo(itemId) : nullptr, *exchange);
        ++exchange;
    }
}

void GuildWarehouseUI::ShowAutoConvert(bool isOn) {
    HOTFIX(ShowAutoConvert, isOn);
    // Once the player has moved the switch, his wish stands.
    if (AutoConvert->IsOn() == _shownAutoConvert) AutoConvert->SetOn(isOn);
    // Stored even if the switch was not touched, so that OnHide compares with the newest setting.
    // If the player switched on and the data now says on as well, nothing is left to send.
    _shownAutoConvert = isOn;
}

// Only tells the outcome; the amounts are redrawn by Refresh on WareHouseInfoModifyEvent. A result
// other than success or too little goes to the log without a hint.
void GuildWarehouseUI::OnRecvConvert(const ConvertWareHouseResponseEvent& event) {
    HOTFIX(OnRecvConvert, event);
    if (event.Result == EGuildWarehouseResult::eSuccess)
        HintManager::PushHintMessage("{UI_Guild_Warehouse_Exchange_Success}");
    else if (event.Result == EGuildWarehouseResult::eNotEnough)
        HintManager::PushHintMessage("{UI_Guild_Warehouse_Exchange_Unsatisfy}");
    else
        Debug::LogError("Covert Fail");
}
