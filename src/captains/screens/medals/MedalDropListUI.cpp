/*
 * Fills a list with the reward items of one stage, looked up by the stage's RewardID, and hands a
 * click on any row to the callback its owner gave.
 */
#include "captains/screens/medals/MedalDropListUI.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "tables/ItemInfoBind.h"
#include "tables/items/RewardSettings.h"
#include "tables/world/StageSettings.h"
#include "views/items/ItemInfoBindView.h"

ENGINE_COMPONENT(MedalDropListUI);

void MedalDropListUI::Init(const TableManager::PVEStageSetting& stageSetting, ClickCallback onClickItem) {
    HOTFIX(Init, stageSetting, onClickItem);
    _itemList.Show(*Template, TableManager::RewardSettings::GetItems(stageSetting.RewardID),
                   [onClickItem](ItemInfoBindView& view, const auto& item) {
                       view.InitView(item, ItemInfoBindView::NoNeed, false);
                       // The lambda holds its own copy of the callback, so the rows don't depend
                       // on the parameter once Init has returned.
                       view.onClick = onClickItem;
                   });
}
