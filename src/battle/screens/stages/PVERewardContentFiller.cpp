#include "battle/screens/stages/PVERewardContentFiller.h"

#include "battle/screens/stages/PVERewardListItem.h"
#include "battle/stage/PVESweepInitData.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Battles.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(PVERewardContentFiller);

void PVERewardContentFiller::SetData(const PVESweepInitData& data) {
    HOTFIX(SetData, data);
    _rewardList = data.Rewards;
    _currentItemCount = 0;
    ListScrollRect->RebuildContent();
    _reveal.Stop();
    _reveal = StartTask(OnRevealRows());
}

Engine::Routine PVERewardContentFiller::OnRevealRows() {
    HOTFIX_ROUTINE(OnRevealRows);
    constexpr int RowsInSight = 3;
    constexpr float BeyondTheRow = 235, MillisecondsPerSpeed = 10'000;
    while (true) {
        co_await Engine::Seconds(WaitSecond);
        if (_currentItemCount >= std::ssize(_rewardList)) co_return;
        ++_currentItemCount;
        ListScrollRect->RefreshContent();
        co_await Engine::Seconds(0.1);
        if (_currentItemCount > RowsInSight)
            ListScrollRect->ScrollToListItem(_currentItemCount - 1, ListScrollRect::ListAnchor::End, BeyondTheRow,
                                             ScrollSpeed * MillisecondsPerSpeed);
    }
}

int PVERewardContentFiller::GetItemCount() {
    HOTFIX(GetItemCount);
    return _currentItemCount;
}

int PVERewardContentFiller::GetItemType(int index) {
    HOTFIX(GetItemType, index);
    return 0;
}

Engine::SceneObject* PVERewardContentFiller::GetListItem(int index, int itemType, Engine::SceneObject* obj) {
    HOTFIX(GetListItem, index, itemType, obj);
    if (!obj) obj = &ItemTemplate->GetObject().Clone(&ListScrollRect->content->GetObject());
    obj->Get<PVERewardListItem>()->SetData(*_rewardList[std::size_t(index)], index + 1);
    return obj;
}
