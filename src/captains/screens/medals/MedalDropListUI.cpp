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
    const auto rewards = TableManager::RewardSettings::GetItems(stageSetting.RewardID);
    const auto fill = [&](int index, ItemInfoBindView& view) {
        view.InitView(rewards[std::size_t(index)], ItemInfoBindView::NoNeed, false);
        view.onClick = onClickItem;
    };
    _itemList.Refresh(*Template, int(rewards.size()), fill, true);
}
