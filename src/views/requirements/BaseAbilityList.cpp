#include "views/requirements/BaseAbilityList.h"

#include "engine/script/Hotfix.h"
#include "ui/lists/ListScrollRect.h"
#include "views/abilities/AbilityContentSet.h"
#include "views/abilities/AbilityListItem.h"

ENGINE_COMPONENT(BaseAbilityList);

void BaseAbilityList::OnStart() {
    HOTFIX(OnStart);
    itemTemplate->GetObject().SetActive(false);
}

void BaseAbilityList::Refresh() {
    HOTFIX(Refresh);
    DoUpdateLevelValue(_curLevel, _nextLevel);
    DoUpdatePowerValue(_curPowerValue, _nextPowerValue);
    DoUpdateAbilityValue(_abilityContentSet);
    list->RebuildContent();
}

void BaseAbilityList::DoUpdatePowerValue(std::optional<std::int64_t>& current, std::optional<std::int64_t>& next) {
    HOTFIX(DoUpdatePowerValue, current, next);
    current = next = std::nullopt;
}

void BaseAbilityList::DoUpdateLevelValue(std::optional<int>& current, std::optional<int>& next) {
    HOTFIX(DoUpdateLevelValue, current, next);
    current = next = std::nullopt;
}

int BaseAbilityList::GetItemCount() {
    HOTFIX(GetItemCount);
    if (!_abilityContentSet) return 0;
    return _abilityContentSet->GetItemCount() + int(_curLevel.has_value()) + int(_curPowerValue.has_value());
}

int BaseAbilityList::GetItemType(int index) {
    HOTFIX(GetItemType, index);
    return 0;
}

Engine::SceneObject* BaseAbilityList::GetListItem(int index, int itemType, Engine::SceneObject* obj) {
    HOTFIX(GetListItem, index, itemType, obj);
    if (!obj) obj = &itemTemplate->GetObject().Clone(&list->content->GetObject());
    AbilityListItem& row = *obj->Get<AbilityListItem>();
    const int powerIndex = _curLevel ? 1 : 0;
    const int firstAbility = _curPowerValue ? powerIndex + 1 : powerIndex;
    if (index < powerIndex)
        row.SetLevelValue(_curLevel, _nextLevel);
    else if (index < firstAbility)
        row.SetPowerValue(_curPowerValue, _nextPowerValue);
    else
        row.SetContent((*_abilityContentSet)[index - firstAbility]);
    return obj;
}
