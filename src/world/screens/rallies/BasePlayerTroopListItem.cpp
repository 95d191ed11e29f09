/*
 * Draws a troop row that can be folded, on top of what the simple row draws. The fold state lives
 * in the shared BattleTroopInfo and not in the row, so it outlasts a rebuild of the list. A click
 * flips it there and has the surrounding list lay out its rows again.
 */
#include "world/screens/rallies/BasePlayerTroopListItem.h"

#include "alliance/screens/battles/GuildBattleKickLogic.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "world/screens/rallies/BattleTroopInfo.h"
#include "world/screens/rallies/BattleTroopListView.h"

ENGINE_COMPONENT(BasePlayerTroopListItem);

void BasePlayerTroopListItem::SetData(const std::shared_ptr<BattleTroopInfo>& troopInfo) {
    HOTFIX(SetData, troopInfo);
    if (KickLogic) KickLogic->Init(troopInfo);
    SimplePlayerTroopListItem::SetData(troopInfo);
}

void BasePlayerTroopListItem::RefreshView() {
    HOTFIX(RefreshView);
    SimplePlayerTroopListItem::RefreshView();
    _troopInfo->IsExpand ? DoExpand() : DoShrink();
    if (IsCaptain) IsCaptain->SetActive(_troopInfo->IsOwner());
    // Thousands are grouped, so 12500 reads 12,500, and an empty troop still reads 0.
    TotalTroopCount->SetText(Core::Format("{0:#,0}", _troopInfo->GetTroopCount()));
}

void BasePlayerTroopListItem::DoShrink() {
    HOTFIX(DoShrink);
    ShrinkBackground->SetActive(true);
    ExpandBackground->SetActive(false);
    _collapseImageSwitch->Switch(0);
}

void BasePlayerTroopListItem::DoExpand() {
    HOTFIX(DoExpand);
    ShrinkBackground->SetActive(false);
    ExpandBackground->SetActive(true);
    _collapseImageSwitch->Switch(1);
}

void BasePlayerTroopListItem::OnClickCollapse() {
    HOTFIX(OnClickCollapse);
    if (!_troopInfo) return;
    _troopInfo->IsExpand = !_troopInfo->IsExpand;
    // Redrawing this row alone would not do: the ships are a separate row, which the list adds or
    // leaves out.
    if (auto* const list = GetObject().GetInParents<BattleTroopListView>()) list->RefreshView();
}
