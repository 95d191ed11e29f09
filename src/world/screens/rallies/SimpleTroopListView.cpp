/*
 * Lists the troops of one side in a scroll view and remembers which of them are unfolded. Init
 * binds the drawing of rows, empties the view and adds the new troops; RefreshView then fills a
 * row when the view asks for it. Which side is listed and what a troop is remembered by come from
 * SourceIn and KeyOf, which a subclass can override.
 */
#include "world/screens/rallies/SimpleTroopListView.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "player/screens/profile/PlayerListItem.h"
#include "protocol/messages/Alliance.h"
#include "ui/scroll/WonderScroll.h"
#include "world/rallies/RallyItemInfo.h"

ENGINE_COMPONENT(SimpleTroopListView);

void SimpleTroopListView::OnCreated() {
    HOTFIX(OnCreated);
    ListItem->GetObject().SetActive(false);
}

void SimpleTroopListView::Init(const RallyItemInfo& rally) {
    HOTFIX(Init, rally);
    // The exchange returns the old value, so the binding is made at the first Init only.
    if (!std::exchange(_isBindViewObject, true))
        RallyScrollView->BindViewObject<Wire::PlayerTroopInfo>(
            *ListItem,
            {this, [this](Engine::RectTransform& row, Wire::PlayerTroopInfo& troop) { RefreshView(row, troop); }});
    RallyScrollView->CleanData();
    _source = SourceIn(*rally.RallyInfo);
    RallyScrollView->AddData(_source);
}

void SimpleTroopListView::SetItemExpand(const Wire::PlayerTroopInfo& troop, bool isExpand) {
    HOTFIX(SetItemExpand, troop, isExpand);
    _itemCollapseData[KeyOf(troop)] = isExpand;
}

void SimpleTroopListView::RefreshView(Engine::RectTransform& row, const Wire::PlayerTroopInfo& troop) {
    HOTFIX(RefreshView, row, troop);
    // The view hands over a plain reference, while the row is given the shared pointer, so the
    // owner is found again by address. A troop that is not in _source leaves the row as it is.
    const auto shown = std::ranges::find(_source, &troop, &Troop::get);
    const auto found = _itemCollapseData.find(KeyOf(troop));
    if (shown != _source.end())
        row.GetObject().Get<PlayerListItem>()->SetData(*shown, found != _itemCollapseData.end() && found->second);
}

const std::vector<SimpleTroopListView::Troop>& SimpleTroopListView::SourceIn(const Wire::RallyInfo& rally) const {
    return rally.enemysideTroop;
}

std::uint64_t SimpleTroopListView::KeyOf(const Wire::PlayerTroopInfo& troop) const {
    return troop.u64PlayerId;
}
