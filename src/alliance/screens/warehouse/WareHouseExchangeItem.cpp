/*
 * Shows a resource of the warehouse with its stock and the amount that an exchange needs, and
 * requests the exchange on a tap. Set keeps the stock record and the setting; ShowRequirement
 * works out the need from the setting and the member count, and runs again when member data
 * change.
 */
#include "alliance/screens/warehouse/WareHouseExchangeItem.h"

#include "alliance/GuildChangeEvents.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Records.h"
#include "tables/growth/GuildSettings.h"
#include "ui/images/SpriteSwitcher.h"

ENGINE_COMPONENT(WareHouseExchangeItem);

void WareHouseExchangeItem::OnStart() {
    HOTFIX(OnStart);
    RegisterListener<MemberDataModifyEvent>(&WareHouseExchangeItem::ShowRequirement);
}

void WareHouseExchangeItem::Set(int itemId, const std::shared_ptr<const Wire::ItemInfo>& stock,
                                const TableManager::GuildWarehouseSetting& setting) {
    HOTFIX(Set, itemId, stock, setting);
    _warehouseSetting = &setting;
    _itemInfo = stock;
    const std::int64_t amount = stock ? stock->amount.Value() : 0;
    StorageCount->SetText(ORVUtility::ConvertToKmb(amount));
    // Has to run before the button is set below, since it computes the _requireCount that the
    // stock is compared with.
    ShowRequirement();
    SpriteSwitch->Switch(itemId);
    ExchangeButton->SetInteractable(stock && amount >= _requireCount);
}

void WareHouseExchangeItem::ShowRequirement() {
    HOTFIX(ShowRequirement);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    // Member data may change before Set has supplied a setting; the requirement is then left
    // alone.
    if (!_warehouseSetting || !guilds || !guilds->GuildInfo()) return;
    // Widened before the multiplication: 50,000,000 for each of 100 members is 5,000,000,000, more
    // than 32 bits hold.
    _requireCount = std::int64_t(_warehouseSetting->RequirementAmount) * guilds->GuildInfo()->MemberCount;
    RequireCount->SetText(ORVUtility::ConvertToKmb(_requireCount));
}

void WareHouseExchangeItem::OnClickExchange() {
    HOTFIX(OnClickExchange);
    auto* const guilds = GetSubsystem<GuildSystem>();
    if (guilds && _itemInfo) guilds->RequestConvertWarehouseItem(_itemInfo->id);
}
