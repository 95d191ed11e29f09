/*
 * Describes what producing something requires and tests the player's state against it. A
 * manufacture row holds its type and time; its conditions and materials are rows of two other
 * tables, tied to it through their ids, which contain the manufacture id. OnReload of those two
 * tables groups the rows by that owner and drops the blank ones, and the manufacture row then
 * fetches its groups by its own id. Material families are a separate table, searched by an item's
 * quality and id.
 */
#include "tables/base/ManufactureSettings.h"

#include "engine/loop/Runtime.h"
#include "tables/Formula.h"
#include "tables/GameSources.h"
#include "tables/NamedValue.h"
#include "tables/RowGroups.h"
#include "tables/base/ConditionSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/StoreSettings.h"

namespace TableManager {

ManufactureSettings::ManufactureSettings()
    : Table("Manufacture.bytes", {{"ManufactureID", &Row::ManufactureID},
                                  {"Type", &Row::Type, IsNamed<EManufactureType>},
                                  {"RequirementTime", &Row::RequirementTime}}) {}

RowList<ManufactureConditionSetting> ManufactureSetting::GetConditionList() const {
    return _conditions.Find(ManufactureConditionSettings::GetConditionByManufactureId, ManufactureID);
}

RowList<ManufactureMaterialSetting> ManufactureSetting::GetMeterialList() const {
    return _materials.Find(ManufactureMaterialSettings::GetMaterialByManufactureId, ManufactureID);
}

// Goes through the whole list instead of stopping at the first failure, so that the caller can
// show everything still required. The output vector is appended to, not cleared, so old entries
// survive a second call with the same vector.
bool ManufactureSetting::CheckCondition(std::vector<std::string>& requireCondition) const {
    const auto conditions = GetConditionList();
    // No condition rows means nothing can fail.
    if (!conditions) return true;
    bool isMet = true;
    for (const ManufactureConditionSetting* condition : *conditions) {
        // The qualified name is needed: inside the class, the plain name would find this member
        // function instead of the free one.
        if (TableManager::CheckCondition(condition->Type, condition->Value1, condition->Value2)) continue;
        isMet = false;
        const auto& text = Engine::Service<GameSources>().requirementText;
        // Without a text source an empty string is added, so the number of new entries still
        // equals the number of unmet conditions.
        requireCondition.push_back(text ? text(condition->Type, condition->Value1, condition->Value2) : std::string());
    }
    return isMet;
}

int ManufactureSetting::RequirementTimeToGold() const {
    // Works from the table's time in seconds, so the player's speed modifiers do not lower the
    // result.
    return Formula::WorkTimeToGold(RequirementTime);
}

// The id is checked through its owner: by the id scheme, condition 100102 belongs to manufacture
// 1001, which must exist. Value1 is checked according to Type, by the same rule as the general
// condition table.
ManufactureConditionSettings::ManufactureConditionSettings()
    : Table("ManufactureCondition.bytes",
            {{"ConditionID", &Row::ConditionID,
              [](const Row& row) { return ManufactureSettings::Has(OwnerOf(row.ConditionID)); }},
             {"Type", &Row::Type},
             {"Value1", &Row::Value1, [](const Row& row) { return ConditionMayName(row.Type, row.Value1); }},
             {"Value2", &Row::Value2}}) {}

// A row counts as a condition when it has a type and at least one value other than zero. Type 2
// with values 5 and 0 stays; type 2 with 0 and 0 is dropped.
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

const ItemSetting* ManufactureMaterialSetting::ItemSetting() const {
    return _item.Find(ItemSettings::Get, ItemID);
}

// Rows without an item are dropped, whatever their amount says.
void ManufactureMaterialSettings::OnReload() {
    _byManufacture.Rebuild(
        GetAll(), [](const Row& row) { return OwnerOf(row.ManufactureMaterialID); },
        [](const Row& row) { return row.ItemID != 0; });
}

MaterialGroupSettings::MaterialGroupSettings()
    : Table("MaterialGroup.bytes", {{"MaterialGroupID", &Row::MaterialGroupID},
                                    {"CommonQuality", &Row::CommonQuality, ItemSettings::Has},
                                    {"FineQuality", &Row::FineQuality, ItemSettings::Has},
                                    {"RareQuality", &Row::RareQuality, ItemSettings::Has},
                                    {"EpicQuality", &Row::EpicQuality, ItemSettings::Has},
                                    {"LegendaryQuality", &Row::LegendaryQuality, ItemSettings::Has},
                                    {"CashFlowID", &Row::CashFlowID, IsPack}}) {}

const MaterialGroupSetting* MaterialGroupSettings::GetGroupOf(const ItemSetting& material) {
    // Quality counts from 1 and the array from 0, so quality 3 is compared with RareQuality at
    // index 2. Quality 0 becomes -1, which the conversion turns into a huge number; the range test
    // below then rejects it, as it does quality 6.
    const auto place = std::size_t(material.Quality - 1);
    for (const Row& group : GetAll()) {
        const auto items = group.Items();
        if (place < items.size() && items[place] == material.ItemID) return &group;
    }
    return nullptr;
}

}  // namespace TableManager
