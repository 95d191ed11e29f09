// The government's quests, and those for gold.

#include <algorithm>
#include <set>

#include "events_and_quests/quests/QuestTypes.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/Store.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "tables/player/QuestSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/events_and_quests/Conditions.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/store/Offers.h"

namespace Standin {

namespace {

// The government's quests come in chains, of which the player sees the first that he has not been rewarded for.

using OpenQuests = Wire::MSG_GS2CL_QUEST_INFO_RESPONSE;
using QuestList = std::vector<std::shared_ptr<Wire::QuestState>>;

/// Whether that has changed the quest. What is finished stays so.
bool JudgeGovernmentQuest(Player& player, Wire::QuestState& quest) {
    const auto* const row = TableManager::QuestSettings::Get(quest.questId);
    if (!row || quest.state == EQuestState::eFinished) return false;
    const ConditionProgress progress = ProgressInGroup(player, row->Condition);
    // An unchanged count is no news unless the condition is met. A goal of 0 is met at a count of
    // 0, and without the second test such a quest would never be finished.
    if (progress.count == quest.value && !progress.IsMet()) return false;
    quest.value = progress.count;
    if (progress.IsMet()) quest.state = EQuestState::eFinished;
    return true;
}

// The range takes in both ends and relies on the order of the enum: a type placed between the two
// becomes a government quest.
bool IsGovernmentQuest(const TableManager::QuestSetting& row) {
    return row.IsOpen && row.Type >= int(EQuestType::eCity) && row.Type <= int(EQuestType::eGrowth);
}

std::shared_ptr<Wire::QuestState> HandOutQuest(Player& player, const TableManager::QuestSetting& row) {
    Wire::QuestState& quest = AddTo(player.Kept<OpenQuests>().questState);
    quest.questId = row.QuestID;
    // Carries the distance from eCity over from the type to the state, so a type two after eCity
    // gets the state two after eCity. Both enums must keep the same order.
    quest.state = int(EQuestState::eCity) + row.Type - int(EQuestType::eCity);
    // The pointer is shared with the kept list, so a later change to the quest shows in both
    // places.
    return player.Kept<OpenQuests>().questState.back();
}

/// 0 for the first of all chains.
QuestList HandOutQuestsAfter(Player& player, int questId) {
    QuestList added;
    // Each open row that names the quest as its predecessor is handed out, so one quest may have
    // several successors.
    for (const auto& row : TableManager::QuestSettings::GetAll())
        if (row.PreposedID == questId && IsGovernmentQuest(row)) added.push_back(HandOutQuest(player, row));
    return added;
}

/// Of the quest's chain: the one that he was rewarded for last. 0 also for whom an older server has kept.
std::int64_t& LastRewarded(Player& player, const TableManager::QuestSetting& row) {
    // A chain is known by its type alone, so all quests of one type share this number.
    return player.Number("last quest of chain " + std::to_string(row.Type));
}

/// The tables may have grown since he came to the end of a chain.
void ContinueChains(Player& player) {
    // Types that already have a quest in the list; their chains need nothing.
    std::set<int> running;
    for (const auto& quest : player.Kept<OpenQuests>().questState)
        if (const auto* const row = TableManager::QuestSettings::Get(quest->questId)) running.insert(row->Type);
    for (const auto& row : TableManager::QuestSettings::GetAll()) {
        if (!IsGovernmentQuest(row) || running.contains(row.Type)) continue;
        const std::int64_t last = LastRewarded(player, row);
        // With a known last quest, say 12, only a row whose predecessor is 12 continues the chain.
        // Without one, the chain resumes at the first row in table order whose condition is not
        // met yet, so that old achievements are passed over.
        if (last > 0 ? row.PreposedID != last : ProgressInGroup(player, row.Condition).IsMet()) continue;
        HandOutQuest(player, row);
        // Keeps later rows of the same type out, so a chain gains at most one quest in a pass.
        running.insert(row.Type);
    }
}

/// Counts the finished ones and recommends the first of them, or else the first of all.
EErrorCode SumUpQuests(Player& player, auto& message) {
    const QuestList& quests = player.Kept<OpenQuests>().questState;
    const auto isFinished = [](const auto& quest) { return quest->state == EQuestState::eFinished; };
    message.totalfinished = int(std::ranges::count_if(quests, isFinished));
    // Without quests there is nothing to recommend, and outsideQuest stays unset.
    if (quests.empty()) return EErrorCode::eEC_Success;
    // The search result can be read without a test, because the count above has shown that there
    // is a finished quest.
    const auto& recommended = message.totalfinished > 0 ? *std::ranges::find_if(quests, isFinished) : quests.front();
    message.outsideQuest = std::make_shared<Wire::OutsideQuest>();
    message.outsideQuest->questId = recommended->questId;
    message.outsideQuest->isFinished = isFinished(recommended);
    return EErrorCode::eEC_Success;
}

// The sum covers all open quests, even when only some have changed. An empty list sends the sum
// alone.
void NotifyQuests(Player& player, QuestList changed) {
    Wire::MSG_GS2CL_QUEST_INFO_NOTIFY notice;
    notice.questState = std::move(changed);
    SumUpQuests(player, notice);
    player.NotifyOnceLoaded<OpenQuests>(notice);
}

void JudgeGovernmentQuests(Player& player) {
    QuestList changed;
    for (const auto& quest : player.Kept<OpenQuests>().questState)
        if (JudgeGovernmentQuest(player, *quest)) changed.push_back(quest);
    if (!changed.empty()) NotifyQuests(player, changed);
}

EErrorCode TellQuests(Player& player, const Wire::MSG_CL2GS_QUEST_INFO_REQUEST&, OpenQuests& response) {
    // Has to run before the list is copied, or the continued chains would be missing from this
    // answer.
    ContinueChains(player);
    response.questState = player.Kept<OpenQuests>().questState;
    return SumUpQuests(player, response);
}

EErrorCode RewardGovernmentQuest(Player& player, const Wire::MSG_CL2GS_QUEST_GET_REWARD_REQUEST& request,
                                 Wire::MSG_GS2CL_QUEST_GET_REWARD_RESPONSE& response) {
    QuestList& quests = player.Kept<OpenQuests>().questState;
    const auto found =
        std::ranges::find_if(quests, [&](const auto& quest) { return quest->questId == request.questId; });
    const auto* const row = TableManager::QuestSettings::Get(request.questId);
    if (found == quests.end() || !row) return EErrorCode::eEC_Quest_InvalidQuest;
    if ((*found)->state != EQuestState::eFinished) return EErrorCode::eEC_Quest_NotFinished;
    // Erased before the successors are appended to the same list, since appending may move the
    // list and leave the iterator pointing nowhere. The row belongs to the table and stays usable.
    quests.erase(found);
    // ContinueChains starts from here if the table gains a successor later.
    LastRewarded(player, *row) = row->QuestID;
    GiveReward(player, row->RewardIndex);
    FillPiggyBank(player, TableManager::ParameterSettings::SingleSetting().PiggyBankGetGoldAchievement);
    response.questState = HandOutQuestsAfter(player, row->QuestID);
    // The rewarded quest goes along with only its id set, after the newly opened ones.
    AddTo(response.questState).questId = row->QuestID;
    // What follows from the reward is told before the answer, whose sum is old by then.
    player.AfterAnswer([&player] { NotifyQuests(player, {}); });
    return SumUpQuests(player, response);
}

// The quests for gold count what is done after they are accepted.

using GoldQuests = Wire::MSG_GS2CL_GOLD_QUEST_INFO_RESPONSE;
using TableManager::GoldenQuestSettings;

void DrawGoldQuest(Player& player, Wire::GoldQuestState& offer) {
    std::vector<const TableManager::GoldenQuestSetting*> rows;
    for (const auto& row : GoldenQuestSettings::GetAll())
        if (row.Group == offer.group && row.IsOpen) rows.push_back(&row);
    // A group without open rows leaves the offer as it was.
    if (rows.empty()) return;
    // The roll serves as an index, so it has to lie between 0 and one less than the number of
    // rows.
    const auto* const drawn = rows[std::size_t(player.Roll(int(rows.size())))];
    offer.questId = drawn->QuestID;
    offer.state = EGoldQuestState::eIdle;
    offer.startTimeOffset = 0;
    offer.duration = drawn->Duration;
}

void HandOutQuests(Player& player) {
    HandOutQuestsAfter(player, 0);
    std::set<int> groups;
    for (const auto& row : GoldenQuestSettings::GetAll())
        if (row.IsOpen && groups.insert(row.Group).second) {
            Wire::GoldQuestState& offer = AddTo(player.Kept<GoldQuests>().goldQuestState);
            // DrawGoldQuest picks its rows by this group, so it has to be set first.
            offer.group = row.Group;
            DrawGoldQuest(player, offer);
        }
}

// Serves both the time limit of an accepted quest and the wait of an empty place. The end itself
// counts as run out: begun at 100 with a duration of 60, it is over at 160.
bool HasRunOut(Player& player, const Wire::GoldQuestState& quest) {
    return player.Now() - quest.startTimeOffset >= quest.duration;
}

/// Privilege 10: the first value keeps a quest after its time, the second one finishes it at once.
bool HasGoldQuestPrivilege(Player& player, int TableManager::VIPDataSetting::*value) {
    // The member pointer picks the column, so one lookup serves both privileges. A level without a
    // row has neither.
    const auto* const row = TableManager::VIPDataSettings::Find(10, ProfileOf(player).VipLevel);
    return row && row->*value == 1;
}

/// Whether that has changed the quest.
bool JudgeGoldQuest(Player& player, Wire::GoldQuestState& quest) {
    const auto* const row = GoldenQuestSettings::Get(quest.questId);
    if (!row || quest.state != EGoldQuestState::eUnfinished) return false;
    // Time is judged before progress, so a goal that is reached only after the limit no longer
    // finishes the quest.
    if (HasRunOut(player, quest) && !HasGoldQuestPrivilege(player, &TableManager::VIPDataSetting::Value1)) {
        quest.state = EGoldQuestState::eTimeOut;
        return true;
    }
    // One number is enough for all gold quests, because only one can be in progress at a time.
    const ConditionProgress progress = ProgressSince(player, row->Condition, player.Number("deeds before gold quest"));
    if (progress.count == quest.value) return false;
    quest.value = progress.count;
    if (progress.IsMet()) quest.state = EGoldQuestState::eFinished;
    return true;
}

EErrorCode ShowGoldQuests(Player& player, auto& message) {
    message.inProgress = player.Kept<GoldQuests>().inProgress;
    message.goldQuestState = player.Kept<GoldQuests>().goldQuestState;
    return EErrorCode::eEC_Success;
}

void JudgeGoldQuests(Player& player) {
    const GoldQuests& quests = player.Kept<GoldQuests>();
    bool hasChanged = quests.inProgress && JudgeGoldQuest(player, *quests.inProgress);
    // The list is const but holds pointers, so the offers are redrawn in place. Only withdrawn
    // ones whose wait is over are touched.
    for (const auto& offer : quests.goldQuestState)
        if (offer->state == EGoldQuestState::eRefresh && HasRunOut(player, *offer)) {
            DrawGoldQuest(player, *offer);
            hasChanged = true;
        }
    if (!hasChanged) return;
    Wire::MSG_GS2CL_GOLD_QUEST_INFO_NOTIFY notice;
    ShowGoldQuests(player, notice);
    player.NotifyOnceLoaded<GoldQuests>(notice);
}

/// Its place waits for the next one. False when there is no such offer.
bool WithdrawGoldQuest(Player& player, int questId) {
    for (const auto& offer : player.Kept<GoldQuests>().goldQuestState) {
        // Only an idle offer can be withdrawn. A place that is already waiting is passed over, so
        // its wait cannot be started again.
        if (offer->questId != questId || offer->state != EGoldQuestState::eIdle) continue;
        offer->questId = 0;
        offer->state = EGoldQuestState::eRefresh;
        offer->startTimeOffset = player.Now();
        offer->duration =
            player.GetServer().JobSeconds(TableManager::ParameterSettings::SingleSetting().GoldQuestCoolDownTime);
        return true;
    }
    return false;
}

EErrorCode AcceptGoldQuest(Player& player, const Wire::MSG_CL2GS_GOLD_QUEST_ACCEPT_REQUEST& request,
                           Wire::MSG_GS2CL_GOLD_QUEST_ACCEPT_RESPONSE& response) {
    const auto* const row = GoldenQuestSettings::Get(request.questId);
    auto& current = player.Kept<GoldQuests>().inProgress;
    // Withdrawing comes last because it changes the offer: an unknown quest, or one already in
    // progress, must leave the offers as they are.
    if (!row || current || !WithdrawGoldQuest(player, row->QuestID))
        return EErrorCode::eEC_Gold_Quest_FailToAcceptQuest;
    // A separate object from the offer, whose place begins its wait at the same moment.
    current = std::make_shared<Wire::GoldQuestState>();
    current->group = row->Group;
    current->questId = row->QuestID;
    current->state = EGoldQuestState::eUnfinished;
    current->startTimeOffset = player.Now();
    current->duration = row->Duration;
    // Deeds done before this moment are subtracted later. If 25 are kept here, a goal of 10 is
    // reached at 35.
    player.Number("deeds before gold quest") = DeedsInGroup(player, row->Condition);
    return ShowGoldQuests(player, response);
}

EErrorCode DeleteGoldQuest(Player& player, const Wire::MSG_CL2GS_GOLD_QUEST_DELETE_REQUEST& request,
                           Wire::MSG_GS2CL_GOLD_QUEST_DELETE_RESPONSE& response) {
    // Deleting needs no quest in progress and does not touch one; it only starts the wait for
    // another offer.
    if (!WithdrawGoldQuest(player, request.questId)) return EErrorCode::eEC_Gold_Quest_FailToDeleteQuest;
    response.goldQuestState = player.Kept<GoldQuests>().goldQuestState;
    return EErrorCode::eEC_Success;
}

EErrorCode GiveUpGoldQuest(Player& player, const Wire::MSG_CL2GS_GOLD_QUEST_GIVEUP_REQUEST& request,
                           Wire::MSG_GS2CL_GOLD_QUEST_GIVEUP_RESPONSE&) {
    auto& current = player.Kept<GoldQuests>().inProgress;
    if (!current || current->questId != request.questId) return EErrorCode::eEC_Gold_Quest_FailToGetQuest;
    // A finished quest can only leave by its reward. One that has timed out can be given up, which
    // frees the place for AcceptGoldQuest.
    if (current->state == EGoldQuestState::eFinished) return EErrorCode::eEC_Gold_Quest_AlreadyFinished;
    current = nullptr;
    return EErrorCode::eEC_Success;
}

EErrorCode RewardGoldQuest(Player& player, const Wire::MSG_CL2GS_GOLD_QUEST_GET_REWARD_REQUEST& request,
                           Wire::MSG_GS2CL_GOLD_QUEST_GET_REWARD_RESPONSE& response) {
    const auto* const row = GoldenQuestSettings::Get(request.questId);
    auto& current = player.Kept<GoldQuests>().inProgress;
    if (!row || !current || current->questId != request.questId) return EErrorCode::eEC_Gold_Quest_FailToGetQuest;
    if (current->state != EGoldQuestState::eFinished &&
        !HasGoldQuestPrivilege(player, &TableManager::VIPDataSetting::Value2))
        return EErrorCode::eEC_Quest_NotFinished;
    // The reference clears the kept quest itself, so everything after this is taken from the table
    // row.
    current = nullptr;
    response.getGold = row->GetGold;
    Give(player, {{GoldItem, row->GetGold}});
    FillPiggyBank(player, TableManager::ParameterSettings::SingleSetting().PiggyBankGetGoldQuest);
    return ShowGoldQuests(player, response);
}

}  // namespace

SERVER_RULES(Quest) {
    // Covers both kinds: the first quest of each government chain and one offer for each gold
    // group.
    rules.newAccount.push_back(&HandOutQuests);
    rules.afterChange.push_back(&JudgeGovernmentQuests);
    // Needs a handler of its own to continue the chains and add the sum, whereas the gold quests
    // are loaded just as they are kept.
    rules.On(&TellQuests);
    rules.On(&RewardGovernmentQuest);

    rules.afterChange.push_back(&JudgeGoldQuests);
    rules.Load<Wire::MSG_CL2GS_GOLD_QUEST_INFO_REQUEST, GoldQuests>();
    rules.On(&AcceptGoldQuest);
    rules.On(&DeleteGoldQuest);
    rules.On(&GiveUpGoldQuest);
    rules.On(&RewardGoldQuest);
}

}  // namespace Standin
