#include "tables/ships/ShipSettings.h"

#include "tables/base/ManufactureSettings.h"
#include "tables/base/ResourcePathSettings.h"

namespace TableManager {

ShipSettings::ShipSettings()
    : Table("Ship.bytes", {{"ShipID", &Row::ShipID},
                           {"Name", &Row::Name, TextKey},
                           {"Type", &Row::Type},
                           {"Level", &Row::Level},
                           {"MaxHP", &Row::MaxHP},
                           {"Attack", &Row::Attack},
                           {"Defense", &Row::Defense},
                           {"SteerAngle", &Row::SteerAngle},
                           {"Speed", &Row::Speed},
                           {"BodySize", &Row::BodySize},
                           {"Requirement1", &Row::Requirement1, ManufactureSettings::Has},
                           {"Requirement2", &Row::Requirement2, ManufactureSettings::Has},
                           {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                           {"ShipBasicInfo", &Row::ShipBasicInfo, TextKey},
                           {"StartAngleRight", &Row::StartAngleRight},
                           {"AttackAngleRight", &Row::AttackAngleRight},
                           {"StartAngleLeft", &Row::StartAngleLeft},
                           {"AttackAngleLeft", &Row::AttackAngleLeft},
                           {"StartAngleHead", &Row::StartAngleHead},
                           {"AttackAngleHead", &Row::AttackAngleHead},
                           {"Cooldown", &Row::Cooldown},
                           {"SearchRange", &Row::SearchRange},
                           {"WarnRange", &Row::WarnRange},
                           {"AttackRange", &Row::AttackRange},
                           {"Detect", &Row::Detect},
                           {"Antidetect", &Row::Antidetect},
                           {"ReaimRange", &Row::ReaimRange},
                           {"Accuracy", &Row::Accuracy},
                           {"Dodge", &Row::Dodge},
                           {"CriticalRate", &Row::CriticalRate},
                           {"DamageReduceRate", &Row::DamageReduceRate},
                           {"BattleSuperSpeed", &Row::BattleSuperSpeed},
                           {"Capacity", &Row::Capacity},
                           {"SuppressRateSUB", &Row::SuppressRateSUB},
                           {"SuppressRateDS", &Row::SuppressRateDS},
                           {"SuppressRateAC", &Row::SuppressRateAC},
                           {"SuppressRateBT", &Row::SuppressRateBT},
                           {"IconResources2", &Row::IconResources2, IconResourcesSettings::Has},
                           {"Resources", &Row::Resources},
                           {"AttributeScore1", &Row::AttributeScore1},
                           {"AttributeScore2", &Row::AttributeScore2},
                           {"AttributeScore3", &Row::AttributeScore3},
                           {"AttributeScore4", &Row::AttributeScore4},
                           {"AttributeScore5", &Row::AttributeScore5},
                           {"AttributeScore6", &Row::AttributeScore6},
                           {"ShipTypeInfo", &Row::ShipTypeInfo, TextKey},
                           {"ApronX", &Row::ApronX},
                           {"ApronZ", &Row::ApronZ},
                           {"LogName", &Row::LogName}}) {}

}  // namespace TableManager
