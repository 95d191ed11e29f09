/*
 * Lists the items behind a reward id and tells the opener when the window hides. OnShow takes the
 * callback and the id, RefreshItems makes a row for each item, and OnHide runs the callback.
 */
#include "tutorial/screens/chapters/NewbieRewardUI.h"

#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "ships/screens/parts/PartSettingView.h"
#include "tables/ItemInfoBind.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/items/RewardSettings.h"
#include "tables/ships/PartSettings.h"
#include "tutorial/NewbieWindowData.h"
#include "views/items/ItemInfoBindView.h"

ENGINE_COMPONENT(NewbieRewardUI);

void NewbieRewardUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto& info = Engine::TakeData<NewbieRewardInfo>(InitData());
    _onClose = info.onClose;
    // Stores the new id and compares it with the old one in one step; the same reward shown again
    // keeps its rows.
    if (std::exchange(_rewardId, info.rewardId) != info.rewardId) RefreshItems();
}

void NewbieRewardUI::RefreshItems() {
    HOTFIX(RefreshItems);
    if (!TableManager::RewardSettings::Has(_rewardId))
        return CommonUtility::Debug::LogErrorFormat("錯誤的獎勵編號[{0}]", _rewardId);
    for (const auto& item : TableManager::RewardSettings::GetItems(_rewardId)) {
        // Refers to the item's own data and not to a loop variable, so the lambda below does not
        // depend on the loop.
        const TableManager::ItemSetting& setting = *item->BaseData;
        if (EItemType(setting.Type) == EItemType::ePART)
            _allItems.Add(*_partView, [&setting](PartSettingView& view) {
                view.InitView({TableManager::PartBaseSettings::Get(setting.TargetIndex), 1, 0});
            });
        else
            _allItems.Add(*_itemView,
                          [item](ItemInfoBindView& view) { view.InitView(item, ItemInfoBindView::NoNeed, false); });
    }
    _allItems.Show();
}

void NewbieRewardUI::OnHide() {
    HOTFIX(OnHide);
    // The member is emptied before the call, so a callback that leads to a new OnShow does not
    // lose the _onClose set there.
    std::exchange(_onClose, {})();
}
