#include "tables/items/CapitalBuffSettings.h"

#include "tables/base/ResourcePathSettings.h"
#include "tables/items/AbilitySettings.h"

namespace TableManager {

CapitalBuffSettings::CapitalBuffSettings()
    : Table("CapitalBuff.bytes", {{"CapitalBuffID", &Row::CapitalBuffID},
                                  {"BuffTypeIndex", &Row::BuffTypeIndex, CapitalBuffTypeSettings::Has},
                                  {"SpecialType", &Row::SpecialType},
                                  {"AbilityID", &Row::AbilityID, AbilitySettings::Has},
                                  {"AbilityID2", &Row::AbilityID2, AbilitySettings::Has},
                                  {"AbilityID3", &Row::AbilityID3, AbilitySettings::Has}}) {}

CapitalBuffTypeSettings::CapitalBuffTypeSettings()
    : Table("CapitalBuffType.bytes", {{"BuffTypeID", &Row::BuffTypeID},
                                      {"Tab", &Row::Tab},
                                      {"AutoHide", &Row::AutoHide},
                                      {"GroupID", &Row::GroupID},
                                      {"Order", &Row::Order},
                                      {"Name", &Row::Name, TextKey},
                                      {"Info", &Row::Info, TextKey},
                                      {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                                      {"Multibuff", &Row::Multibuff},
                                      {"StoreID", &Row::StoreID}}) {}

}  // namespace TableManager
