/*
 * Fills the ranking list and the player's own row, which are independent of each other: a player
 * with no row of their own still sees the list, and an empty list can stand beside an own row.
 */
#include "events_and_quests/screens/boards/ActivityPlayerRankListContentFiller.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/screens/boards/ActivityPlayerRankListItem.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(ActivityPlayerRankListContentFiller);

void ActivityPlayerRankListContentFiller::SetData(const ActivityRankItemInfo* self,
                                                  const std::vector<ActivityRankItemInfo>& ranking) {
    HOTFIX(SetData, self, ranking);
    NoRankAlert->SetActive(ranking.empty());
    SelfItemInfo->GetObject().SetActive(self != nullptr);
    if (self) SelfItemInfo->SetData(*self);
    _listData.Update(*ListItem, ranking, &ActivityPlayerRankListItem::SetData);
}

void ActivityPlayerRankListContentFiller::Clear() {
    HOTFIX(Clear);
    // Before an answer has come, an empty list does not mean that nobody is ranked.
    NoRankAlert->SetActive(false);
    SelfItemInfo->GetObject().SetActive(false);
    _listData.Show();
}
