// The activities and the announcements. Each activity goes through its four phases again and again, so the clock alone
// says where it stands. They begin at different times, so that some are always running.

#include <algorithm>
#include <array>
#include <span>

#include "core/types/Saturate.h"
#include "events_and_quests/quests/QuestTypes.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/Store.h"
#include "tables/player/ActivitySettings.h"
#include "tables/player/QuestSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/alliance/Buildings.h"
#include "tools/standin/rules/events_and_quests/Conditions.h"
#include "tools/standin/rules/events_and_quests/Scores.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/social/Mail.h"
#include "tools/standin/rules/store/Offers.h"

namespace Standin {

namespace {

/// A player's records lack what is the same for all: the prizes and the sources of points.
using Activities = Wire::MSG_GS2CL_ACTIVITY_LOAD_ACTIVITY_LIST_RESPONSE;
using Activity = Wire::ClientActivityInfo;
using ActivityPhase = Wire::EClientActivityStatus;
/// Of the one activity that has quests.
using DailyQuests = Wire::MSG_GS2CL_ACTIVITY_PERIOD_QUEST_INFO_RESPONSE;

struct PointSource {
    Deed deed;
    int type;  ///< a row of the table ActivitySourceType
    int points;
};
constexpr std::array PointSources{PointSource{Deed::Gather, 101, 1}, PointSource{Deed::DefeatAlien, 201, 500},
                                  PointSource{Deed::SinkShips, 202, 5}};

struct GoldPrize {
    int mark;  ///< the score of a level, or the number of places of a tier
    int gold;
};
constexpr std::array LevelPrizes{GoldPrize{1000, 20}, GoldPrize{5000, 50}, GoldPrize{20'000, 100}};
constexpr std::array RankPrizes{GoldPrize{1, 300}, GoldPrize{2, 200}, GoldPrize{7, 100}};
constexpr int RankPrizeBit = 10;
constexpr std::size_t LongestBoard = 100;

bool HasPoints(const Activity& activity) {
    return activity.type != EActivityType::eDAILY_QUEST;
}

/// An activity of several phases has none: the chests are those of its phases.
std::span<const GoldPrize> LevelPrizesOf(const Activity& activity) {
    const bool hasPhases = std::ranges::any_of(TableManager::ActivitySettings::GetAll(),
                                               [&](const auto& row) { return row.Parent() == activity.id; });
    return hasPhases || !HasPoints(activity) ? std::span<const GoldPrize>() : LevelPrizes;
}

bool HasBegun(const Activity& activity) {
    return activity.status == ActivityPhase::eEXECUTION || activity.status == ActivityPhase::eFINALIZATION;
}

Activity* FindActivity(Player& player, int id) {
    return FindById(player.Kept<Activities>().infos, id);
}

/// 0 for a place without a prize.
int RankGold(const Activity& activity) {
    for (int places = 0; const GoldPrize& prize : RankPrizes)
        if ((places += prize.mark) >= activity.rankNum && activity.rankNum > 0) return prize.gold;
    return 0;
}

std::shared_ptr<Activity> WithPrizes(const Activity& kept) {
    const auto activity = std::make_shared<Activity>(kept);
    if (!HasPoints(kept)) return activity;
    activity->showRank = true;
    for (const auto& [score, gold] : LevelPrizesOf(kept)) {
        AddTo(activity->levelRewards).score = score;
        activity->levelRewards.back()->items = ListOf({{GoldItem, gold}});
    }
    for (const auto& [places, gold] : RankPrizes) {
        AddTo(activity->rankRewards).maxRank = places;
        activity->rankRewards.back()->items = ListOf({{GoldItem, gold}});
    }
    for (const PointSource& source : PointSources) {
        AddTo(activity->scoreSources).type = source.type;
        activity->scoreSources.back()->scores = {source.points};
    }
    return activity;
}

// The boards.

/// In this run of the activity, which somebody who is away may not have reached yet.
int ScoreIn(Player& player, const Activity& run) {
    const Activity* const own = FindActivity(player, run.id);
    return own && own->joinPeriodStartTime == run.joinPeriodStartTime ? own->totalScore.Value() : 0;
}

/// Those with points, the best first.
std::vector<Player*> RankingIn(Server& server, const Activity& run) {
    std::vector<Player*> ranking;
    for (auto& [id, player] : server.Players())
        if (ScoreIn(player, run) > 0) ranking.push_back(&player);
    std::ranges::stable_sort(ranking, std::greater(), [&](Player* player) { return ScoreIn(*player, run); });
    return ranking;
}

/// From 1; 0 for none.
int PlaceIn(const std::vector<Player*>& ranking, Player& player) {
    const auto found = std::ranges::find(ranking, &player);
    return found == ranking.end() ? 0 : int(found - ranking.begin()) + 1;
}

EErrorCode TellActivityBoard(Player& player, const Wire::MSG_CL2GS_ACTIVITY_LOAD_RANK_REQUEST& request,
                             Wire::MSG_GS2CL_ACTIVITY_LOAD_RANK_RESPONSE& response) {
    const Activity* const activity = FindActivity(player, request.activityId);
    if (!activity) return EErrorCode::eEC_Activity_id_not_found;
    const std::vector<Player*> ranking = RankingIn(player.GetServer(), *activity);
    response.activityId = request.activityId;
    response.selfRank = PlaceIn(ranking, player);
    response.selfScore = activity->totalScore;
    for (Player* const ranked : std::span(ranking).first(std::min(ranking.size(), LongestBoard))) {
        auto& row = AddTo(response.rankBoard);
        row.playerId = ranked->Id();
        row.playerName = ProfileOf(*ranked).Name;
        row.score = ScoreIn(*ranked, *activity);
        row.photo = PhotoOf(ProfileOf(*ranked));
        if (const Alliance* const alliance = AllianceOf(*ranked)) row.guildShortName = alliance->ShortName();
    }
    return EErrorCode::eEC_Success;
}

EErrorCode TellMemberScores(Player& player, const Wire::MSG_CL2GS_ACTIVITY_LOAD_MEMBER_RANK_REQUEST& request,
                            Wire::MSG_GS2CL_ACTIVITY_LOAD_MEMBER_RANK_RESPONSE& response) {
    const Activity* const activity = FindActivity(player, request.activityId);
    if (!activity) return EErrorCode::eEC_Activity_id_not_found;
    Wire::MemberScoreList& list = AddTo(response.scoreList);
    list.activityId = request.activityId;
    if (const Alliance* const alliance = AllianceOf(player))
        for (Player* const member : alliance->Members()) {
            AddTo(list.memberScore).playerId = member->Id();
            list.memberScore.back()->score = ScoreIn(*member, *activity);
        }
    return EErrorCode::eEC_Success;
}

// The daily quests count what is done while their activity runs.

std::int64_t& DeedsBeforeQuest(Player& player, int questId) {
    return player.Number("deeds before quest " + std::to_string(questId));
}

void NotifyDailyQuest(Player& player, const std::shared_ptr<Wire::PeriodQuest>& quest) {
    Wire::MSG_GS2CL_ACTIVITY_UPDATE_PERIOD_QUEST_NOTIFY notice;
    notice.activityId = player.Kept<DailyQuests>().activityId;
    notice.periodQuest = quest;
    player.NotifyOnceLoaded<Activities>(notice);
}

void NotifyDailyQuests(Player& player) {
    for (const auto& quest : player.Kept<DailyQuests>().periodQuest) NotifyDailyQuest(player, quest);
}

void HandOutDailyQuests(Player& player, int activityId) {
    DailyQuests quests;
    quests.activityId = activityId;
    for (const auto& row : TableManager::QuestSettings::GetAll()) {
        if (EQuestType(row.Type) != EQuestType::eDaily || !row.IsOpen) continue;
        Wire::PeriodQuest& quest = AddTo(quests.periodQuest);
        quest.questId = row.QuestID;
        quest.value = 0;
        quest.isReward = false;
        DeedsBeforeQuest(player, row.QuestID) = DeedsInGroup(player, row.Condition);
    }
    player.Keep(quests);
    NotifyDailyQuests(player);
}

/// They can still be seen and claimed once the activity is over.
EErrorCode CheckDailyActivity(Player& player, int activityId) {
    const Activity* const activity = FindActivity(player, activityId);
    if (!activity) return EErrorCode::eEC_Activity_id_not_found;
    if (HasPoints(*activity)) return EErrorCode::eEC_Activity_IsNotDailyQuest;
    return HasBegun(*activity) ? EErrorCode::eEC_Success : EErrorCode::eEC_Activity_StatusIsNotOpen;
}

void JudgeDailyQuests(Player& player) {
    const DailyQuests& quests = player.Kept<DailyQuests>();
    const Activity* const activity = FindActivity(player, quests.activityId);
    if (!activity || activity->status != ActivityPhase::eEXECUTION) return;
    for (const auto& quest : quests.periodQuest) {
        const auto* const row = TableManager::QuestSettings::Get(quest->questId);
        if (!row || quest->isReward) continue;
        const int count = ProgressSince(player, row->Condition, DeedsBeforeQuest(player, row->QuestID)).count;
        if (count == quest->value) continue;
        quest->value = count;
        NotifyDailyQuest(player, quest);
    }
}

EErrorCode TellDailyQuests(Player& player, const Wire::MSG_CL2GS_ACTIVITY_PERIOD_QUEST_INFO_REQUEST& request,
                           DailyQuests& response) {
    if (const auto result = CheckDailyActivity(player, request.activityId); result != EErrorCode::eEC_Success)
        return result;
    Rules::CopyInto(response, player.Kept<DailyQuests>());
    response.activityId = request.activityId;
    return EErrorCode::eEC_Success;
}

EErrorCode CheckDailyClaim(const Wire::PeriodQuest& quest) {
    const auto* const row = TableManager::QuestSettings::Get(quest.questId);
    if (!row) return EErrorCode::eEC_Activity_InvalidQuestId;
    if (quest.isReward) return EErrorCode::eEC_Activity_WasReceived;
    return row->IsFinish(quest.value) ? EErrorCode::eEC_Success : EErrorCode::eEC_Activity_ValueNotEnough;
}

/// Answers what it gave.
Goods ClaimDailyQuest(Player& player, Wire::PeriodQuest& quest) {
    quest.isReward = true;
    return GiveReward(player, TableManager::QuestSettings::Get(quest.questId)->RewardIndex);
}

EErrorCode RewardDailyQuest(Player& player, const Wire::MSG_CL2GS_ACTIVITY_REWARD_PERIOD_QUEST_REQUEST& request,
                            Wire::MSG_GS2CL_ACTIVITY_REWARD_PERIOD_QUEST_RESPONSE& response) {
    if (const auto result = CheckDailyActivity(player, request.activityId); result != EErrorCode::eEC_Success)
        return result;
    const auto& quests = player.Kept<DailyQuests>().periodQuest;
    const auto found =
        std::ranges::find_if(quests, [&](const auto& quest) { return quest->questId == request.questId; });
    if (found == quests.end()) return EErrorCode::eEC_Activity_InvalidQuestId;
    if (const auto result = CheckDailyClaim(**found); result != EErrorCode::eEC_Success) return result;
    ClaimDailyQuest(player, **found);
    response.activityId = request.activityId;
    response.questId = request.questId;
    return EErrorCode::eEC_Success;
}

// The phases.

/// How many times of a cycle there are at which activities begin.
constexpr int Beginnings = 5;

/// Where the activity stands for everybody.
Activity ActivityAt(const TableManager::ActivitySetting& row, int now) {
    const std::array lengths{row.NoticeTime, row.PrepareTime, row.IntervalTime, row.BufferTime};
    const int cycle = std::max(1, lengths[0] + lengths[1] + lengths[2] + lengths[3]);
    const int outermost = row.Parent() == 0 ? row.ActivityID : row.Parent();
    const int start = now - (now + outermost % Beginnings * (cycle / Beginnings)) % cycle;
    Activity activity;
    activity.id = row.ActivityID;
    activity.type = row.Type;
    activity.joinPeriodStartTime = start + row.NoticeTime + row.PrepareTime;
    activity.joinPeriodEndTime = activity.joinPeriodStartTime + row.IntervalTime;
    activity.endStatusTime = start;
    for (int phase = 0; phase < std::ssize(lengths) && activity.endStatusTime <= now; ++phase) {
        activity.status = ActivityPhase(phase);
        activity.endStatusTime += lengths[std::size_t(phase)];
    }
    return activity;
}

void NotifyPhase(Player& player, const Activity& activity) {
    Wire::MSG_GS2CL_ACTIVITY_STATUS_CHANGED_NOTIFY notice;
    notice.info = std::make_shared<Activity>(activity);
    player.NotifyOnceLoaded<Activities>(notice);
}

/// Once the run is over, for all who took part: who is away comes back when the others have gone on to the next.
void SettlePlaces(Player& player, const Activity& run) {
    if (run.rankNum > 0 || run.totalScore <= 0) return;
    for (int place = 0; Player* const ranked : RankingIn(player.GetServer(), run)) {
        FindActivity(*ranked, run.id)->rankNum = ++place;
        player.GetServer().NoteChanged(*ranked);
    }
}

void EnterPhase(Player& player, Activity& activity, const Activity& present) {
    const bool hadBegun = HasBegun(activity);
    activity.status = present.status;
    activity.endStatusTime = present.endStatusTime;
    // Who comes too late sees what there was to do.
    if (HasBegun(activity) && !hadBegun && !HasPoints(activity)) HandOutDailyQuests(player, activity.id);
    if (activity.status == ActivityPhase::eEXECUTION && activity.type == EActivityType::eWONDER)
        Territory::EndWondersBefore(player.GetServer(), activity.joinPeriodStartTime);
    if (activity.status == ActivityPhase::eFINALIZATION) SettlePlaces(player, activity);
}

/// Answers what it gave.
Goods GivePrizesLeft(Player& player, const Activity& activity) {
    Goods prizes;
    if (!HasPoints(activity)) {
        for (const auto& quest : player.Kept<DailyQuests>().periodQuest)
            if (CheckDailyClaim(*quest) == EErrorCode::eEC_Success)
                for (const auto& [itemId, amount] : ClaimDailyQuest(player, *quest)) prizes[itemId] += amount;
        return prizes;
    }
    const auto isClaimed = [&activity](int bit) { return (activity.receivingStatus >> bit & 1) != 0; };
    std::int64_t gold = isClaimed(RankPrizeBit) ? 0 : RankGold(activity);
    for (int level = 0; const GoldPrize& prize : LevelPrizesOf(activity))
        if (!isClaimed(level++) && activity.totalScore >= prize.mark) gold += prize.gold;
    if (gold > 0) Give(player, prizes = {{GoldItem, gold}});
    return prizes;
}

/// What he has won and not claimed comes by mail.
void SendPrizesLeft(Player& player, const Activity& activity, const std::string& name) {
    const Goods prizes = GivePrizesLeft(player, activity);
    if (prizes.empty()) return;
    Wire::ActivityReport report;
    report.tileId = "{UI_Mail_Prizes}";
    report.rewardItems = ListOf(prizes);
    report.contentParameter = std::make_shared<Wire::ContentParameter>();
    report.contentParameter->strContent = "{UI_Mail_Text_19}";
    report.contentParameter->parameterText = {name};
    SendReport(player, report);
}

void FollowActivities(Player& player) {
    auto& kept = player.Kept<Activities>().infos;
    const int now = player.Now();
    if (!kept.empty() &&
        std::ranges::all_of(kept, [now](const auto& activity) { return now < activity->endStatusTime; }))
        return;

    JudgeDailyQuests(player);  // his fleets may have done their share while he was away
    Wire::MSG_GS2CL_ACTIVITY_NEW_ACTIVITY_NOTIFY news;
    for (const auto& row : TableManager::ActivitySettings::GetAll()) {
        const Activity present = ActivityAt(row, now);
        Activity* activity = FindById(kept, row.ActivityID);
        if (activity && activity->joinPeriodStartTime == present.joinPeriodStartTime) {
            if (activity->status == present.status) continue;
            EnterPhase(player, *activity, present);
            NotifyPhase(player, *activity);
            continue;
        }
        if (activity) {
            SettlePlaces(player, *activity);
            activity->status = ActivityPhase::eCLOSE;
            NotifyPhase(player, *activity);
            SendPrizesLeft(player, *activity, row.Name);
        }
        std::erase_if(kept, [&](const auto& earlier) { return earlier->id == present.id; });
        activity = kept.emplace_back(std::make_shared<Activity>(present)).get();
        activity->status = ActivityPhase::ePROMOTION;
        EnterPhase(player, *activity, present);
        news.infos.push_back(WithPrizes(*activity));
    }
    if (!news.infos.empty()) player.NotifyOnceLoaded<Activities>(news);
}

EErrorCode TellActivities(Player& player, const Wire::MSG_CL2GS_ACTIVITY_LOAD_ACTIVITY_LIST_REQUEST&,
                          Activities& response) {
    for (const auto& activity : player.Kept<Activities>().infos) response.infos.push_back(WithPrizes(*activity));
    return EErrorCode::eEC_Success;
}

// The chests.

EErrorCode OpenChest(Player& player, Activity& activity, int bit, int gold, auto& response) {
    if (activity.receivingStatus >> bit & 1) return EErrorCode::eEC_Activity_WasReceived;
    response.activityId = activity.id;
    response.receivingStatus = activity.receivingStatus = activity.receivingStatus | 1 << bit;
    Give(player, {{GoldItem, gold}});
    return EErrorCode::eEC_Success;
}

EErrorCode RewardLevel(Player& player, const Wire::MSG_CL2GS_ACTIVITY_GET_REWARD_REQUEST& request,
                       Wire::MSG_GS2CL_ACTIVITY_GET_REWARD_RESPONSE& response) {
    Activity* const activity = FindActivity(player, request.activityId);
    if (!activity) return EErrorCode::eEC_Activity_id_not_found;
    const auto prizes = LevelPrizesOf(*activity);
    if (request.sequence < 1 || request.sequence > std::ssize(prizes)) return EErrorCode::eEC_Activity_SequenceFail;
    const GoldPrize& prize = prizes[std::size_t(request.sequence - 1)];
    if (activity->totalScore < prize.mark) return EErrorCode::eEC_Activity_ValueNotEnough;
    return OpenChest(player, *activity, request.sequence - 1, prize.gold, response);
}

EErrorCode RewardRank(Player& player, const Wire::MSG_CL2GS_ACTIVITY_GET_RANK_REWARD_REQUEST& request,
                      Wire::MSG_GS2CL_ACTIVITY_GET_RANK_REWARD_RESPONSE& response) {
    Activity* const activity = FindActivity(player, request.activityId);
    if (!activity) return EErrorCode::eEC_Activity_id_not_found;
    if (activity->status != ActivityPhase::eFINALIZATION) return EErrorCode::eEC_Activity_StatesFail;
    const int gold = RankGold(*activity);
    return gold > 0 ? OpenChest(player, *activity, RankPrizeBit, gold, response) : EErrorCode::eEC_Activity_GradeFail;
}

/// scroll Any words: they scroll once for all who are there
EErrorCode ScrollForAll(Player& player, std::span<const std::string> words) {
    if (words.empty()) return EErrorCode::eEC_PM_Command_General_Error;
    Wire::MSG_GS2CL_SHOW_SCROLLING_TEXT_NOTIFY notice;
    notice.text = std::make_shared<Wire::ScrollingText>();
    notice.text->type = Wire::ScrollingText::Type::PLAIN_TEXT;
    const auto text = notice.text->plainText = std::make_shared<Wire::ScrollingText::PlainTextType>();
    std::string line;
    for (const std::string& word : words) line += (line.empty() ? "" : " ") + word;
    text->content = line;
    text->startTimeOffset = player.Now();
    text->endTimeOffset = player.Now() + 60;
    for (auto& [id, listener] : player.GetServer().Players()) listener.Notify(notice);
    return EErrorCode::eEC_Success;
}

}  // namespace

void ScoreInActivities(Player& player, Deed deed, std::int64_t times) {
    FollowActivities(player);
    const auto source = std::ranges::find(PointSources, deed, &PointSource::deed);
    if (source == PointSources.end()) return;
    Wire::MSG_GS2CL_ACTIVITY_UPDATE_PERSONAL_SCORE_NOTIFY notice;
    for (const auto& activity : player.Kept<Activities>().infos) {
        if (!HasPoints(*activity) || activity->status != ActivityPhase::eEXECUTION) continue;
        Wire::ScoreInfo& score = AddTo(notice.scoreInfos);
        score.activityId = activity->id;
        score.totalScore = activity->totalScore = Core::Saturate(activity->totalScore + times * source->points);
        score.scoreUpdateTime = player.Now();
    }
    if (!notice.scoreInfos.empty()) player.NotifyOnceLoaded<Activities>(notice);
}

SERVER_RULES(Activity) {
    rules.passTime.push_back(&FollowActivities);
    rules.afterChange.push_back(&JudgeDailyQuests);
    rules.On(&TellActivities);
    rules.On(&RewardLevel);
    rules.On(&RewardRank);
    rules.On(&TellActivityBoard);
    rules.On(&TellMemberScores);
    rules.On(&TellDailyQuests);
    rules.On(&RewardDailyQuest);
    // No announcement lasts.
    rules.Load<Wire::MSG_CL2GS_SCROLLING_TEXT_LOAD_REQUEST, Wire::MSG_GS2CL_SCROLLING_TEXT_LOAD_RESPONSE>();
    rules.commands["scroll"] = &ScrollForAll;
}

}  // namespace Standin
