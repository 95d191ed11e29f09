/*
 * Turns one entry of the warehouse's log into a date and a localised sentence. Set shows the time
 * and asks SentenceOf for the text, which picks a string key by the entry's flags and type and
 * fills in names and numbers.
 */
#include "alliance/screens/warehouse/TaxRecordListItem.h"

#include "alliance/model/WareHouseInfo.h"
#include "app/CommonNames.h"
#include "core/text/AsWritten.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Alliance.h"
#include "services/localisation/LocalizationManager.h"
#include "services/time/WireDate.h"
#include "tables/items/ItemSettings.h"
#include "ui/time/HistoryTime.h"

using Localization::LocalizationManager;

ENGINE_COMPONENT(TaxRecordListItem);

namespace {

/// Empty for a kind of entry that nobody knows.
std::string SentenceOf(const GuildWarehouseLogExt& line) {
    const Wire::GuildWarehouseLog& entry = *line.Entry;
    // An id that is missing from the item table gives an empty name, so the sentence is still
    // built, with a gap in it.
    const auto nameOf = [](int itemId) {
        const auto* const item = TableManager::ItemSettings::Get(itemId);
        return item ? item->FullName() : std::string();
    };
    const std::string player = Core::AsWritten(entry.playerName);
    const std::string taxed = nameOf(entry.taxItemId), gift = nameOf(entry.giftItemId);
    // Groups the digits by thousands: 1234567 becomes 1,234,567, and 0 stays 0.
    const std::string amount = Core::Format("{0:#,0}", entry.taxAmount.Value());
    const std::string times = Core::Format("{0:#,0}", entry.converseTimes.Value());
    const auto text = [](const char* key, std::vector<std::string> parameters) {
        return LocalizationManager::GetTextValue(key, parameters);
    };
    // The two limit flags are tested before the type and win over it, so an entry of any type that
    // carries one gets a limit sentence and no amounts.
    if (line.IsAllOverLimit) return text("{UI_Guild_Warehouse_Record_AllMax}", {});
    if (entry.isOverLimit) return text("{UI_Guild_Warehouse_Record_Max}", {taxed});
    using enum EGuildWarehouseLogType;
    switch (entry.type.As<EGuildWarehouseLogType>()) {
        case eMINER_TAX:
            return text("{UI_Guild_Warehouse_Record_Pay}",
                        {Core::AsWritten(entry.playerGuildName), player, taxed, amount});
        case eGUILD_AREA_TAX:
            return text("{UI_Guild_Warehouse_Record_GuildAreaTax}", {taxed, amount});
        case eMANUAL_CONVERT:
            // The parameters are matched by position. The number of exchanges is passed twice
            // because the text has a place for it both before the gift and after it.
            return text("{UI_Guild_Warehouse_Record_Exchange}", {player, taxed, amount, times, gift, times});
        case eAUTO_CONVERT:
            // A count of 1 or less takes the sentence without a count; from 2 on the longer one
            // below is used.
            if (entry.converseTimes <= 1)
                return text("{UI_Guild_Warehouse_Record_AutoExchangeOnce}", {taxed, amount, gift});
            return text("{UI_Guild_Warehouse_Record_AutoExchange}", {taxed, amount, times, gift, times});
        default:
            return {};
    }
}

}  // namespace

void TaxRecordListItem::Set(const GuildWarehouseLogExt& guildWarehouseLog) {
    HOTFIX(Set, guildWarehouseLog);
    HistoryTime::Show(*_date, Utility::Time::ServerTimeOf(guildWarehouseLog.Entry->timeOffset));
    if (const std::string sentence = SentenceOf(guildWarehouseLog); !sentence.empty()) _content->SetText(sentence);
}
