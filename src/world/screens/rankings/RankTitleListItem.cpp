/*
 * Writes the heading of a bracket of places and colours it by the bracket's last place.
 */
#include "world/screens/rankings/RankTitleListItem.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/switches/ColorSwitcher.h"

ENGINE_COMPONENT(RankTitleListItem);

void RankTitleListItem::SetData(const RankBracket& rewardListItemInfo) {
    HOTFIX(SetData, rewardListItemInfo);
    const auto [previous, last] = rewardListItemInfo;
    for (std::size_t i = 0; i < RankRangeSetting.Size(); ++i)
        if (RankRangeSetting[i]->IsRange(last)) {
            Foreground->Switch(int(i));
            break;
        }
    // After a bracket that ends at 3, one that ends at 4 is a single place and shows 4; one that
    // ends at 10 shows 4 and 10.
    if (last - previous <= 1)
        RankText->SetStringKey("{UI_Event_Rank1}", {last});
    else
        RankText->SetStringKey("{UI_Event_Rank3}", {previous + 1, last});
}
