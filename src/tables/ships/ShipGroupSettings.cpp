#include "tables/ships/ShipGroupSettings.h"

#include "tables/ships/PartSettings.h"
#include "tables/ships/ShipSettings.h"

namespace TableManager {

ShipGroupSettings::ShipGroupSettings()
    : Table("ShipGroup.bytes", {{"ShipGroupID", &Row::ShipGroupID},
                                {"ShipID", &Row::ShipID, ShipSettings::Has},
                                {"Amount", &Row::Amount},
                                {"Weapon", &Row::Weapon, PartBaseSettings::Has},
                                {"WeaponLevel", &Row::WeaponLevel},
                                {"WeaponQuality", &Row::WeaponQuality},
                                {"ArmorPart", &Row::ArmorPart, PartBaseSettings::Has},
                                {"ArmorLevel", &Row::ArmorLevel},
                                {"ArmorQuality", &Row::ArmorQuality},
                                {"Engine", &Row::Engine, PartBaseSettings::Has},
                                {"EngineLevel", &Row::EngineLevel},
                                {"EngineQuality", &Row::EngineQuality},
                                {"Bridge", &Row::Bridge, PartBaseSettings::Has},
                                {"BridgeLevel", &Row::BridgeLevel},
                                {"BridgeQuality", &Row::BridgeQuality},
                                {"Support", &Row::Support, PartBaseSettings::Has},
                                {"SupportLevel", &Row::SupportLevel},
                                {"SupportQuality", &Row::SupportQuality},
                                {"MaxHP", &Row::MaxHP},
                                {"Attack", &Row::Attack},
                                {"Defense", &Row::Defense},
                                {"Accuracy", &Row::Accuracy},
                                {"Dodge", &Row::Dodge},
                                {"Critical", &Row::Critical},
                                {"AntiCritical", &Row::AntiCritical},
                                {"CriticalDamageRate", &Row::CriticalDamageRate},
                                {"DamageAddRate", &Row::DamageAddRate},
                                {"DamageReduceRate", &Row::DamageReduceRate},
                                {"PenetrationRate", &Row::PenetrationRate},
                                {"Detect", &Row::Detect},
                                {"Antidetect", &Row::Antidetect}}) {}

ShipPVESettings::ShipPVESettings()
    : Table("ShipPVE.bytes", {{"Ship2ID", &Row::Ship2ID, ShipSettings::Has},
                              {"Speed", &Row::Speed},
                              {"BodySize", &Row::BodySize},
                              {"Cooldown", &Row::Cooldown},
                              {"SearchRange", &Row::SearchRange},
                              {"WarnRange", &Row::WarnRange},
                              {"AttackRange", &Row::AttackRange},
                              {"Detect", &Row::Detect},
                              {"Antidetect", &Row::Antidetect}}) {}

ShipResourcesSettings::ShipResourcesSettings()
    : Table("ShipResources.bytes",
            {{"ShipResourcesID", &Row::ShipResourcesID}, {"Path", &Row::Path}, {"Path_S", &Row::Path_S}}) {}

}  // namespace TableManager
