#include "tables/items/ItemSettings.h"

#include "tables/base/ConditionSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/ItemEffectSettings.h"

namespace TableManager {

ItemSettings::ItemSettings()
    : Table("Item.bytes", {{"ItemID", &Row::ItemID},
                           {"Name", &Row::Name},
                           {"Quality", &Row::Quality},
                           {"Type", &Row::Type},
                           {"TargetIndex", &Row::TargetIndex},
                           {"AvailableUse", &Row::AvailableUse},
                           {"ContinuousUse", &Row::ContinuousUse},
                           {"DoubleConfirm", &Row::DoubleConfirm},
                           {"Condition", &Row::Condition, ConditionSettings::HasGroup},
                           {"AvailablePreview", &Row::AvailablePreview},
                           {"ItemEffect", &Row::ItemEffect, ItemEffectSettings::Has},
                           {"SourceLink", &Row::SourceLink},
                           {"GoldValuation", &Row::GoldValuation},
                           {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                           {"IconResources2", &Row::IconResources2, IconResourcesSettings::Has},
                           {"ItemInfo", &Row::ItemInfo},
                           {"ItemOpen", &Row::ItemOpen},
                           {"Version", &Row::Version},
                           {"LogName", &Row::LogName}}) {}

ItemTypeLabelSettings::ItemTypeLabelSettings()
    : Table("ItemTypeLabel.bytes", {{"Index", &Row::Index},
                                    {"ItemType", &Row::ItemType},
                                    {"Value1", &Row::Value1},
                                    {"Value2", &Row::Value2},
                                    {"Label", &Row::Label}}) {}

}  // namespace TableManager
