#pragma once

#include <array>
#include <string>
#include <vector>

#include "core/types/EnumNames.h"
#include "tables/RowGroups.h"
#include "tables/RowReference.h"
#include "tables/Table.h"

NAMED_ENUM(EManufactureType, eUnknown = 0, ePart = 1, eUpgrade_Part = 2, eCity_Building = 3, eShip = 4,
           eTechnology_Research = 5);

namespace TableManager {

class ItemSetting;
class ManufactureConditionSetting;
class ManufactureMaterialSetting;

/// What making something takes: time, conditions and materials.
class ManufactureSetting : public Tavrin::Table::TableRowParser {
public:
    int ManufactureID = 0;
    int Type = 0;             ///< kind of production, an EManufactureType value
    int RequirementTime = 0;  ///< work time in seconds, before the player's speed modifiers

    /// Null when there are no condition rows at all.
    RowList<ManufactureConditionSetting> GetConditionList() const;
    /// Null when there are no material rows at all.
    RowList<ManufactureMaterialSetting> GetMeterialList() const;
    /// Whether the player meets all conditions. Appends what is required for each one that is not met.
    bool CheckCondition(std::vector<std::string>& requireCondition) const;
    /// What it costs to skip the whole work time.
    int RequirementTimeToGold() const;

private:
    RowListReference<ManufactureConditionSetting> _conditions;
    RowListReference<ManufactureMaterialSetting> _materials;
};

class ManufactureSettings : public Table<ManufactureSettings, ManufactureSetting> {
public:
    ManufactureSettings();
};

/// One condition of a manufacture row.
class ManufactureConditionSetting : public Tavrin::Table::TableRowParser {
public:
    int ConditionID = 0;  ///< manufacture id × 100 + a running number
    int Type = 0;         ///< condition type, an EConditionType value
    int Value1 = 0;       ///< first operand: for type 2 the building id, for type 3 the research id
    int Value2 = 0;       ///< second operand: for types 2 and 3 the level required
};

class ManufactureConditionSettings : public Table<ManufactureConditionSettings, ManufactureConditionSetting> {
public:
    ManufactureConditionSettings();

    /// The conditions of a manufacture row, without the rows that state none. Null when it has no rows at all.
    static RowList<ManufactureConditionSetting> GetConditionByManufactureId(int id) {
        return GetInstance()._byManufacture.Find(id);
    }

private:
    void OnReload() override;

    RowGroups<ManufactureConditionSetting> _byManufacture;
};

/// One material of a manufacture row.
class ManufactureMaterialSetting : public Tavrin::Table::TableRowParser {
public:
    int ManufactureMaterialID = 0;  ///< manufacture id × 100 + a running number
    int ItemID = 0;
    int ItemAmount = 0;  ///< amount of it needed

    const TableManager::ItemSetting* ItemSetting() const;

private:
    RowReference<TableManager::ItemSetting> _item;
};

class ManufactureMaterialSettings : public Table<ManufactureMaterialSettings, ManufactureMaterialSetting> {
public:
    ManufactureMaterialSettings();

    /// The materials of a manufacture row, without the rows that name none. Null when it has no rows at all.
    static RowList<ManufactureMaterialSetting> GetMaterialByManufactureId(int id) {
        return GetInstance()._byManufacture.Find(id);
    }

private:
    void OnReload() override;

    RowGroups<ManufactureMaterialSetting> _byManufacture;
};

/// A family of part materials, one item per quality.
class MaterialGroupSetting : public Tavrin::Table::TableRowParser {
public:
    int MaterialGroupID = 0;
    int CommonQuality = 0;     ///< Item id of the family's material of common quality
    int FineQuality = 0;       ///< Item id of its fine-quality material
    int RareQuality = 0;       ///< Item id of its rare-quality material
    int EpicQuality = 0;       ///< Item id of its epic-quality material
    int LegendaryQuality = 0;  ///< Item id of its legendary-quality material
    int CashFlowID = 0;        ///< store offer that sells the family's material

    /// From common to legendary.
    std::array<int, 5> Items() const {
        return {CommonQuality, FineQuality, RareQuality, EpicQuality, LegendaryQuality};
    }
};

class MaterialGroupSettings : public Table<MaterialGroupSettings, MaterialGroupSetting> {
public:
    MaterialGroupSettings();

    /// The first family that has the item at its own quality, or null.
    static const MaterialGroupSetting* GetGroupOf(const ItemSetting& material);
};

}  // namespace TableManager
