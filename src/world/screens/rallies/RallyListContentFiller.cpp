/*
 * Fills the alliance's battle list: each record is wrapped in a RallyItemInfo and handed to a row
 * made from ItemTemplate, while EmptyObj, where the layout has one, shows just when there are no
 * records.
 */
#include "world/screens/rallies/RallyListContentFiller.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"
#include "world/rallies/RallyItemInfo.h"
#include "world/screens/rallies/RallyListItem.h"

ENGINE_COMPONENT(RallyListContentFiller);

void RallyListContentFiller::SetData(const std::vector<RallySet::Rally>& rallyList) {
    HOTFIX(SetData, rallyList);
    if (EmptyObj) EmptyObj->SetActive(rallyList.empty());
    _listData.Update(*ItemTemplate, rallyList,
                     [](RallyListItem& row, const RallySet::Rally& rally) { row.SetData(RallyItemInfo(rally)); });
}
