#include "battle/screens/setup/StageRewardView.h"

#include <algorithm>
#include <iterator>

#include "app/subsystems/SystemManagerExtension.h"
#include "battle/screens/setup/StageItemView.h"
#include "battle/screens/stages/StageController.h"
#include "battle/stage/BattleSystem.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "tables/ItemInfoBind.h"
#include "tables/items/RewardSettings.h"
#include "tables/world/StageSettings.h"
#include "ui/lists/ListScrollRect.h"
#include "views/items/ItemDisplayer.h"

ENGINE_COMPONENT(StageRewardView);

void StageRewardView::OnStart() {
    HOTFIX(OnStart);
    _container->StageViewContainer().Register(this);
}

void StageRewardView::Refresh(const TableManager::PVEStageSetting* const& value) {
    HOTFIX(Refresh, value);
    using TableManager::RewardSettings;
    _rewardItems.clear();
    const auto* const battles = GetSubsystem<BattleSystem>();
    if (battles && !battles->IsStageCompleted(value->StageId))
        _rewardItems = RewardSettings::GetItems(value->RewardID2);
    _onceRewardItems = _rewardItems.size();
    std::ranges::move(RewardSettings::GetItems(value->RewardID), std::back_inserter(_rewardItems));
    _listScrollRect->SetMarkForRefresh(true);
}

int StageRewardView::GetItemCount() {
    HOTFIX(GetItemCount);
    return int(_rewardItems.size());
}

int StageRewardView::GetItemType(int index) {
    HOTFIX(GetItemType, index);
    return 0;
}

Engine::SceneObject* StageRewardView::GetListItem(int index, int itemType, Engine::SceneObject* obj) {
    HOTFIX(GetListItem, index, itemType, obj);
    if (!obj) {
        obj = &_itemVIew->GetObject().Clone(&_listScrollRect->content->GetObject());
        obj->Get<StageItemView>()->SetDisplayer(*_itemDisplayer);
    }
    obj->Get<StageItemView>()->InitView(_rewardItems.at(std::size_t(index)), std::size_t(index) < _onceRewardItems);
    return obj;
}
