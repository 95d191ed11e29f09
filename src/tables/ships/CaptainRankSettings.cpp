#include "tables/ships/CaptainRankSettings.h"

#include "tables/items/AbilitySettings.h"
#include "tables/items/ItemSettings.h"

namespace TableManager {

CaptainLevelSettings::CaptainLevelSettings()
    : Table("CaptainLevel.bytes", {{"CaptainLevel", &Row::CaptainLevel},
                                   {"Exp", &Row::Exp},
                                   {"Ability1", &Row::Ability1, AbilitySettings::Has}}) {}

CaptainRankSettings::CaptainRankSettings()
    : Table("CaptainRank.bytes", {{"CaptainRankID", &Row::CaptainRankID},
                                  {"Name", &Row::Name, TextKey},
                                  {"Unlock", &Row::Unlock},
                                  {"Ability", &Row::Ability, AbilitySettings::Has},
                                  {"LevelLimit", &Row::LevelLimit}}) {}

CaptainRankUpSettings::CaptainRankUpSettings()
    : Table("CaptainRankUp.bytes", {{"CaptainRankUpID", &Row::CaptainRankUpID},
                                    {"ItemIndex1", &Row::ItemIndex1, ItemSettings::Has},
                                    {"ItemAmount1", &Row::ItemAmount1},
                                    {"ItemIndex2", &Row::ItemIndex2, ItemSettings::Has},
                                    {"ItemAmount2", &Row::ItemAmount2},
                                    {"ItemIndex3", &Row::ItemIndex3, ItemSettings::Has},
                                    {"ItemAmount3", &Row::ItemAmount3}}) {}

}  // namespace TableManager
