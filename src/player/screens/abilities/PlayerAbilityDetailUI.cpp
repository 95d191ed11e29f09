#include "player/screens/abilities/PlayerAbilityDetailUI.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "services/localisation/LanguageSwitcher.h"

ENGINE_COMPONENT(PlayerAbilityDetailItemUI);
ENGINE_COMPONENT(PlayerAbilityDetailUI);

void PlayerAbilityDetailItemUI::Init(const std::string& key, const std::string& value) {
    HOTFIX(Init, key, value);
    Title->SetStringKey(key);
    Value->SetText(value);
}

void PlayerAbilityDetailUI::Init(const AbilityDetail& detail) {
    HOTFIX(Init, detail);
    _abilityDetail = detail;
    Title->SetStringKey(detail.Title);
    ShowAbilityDetail(detail.IsExpand);
}

void PlayerAbilityDetailUI::ShowAbilityDetail(bool show) {
    HOTFIX(ShowAbilityDetail, show);
    ShrinkObj->SetActive(show);
    ExpandObj->SetActive(!show);
    if (!show) return ResetItemList();
    _itemList.RefreshUI(*Item, _abilityDetail.GetCount(), [this](std::size_t row, PlayerAbilityDetailItemUI& item) {
        item.Init(_abilityDetail.AbilityList[row], _abilityDetail.AbilityValueList[row]);
    });
}

void PlayerAbilityDetailUI::ResetItemList() {
    HOTFIX(ResetItemList);
    _itemList.RefreshUI(*Item, 0, {});
}
