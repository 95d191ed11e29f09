/*
 * Fills the ranking of a wonder and tells an empty ranking from one that has not arrived. SetData
 * and SetNothing follow an answer and may show the alert, while Clear hides it.
 */
#include "events_and_quests/screens/boards/WonderGuildRankListContentFiller.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/screens/boards/WonderGuildRankListItem.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(WonderGuildRankListContentFiller);

void WonderGuildRankListContentFiller::SetData(int buildingId,
                                               const std::vector<std::shared_ptr<Wire::WonderRankInfo>>& ranking,
                                               Wire::EClientActivityStatus status) {
    HOTFIX(SetData, buildingId, ranking, status);
    std::vector<ClientWonderRankInfo> rows;
    // The rank is the position in the answer: the size before adding is 0 for the first row, which
    // makes rank 1.
    for (const auto& wonder : ranking) rows.emplace_back(int(rows.size()) + 1, wonder, buildingId, status);
    EmptyAlert->SetActive(rows.empty());
    _listData.Update(*ListItem, rows, &WonderGuildRankListItem::SetData);
}

void WonderGuildRankListContentFiller::UpdateButtonView() {
    HOTFIX(UpdateButtonView);
    _listData.Refresh();
}

void WonderGuildRankListContentFiller::SetNothing() {
    HOTFIX(SetNothing);
    // Here an answer has come and it is empty, so the player is told.
    EmptyAlert->SetActive(true);
    _listData.Update();
}

void WonderGuildRankListContentFiller::Clear() {
    HOTFIX(Clear);
    EmptyAlert->SetActive(false);
    // Nothing was added beforehand, so no rows of an earlier wonder remain for the next opening.
    _listData.Show();
}
