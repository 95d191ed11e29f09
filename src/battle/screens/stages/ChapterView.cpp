/*
 * Raises the texts and flags of a chapter's head from its table setting and the player's progress
 * in BattleSystem. Refresh remembers the setting, so that OnChapterRewardUpdated can run it again
 * and renew the reward count.
 */
#include "battle/screens/stages/ChapterView.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "battle/stage/BattleSystem.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/StageEvents.h"
#include "tables/world/StageSettings.h"

ENGINE_COMPONENT(ChapterView);

void ChapterView::OnEnabled() {
    HOTFIX(OnEnabled);
    RegisterListener<OnChapterRewardUpdated>([this] {
        if (_setting) Refresh(*_setting);
    });
}

void ChapterView::Refresh(const TableManager::ChapterSetting& setting) {
    HOTFIX(Refresh, setting);
    // Stored before the check for BattleSystem, so a later event can still draw this chapter.
    _setting = &setting;
    const auto* const stages = GetSubsystem<BattleSystem>();
    if (!stages) return;
    const int progress = stages->GetChapterProgress(setting.ChapterID);
    const int rewards = stages->GetChapterRewardCount(setting.ChapterID, progress);
    _chapterName.Raise(setting.Name);
    _chapterProgress.Raise(Core::Format("{0}/30", progress));
    _hasChapterReward.Raise(rewards > 0);
    _chapterRewardCount.Raise(std::to_string(rewards));
    // The neighbours are found by id alone: chapter 1 asks about chapter 0.
    _hasPrevChapter.Raise(stages->IsChapterUnlock(setting.ChapterID - 1));
    _hasNextChapter.Raise(stages->IsChapterUnlock(setting.ChapterID + 1));
}
