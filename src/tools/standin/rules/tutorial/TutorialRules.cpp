// The tutorial's flags, and its chapters with their quests.

#include <algorithm>

#include "events_and_quests/conditions/ConditionTypes.h"
#include "protocol/messages/Store.h"
#include "tables/base/ConditionSettings.h"
#include "tables/player/QuestSettings.h"
#include "tables/player/TutorialSettings.h"
#include "tables/world/StageSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/battle/Stages.h"
#include "tools/standin/rules/events_and_quests/Conditions.h"
#include "tools/standin/rules/items/Stock.h"
#include "tutorial/NewbieQuestGroup.h"

namespace Standin {

namespace {

using Flags = Wire::MSG_GS2CL_NEWBIE_LOAD_RESPONSE;
using Chapters = Wire::MSG_GS2CL_NEWBIE_QUEST_INFO_RESPONSE;
using QuestStage = ENewbieQuestFinishState;

// Each word holds 64 flags, so the valid indexes are 0 to 1023.
constexpr int FlagWords = 16;
constexpr int TutorialQuestType = 6, BattleQuestType = 7;

// The chapter is the pair of digits before the last two: 10203 / 100 = 102, and 102 % 100 = 2. Ids
// of quests have to keep to this pattern, as chapters find their quests by it.
int ChapterOfQuest(int questId) {
    return questId / 100 % 100;
}

// All flags start at 0, and the words are made at once because SetFlag indexes them without asking
// for the size. The chapters are added in the order of the table, which is the order in which
// PresentChapter goes through them.
void BeginTutorial(Player& player) {
    auto& flags = player.Kept<Flags>().newbieInfo = std::make_shared<Wire::NewbieInfo>();
    flags->mark.resize(FlagWords);
    Chapters& progress = player.Kept<Chapters>();
    for (const auto& row : TableManager::NewbieSettings::GetAll())
        AddTo(progress.chapterQuestState).chapterQuestId = row.NewbieID;
}

EErrorCode SetFlag(Player& player, const Wire::MSG_CL2GS_NEWBIE_SET_MARK_REQUEST& request,
                   Wire::MSG_GS2CL_NEWBIE_SET_MARK_RESPONSE&) {
    const int index = request.bitIndex;
    if (index < 0 || index >= FlagWords * 64) return EErrorCode::eEC_Newbie_Mark_IndexOutOfRange;
    if (request.bitValue != 0 && request.bitValue != 1) return EErrorCode::eEC_Newbie_Mark_InvalidValue;
    std::uint64_t& word = player.Kept<Flags>().newbieInfo->mark[std::size_t(index / 64)];
    // Index 70 is bit 6 of word 1. The 1 is widened before the shift, since an int could not reach
    // the upper bits of the word.
    const std::uint64_t bit = std::uint64_t(1) << index % 64;
    word = request.bitValue == 1 ? word | bit : word & ~bit;
    return EErrorCode::eEC_Success;
}

/// Null when all are behind him.
std::shared_ptr<Wire::ChapterQuestState> PresentChapter(Player& player) {
    // The first chapter in the list whose reward is not taken yet, so chapters are played one
    // after another. The pointer is to the kept record itself: a change made through it is a
    // change of the player's progress.
    for (const auto& chapter : player.Kept<Chapters>().chapterQuestState)
        if (chapter->state != QuestStage::eAwarded) return chapter;
    return nullptr;
}

// Quests of earlier chapters are found as well, since they are never removed from the list;
// callers must check the state.
std::shared_ptr<Wire::QuestState> FindQuest(Player& player, int questId) {
    for (const auto& quest : player.Kept<Chapters>().questState)
        if (quest->questId == questId) return quest;
    return nullptr;
}

/// Whether that has changed the quest.
bool Advance(Player& player, Wire::QuestState& quest) {
    const auto* const row = TableManager::QuestSettings::Get(quest.questId);
    if (!row || quest.state != QuestStage::eUnfinished) return false;
    const ConditionProgress progress = ProgressInGroup(player, row->Condition);
    // A condition can be met although the count has not moved, for instance when both are 0 or
    // when the quest was already there, so an equal count alone is not enough to leave the quest
    // as it is.
    if (progress.count == quest.value && !progress.IsMet()) return false;
    quest.value = progress.count;
    if (progress.IsMet()) quest.state = int(QuestStage::eFinished);
    return true;
}

// A chapter without a row or without a condition counts as open. This is asked only when a reward
// is claimed; quests advance in a closed chapter too.
bool IsChapterOpen(Player& player, int chapterId) {
    const auto* const chapter = TableManager::NewbieSettings::Get(chapterId);
    const auto* const needed = chapter ? TableManager::ConditionSettings::Get(chapter->ConditionID) : nullptr;
    return !needed || MeetsCondition(player, needed->Type, needed->Value1, needed->Value2);
}

/// Hands out the quests of the present chapter and judges them. What is finished stays so.
void JudgeQuests(Player& player) {
    const auto chapter = PresentChapter(player);
    // A finished chapter waits here until RewardChapter marks it as awarded. The next call then
    // finds the following chapter and hands out its quests.
    if (!chapter || chapter->state == QuestStage::eFinished) return;
    Wire::MSG_GS2CL_NEWBIE_QUEST_INFO_NOTIFY changes;
    auto& quests = player.Kept<Chapters>().questState;
    // Quests are only ever appended, so the last one tells whether those of the present chapter
    // have been handed out.
    if (quests.empty() || ChapterOfQuest(quests.back()->questId) != chapter->chapterQuestId)
        for (const auto& row : TableManager::QuestSettings::GetAll())
            if ((row.Type == TutorialQuestType || row.Type == BattleQuestType) &&
                ChapterOfQuest(row.QuestID) == chapter->chapterQuestId) {
                AddTo(quests).questId = row.QuestID;
                changes.questState.push_back(quests.back());
            }
    // Quests of past chapters are passed over, because Advance leaves all but unfinished ones
    // alone. The count keeps a quest that was handed out just now from being listed twice in the
    // notice.
    for (const auto& quest : quests)
        if (Advance(player, *quest) && std::ranges::count(changes.questState, quest) == 0)
            changes.questState.push_back(quest);
    // The whole list may be tested, since past chapters could only end with all their quests
    // awarded. A chapter that has no quests is finished at once.
    if (std::ranges::all_of(quests, [](const auto& quest) { return quest->state == QuestStage::eAwarded; })) {
        chapter->state = int(QuestStage::eFinished);
        changes.chapterQuestState.push_back(chapter);
    }
    if (!changes.questState.empty() || !changes.chapterQuestState.empty()) player.NotifyOnceLoaded<Chapters>(changes);
}

EErrorCode RewardQuest(Player& player, const Wire::MSG_CL2GS_NEWBIE_QUEST_GET_REWARD_REQUEST& request,
                       Wire::MSG_GS2CL_NEWBIE_QUEST_GET_REWARD_RESPONSE& response) {
    const auto quest = FindQuest(player, request.questId);
    const auto* const row = TableManager::QuestSettings::Get(request.questId);
    // Only a finished quest pays, and it turns to awarded before the reward is given, so a second
    // request for it fails here.
    if (!quest || !row || quest->state != QuestStage::eFinished ||
        !IsChapterOpen(player, ChapterOfQuest(request.questId)))
        return EErrorCode::eEC_Newbie_Invalid_Quest_Id;
    quest->state = int(QuestStage::eAwarded);
    response.questState = {quest};
    response.reward = ListOf(GiveReward(player, row->RewardIndex));
    return EErrorCode::eEC_Success;
}

EErrorCode RewardChapter(Player& player, const Wire::MSG_CL2GS_NEWBIE_CHAPTER_QUEST_GET_REWARD_REQUEST& request,
                         Wire::MSG_GS2CL_NEWBIE_CHAPTER_QUEST_GET_REWARD_RESPONSE& response) {
    const auto chapter = PresentChapter(player);
    const auto* const row = TableManager::NewbieSettings::Get(request.chapterQuestId);
    // Only the present chapter can be claimed, and only after JudgeQuests has found all of its
    // quests awarded.
    if (!chapter || !row || chapter->chapterQuestId != row->NewbieID || chapter->state != QuestStage::eFinished)
        return EErrorCode::eEC_Newbie_Invalid_Chapter_Id;
    chapter->state = int(QuestStage::eAwarded);
    response.chapterQuestState = {chapter};
    response.reward = ListOf(GiveReward(player, row->RewardIndex));
    return EErrorCode::eEC_Success;
}

// Answers with the battle's id whether the player wins or loses. The quest is not touched here: a
// win is only counted, and Advance finishes the quest once its condition holds. After a loss it
// stays unfinished and may be fought again.
EErrorCode FightQuestBattle(Player& player, const Wire::MSG_CL2GS_NEWBIE_QUEST_PVP_REQUEST& request,
                            Wire::MSG_GS2CL_NEWBIE_QUEST_PVP_RESPONSE& response) {
    const auto quest = FindQuest(player, request.questId);
    const auto* const row = TableManager::QuestSettings::Get(request.questId);
    if (!quest || !row || quest->state != QuestStage::eUnfinished) return EErrorCode::eEC_Newbie_Invalid_Quest_Id;
    const auto* const opponent = row->GetPVPStageSetting();
    if (!opponent) return EErrorCode::eEC_Newbie_Invalid_PVPStage_Id;
    response.questId = request.questId;
    const auto verdict = JudgeDuel(player, *opponent, player.NewId());
    if (!verdict) return EErrorCode::eEC_General_Error;
    response.n64BattleId = verdict->replayId;
    if (verdict->hasPlayerWon) CountDeed(player, EConditionType::ePVP_NPC, opponent->PVPStageId);
    return EErrorCode::eEC_Success;
}

}  // namespace

// JudgeQuests is run after changes, so the handlers for rewards and battles need not call it
// themselves.
SERVER_RULES(Tutorial) {
    rules.newAccount.push_back(&BeginTutorial);
    rules.afterChange.push_back(&JudgeQuests);
    rules.Load<Wire::MSG_CL2GS_NEWBIE_LOAD_REQUEST, Flags>();
    rules.Load<Wire::MSG_CL2GS_NEWBIE_QUEST_INFO_REQUEST, Chapters>();
    rules.On(&SetFlag);
    rules.On(&RewardQuest);
    rules.On(&RewardChapter);
    rules.On(&FightQuestBattle);
}

}  // namespace Standin
