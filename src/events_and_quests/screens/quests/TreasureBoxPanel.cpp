/*
 * Keeps the score, the progress bar and the boxes in step with the event record. Set stores the
 * record and runs OnPoints, as the refresh event does too. UpdateBoxView fills the boxes and
 * indexes them by level, and OnGift uses that index to find the box to open.
 */
#include "events_and_quests/screens/quests/TreasureBoxPanel.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/SevenDaysEvents.h"
#include "events_and_quests/activities/ActivityListInfo.h"
#include "events_and_quests/activities/SevenDaysInfo.h"
#include "events_and_quests/screens/quests/TreasureBoxItem.h"
#include "events_and_quests/screens/scores/LevelProgressBar.h"
#include "services/localisation/LanguageSwitcher.h"

ENGINE_COMPONENT(TreasureBoxPanel);

void TreasureBoxPanel::OnCreated() {
    HOTFIX(OnCreated);
    RegisterListener(&TreasureBoxPanel::OnGift);
    RegisterListener<SevenDaysRefreshEventEvent>(&TreasureBoxPanel::OnPoints);
}

void TreasureBoxPanel::Set(std::shared_ptr<SevenDaysInfo> info) {
    HOTFIX(Set, info);
    _sevenDaysInfo = std::move(info);
    OnPoints();
}

void TreasureBoxPanel::OnPoints() {
    HOTFIX(OnPoints);
    // The listener exists from creation on, so a refresh can arrive before Set has supplied a
    // record.
    if (!_sevenDaysInfo) return;
    UpdateScore(*_sevenDaysInfo->ListItemInfo()->ScoreInfo());
    UpdateBoxView();
}

void TreasureBoxPanel::UpdateScore(const ActiviyScoreInfo& score) {
    HOTFIX(UpdateScore, score);
    AccumulatePoint->SetStringKey(std::to_string(score.Score()));
    ProgressBar->Set(score);
}

void TreasureBoxPanel::UpdateBoxView() {
    HOTFIX(UpdateBoxView);
    for (int level = 1; TreasureBoxItem* const item : BoxList) {
        // The level advances before the checks below, so a skipped entry does not shift the
        // others: the third entry of BoxList asks for level 3 even if the second is missing.
        const auto box = _sevenDaysInfo->GetBoxInfoByLevel(level++);
        if (!item) {
            Debug::LogError("TreasureBoxPanl TreasureBoxItem missing reference");
            continue;
        }
        if (!box) continue;
        item->Set(box->Level, box->RewardId, box->State());
        // An entry that already exists is kept, so repeated refreshes add nothing.
        _levelToBoxItem.try_emplace(box->Level, *item);
    }
}

void TreasureBoxPanel::OnGift(const SevenDaysRefreshGiftEvent& event) {
    HOTFIX(OnGift, event);
    const auto item = _levelToBoxItem.find(event.GiftLevel);
    if (item != _levelToBoxItem.end() && item->second) item->second->SetReceived(TreasureBoxState::Received);
}
