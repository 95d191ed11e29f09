/*
 * Binds the columns of three alliance tables, for rights, flag elements and warehouse exchanges,
 * to the members of their rows. Columns that refer to another table also carry that table's Has
 * function as a predicate.
 */
#include "tables/growth/GuildSettings.h"

#include "tables/base/ResourcePathSettings.h"
#include "tables/items/ItemSettings.h"

namespace TableManager {

AuthoritySettings::AuthoritySettings()
    : Table("Authority.bytes", {{"ID", &Row::ID},
                                {"PositionInfo", &Row::PositionInfo, TextKey},
                                {"LevelLimit", &Row::LevelLimit},
                                {"DisableLevel", &Row::DisableLevel},
                                {"Type", &Row::Type}}) {}

GuildFlagSettings::GuildFlagSettings()
    : Table("GuildFlag.bytes", {{"GuildFlagID", &Row::GuildFlagID},
                                {"Type", &Row::Type},
                                {"Color", &Row::Color},
                                {"ResourceId", &Row::ResourceId, IconResourcesSettings::Has}}) {}

std::string GuildFlagSetting::IconResourcePath() const {
    // The icon is looked up at each call and its path is returned by value, so the text stays good
    // when the rows are replaced.
    const IconResourcesSetting* icon = IconResourcesSettings::Get(ResourceId);
    return icon ? icon->Path : std::string();
}

// RequirementID and ItemID both name rows of the Item table, so both carry the same predicate.
GuildWarehouseSettings::GuildWarehouseSettings()
    : Table("GuildWarehouse.bytes", {{"ExchangeID", &Row::ExchangeID},
                                     {"RequirementID", &Row::RequirementID, ItemSettings::Has},
                                     {"RequirementAmount", &Row::RequirementAmount},
                                     {"ItemID", &Row::ItemID, ItemSettings::Has}}) {}

}  // namespace TableManager
