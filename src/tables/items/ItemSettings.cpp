#include "tables/items/ItemSettings.h"

#include "tables/RowGroups.h"
#include "tables/base/ConditionSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/items/RewardSettings.h"
#include "tables/player/LinkSettings.h"
#include "tables/ships/CaptainSettings.h"
#include "tables/ships/PartSettings.h"

namespace TableManager {

namespace {

/// The contents of a chest: a reward, or above this id a chest of the RewardChest table.
constexpr int FirstChest = 100000;

bool ItemMayStandFor(const ItemSetting& row) {
    switch (EItemType(row.Type)) {
        case EItemType::ePART:
            return PartBaseSettings::Has(row.TargetIndex);
        case EItemType::eCAPTAIN_MEDAL:
            return CaptainSettings::Has(row.TargetIndex);
        case EItemType::eGIFT:
        case EItemType::eCHEST:
            return row.TargetIndex < FirstChest ? RewardSettings::Has(row.TargetIndex)
                                                : RewardChestSettings::Has(row.TargetIndex * 1000 + 1);
        default:
            return true;
    }
}

}  // namespace

ItemSettings::ItemSettings()
    : Table("Item.bytes", {{"ItemID", &Row::ItemID},
                           {"Name", &Row::Name, TextKey},
                           {"Quality", &Row::Quality},
                           {"Type", &Row::Type},
                           {"TargetIndex", &Row::TargetIndex, ItemMayStandFor},
                           {"AvailableUse", &Row::AvailableUse},
                           {"ContinuousUse", &Row::ContinuousUse},
                           {"DoubleConfirm", &Row::DoubleConfirm},
                           {"Condition", &Row::Condition, ConditionSettings::HasGroup},
                           {"AvailablePreview", &Row::AvailablePreview},
                           {"ItemEffect", &Row::ItemEffect, ItemEffectSettings::Has},
                           {"SourceLink", &Row::SourceLink, HasRowsOf<SourceLinkSettings>},
                           {"GoldValuation", &Row::GoldValuation},
                           {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                           {"IconResources2", &Row::IconResources2, IconResourcesSettings::Has},
                           {"ItemInfo", &Row::ItemInfo, TextKey},
                           {"ItemOpen", &Row::ItemOpen},
                           {"Version", &Row::Version},
                           {"LogName", &Row::LogName}}) {}

ItemTypeLabelSettings::ItemTypeLabelSettings()
    : Table("ItemTypeLabel.bytes", {{"Index", &Row::Index},
                                    {"ItemType", &Row::ItemType},
                                    {"Value1", &Row::Value1},
                                    {"Value2", &Row::Value2},
                                    {"Label", &Row::Label, TextKey}}) {}

}  // namespace TableManager
