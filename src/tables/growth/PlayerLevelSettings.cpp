#include "tables/growth/PlayerLevelSettings.h"

#include "tables/base/ResourcePathSettings.h"
#include "tables/items/RewardSettings.h"

namespace TableManager {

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
                                    {"Value2", &Row::Value2}}) {}

VIPDataSettings::VIPDataSettings()
    : Table("VIPData.bytes", {{"VIPDataID", &Row::VIPDataID},
                              {"Type", &Row::Type},
                              {"Value1", &Row::Value1},
                              {"Value2", &Row::Value2},
                              {"Name", &Row::Name}}) {}

PortraitSettings::PortraitSettings()
    : Table("Portrait.bytes",
            {{"PortraitID", &Row::PortraitID}, {"IconResource", &Row::IconResource, IconResourcesSettings::Has}}) {}

}  // namespace TableManager
