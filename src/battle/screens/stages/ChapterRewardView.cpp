/*
 * Shows one star reward of a chapter: its items and one of three states, too few stars, ready to
 * claim, or claimed. Refresh keeps the setting, fills the items and switches the three objects by
 * what CheckState reads from BattleSystem. A click only sends the request; the view changes when
 * OnChapterRewardUpdated makes it refresh again.
 */
#include "battle/screens/stages/ChapterRewardView.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "battle/stage/BattleSystem.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/StageEvents.h"
#include "tables/ItemInfoBind.h"
#include "tables/items/RewardSettings.h"
#include "tables/world/StageSettings.h"
#include "views/items/ItemActions.h"
#include "views/items/ItemInfoBindView.h"

ENGINE_COMPONENT(ChapterRewardView);

namespace {

constexpr int StarsPerChapterReward = 10;
constexpr std::size_t MostChapterRewardItems = 5;

}  // namespace

void ChapterRewardView::OnEnabled() {
    HOTFIX(OnEnabled);
    RegisterListener<OnChapterRewardUpdated>([this] {
        // The event can come before the first Refresh, when there is no chapter to draw yet.
        if (_setting) Refresh(*_setting);
    });
}

void ChapterRewardView::Refresh(const TableManager::ChapterSetting& setting) {
    HOTFIX(Refresh, setting);
    _setting = &setting;
    const int rewards[] = {setting.Reward1, setting.Reward2, setting.Reward3};
    // The id counts from 1 and the array from 0, so id 3 reads rewards[2]. A wrong id is logged,
    // and the items and state objects stay as they were.
    if (_chapterRewardId < 1 || _chapterRewardId > std::ssize(rewards))
        return Debug::LogErrorFormat("Error chapter reward id: {0}", _chapterRewardId.Get());
    RefreshItems(rewards[_chapterRewardId - 1]);
    const ChapterRewardState state = CheckState();
    _notEnoughGo->SetActive(state == ChapterRewardState::NotEnough);
    _requestReward->GetObject().SetActive(state == ChapterRewardState::CanGet);
    _gotAlreadyGo->SetActive(state == ChapterRewardState::GotAlready);
}

void ChapterRewardView::RefreshItems(int rewardId) {
    HOTFIX(RefreshItems, rewardId);
    auto items = TableManager::RewardSettings::GetItems(rewardId);
    // Taking the smaller size means that the list is cut but never padded with empty items: 7
    // become 5, and 3 stay 3.
    items.resize(std::min(items.size(), MostChapterRewardItems));
    _itemViewArray.Show(*_itemViewTemplate, items, [](ItemInfoBindView& view, const auto& item) {
        view.InitView(item, ItemInfoBindView::NoNeed, false);
        view.onClick = ItemInfoBindView::ClickCallback::Unowned(&ItemActions::ShowHint);
    });
}

ChapterRewardView::ChapterRewardState ChapterRewardView::CheckState() const {
    HOTFIX(CheckState);
    const auto* const stages = GetSubsystem<BattleSystem>();
    const int chapter = _setting->ChapterID;
    // Reward 2 needs 2 * 10 = 20 stars, so 19 are not enough and 20 are. Without a BattleSystem
    // the reward counts as out of reach. _setting is read unchecked above, so Refresh has to store
    // it first.
    if (!stages || stages->GetChapterProgress(chapter) < _chapterRewardId * StarsPerChapterReward)
        return ChapterRewardState::NotEnough;
    return stages->HasGotChapterReward(chapter, _chapterRewardId) ? ChapterRewardState::GotAlready
                                                                  : ChapterRewardState::CanGet;
}

void ChapterRewardView::OnRequestClick() {
    HOTFIX(OnRequestClick);
    auto* const stages = GetSubsystem<BattleSystem>();
    if (stages && _setting) stages->RequestStarReward(_setting->ChapterID, _chapterRewardId);
}
