// The stages: a run from scouting to its verdict, sweeps, and the chapters' rewards.

#include <algorithm>
#include <array>

#include "battle/CampType.h"
#include "battle/driver/core/BattleModuleFactory.h"
#include "captains/Captain.h"
#include "core/text/ParseInteger.h"
#include "core/types/ToInteger.h"
#include "player/system/AttributeType.h"
#include "protocol/messages/Battles.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"
#include "tables/ships/ShipSettings.h"
#include "tables/world/StageSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/battle/Stages.h"
#include "tools/standin/rules/captains/Crew.h"
#include "tools/standin/rules/events_and_quests/Conditions.h"
#include "tools/standin/rules/events_and_quests/Scores.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/player/Profile.h"

namespace Standin {

namespace {

using Stages = Wire::MSG_GS2CL_STAGE_LOAD_RESPONSE;
using StarRewards = Wire::MSG_GS2CL_STAGE_STAR_REWARD_LOAD_RESPONSE;
// The last run is kept as the answers that it has got so far.
using Scouted = Wire::MSG_GS2CL_STAGE_SCOUT_RESPONSE;
using Prepared = Wire::MSG_GS2CL_STAGE_PREPARE_RESPONSE;
using Finished = Wire::MSG_GS2CL_STAGE_FINISH_RESPONSE;
using TableManager::PVEStageSetting;
using TableManager::PVEStageSettings;

// The star count that a sweep demands and that PassStages grants.
constexpr int AllStars = 3;

/// Null for a stage that he has not played.
std::shared_ptr<Wire::StageInfo> FindStage(Player& player, int stageId) {
    for (const auto& info : player.Kept<Stages>().stageInfo)
        if (info->id == stageId) return info;
    return nullptr;
}

// Creates the entry on the first play and otherwise updates it in place. Stars do not fall: a
// stage with 3 stars that is won again with 1 keeps 3. The field named limit holds the plays made
// today, which CheckPlays compares with the stage's limit. The returned entry is the kept one, not
// a copy.
std::shared_ptr<Wire::StageInfo> RecordPlays(Player& player, const PVEStageSetting& stage, int plays, int stars) {
    auto info = FindStage(player, stage.StageId);
    if (!info) info = player.Kept<Stages>().stageInfo.emplace_back(std::make_shared<Wire::StageInfo>());
    info->id = stage.StageId;
    info->chapter = stage.Chapter;
    info->unit = stage.Unit;
    info->stars = std::max<int>(info->stars, stars);
    ReportDeed(player, Deed::ClearStage, 0, plays);
    info->limit += plays;
    return info;
}

// Changes nothing and answers with the first obstacle found. Success also tells the caller that
// the stage is not null, which the callers rely on when they use it afterwards.
EErrorCode CheckPlays(Player& player, const PVEStageSetting* stage, int plays) {
    constexpr int LimitPrivilege = 7, NoLimit = 255;
    if (!stage) return EErrorCode::eEC_Stage_StageUUIDInvalid;
    // A precondition of 0 means none. Otherwise that stage needs at least one star, and the
    // stage's own condition must be met as well.
    if ((stage->Precondition != 0 && StarsOf(player, stage->Precondition) == 0) ||
        !ProgressInGroup(player, stage->Condition).IsMet())
        return EErrorCode::eEC_Stage_NeedPrecondition;
    const auto info = FindStage(player, stage->StageId);
    const int limit = stage->Limit + VipPrivilege(player, LimitPrivilege);
    // A sum of 255 or more means no limit. With a limit of 5 and a privilege of 2, a player with 6
    // plays today may play once more, as 7 is not above 7, but a sweep of 2 is refused.
    if (limit < NoLimit && (info ? info->limit.Value() : 0) + plays > limit) return EErrorCode::eEC_Stage_ReachLimit;
    // All plays must be affordable at once: 10 plays at 6 stamina need 60.
    return AmountOf(player, Currency::Stamina) >= stage->Stamina * plays ? EErrorCode::eEC_Success
                                                                         : EErrorCode::eEC_Stage_NotEnoughStamina;
}

/// Answers how much it was, with the player's bonus.
int GainStageExp(Player& player, const PVEStageSetting& stage) {
    const auto bonus = float(Attributes(player)[AttributeType::PlayerExpBonus]);
    // The bonus is a fraction and the result is cut to a whole number: 50 experience with a bonus
    // of 0.25 is 62.5 and gives 62.
    const int exp = Core::Truncate(float(stage.EXP) * (bonus + 1));
    GainExp(player, exp);
    return exp;
}

/// Plays and stamina cards count for one day.
void CountTheDay(Player& player) {
    constexpr int Day = 86'400;
    // Whole days by division, so a new day begins when the clock passes a multiple of 86,400
    // seconds.
    const int today = player.Now() / Day;
    Stages& stages = player.Kept<Stages>();
    Wire::MSG_GS2CL_STAGE_INFO_NOTIFY changes;
    // The exchange stores today while it compares, so the plays are cleared once a day. The notice
    // shares its entries with the kept list, so setting the limit to 0 there resets the player's
    // own record too.
    if (std::exchange(player.Number("stage day"), today) != today)
        for (const auto& info : stages.stageInfo) changes.stageInfo.emplace_back(info)->limit = 0;
    // The card count is valid for the day stored with it. On another day it reads as 0 without
    // having to be erased.
    const int cards = player.Number("stamina card day") == today ? int(player.Number("stamina cards")) : 0;
    // This function is hooked in at two places, so it stays silent when there is nothing new to
    // tell.
    if (cards == stages.usePVEItemCount && changes.stageInfo.empty()) return;
    changes.usePVEItemCount = stages.usePVEItemCount = cards;
    player.NotifyOnceLoaded<Stages>(changes);
}

EErrorCode LoadStages(Player& player, const Wire::MSG_CL2GS_STAGE_LOAD_REQUEST&, Stages& response) {
    response.stageInfo = player.Kept<Stages>().stageInfo;
    response.usePVEItemCount = player.Kept<Stages>().usePVEItemCount.Value();
    // The field stays unset when there is no countdown left.
    if (const int seconds = StaminaCountdown(player); seconds > 0) response.addStaminaCountdown = seconds;
    return EErrorCode::eEC_Success;
}

// Opens a run without charging for it. The id, the seed and the stage are kept on the server, and
// the later steps take them from there.
EErrorCode ScoutStage(Player& player, const Wire::MSG_CL2GS_STAGE_SCOUT_REQUEST& request, Scouted& response) {
    const EErrorCode result = CheckPlays(player, PVEStageSettings::Get(request.stageId), 1);
    if (result != EErrorCode::eEC_Success) return result;
    response.n64BattleId = player.NewId();
    response.nRandomSeed = 1 + player.Roll(1'000'000);
    player.Number("scouted stage") = request.stageId;
    player.Keep(response);
    // Empty answers wipe what is left of the run before. Otherwise PrepareStage would find the old
    // army and FinishStage the old result, and both would repeat them for the new run.
    player.Keep(Prepared());
    player.Keep(Finished());
    return EErrorCode::eEC_Success;
}

/// Null unless the id is that of his last run.
const PVEStageSetting* StageOfRun(Player& player, std::int64_t battleId) {
    // One run is remembered at a time, so scouting again makes the earlier id useless for
    // preparing and finishing.
    return battleId == player.Kept<Scouted>().n64BattleId ? PVEStageSettings::Get(int(player.Number("scouted stage")))
                                                          : nullptr;
}

/// Takes the stamina, won or lost. Who asks again gets the same answer, and pays no more.
EErrorCode PrepareStage(Player& player, const Wire::MSG_CL2GS_STAGE_PREPARE_REQUEST& request, Prepared& response) {
    constexpr std::size_t ShipTypes = 4, CaptainSlots = 5;
    const PVEStageSetting* const stage = StageOfRun(player, request.n64BattleId);
    if (!stage) return EErrorCode::eEC_Stage_ScoutFirst;
    // A kept army marks the run as prepared. This comes before CheckPlays, because a player who
    // spent his last stamina on the first request would otherwise be refused his own answer.
    if (player.Kept<Prepared>().army) {
        Rules::CopyInto(response, player.Kept<Prepared>());
        return EErrorCode::eEC_Success;
    }
    if (!request.member || request.member->fleet.empty() || request.member->fleet.size() > ShipTypes ||
        request.member->captains.size() > CaptainSlots)
        return EErrorCode::eEC_General_Invalid_Argument;
    // Checked again, since stamina or plays may have been used up after the scouting.
    if (const EErrorCode result = CheckPlays(player, stage, 1); result != EErrorCode::eEC_Success) return result;

    Wire::Army& army = *(response.army = std::make_shared<Wire::Army>());
    army.u64PlayerId = player.Id();
    army.campType = GameLogic::CampType::Attacker;
    int fleetSize = stage->ArmySizeBase;
    // The captains go in before the fleets, because AddOwnFleet reads their abilities from the
    // army. Walking the player's own list means that a captain named twice in the request is
    // counted once, and one he does not own is ignored.
    for (const auto& captain : player.Kept<Wire::MSG_GS2CL_LOAD_CAPTAINS_RESPONSE>().captains)
        if (FindCaptain(player, captain->id) && std::ranges::count(request.member->captains, captain->id.Value()) > 0) {
            Rules::CopyInto(AddTo(army.captain), *captain);
            // The sum is the size of each fleet, not of the whole army: a base of 100 with
            // captains worth 20 and 30 gives every fleet 150 ships.
            fleetSize += Captain::GetMaxFleetSize(captain->level, captain->rank);
        }
    for (const auto& ships : request.member->fleet) {
        // Leaving here costs nothing: no stamina has been taken and no answer kept, so the same
        // run can be prepared again.
        if (!TableManager::ShipSettings::Has(ships->nShipId)) return EErrorCode::eEC_Ship_ShipIDNotFound;
        AddOwnFleet(player, army, ships->nShipId, fleetSize);
    }
    response.fleetCount.assign(ShipTypes, stage->MaxFleetCount);
    response.tacticsPoint = TableManager::BattleParameterSettings::SingleSetting().MaxActionPoint_1;
    Change(player, Currency::Stamina, -stage->Stamina);
    // Keeping the answer is what makes a repeated request free, so it belongs together with the
    // charge above.
    player.Keep(response);
    return EErrorCode::eEC_Success;
}

/// Tells of them as they were: the client adds the experience itself.
void RewardCaptains(Player& player, const PVEStageSetting& stage, Finished& response) {
    response.captainExp = stage.CaptainEXP;
    for (const auto& aboard : player.Kept<Prepared>().army->captain) {
        // The army of the run supplies just the ids. The captains are read from the player's
        // current list, as they may have changed since the preparation, and are copied before the
        // experience is added.
        for (const auto& captain : player.Kept<Wire::MSG_GS2CL_LOAD_CAPTAINS_RESPONSE>().captains)
            if (captain->id == aboard->id) Rules::CopyInto(AddTo(response.captain), *captain);
        GainCaptainExp(player, aboard->id, stage.CaptainEXP);
    }
}

/// Who asks again gets the same answer, and no more.
EErrorCode FinishStage(Player& player, const Wire::MSG_CL2GS_STAGE_FINISH_REQUEST& request, Finished& response) {
    const PVEStageSetting* const stage = StageOfRun(player, request.n64BattleId);
    if (!stage) return EErrorCode::eEC_Stage_InvalidBattleId;
    const Prepared& prepared = player.Kept<Prepared>();
    if (!prepared.army) return EErrorCode::eEC_Stage_PrepareFirst;
    // Stage info in the kept answer marks the run as rewarded. The test must come before the
    // battle is judged and goods are given, or a repeated request would be paid twice.
    if (player.Kept<Finished>().stageInfo) {
        Rules::CopyInto(response, player.Kept<Finished>());
        return EErrorCode::eEC_Success;
    }
    if (!request.userInputData || request.userInputData->battleTime > BattleModuleFactory::totalTime)
        return EErrorCode::eEC_General_Invalid_Argument;
    // The battle is set up from what the server kept of the run. From the request come the id,
    // already matched with that run, and the player's inputs.
    Wire::AllArmy start;
    start.n64BattleId = request.n64BattleId;
    start.nRandomSeed = player.Kept<Scouted>().nRandomSeed;
    start.army = prepared.army;
    const auto verdict = JudgeStage(*stage, start, *request.userInputData, prepared.tacticsPoint);
    // A battle that is lost or cannot be fought leaves no record: no play is counted and no answer
    // is kept. The stamina taken by PrepareStage is not returned.
    if (!verdict || !verdict->hasPlayerWon) return EErrorCode::eEC_Stage_SomethingError;

    GainStageExp(player, *stage);  // which the client tells beside the rewards
    Goods goods = GiveReward(player, stage->RewardID);
    // No stars yet means a first win, which earns the second reward as well. This must be asked
    // before RecordPlays stores the new stars. Amounts of the same item are added together, so the
    // client sees one list.
    if (StarsOf(player, stage->StageId) == 0)
        for (const auto& [item, amount] : GiveReward(player, stage->RewardID2)) goods[item] += amount;
    response.reward = ListOf(goods);
    RewardCaptains(player, *stage, response);
    response.stars = std::max(stage->Stars(verdict->result->remainingFleetCount), 1);  // none is a stage not won
    response.stageInfo = RecordPlays(player, *stage, 1, response.stars);
    response.nBattleResult = EBattleResult::eBattleResult_Win;
    response.battleresult = verdict->result;
    // Kept last, when the answer is complete, since a repeated request gets exactly this copy.
    player.Keep(response);
    return EErrorCode::eEC_Success;
}

// Grants the rewards of several runs without fighting a battle, for a stage that already has all
// its stars.
EErrorCode SweepStage(Player& player, const Wire::MSG_CL2GS_STAGE_WIPE_OUT_REQUEST& request,
                      Wire::MSG_GS2CL_STAGE_WIPE_OUT_RESPONSE& response) {
    constexpr int MostRuns = 10;
    if (request.count < 1 || request.count > MostRuns) return EErrorCode::eEC_General_Invalid_Argument;
    const PVEStageSetting* const stage = PVEStageSettings::Get(request.stageId);
    // This also turns away an unknown stage, so the pointer can be used from here on.
    if (const auto result = CheckPlays(player, stage, request.count); result != EErrorCode::eEC_Success) return result;
    if (StarsOf(player, stage->StageId) < AllStars) return EErrorCode::eEC_Stage_NotEnoughStars;
    Change(player, Currency::Stamina, -stage->Stamina * request.count);
    // Rewards are given run by run, and each run has its own entry in the response. The experience
    // has already been credited by GainStageExp and is added to the listed goods to be shown
    // there.
    for (int run = 0; run < request.count; ++run) {
        constexpr int ExpItem = 1;
        Goods goods = GiveReward(player, stage->RaidsReward);
        goods[ExpItem] += GainStageExp(player, *stage);
        AddTo(response.stageReward).reward = ListOf(goods);
    }
    response.stageInfo = RecordPlays(player, *stage, request.count, AllStars);
    return EErrorCode::eEC_Success;
}

// The request names a step from 1 to 3, not a number of stars. The steps need 10, 20 and 30 stars,
// summed over the stages of the chapter, so step 2 is refused at 19.
EErrorCode RewardStars(Player& player, const Wire::MSG_CL2GS_STAGE_STAR_REWARD_REQUEST& request,
                       Wire::MSG_GS2CL_STAGE_STAR_REWARD_RESPONSE& response) {
    using Claims = Wire::StarRewardInfo;
    const auto* const chapter = TableManager::ChapterSettings::Get(request.chapter);
    if (!chapter || request.star < 1 || request.star > 3) return EErrorCode::eEC_General_Invalid_Argument;
    int stars = 0;
    for (const auto* const stage : PVEStageSettings::GetStagesByChaterId(request.chapter))
        stars += StarsOf(player, stage->StageId);
    if (stars < 10 * request.star) return EErrorCode::eEC_Stage_NotEnoughStars;

    auto& all = player.Kept<StarRewards>().rewardInfo;
    const auto known =
        std::ranges::find_if(all, [&](const auto& claims) { return claims->chapter == request.chapter; });
    // A chapter without claims gets its entry here, and its number is filled in below. The
    // reference points into the kept data, so marking the claim needs no separate save.
    Claims& claims = known != all.end() ? **known : AddTo(all);
    const auto index = std::size_t(request.star - 1);
    // The same index picks the claim flag and the reward: step 2 gives index 1, hence star20 and
    // Reward2.
    auto& isClaimed = claims.*std::array{&Claims::star10, &Claims::star20, &Claims::star30}[index];
    if (isClaimed != 0) return EErrorCode::eEC_Stage_AlreadyGotReward;
    isClaimed = 1;
    claims.chapter = request.chapter;
    response.reward =
        ListOf(GiveReward(player, std::array{chapter->Reward1, chapter->Reward2, chapter->Reward3}[index]));
    return EErrorCode::eEC_Success;
}

/// passpvestage 12: all up to this one, with all stars
EErrorCode PassStages(Player& player, std::span<const std::string> words) {
    const auto last = words.size() == 1 ? Core::ParseInteger<int>(words[0]) : std::nullopt;
    if (!last || !PVEStageSettings::Has(*last)) return EErrorCode::eEC_PM_Command_General_Error;
    Wire::MSG_GS2CL_STAGE_INFO_NOTIFY changes;
    // Compares stage ids, whatever the chapter. With 0 plays the stars are raised but the day's
    // count stays as it is, and the changes go out in a single notice.
    for (const auto& stage : PVEStageSettings::GetAll())
        if (stage.StageId <= *last) changes.stageInfo.push_back(RecordPlays(player, stage, 0, AllStars));
    player.NotifyOnceLoaded<Stages>(changes);
    return EErrorCode::eEC_Success;
}

}  // namespace

// The zero for an unplayed stage is what the preconditions, the first win reward and the sweep
// check build on.
int StarsOf(Player& player, int stageId) {
    const auto info = FindStage(player, stageId);
    return info ? info->stars.Value() : 0;
}

SERVER_RULES(Stage) {
    rules.passTime.push_back(&CountTheDay);
    // The same function serves both hooks. A second call on the same day finds the plays already
    // cleared and at most passes on a new card count.
    rules.afterChange.push_back(&CountTheDay);
    rules.commands["passpvestage"] = &PassStages;
    rules.On(&LoadStages);
    rules.Load<Wire::MSG_CL2GS_STAGE_STAR_REWARD_LOAD_REQUEST, StarRewards>();
    rules.On(&ScoutStage);
    rules.On(&PrepareStage);
    rules.On(&FinishStage);
    rules.On(&SweepStage);
    rules.On(&RewardStars);
}

}  // namespace Standin
