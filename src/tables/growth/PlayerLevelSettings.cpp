#include "tables/growth/PlayerLevelSettings.h"

#include "tables/base/ResourcePathSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/RewardSettings.h"

namespace TableManager {

namespace {

bool PrivilegeMayName(const VIPDataSetting& row) {
    if (row.Type == 3) return AbilitySettings::Has(row.Value1);
    return row.Type != 4 || PortraitSettings::Has(row.Value1);
}

}  // namespace

PlayerLevelSettings::PlayerLevelSettings()
    : Table("PlayerLevel.bytes", {{"PlayerLevel", &Row::PlayerLevel},
                                  {"Exp", &Row::Exp},
                                  {"RewardId", &Row::RewardId, RewardSettings::Has},
                                  {"BasePower", &Row::BasePower}}) {}

LevelFunctionSettings::LevelFunctionSettings()
    : Table("LevelFunction.bytes", {{"Index", &Row::Index},
                                    {"Type", &Row::Type},
                                    {"Level", &Row::Level},
                                    {"Value1", &Row::Value1},
                                    {"Value2", &Row::Value2, [](const Row& row) {
                                         return row.Type != 12 || RewardSettings::Has(row.Value2);
                                     }}}) {}

VIPDataSettings::VIPDataSettings()
    : Table("VIPData.bytes", {{"VIPDataID", &Row::VIPDataID},
                              {"Type", &Row::Type},
                              {"Value1", &Row::Value1, PrivilegeMayName},
                              {"Value2", &Row::Value2},
                              {"Name", &Row::Name, TextKey}}) {}

PortraitSettings::PortraitSettings()
    : Table("Portrait.bytes",
            {{"PortraitID", &Row::PortraitID}, {"IconResource", &Row::IconResource, IconResourcesSettings::Has}}) {}

}  // namespace TableManager
