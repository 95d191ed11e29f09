#include "tables/items/StoreSettings.h"

#include <algorithm>

#include "tables/base/ConditionSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/RewardSettings.h"

namespace TableManager {

StoreSettings::StoreSettings()
    : Table("Store.bytes", {{"GoodsID", &Row::GoodsID},
                            {"StoreNumber", &Row::StoreNumber},
                            {"StoreType", &Row::StoreType},
                            {"SortBy", &Row::SortBy},
                            {"ItemIndex", &Row::ItemIndex, ItemSettings::Has},
                            {"Amount", &Row::Amount},
                            {"CurrencyType", &Row::CurrencyType},
                            {"Price", &Row::Price},
                            {"CashFlowIndex", &Row::CashFlowIndex, IsPack},
                            {"Condition", &Row::Condition},
                            {"AdditionIcon", &Row::AdditionIcon},
                            {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                            {"GoodsInfo", &Row::GoodsInfo},
                            {"AutoHide", &Row::AutoHide},
                            {"IsOpen", &Row::IsOpen},
                            {"Version", &Row::Version}}) {}

CashFlowSettings::CashFlowSettings()
    : Table("CashFlow.bytes", {{"Index", &Row::Index},
                               {"CashFlowID", &Row::CashFlowID},
                               {"Name", &Row::Name, TextKey},
                               {"RewardID", &Row::RewardID, RewardSettings::Has},
                               {"Type", &Row::Type},
                               {"SortBy", &Row::SortBy},
                               {"GetGold", &Row::GetGold},
                               {"Bonus", &Row::Bonus},
                               {"GuildGiftID", &Row::GuildGiftID, ItemSettings::Has},
                               {"Group", &Row::Group},
                               {"Step", &Row::Step},
                               {"IconResource", &Row::IconResource, IconResourcesSettings::Has},
                               {"Info", &Row::Info, TextKey},
                               {"StartTime", &Row::StartTime},
                               {"EndTime", &Row::EndTime},
                               {"Countdown", &Row::Countdown},
                               {"Condition", &Row::Condition, ConditionSettings::HasGroup},
                               {"Page", &Row::Page, TextKey},
                               {"Label1", &Row::Label1, TextKey},
                               {"Label2", &Row::Label2},
                               {"Frame", &Row::Frame},
                               {"IsOpen", &Row::IsOpen},
                               {"Version", &Row::Version}}) {}

PriceSettings::PriceSettings()
    : Table("Price.bytes", {{"Index", &Row::Index},
                            {"CashFlowID", &Row::CashFlowID, IsPack},
                            {"PlatformType", &Row::PlatformType},
                            {"Pcid", &Row::Pcid}}) {}

RechargeLevelSettings::RechargeLevelSettings()
    : Table("RechargeLevel.bytes", {{"Index", &Row::Index},
                                    {"Type", &Row::Type},
                                    {"Step", &Row::Step},
                                    {"Level", &Row::Level},
                                    {"Value1", &Row::Value1, RewardSettings::Has},
                                    {"Value2", &Row::Value2},
                                    {"Info", &Row::Info, TextKey}}) {}

bool IsPack(int cashFlowId) {
    return std::ranges::any_of(CashFlowSettings::GetAll(),
                               [cashFlowId](const CashFlowSetting& pack) { return pack.CashFlowID == cashFlowId; });
}

}  // namespace TableManager
