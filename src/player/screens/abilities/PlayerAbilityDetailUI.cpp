/*
 * Shows a titled group of label and value rows that can be folded. Init keeps a copy of the group,
 * and ShowAbilityDetail rebuilds the rows from it at each change.
 */
#include "player/screens/abilities/PlayerAbilityDetailUI.h"

#include <ranges>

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
    // Must be stored before ShowAbilityDetail runs, which reads the copy and not the argument.
    _abilityDetail = detail;
    Title->SetStringKey(detail.Title);
    ShowAbilityDetail(detail.IsExpand);
}

void PlayerAbilityDetailUI::ShowAbilityDetail(bool show) {
    HOTFIX(ShowAbilityDetail, show);
    ShrinkObj->SetActive(show);
    ExpandObj->SetActive(!show);
    // Folded, the range is empty; unfolded with a count of 3 it is 0, 1, 2. GetCount takes the
    // shorter of the two lists, so both lookups stay in range.
    _rows.Show(*Item, std::views::iota(0, show ? _abilityDetail.GetCount() : 0),
               [this](PlayerAbilityDetailItemUI& item, int index) {
                   item.Init(_abilityDetail.AbilityList[std::size_t(index)],
                             _abilityDetail.AbilityValueList[std::size_t(index)]);
               });
}
