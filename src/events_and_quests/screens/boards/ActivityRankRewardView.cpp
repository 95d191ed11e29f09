#include "events_and_quests/screens/boards/ActivityRankRewardView.h"

#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(ActivityRankRewardView);

void ActivityRankRewardView::Set(std::shared_ptr<ActivityInfoBind> info) {
    HOTFIX(Set, info);
    _info = std::move(info);
}

void ActivityRankRewardView::UpdateRank(int rank) {
    HOTFIX(UpdateRank, rank);
    _rank = rank;
    RefreshView();
}

void ActivityRankRewardView::RefreshView() {
    HOTFIX(RefreshView);
    GetObject().SetActive(false);
}
