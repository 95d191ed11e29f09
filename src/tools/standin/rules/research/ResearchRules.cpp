// Research and talents. A level's id is the id of its subject × 100 + the level.

#include "player/system/AttributeType.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "tables/RowGroups.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/growth/TalentSettings.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/base/City.h"
#include "tools/standin/rules/jobs/Work.h"
#include "tools/standin/rules/player/Profile.h"

namespace Standin {

namespace {

using Techs = Wire::MSG_GS2CL_TECH_LOAD_RESPONSE;
using Talents = Wire::MSG_GS2CL_TALENT_INFO_RESPONSE;
using TableManager::LevelOf;
using TableManager::OwnerOf;
using TableManager::TalentLevelSettings;
using TableManager::TechLevelSettings;

/// -1 for a subject that is not in the list.
int LevelIn(const std::vector<int>& levelIds, int subjectId) {
    // The first match is enough, since SetLevelIn leaves one id for a subject. Id 1203 belongs to
    // subject 12 and stands for level 3. The -1 matters for talents, where level 0 means unlocked
    // and differs from absent.
    for (const int id : levelIds)
        if (OwnerOf(id) == subjectId) return LevelOf(id);
    return -1;
}

// Keeps the rule that a subject has at most one id in the list. Setting 1204 in {1203, 1501} gives
// {1501, 1204}, so the order of the list carries no meaning.
void SetLevelIn(std::vector<int>& levelIds, int levelId) {
    std::erase_if(levelIds, [levelId](int id) { return OwnerOf(id) == OwnerOf(levelId); });
    levelIds.push_back(levelId);
}

// The list holds just the highest level of a subject, but the abilities of the lower ones count
// too. From 1203 the inner loop visits 1203, 1202 and 1201, and stops at 1200, whose level is 0.
// Ids without a row are passed over.
template <class Levels>
void AddAbilitiesOfLevels(const std::vector<int>& levelIds, Attributes& sum) {
    for (const int reached : levelIds)
        for (int id = reached; LevelOf(id) > 0; --id)
            if (const auto* const level = Levels::Get(id)) sum.AddAbility(level->Ability);
}

// Research.

Work WorkOfResearch(Player& player, int levelId) {
    // An unknown level leads to manufacture id 0. The callers either check the level first or take
    // it from a job that was started with a checked one.
    const auto* const level = TechLevelSettings::Get(levelId);
    return WorkOf(player, level ? level->ManufactureID : 0, AttributeType::WorkBonusRearching);
}

/// All but the price.
EErrorCode CheckResearch(Player& player, int levelId) {
    const auto* const level = TechLevelSettings::Get(levelId);
    if (!level) return EErrorCode::eEC_Tech_InvalidTechLevelId;
    // A tech that was never researched counts as level 0, so its first research has to be level 1.
    const int next = TechLevel(player, OwnerOf(levelId)) + 1;
    // Levels are taken one by one. With level 3 held, a request for 3 is refused as already got
    // and one for 5 as invalid; 4 passes.
    if (level->Level != next)
        return level->Level < next ? EErrorCode::eEC_Tech_TechLevelHasGot : EErrorCode::eEC_Tech_InvalidTechLevelId;
    const auto job = FindJob(player, EScheduleType::eResearch);
    // Refuses just the level that is being researched. Another tech passes, so BuyResearch can buy
    // it while a job runs; StartResearch has its own stricter test.
    if (job && job->state.front() == levelId) return EErrorCode::eEC_Tech_HasSchedule;
    return CheckRequirement(player, level->ManufactureID);
}

EErrorCode LoadTechs(Player& player, const Wire::MSG_CL2GS_TECH_LOAD_REQUEST&, Techs& response) {
    response.techLevelId = player.Kept<Techs>().techLevelId;
    // The running job is looked up for each answer and does not have to be kept up to date in the
    // kept list.
    response.scheduleInfo = FindJob(player, EScheduleType::eResearch);
    return EErrorCode::eEC_Success;
}

EErrorCode StartResearch(Player& player, const Wire::MSG_CL2GS_TECH_LEVEL_UP_REQUEST& request,
                         Wire::MSG_GS2CL_TECH_LEVEL_UP_RESPONSE& response) {
    // Set before the checks, so a refusal has the level filled in as well.
    const int levelId = response.techLevelId = request.techLevelId;
    // One research at a time, whatever its tech.
    if (FindJob(player, EScheduleType::eResearch)) return EErrorCode::eEC_Tech_HasSchedule;
    if (const auto result = CheckResearch(player, levelId); result != EErrorCode::eEC_Success) return result;
    const Work work = WorkOfResearch(player, levelId);
    // Payment is the last thing that can refuse, so a job starts only once its materials are paid.
    if (const auto result = Pay(player, work.materials); result != EErrorCode::eEC_Success) return result;
    // The level id becomes the first entry of the job's state, where the other research functions
    // read it again.
    response.scheduleInfo = StartJob(player, EScheduleType::eResearch, work.seconds, {levelId});
    return EErrorCode::eEC_Success;
}

EErrorCode BuyResearch(Player& player, const Wire::MSG_CL2GS_TECH_AT_ONCE_REQUEST& request,
                       Wire::MSG_GS2CL_TECH_AT_ONCE_RESPONSE& response) {
    const int levelId = response.techLevelId = request.techLevelId;
    if (const auto result = CheckResearch(player, levelId); result != EErrorCode::eEC_Success) return result;
    // Materials and time are paid together and no job is made. The level therefore has to be set
    // here, as EndResearch has no job to act on.
    const auto result = PayAtOnce(player, WorkOfResearch(player, levelId), request.isVipFree);
    if (result == EErrorCode::eEC_Success) SetLevelIn(player.Kept<Techs>().techLevelId, levelId);
    return result;
}

template <bool IsVipFree, class Request, class Response>
EErrorCode FinishResearch(Player& player, const Request&, Response& response) {
    const auto job = FindJob(player, EScheduleType::eResearch);
    if (!job) return EErrorCode::eEC_Tech_NoSchedule;
    // The list of materials is empty because StartResearch has taken them already. What is left to
    // pay for is the remaining time.
    const auto result = PayAtOnce(player, {{}, SecondsLeft(player, *job)}, IsVipFree);
    if (result != EErrorCode::eEC_Success) return result;
    response.scheduleId = job->uId;
    response.techLevelId = job->state.front();
    CompleteJob(player, job->uId);  // the answer ends it for the client
    return EErrorCode::eEC_Success;
}

EErrorCode CancelResearch(Player& player, const Wire::MSG_CL2GS_TECH_CANCEL_REQUEST&,
                          Wire::MSG_GS2CL_TECH_CANCEL_RESPONSE& response) {
    const auto job = FindJob(player, EScheduleType::eResearch);
    if (!job) return EErrorCode::eEC_Tech_NoSchedule;
    // The job's state holds the level id and not what was paid, so the price is worked out again
    // before RefundOf turns it into a refund.
    Give(player, RefundOf(WorkOfResearch(player, job->state.front()).materials));
    CancelJob(player, job->uId);
    // The job is still read after CancelJob, so the result of FindJob has to outlast the removal.
    response.scheduleId = job->uId;
    return EErrorCode::eEC_Success;
}

// Registered for research jobs that end. The level is stored before the notice goes out, so a load
// that follows already has it.
void EndResearch(Player& player, const Job& job) {
    Wire::MSG_GS2CL_TECH_UPDATE_NOTIFY notice;
    notice.techLevelId = job.state.front();
    SetLevelIn(player.Kept<Techs>().techLevelId, notice.techLevelId);
    player.NotifyOnceLoaded<Techs>(notice);
}

// Counts the row of the reached level alone, unlike the abilities, which are added up over the
// lower levels as well.
std::int64_t PowerOfResearch(Player& player) {
    std::int64_t power = 0;
    for (const int id : player.Kept<Techs>().techLevelId)
        if (const auto* const level = TechLevelSettings::Get(id)) power += level->BasePower;
    return power;
}

// Talents. Each level costs a point.

int FreeTalentPoints(Player& player) {
    // The free points are worked out from what was granted and what is spent, never counted down.
    // With unlock level 10, 2 points a level, player level 12 and 5 granted, he has 5 + 3 × 2 =
    // 11; talents at levels 3 and 1 leave 7.
    const auto& constants = TableManager::ParameterSettings::SingleSetting();
    std::int64_t points =
        player.Number("talent points") +
        std::max(ProfileOf(player).Level - constants.UnlockTalentLevel + 1, 0) * constants.UpgradeTalentPoint;
    // The level of an id is also its price so far, so an unlocked talent at level 0 costs nothing.
    for (const int id : player.Kept<Talents>().talentLevelId) points -= LevelOf(id);
    return int(std::min<std::int64_t>(points, std::numeric_limits<int>::max()));
}

EErrorCode UseTalentCards(Player& player, const TableManager::ItemSetting& item, int amount, const Wire::Parameters&) {
    // Cards are refused when the free points already cover all that is left to learn.
    if (!NeedsTalentPoints(player)) return EErrorCode::eEC_Item_Exceed_Maximum;
    // Widened before the multiplication, so that a large amount cannot overflow an int. The client
    // is told by the afterChange rule below, which notices the difference.
    player.Number("talent points") += std::int64_t(item.ItemEffectSetting()->Value1) * amount;
    return EErrorCode::eEC_Success;
}

void NotifyTalents(Player& player) {
    Wire::MSG_GS2CL_TALENT_INFO_NOTIFY notice;
    notice.talentLevelId = player.Kept<Talents>().talentLevelId;
    // The kept figure is what the client was last told. Setting it with the notice keeps the
    // afterChange rule from sending another.
    notice.talentPoint = player.Kept<Talents>().talentPoint = FreeTalentPoints(player);
    player.NotifyOnceLoaded<Talents>(notice);
}

bool HasTalentsFor(Player& player, const TableManager::TalentSetting& talent) {
    const auto required = TableManager::TalentConditionSettings::GetPrerequisites(talent.TalentID);
    const auto met = std::ranges::count_if(required, [&](const auto* condition) {
        // A required talent must be at level 1 at least, even if its row says 0; merely unlocking
        // it is not enough.
        return LevelIn(player.Kept<Talents>().talentLevelId, condition->TalentID) >= std::max(condition->Value1, 1);
    });
    // A positive MultipleCondition says how many of the required talents suffice; otherwise all
    // are needed. Of three, 1 asks for any one and 0 for all three. A talent without requirements
    // passes, as 0 >= 0.
    return met >= (talent.MultipleCondition > 0 ? talent.MultipleCondition : std::ssize(required));
}

EErrorCode Learn(Player& player, int levelId) {
    Talents& talents = player.Kept<Talents>();
    const int talentId = OwnerOf(levelId), level = LevelOf(levelId);
    const auto* const talent = TableManager::TalentSettings::Get(talentId);
    if (!talent) return EErrorCode::eEC_Talent_InvalidTalentId;
    if (level > TalentLevelSettings::GetMaxLevel(talentId)) return EErrorCode::eEC_Talent_InvalidTalentLevelId;
    // An absent talent gives -1, so a request for level 0 unlocks it once and is refused the next
    // time. Levels may be skipped, as any level above the held one passes.
    const int held = LevelIn(talents.talentLevelId, talentId);
    if (level <= held) return EErrorCode::eEC_Talent_LevelHasGot;
    if (!HasTalentsFor(player, *talent)) {
        // To unlock it is to learn the one talent that it requires.
        const auto& conditions = TableManager::TalentConditionSettings::GetCondition(talentId);
        // Helping out with the requirement is limited to unlocking, and to a single condition,
        // where there is no choice about what to learn.
        if (level > 0 || conditions.size() != 1) return EErrorCode::eEC_Talent_ConditionNotMatch;
        const auto& required = *conditions.front();
        // Builds the level id of the required talent: talent 12 at level 3 is 1203. The call goes
        // through all the checks and may spend points of its own.
        const auto result = Learn(player, required.TalentID * 100 + required.Value1);
        if (result != EErrorCode::eEC_Success) return result;
    }
    // Checked after the call above, since that may have used points. Going from level 2 to 5 costs
    // 3; an absent talent counts as 0, so its level 2 costs 2.
    if (level - std::max(held, 0) > FreeTalentPoints(player)) return EErrorCode::eEC_Talent_NotEnoughPoint;
    SetLevelIn(talents.talentLevelId, levelId);
    return EErrorCode::eEC_Success;
}

EErrorCode LearnTalent(Player& player, const Wire::MSG_CL2GS_TALENT_LEVEL_UP_REQUEST& request,
                       Wire::MSG_GS2CL_TALENT_LEVEL_UP_RESPONSE& response) {
    const auto result = Learn(player, request.talentLevelId);
    if (result != EErrorCode::eEC_Success) return result;
    if (LevelOf(request.talentLevelId) == 0) NotifyTalents(player);  // it may have taken another one
    response.talentLevelId = request.talentLevelId;
    // Stored as well as answered, or the afterChange rule would repeat it in a notice.
    response.talentPoint = player.Kept<Talents>().talentPoint = FreeTalentPoints(player);
    return EErrorCode::eEC_Success;
}

}  // namespace

int TechLevel(Player& player, int techId) {
    // Turns the -1 of an absent tech into 0, so callers can compare levels and add 1 without a
    // special case.
    return std::max(LevelIn(player.Kept<Techs>().techLevelId, techId), 0);
}

// True while the levels still to learn outnumber the free points. With maximum levels of 5 and 5,
// one talent at 3 and the other absent, 7 are open: 6 free points give true, 7 give false.
bool NeedsTalentPoints(Player& player) {
    std::int64_t open = 0;
    for (const auto& talent : TableManager::TalentSettings::GetAll())
        open += TalentLevelSettings::GetMaxLevel(talent.TalentID) -
                std::max(LevelIn(player.Kept<Talents>().talentLevelId, talent.TalentID), 0);
    return FreeTalentPoints(player) < open;
}

SERVER_RULES(Research) {
    using namespace Wire;
    rules.abilities.emplace_back(EAbilitySource::eTECH, [](Player& player, Attributes& sum) {
        AddAbilitiesOfLevels<TechLevelSettings>(player.Kept<Techs>().techLevelId, sum);
    });
    rules.abilities.emplace_back(EAbilitySource::eTALENT, [](Player& player, Attributes& sum) {
        AddAbilitiesOfLevels<TalentLevelSettings>(player.Kept<Talents>().talentLevelId, sum);
    });
    rules.power[EPowerModuleType::ePOWER_MODULE_TYPE_TECH] = &PowerOfResearch;
    rules.jobEnded[EScheduleType::eResearch] = &EndResearch;
    rules.On(&LoadTechs);
    rules.On(&StartResearch);
    rules.On(&BuyResearch);
    // Both requests share one function; the flag decides whether the time is finished as the free
    // VIP favour.
    rules.On(&FinishResearch<false, MSG_CL2GS_TECH_INSTANT_FINISH_REQUEST, MSG_GS2CL_TECH_INSTANT_FINISH_RESPONSE>);
    rules.On(&FinishResearch<true, MSG_CL2GS_TECH_FREE_FINISH_REQUEST, MSG_GS2CL_TECH_FREE_FINISH_RESPONSE>);
    rules.On(&CancelResearch);

    rules.Load<MSG_CL2GS_TALENT_INFO_REQUEST, Talents>();
    rules.On(&LearnTalent);
    // Catches points that arrive without a notice, such as those from a higher player level, a
    // reward or a card.
    rules.afterChange.push_back([](Player& player) {
        if (player.Kept<Talents>().talentPoint != FreeTalentPoints(player)) NotifyTalents(player);
    });
    rules.receivers[int(EItemType::eMASTERY)] = [](Player& player, auto&, std::int64_t amount) {
        player.Number("talent points") += amount;
    };
    rules.itemUses[int(EItemType::eMASTERY_CARD)] = &UseTalentCards;
    rules.itemUses[int(EItemType::eRESET)] = [](Player& player, auto&, int, auto&) {
        // Emptying the list is enough to return the points, as FreeTalentPoints subtracts nothing
        // for talents that are gone.
        player.Kept<Talents>().talentLevelId.clear();
        NotifyTalents(player);
        return EErrorCode::eEC_Success;
    };
}

}  // namespace Standin
