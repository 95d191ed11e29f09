#include "views/requirements/BaseRequirementList.h"

#include "engine/script/Hotfix.h"
#include "tables/base/ManufactureSettings.h"
#include "ui/lists/ListScrollRect.h"
#include "views/requirements/RequirementListItem.h"

ENGINE_COMPONENT(BaseRequirementList);

void BaseRequirementList::OnStart() {
    HOTFIX(OnStart);
    itemTemplate->GetObject().SetActive(false);
}

void BaseRequirementList::Refresh() {
    HOTFIX(Refresh);
    _conditionIdandTypeList.clear();
    _materialIdList.clear();
    std::vector<SpecialConditionType> specialConditions;
    const TableManager::ManufactureSetting* requirement = nullptr;
    DoUpdateManufactureSetting(specialConditions, requirement);

    for (const SpecialConditionType type : specialConditions)
        _conditionIdandTypeList.emplace_back(SpecialConditionId, int(type));
    if (const auto conditions = requirement ? requirement->GetConditionList() : nullptr)
        for (const auto* const condition : *conditions)
            _conditionIdandTypeList.emplace_back(condition->ConditionID, condition->Type);
    if (const auto materials = requirement ? requirement->GetMeterialList() : nullptr)
        for (const auto* const material : *materials) _materialIdList.push_back(material->ManufactureMaterialID);
    list->RefreshContent();
}

int BaseRequirementList::GetItemCount() {
    HOTFIX(GetItemCount);
    return int(_conditionIdandTypeList.size() + _materialIdList.size());
}

int BaseRequirementList::GetItemType(int index) {
    HOTFIX(GetItemType, index);
    return 0;
}

Engine::SceneObject* BaseRequirementList::GetListItem(int index, int itemType, Engine::SceneObject* obj) {
    HOTFIX(GetListItem, index, itemType, obj);
    if (!obj) obj = &itemTemplate->GetObject().Clone(&list->content->GetObject());
    RequirementListItem& row = *obj->Get<RequirementListItem>();
    const int conditionCount = int(_conditionIdandTypeList.size());
    if (index >= conditionCount)
        row.SetMaterialIdList(_materialIdList, index - conditionCount);
    else if (const auto [id, type] = _conditionIdandTypeList[std::size_t(index)]; id < 0)
        row.SetSpecialConditionType(SpecialConditionType(type));
    else
        row.SetConditionId(id);
    return obj;
}
