/*
 * Shows one heading row of the member list, with its level, icon and member count, and offers
 * either to unfold or to fold the members below. A click switches the row's own buttons at once
 * and then tells the list above it, which redraws its rows.
 */
#include "alliance/screens/members/GuildLevelListItem.h"

#include "alliance/screens/members/GuildMemberListContentFiller.h"
#include "alliance/screens/widgets/GuildLevelSwitcher.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "services/localisation/LanguageSwitcher.h"

ENGINE_COMPONENT(GuildLevelListItem);

void GuildLevelListItem::SetData(const MemberItemData& data) {
    HOTFIX(SetData, data);
    // Kept because later clicks need the level and the member count.
    _itemData = data;
    UpdateView();
}

void GuildLevelListItem::UpdateView() {
    HOTFIX(UpdateView);
    levelText->SetStringKey("{UI_Guild_GuildAuthority_2}", {_itemData.Level});
    levelIcon->Switch(_itemData.Level);
    memberCountText->SetText(std::to_string(_itemData.MemberCount));
    SetButtonState(_itemData.IsShow);
}

void GuildLevelListItem::SetButtonState(bool isExpand) {
    HOTFIX(SetButtonState, isExpand);
    // The row may have stood for another level, so without members both go.
    const bool hasMembers = _itemData.MemberCount != 0;
    // With 4 members and the level folded, just the expand button shows; with 0 members neither
    // does.
    expandButton->GetObject().SetActive(hasMembers && !isExpand);
    shrinkButton->GetObject().SetActive(hasMembers && isExpand);
}

void GuildLevelListItem::OnClickExpand() {
    HOTFIX(OnClickExpand);
    ChangeExpandState(true);
}

void GuildLevelListItem::OnClickShrink() {
    HOTFIX(OnClickShrink);
    ChangeExpandState(false);
}

// The list gets the level alone and turns its stored state over, so isExpand affects no more than
// this row's buttons.
void GuildLevelListItem::ChangeExpandState(bool isExpand) {
    SetButtonState(isExpand);
    if (auto* const list = GetObject().GetInParents<GuildMemberListContentFiller>())
        list->ChangeExpandState(_itemData.Level);
}
