/*
 * Lists the rewards of a stage. It registers with the stage container at the start, and each
 * refresh adds the rewards for a first victory, if they can still be won, before the regular ones,
 * then updates the rows once.
 */
#include "battle/screens/setup/StageRewardView.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "battle/screens/setup/StageItemView.h"
#include "battle/screens/stages/StageController.h"
#include "battle/stage/BattleSystem.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "tables/ItemInfoBind.h"
#include "tables/items/RewardSettings.h"
#include "tables/world/StageSettings.h"
#include "views/items/ItemDisplayer.h"

ENGINE_COMPONENT(StageRewardView);

void StageRewardView::OnStart() {
    HOTFIX(OnStart);
    _container->StageViewContainer().Register(this);
}

void StageRewardView::Refresh(const TableManager::PVEStageSetting* const& value) {
    HOTFIX(Refresh, value);
    const auto* const battles = GetSubsystem<BattleSystem>();
    // Without the battle system it is unknown whether the stage was completed, so the
    // first-victory rewards are left out. The stage itself must not be null.
    if (battles && !battles->IsStageCompleted(value->StageId)) AddRewards(value->RewardID2, true);
    AddRewards(value->RewardID, false);
    _rows.Update();
}

void StageRewardView::AddRewards(int rewardId, bool isForFirstVictory) {
    HOTFIX(AddRewards, rewardId, isForFirstVictory);
    // Both kinds of reward use the same row template, and the flag captured here tells them apart.
    _rows.Add(*_itemVIew, TableManager::RewardSettings::GetItems(rewardId),
              [this, isForFirstVictory](StageItemView& view, const std::shared_ptr<ItemInfoBind>& item) {
                  view.SetDisplayer(*_itemDisplayer);
                  view.InitView(item, isForFirstVictory);
              });
}
