/*
 * Keeps the state of the tutorial's chapters and quests and picks the one entry to offer the
 * player next. Full updates empty the containers and then take the same path as partial ones.
 * Chapter updates settle _currentChapterId; quest updates maintain _unawardedQuests and then may
 * send an event. Update takes the chapters first, because the check before that event already
 * reads the current chapter.
 */
#include "tutorial/NewbieQuestGroup.h"

#include "app/subsystems/SubsystemBase.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "protocol/messages/Store.h"
#include "tables/GameSources.h"
#include "tables/base/ConditionSettings.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/NewbieQuestEvent.h"

using TableManager::NewbieSettings;

namespace {

using FinishState = ENewbieQuestFinishState;

// The chapter is the third and fourth digit from the right: 10203 / 100 is 102, and 102 % 100 is
// 2.
int ChapterOf(int questId) {
    return questId / 100 % 100;
}

}  // namespace

void NewbieQuestGroup::Update(std::span<const Chapter> chapters, std::span<const Quest> quests) {
    UpdateChapters(chapters);
    UpdateAllQuests(quests);
}

void NewbieQuestGroup::UpdateChapters(std::span<const Chapter> chapters) {
    _dicChapter.clear();
    UpdateModifiedChapters(chapters);
}

void NewbieQuestGroup::UpdateAllQuests(std::span<const Quest> quests) {
    _dicQuests.clear();
    // Must be emptied together with _dicQuests, since its ids are looked up there with at().
    _unawardedQuests.clear();
    UpdateModifiedQuests(quests);
}

void NewbieQuestGroup::UpdateModifiedChapters(std::span<const Chapter> chapters) {
    for (const Chapter& chapter : chapters) _dicChapter[chapter->chapterQuestId] = chapter;
    // Found anew from the whole map even after a partial update. The first chapter in the map's
    // order that has a positive id and is not awarded becomes current; 0 remains if there is none.
    _currentChapterId = 0;
    for (const auto& [id, chapter] : _dicChapter) {
        if (id <= 0 || chapter->state == FinishState::eAwarded) continue;
        _currentChapterId = id;
        break;
    }
}

void NewbieQuestGroup::UpdateModifiedQuests(std::span<const Quest> quests) {
    for (const Quest& quest : quests) UpdateQuest(quest);
    // Comes once after the whole batch, so that listeners do not see it half applied.
    UpdateOutsideQuest();
}

void NewbieQuestGroup::UpdateQuest(const Quest& quest) {
    HOTFIX(UpdateQuest, quest);
    const int id = quest->questId;
    _dicQuests[id] = quest;
    if (quest->state == FinishState::eAwarded) std::erase(_unawardedQuests, id);
    const bool isOpen = quest->state == FinishState::eUnfinished || quest->state == FinishState::eFinished;
    // An id that is sent again keeps its place and is not listed twice, which would count its
    // reward twice in QuestRewardCount.
    if (isOpen && std::ranges::count(_unawardedQuests, id) == 0) _unawardedQuests.push_back(id);
}

void NewbieQuestGroup::UpdateOutsideQuest() {
    HOTFIX(UpdateOutsideQuest);
    if (GetOutSideQuestInfo())
        _owner.usedEventSystem().SendEvent(NewbieQuestEvent::Allocate(NewbieQuestEventKind::QuestUpdated));
}

std::optional<OutsideQuestInfo> NewbieQuestGroup::GetOutSideQuestInfo() const {
    HOTFIX(GetOutSideQuestInfo);
    if (const auto quest = GetNextOutsideQuest()) return quest;
    // The chapter's own reward is offered only when no enabled chapter has an unawarded quest
    // left.
    const Chapter chapter = GetChapterState(_currentChapterId);
    if (!chapter || chapter->state != FinishState::eFinished) return {};
    return OutsideQuestInfo{_currentChapterId, true, OutsideQuestType::NewbieChapterReward};
}

std::optional<OutsideQuestInfo> NewbieQuestGroup::GetNextOutsideQuest() const {
    HOTFIX(GetNextOutsideQuest);
    std::optional<OutsideQuestInfo> first;
    for (const int id : _unawardedQuests) {
        if (!IsChapterEnable(ChapterOf(id))) continue;
        const bool isFinished = _dicQuests.at(id)->state == FinishState::eFinished;
        // A finished quest beats unfinished ones before it: with 101 and 102 unfinished and 103
        // finished the answer is 103. Without a finished one it stays 101, the first in the list.
        if (isFinished || !first) first = OutsideQuestInfo{id, isFinished, OutsideQuestType::NewbieQuest};
        if (isFinished) break;
    }
    return first;
}

bool NewbieQuestGroup::HasNewbieChapter() const {
    HOTFIX(HasNewbieChapter);
    return NewbieSettings::Get(_currentChapterId) != nullptr;
}

bool NewbieQuestGroup::IsChapterComplete() const {
    HOTFIX(IsChapterComplete);
    // Also true when no quest of the current chapter is known.
    return std::ranges::none_of(_dicQuests, [this](const auto& quest) {
        return ChapterOf(quest.first) == _currentChapterId && quest.second->state != FinishState::eAwarded;
    });
}

bool NewbieQuestGroup::IsAllAwarded() const {
    HOTFIX(IsAllAwarded);
    // A chapter that is not enabled yet does not count against the answer, but an unawarded quest
    // does, whatever its chapter.
    for (const auto& [id, chapter] : _dicChapter)
        if (chapter->state != FinishState::eAwarded && IsChapterEnable(id)) return false;
    return _unawardedQuests.empty();
}

bool NewbieQuestGroup::IsChapterEnable(int chapterId) const {
    HOTFIX(IsChapterEnable, chapterId);
    const auto* const chapter = NewbieSettings::Get(chapterId);
    if (!chapter) return false;
    const auto* const condition = TableManager::ConditionSettings::Get(chapter->ConditionID);
    // A chapter without a condition row is open, while one without a row of its own was refused
    // above.
    return !condition ||
           TableManager::CheckCondition(condition->Type, condition->Value1, condition->Value2, _owner.UsedSystem());
}

bool NewbieQuestGroup::IsChapterEnable(std::string& requirement) const {
    HOTFIX(IsChapterEnable, requirement);
    const bool isEnabled = IsCurChapterEnable();
    // Written on each call, so a text from an earlier call does not remain when the chapter is
    // open.
    requirement = !isEnabled && HasNewbieChapter() ? NewbieSettings::Get(_currentChapterId)->ConditionText : "";
    return isEnabled;
}

NewbieQuestGroup::Chapter NewbieQuestGroup::GetChapterState(int chapterId) const {
    HOTFIX(GetChapterState, chapterId);
    const auto found = _dicChapter.find(chapterId);
    return found == _dicChapter.end() ? nullptr : found->second;
}

NewbieQuestGroup::Quest NewbieQuestGroup::GetQuest(int questId) const {
    HOTFIX(GetQuest, questId);
    const auto found = _dicQuests.find(questId);
    return found == _dicQuests.end() ? nullptr : found->second;
}

bool NewbieQuestGroup::IsComplete(int questId) const {
    HOTFIX(IsComplete, questId);
    const Quest quest = GetQuest(questId);
    // An awarded quest counts as complete too; an unknown one does not.
    return quest && quest->state != FinishState::eUnfinished;
}

int NewbieQuestGroup::QuestRewardCount() const {
    HOTFIX(QuestRewardCount);
    return int(std::ranges::count_if(_unawardedQuests,
                                     [this](int id) { return _dicQuests.at(id)->state == FinishState::eFinished; }));
}
