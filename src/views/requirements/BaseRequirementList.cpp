/*
 * Gathers what a job takes from a subclass and lays it out as rows: special conditions first, then
 * table conditions, then materials. Without a requirement both table parts stay empty, and the
 * special conditions can still appear.
 */
#include "views/requirements/BaseRequirementList.h"

#include "engine/script/Hotfix.h"
#include "tables/base/ManufactureSettings.h"
#include "views/requirements/RequirementListItem.h"

ENGINE_COMPONENT(BaseRequirementList);

void BaseRequirementList::Refresh() {
    HOTFIX(Refresh);
    std::vector<SpecialConditionType> specialConditions;
    const TableManager::ManufactureSetting* requirement = nullptr;
    DoUpdateManufactureSetting(specialConditions, requirement);

    _rows.Add(*itemTemplate, specialConditions, &RequirementListItem::SetSpecialConditionType);
    if (const auto conditions = requirement ? requirement->GetConditionList() : nullptr)
        _rows.Add(*itemTemplate, *conditions,
                  [](RequirementListItem& row, const auto* condition) { row.SetConditionId(condition->ConditionID); });
    // The ids are collected first because each material row receives the whole list with its own
    // index, which lets its add button ask for the other resources too.
    std::vector<int> materialIds;
    if (const auto materials = requirement ? requirement->GetMeterialList() : nullptr)
        for (const auto* const material : *materials) materialIds.push_back(material->ManufactureMaterialID);
    _rows.Add(*itemTemplate, materialIds,
              [materialIds](RequirementListItem& row, int, int index) { row.SetMaterialIdList(materialIds, index); });
    _rows.Update();
}
