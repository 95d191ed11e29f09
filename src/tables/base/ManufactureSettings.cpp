#include "tables/base/ManufactureSettings.h"

#include "tables/RowGroups.h"
#include "tables/base/ConditionSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/StoreSettings.h"

namespace TableManager {

ManufactureSettings::ManufactureSettings()
    : Table(
          "Manufacture.bytes",
          {{"ManufactureID", &Row::ManufactureID}, {"Type", &Row::Type}, {"RequirementTime", &Row::RequirementTime}}) {}

RowList<ManufactureConditionSetting> ManufactureSetting::GetConditionList() const {
    return _conditions.Find(ManufactureConditionSettings::GetConditionByManufactureId, ManufactureID);
}

ManufactureConditionSettings::ManufactureConditionSettings()
    : Table("ManufactureCondition.bytes",
            {{"ConditionID", &Row::ConditionID,
              [](const Row& row) { return ManufactureSettings::Has(OwnerOf(row.ConditionID)); }},
             {"Type", &Row::Type},
             {"Value1", &Row::Value1, [](const Row& row) { return ConditionMayName(row.Type, row.Value1); }},
             {"Value2", &Row::Value2}}) {}

void ManufactureConditionSettings::OnReload() {
    _byManufacture.Rebuild(
        GetAll(), [](const Row& row) { return OwnerOf(row.ConditionID); },
        [](const Row& row) { return row.Type != 0 && (row.Value1 != 0 || row.Value2 != 0); });
}

ManufactureMaterialSettings::ManufactureMaterialSettings()
    : Table("ManufactureMaterial.bytes",
            {{"ManufactureMaterialID", &Row::ManufactureMaterialID,
              [](const Row& row) { return ManufactureSettings::Has(OwnerOf(row.ManufactureMaterialID)); }},
             {"ItemID", &Row::ItemID, ItemSettings::Has},
             {"ItemAmount", &Row::ItemAmount}}) {}

MaterialGroupSettings::MaterialGroupSettings()
    : Table("MaterialGroup.bytes", {{"MaterialGroupID", &Row::MaterialGroupID},
                                    {"CommonQuality", &Row::CommonQuality, ItemSettings::Has},
                                    {"FineQuality", &Row::FineQuality, ItemSettings::Has},
                                    {"RareQuality", &Row::RareQuality, ItemSettings::Has},
                                    {"EpicQuality", &Row::EpicQuality, ItemSettings::Has},
                                    {"LegendaryQuality", &Row::LegendaryQuality, ItemSettings::Has},
                                    {"CashFlowID", &Row::CashFlowID, IsPack}}) {}

}  // namespace TableManager
