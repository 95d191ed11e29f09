// Captains and their medals.

#include <cmath>

#include "core/text/ParseInteger.h"
#include "core/types/Saturate.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Session.h"
#include "tables/PowerFormula.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/ships/CaptainRankSettings.h"
#include "tables/ships/CaptainSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/captains/Crew.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/player/Profile.h"

namespace Standin {

namespace {

using Crew = Wire::MSG_GS2CL_LOAD_CAPTAINS_RESPONSE;
using TableManager::CaptainLevelSettings;
using TableManager::CaptainRankSettings;
using TableManager::CaptainSettings;

// A hired captain's quality runs from 1 to 5. RaiseCaptainQuality stops there because
// MedalsToLeave has no price for leaving quality 5. CaptainSkillCount is what a rank's Unlock must
// reach before DrawFifthSkill will draw.
constexpr int BestCaptainQuality = 5, CaptainSkillCount = 5;

/// 0 is a captain who is not hired.
int MedalsToLeave(int quality) {
    // The quality being left is the index, so hiring (0) costs CaptainQualityCount_1 and going
    // from 2 to 3 costs CaptainQualityCount_3. Valid input is 0 to 4; at() throws for anything
    // else, so callers check for the best quality first.
    const auto& constants = TableManager::ParameterSettings::SingleSetting();
    return std::array{constants.CaptainQualityCount_1, constants.CaptainQualityCount_2, constants.CaptainQualityCount_3,
                      constants.CaptainQualityCount_4, constants.CaptainQualityCount_5}
        .at(std::size_t(quality));
}

// The notice gets its own copy of the record, so call this after the last field has been changed;
// later changes don't reach it.
void NotifyCaptain(Player& player, const Wire::CaptainInfo& captain) {
    Wire::MSG_GS2CL_MODIFY_CAPTAIN_NOTIFY notice;
    notice.captain = std::make_shared<Wire::CaptainInfo>(captain);
    player.NotifyOnceLoaded<Crew>(notice);
}

/// False, and nothing changes, when he has too few.
bool ChangeMedals(Player& player, int captainId, std::int64_t by) {
    auto& medals = player.Kept<Crew>().medals;
    Wire::MedalInfo* const known = FindById(medals, captainId);
    // A captain without a medal record counts as having zero, so a first gain works and a first
    // payment is refused. With 30 medals and by = -40 the sum is -10, and the function returns
    // before it writes.
    const std::int64_t count = (known ? known->count.Value() : 0) + by;
    if (count < 0) return false;
    // The record is added only once the change is known to be possible, so a refused payment
    // leaves no empty entry behind.
    Wire::MedalInfo& medal = known ? *known : AddTo(medals);
    medal.id = captainId;
    // The sum is made in 64 bits, so a large gain can't wrap before it is narrowed to the field.
    medal.count = Core::Saturate(count);
    Wire::MSG_GS2CL_MODIFY_MEDAL_NOTIFY notice;
    notice.medal = std::make_shared<Wire::MedalInfo>(medal);
    player.NotifyOnceLoaded<Crew>(notice);
    return true;
}

// Of the skills that ActiveSkills answers, only those of type 1 count here. Qualities start at 1
// but the ability's steps at 0, hence the subtraction: a captain of quality 3 uses step 2.
void AddCaptainAbilities(Player& player, Attributes& sum) {
    constexpr int ForThePort = 1;
    for (const auto& captain : player.Kept<Crew>().captains)
        for (const auto* const skill : ActiveSkills(*captain))
            if (skill->Type == ForThePort) sum.AddAbility(skill->Ability, captain->quality - 1);
}

std::int64_t PowerOfCaptains(Player& player) {
    const auto& constants = TableManager::ParameterSettings::SingleSetting();
    std::int64_t power = 0;
    for (const auto& captain : player.Kept<Crew>().captains) {
        // Level and rank are multiplied before the exponent is applied: level 10 at rank 3 gives
        // 30 times CaptainPower_1, raised to CaptainPower_2. Each captain is rounded up
        // separately, so the total can exceed the rounded sum.
        const double base = float(captain->level * captain->rank) * constants.CaptainPower_1;
        power += PowerFormula::RoundUp(std::pow(base, double(constants.CaptainPower_2)));
        // Unlike in AddCaptainAbilities, skills of every type add power. The list is indexed by
        // quality - 1, and at() throws if a skill has fewer entries than that.
        for (const auto* const skill : ActiveSkills(*captain))
            power += skill->BasePower().at(std::size_t(captain->quality - 1));
    }
    return power;
}

EErrorCode HireCaptain(Player& player, const Wire::MSG_CL2GS_HIRE_CAPTAIN_REQUEST& request,
                       Wire::MSG_GS2CL_HIRE_CAPTAIN_RESPONSE& response) {
    auto& captains = player.Kept<Crew>().captains;
    // Set before the checks, so that a refusal also names the captain it is about.
    response.captainId = request.captainId;
    if (!CaptainSettings::Get(request.captainId)) return EErrorCode::eEC_Captain_Invalid_Id;
    if (FindById(captains, request.captainId)) return EErrorCode::eEC_Captain_Been_Hired;
    // This check comes last because it takes the medals when it succeeds. Any refusal after it
    // would have to give them back.
    if (!ChangeMedals(player, request.captainId, -MedalsToLeave(0))) return EErrorCode::eEC_Captain_Not_Enough_Medal;
    Wire::CaptainInfo& captain = AddTo(captains);
    captain.id = request.captainId;
    // Nothing may start at 0: quality - 1 is used as an index, rank is looked up in the tables,
    // and MedalsToLeave reads quality 0 as not hired.
    captain.level = captain.quality = captain.rank = 1;
    NotifyCaptain(player, captain);
    return EErrorCode::eEC_Success;
}

/// Changes a hired captain, of which the client hears after a success.
EErrorCode ChangeCaptain(Player& player, int captainId, const auto& change) {
    // The change works directly on the kept record and nothing is rolled back. A callback
    // therefore has to finish its checks before its first write, since after a failure the client
    // isn't told of any difference either.
    Wire::CaptainInfo* const captain = FindById(player.Kept<Crew>().captains, captainId);
    if (!captain) return EErrorCode::eEC_Captain_Not_Been_Hired;
    const EErrorCode result = change(player, *captain);
    if (result == EErrorCode::eEC_Success) NotifyCaptain(player, *captain);
    return result;
}

// The change is a template argument, so each pair of messages yields a plain function of its own
// that can be registered with rules.On. As in HireCaptain, the id is answered even when the change
// fails.
template <class Request, class Response, EErrorCode (*Change)(Player&, Wire::CaptainInfo&)>
EErrorCode ForCaptain(Player& player, const Request& request, Response& response) {
    response.captainId = request.captainId;
    return ChangeCaptain(player, request.captainId, Change);
}

EErrorCode RaiseCaptainQuality(Player& player, Wire::CaptainInfo& captain) {
    // This also protects the price lookup, because MedalsToLeave(5) would throw.
    if (captain.quality >= BestCaptainQuality) return EErrorCode::eEC_Captain_Been_Of_Highest_Quality;
    if (!ChangeMedals(player, captain.id, -MedalsToLeave(captain.quality)))
        return EErrorCode::eEC_Captain_Not_Enough_Medal;
    captain.quality += 1;
    return EErrorCode::eEC_Success;
}

EErrorCode PromoteCaptain(Player& player, Wire::CaptainInfo& captain) {
    const auto* const row = CaptainSettings::Get(captain.id);
    // The key joins the captain's cost group with the rank he is leaving: group 7 at rank 3 reads
    // row 703. A missing row means that there is no way up from this rank, and the promotion is
    // refused before anything is paid.
    const auto* const cost =
        row ? TableManager::CaptainRankUpSettings::Get(row->CaptainRankUp * 100 + captain.rank) : nullptr;
    const auto* const rank = CaptainRankSettings::Get(captain.rank);
    if (!cost || !rank) return EErrorCode::eEC_Captain_Invalid_Rank;
    // He must have reached the level limit of his present rank. GainCaptainExp holds him below the
    // end of that level until he is promoted.
    if (captain.level < rank->LevelLimit) return EErrorCode::eEC_Captain_Not_Enough_Level;
    const auto items = cost->GetItemDict();
    if (Pay(player, {items.begin(), items.end()}) != EErrorCode::eEC_Success)
        return EErrorCode::eEC_Captain_Not_Enough_Item;
    captain.rank += 1;
    return EErrorCode::eEC_Success;
}

EErrorCode DrawFifthSkill(Player& player, Wire::CaptainInfo& captain) {
    // It is the rank that opens the fifth place: an Unlock of 4 is refused, 5 is enough.
    const auto* const rank = CaptainRankSettings::Get(captain.rank);
    if (!rank || rank->Unlock < CaptainSkillCount) return EErrorCode::eEC_Captain_Not_Enough_Rank;
    const auto candidates = TableManager::CaptainSkillRandomSettings::GetRandomSkillList(captain.id);
    if (!candidates) return EErrorCode::eEC_Captain_Failed_Select_Skill;
    // Paid only after the candidates are known to exist, so that a captain without a list loses no
    // medals.
    if (!ChangeMedals(player, captain.id, -TableManager::ParameterSettings::SingleSetting().CaptainSkillBuy))
        return EErrorCode::eEC_Captain_Not_Enough_Medal;
    // The weights keep the order of the candidates, because the rolled index is used on both
    // lists.
    std::vector<int> weights;
    for (const auto* const candidate : *candidates) weights.push_back(candidate->Weight);
    // The result is only an offer. It replaces an offer not yet taken, while skill5Ability stays
    // in force until TakeFifthSkill moves the candidate over.
    captain.skill5AbilityCandidate = candidates->at(player.RollAmong(weights))->CaptainSkill;
    return EErrorCode::eEC_Success;
}

EErrorCode TakeFifthSkill(Player&, Wire::CaptainInfo& captain) {
    if (captain.skill5AbilityCandidate == 0) return EErrorCode::eEC_Captain_No_Skill5_Candidate;
    captain.skill5Ability = captain.skill5AbilityCandidate;
    // Zero stands for no offer, so one draw can't be taken twice.
    captain.skill5AbilityCandidate = 0;
    return EErrorCode::eEC_Success;
}

EErrorCode TrainCaptain(Player& player, const TableManager::ItemSetting& item, int amount,
                        const Wire::Parameters& target) {
    // The captain is named by the first integer parameter, which has to be present before it is
    // read.
    if (target.iParams.empty()) return EErrorCode::eEC_Captain_Invalid_Id;
    // The product is widened to 64 bits first: 20 cards worth 300 each give 6000 experience, and
    // GainCaptainExp cuts off what his rank doesn't allow.
    return GainCaptainExp(player, target.iParams[0], std::int64_t(item.ItemEffectSetting()->Value1) * amount);
}

/// delcaptain 3; 0 stands for all
EErrorCode DeleteCaptain(Player& player, std::span<const std::string> words) {
    const auto id = words.size() == 1 ? Core::ParseInteger<int>(words[0]) : std::nullopt;
    if (!id) return EErrorCode::eEC_PM_Command_General_Error;
    // An id that matches nobody still counts as success. The medals are kept in a list of their
    // own and stay.
    std::erase_if(player.Kept<Crew>().captains, [&](const auto& captain) { return id == 0 || captain->id == *id; });
    return EErrorCode::eEC_Success;
}

}  // namespace

std::vector<const TableManager::CaptainSkillSetting*> ActiveSkills(const Wire::CaptainInfo& captain) {
    const auto* const row = CaptainSettings::Get(captain.id);
    const auto* const rank = CaptainRankSettings::Get(captain.rank);
    std::vector<const TableManager::CaptainSkillSetting*> skills;
    if (!row || !rank) return skills;
    // The position in the row decides, not the id: with an Unlock of 3, places 0, 1 and 2 are
    // taken and the rest skipped.
    for (int place = 0; const int id : row->CaptainSkill())
        if (place++ < rank->Unlock) skills.push_back(TableManager::CaptainSkillSettings::Get(id));
    // The drawn skill isn't compared with Unlock here, since DrawFifthSkill has already asked for
    // the rank.
    skills.push_back(TableManager::CaptainSkillSettings::Get(captain.skill5Ability));
    // Ids that the tables don't know were added as null. Removing them lets callers dereference
    // every entry without a check.
    std::erase(skills, nullptr);
    return skills;
}

const Wire::CaptainInfo* FindCaptain(Player& player, int captainId) {
    return CaptainSettings::Has(captainId) ? FindById(player.Kept<Crew>().captains, captainId) : nullptr;
}

void OccupyCaptain(Player& player, int captainId, ECaptainOccupation occupation) {
    // The result is dropped, so for a captain who isn't hired nothing happens and no error comes
    // back.
    ChangeCaptain(player, captainId, [=](Player&, Wire::CaptainInfo& captain) {
        captain.occupied = occupation;
        return EErrorCode::eEC_Success;
    });
}

EErrorCode GainCaptainExp(Player& player, int captainId, std::int64_t exp) {
    return ChangeCaptain(player, captainId, [&](Player&, Wire::CaptainInfo& captain) {
        const auto* const rank = CaptainRankSettings::Get(captain.rank);
        const auto* const limit = rank ? CaptainLevelSettings::Get(rank->LevelLimit) : nullptr;
        // The experience stops one point short of leaving the rank's last level. If that level
        // ends at 1000, he can hold 999, and with 999 he is refused.
        if (!limit || captain.exp >= limit->Exp - 1) return EErrorCode::eEC_Captain_Reach_Max_Level;
        // Added in 64 bits and then capped: 950 + 200 becomes 999, and the surplus is lost.
        captain.exp = std::int32_t(std::min<std::int64_t>(captain.exp + exp, limit->Exp - 1));
        // A row's Exp is the total at which its level is left, and the last matching row wins, so
        // the rows must come in ascending order. With level 1 ending at 100 and level 2 at 250, a
        // total of 260 gives level 3. Below 100 no row matches and the level stays as it was.
        for (const auto& level : CaptainLevelSettings::GetAll())
            if (captain.exp >= level.Exp) captain.level = level.CaptainLevel + 1;
        return EErrorCode::eEC_Success;
    });
}

SERVER_RULES(Captain) {
    using namespace Wire;
    // A new player gets exactly the price of hiring captain 1, who still has to be hired by
    // request.
    rules.newAccount.push_back([](Player& player) { ChangeMedals(player, 1, MedalsToLeave(0)); });
    rules.abilities.emplace_back(EAbilitySource::eCAPTAIN, &AddCaptainAbilities);
    rules.power[EPowerModuleType::ePOWER_MODULE_TYPE_CAPTAIN] = &PowerOfCaptains;
    // For a medal item, TargetIndex is the id of the captain whose medals grow.
    rules.receivers[int(EItemType::eCAPTAIN_MEDAL)] = [](Player& player, auto& item, std::int64_t amount) {
        ChangeMedals(player, item.TargetIndex, amount);
    };
    rules.itemUses[int(EItemType::eCAPTAIN_EXP_CARTD)] = &TrainCaptain;
    rules.commands["delcaptain"] = &DeleteCaptain;

    rules.Load<MSG_CL2GS_LOAD_CAPTAINS_REQUEST, Crew>();
    rules.On(&HireCaptain);
    // These four changes need a captain who is already hired, which ForCaptain checks. Hiring
    // needs the opposite and is registered directly.
    rules.On(&ForCaptain<MSG_CL2GS_UPGRADE_CAPTAIN_REQUEST, MSG_GS2CL_UPGRADE_CAPTAIN_RESPONSE, RaiseCaptainQuality>);
    rules.On(&ForCaptain<MSG_CL2GS_PROMOTE_CAPTAIN_REQUEST, MSG_GS2CL_PROMOTE_CAPTAIN_RESPONSE, PromoteCaptain>);
    rules.On(&ForCaptain<MSG_CL2GS_REFRESH_CAPTAIN_SKILL5_CANDIDATE_REQUEST,
                         MSG_GS2CL_REFRESH_CAPTAIN_SKILL5_CANDIDATE_RESPONSE, DrawFifthSkill>);
    rules.On(&ForCaptain<MSG_CL2GS_REPLACE_CAPTAIN_SKILL5_REQUEST, MSG_GS2CL_REPLACE_CAPTAIN_SKILL5_RESPONSE,
                         TakeFifthSkill>);
}

}  // namespace Standin
