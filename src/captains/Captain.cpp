/*
 * Holds a captain's state as messages report it and derives power, fleet size, progress and skills
 * from the tables. Exp is a running total over all levels, so progress within a level is found by
 * subtracting where that level starts. Power is kept in _power, where 0 means not yet computed,
 * and Update must clear it when an input changes. The base part of power is also shared between
 * captains in one dictionary.
 */
#include "captains/Captain.h"

#include <cmath>
#include <stdexcept>
#include <unordered_map>

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Battles.h"
#include "tables/PowerFormula.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/ships/CaptainRankSettings.h"
#include "tables/ships/CaptainSettings.h"

using TableManager::CaptainLevelSettings;
using TableManager::CaptainRankSettings;
using TableManager::CaptainSettings;
using TableManager::CaptainSkillSettings;
using TableManager::ParameterSettings;

namespace {

struct CaptainPowers {
    std::unordered_map<int, int> s_powerDict;  ///< by level × rank
};

template <class Row>
const Row& Required(const Row* row, const char* what, int id) {
    // Throws for a row the calculation can't do without; where a missing row has a sensible
    // meaning, the callers use Get directly and test for null.
    if (!row) throw std::out_of_range(std::string("The tables lack ") + what + " " + std::to_string(id));
    return *row;
}

const TableManager::CaptainSetting& RowOfCaptain(int id) {
    return Required(CaptainSettings::Get(id), "the captain", id);
}

int LevelLimitOf(int rank) {
    return Required(CaptainRankSettings::Get(rank), "the captains' rank", rank).LevelLimit;
}

int ExpAtEndOf(int level) {
    return Required(CaptainLevelSettings::Get(level), "the captains' level", level).Exp;
}

// A level starts where the one before ends. If level 1 ends at 100 and level 2 at 300, level 2
// starts at 100 and is 200 long.
int ExpAtStartOf(int level) {
    return level < 2 ? 0 : ExpAtEndOf(level - 1);
}

int TopCaptainLevel() {
    // The row count serves as the top level, which requires levels numbered from 1 without gaps.
    // The same holds for ranks below.
    return int(CaptainLevelSettings::GetAll().size());
}

int TopCaptainRank() {
    return int(CaptainRankSettings::GetAll().size());
}

int ShipsLedBy(int abilityId) {
    const auto* const ability = TableManager::AbilitySettings::Get(abilityId);
    return ability ? int(ability->ValueList()[0]) : 0;
}

/// Whether that changed the value.
bool TakeIfPresent(int& value, const Protocol::Field<std::int32_t>& field) {
    // An unspecified field leaves the value alone. The exchange stores the new value and compares
    // the old one with it.
    return field.Specified() && std::exchange(value, field.Value()) != field.Value();
}

}  // namespace

Captain::Captain(int id, int level, int exp, int quality, int rank, int skill5, int skill5Candidate,
                 ECaptainOccupation occupied)
    : ID(id),
      Level(level),
      Exp(exp),
      Quality(quality),
      Rank(rank),
      Skill5ID(skill5),
      Skill5Candidate(skill5Candidate),
      Occupation(occupied) {}

// Level, quality and rank are raised to at least 1, the lowest value that the tables and quality
// lists are read with.
Captain::Captain(const Wire::CaptainInfo& captainInfo)
    : Captain(captainInfo.id, std::max(captainInfo.level.Value(), 1), captainInfo.exp,
              std::max(captainInfo.quality.Value(), 1), std::max(captainInfo.rank.Value(), 1),
              captainInfo.skill5Ability, captainInfo.skill5AbilityCandidate,
              captainInfo.occupied.As<ECaptainOccupation>()) {}

std::shared_ptr<Captain> Captain::GetFullCaptain(int id) {
    HOTFIX_STATIC(Captain, GetFullCaptain, id);
    // The row key is the captain's id followed by 01, so captain 12 reads row 1201. Without that
    // row there is no fifth skill.
    const auto* const fifth = TableManager::CaptainSkillRandomSettings::Get(id * 100 + 1);
    const int level = TopCaptainLevel();
    // One less than the level's end is the highest total that still belongs to the level.
    auto captain = std::make_shared<Captain>(id, level, ExpAtEndOf(level) - 1, MaxQuality, TopCaptainRank(),
                                             fifth ? fifth->CaptainSkill : 0, 0, ECaptainOccupation::None);
    captain->InHeadquarter = false;
    return captain;
}

void Captain::Update(const Wire::CaptainInfo& captainInfo) {
    HOTFIX(Update, captainInfo);
    // Level, quality, rank and the fifth skill feed Power, so a change in them clears the stored
    // result. Experience and the candidate skill don't.
    if (TakeIfPresent(Level, captainInfo.level)) _power = 0;
    TakeIfPresent(Exp, captainInfo.exp);
    if (TakeIfPresent(Quality, captainInfo.quality)) _power = 0;
    if (TakeIfPresent(Rank, captainInfo.rank)) _power = 0;
    if (TakeIfPresent(Skill5ID, captainInfo.skill5Ability)) _power = 0;
    TakeIfPresent(Skill5Candidate, captainInfo.skill5AbilityCandidate);
    if (captainInfo.occupied.Specified()) Occupation = captainInfo.occupied.As<ECaptainOccupation>();
}

int Captain::Power() const {
    HOTFIX(Power);
    if (_power != 0) return _power;
    std::int64_t power = GetPowerBase(int(std::int64_t(Level) * Rank));
    // A quality outside the range adds nothing for skills, as it has no entry in their power
    // lists. Quality 3 reads index 2.
    if (Quality >= 1 && Quality <= MaxQuality)
        for (const int skill : GetSkillList(true))
            power += CaptainSkillSettings::Get(skill)->BasePower()[std::size_t(Quality - 1)];
    return _power = int(power);
}

int Captain::GetPowerBase(int levelCrossRank) {
    HOTFIX_STATIC(Captain, GetPowerBase, levelCrossRank);
    // Only the product counts, so level 10 at rank 3 and level 15 at rank 2 share entry 30.
    const auto [entry, isNew] = Engine::Service<CaptainPowers>().s_powerDict.try_emplace(levelCrossRank);
    if (isNew) {
        const auto& constants = ParameterSettings::SingleSetting();
        const float base = float(levelCrossRank) * constants.CaptainPower_1;
        entry->second = PowerFormula::RoundUp(std::pow(double(base), double(constants.CaptainPower_2)));
    }
    return entry->second;
}

bool Captain::IsUsing() const {
    HOTFIX(IsUsing);
    return Occupation != ECaptainOccupation::None;
}

int Captain::GetMaxFleetSize() const {
    HOTFIX(GetMaxFleetSize);
    return GetMaxFleetSize(Level, Rank);
}

int Captain::GetMaxFleetSize(int level, int rank) {
    HOTFIX_STATIC(Captain, GetMaxFleetSize, level, rank);
    const auto* const levelRow = CaptainLevelSettings::Get(level);
    const auto* const rankRow = CaptainRankSettings::Get(rank);
    // A missing level or rank row simply adds no ships.
    return (levelRow ? ShipsLedBy(levelRow->Ability1) : 0) + (rankRow ? ShipsLedBy(rankRow->Ability) : 0);
}

int Captain::CurExp() const {
    HOTFIX(CurExp);
    const int start = ExpAtStartOf(Level);
    // A total below the level's start counts as the start, so the result is never negative. With a
    // start of 100, a total of 250 gives 150 and 80 gives 0.
    return std::max(Exp, start) - start;
}

int Captain::MaxExp() const {
    HOTFIX(MaxExp);
    return ExpAtEndOf(Level) - ExpAtStartOf(Level);
}

float Captain::ExpShare() const {
    HOTFIX(ExpShare);
    const int maxExp = MaxExp();
    return maxExp > 0 ? float(CurExp()) / float(maxExp) : 0;
}

Captain::Progress Captain::CalculateExp(int addExp) const {
    HOTFIX(CalculateExp, addExp);
    return CalculateCaptainExp(Level, Exp, Rank, addExp);
}

// Climbs level by level while the total reaches the end of the current one. With ends at 100, 300
// and 600, level 1 with 50 and 300 added reaches level 3, with 50 of 300. If the rank allows only
// level 2, the answer is level 2 with 199 of 200.
Captain::Progress Captain::CalculateCaptainExp(int curLevel, int exp, int rank, int addExp) {
    HOTFIX_STATIC(Captain, CalculateCaptainExp, curLevel, exp, rank, addExp);
    const int limit = LevelLimitOf(rank);
    int level = curLevel, threshold = ExpAtEndOf(curLevel);
    // Added in 64 bits, so a large gain can't overflow.
    std::int64_t total = std::int64_t(exp) + addExp;
    while (total >= threshold) {
        if (level >= limit) {
            level = limit;
            // Experience beyond the rank's limit is dropped, leaving the total one short of the
            // level's end, the value that IsMaxExp tests for.
            total = threshold - 1;
            break;
        }
        const auto* const next = CaptainLevelSettings::Get(++level);
        if (!next) break;
        threshold = next->Exp;
    }
    const int start = ExpAtStartOf(level);
    return {level, int(total - start), threshold - start};
}

bool Captain::IsMaxExp() const {
    HOTFIX(IsMaxExp);
    // At the top level the experience doesn't matter; at a rank's limit the level must also be
    // full.
    return Level == TopCaptainLevel() || (Level == LevelLimit() && Exp == ExpAtEndOf(Level) - 1);
}

int Captain::LevelLimit() const {
    HOTFIX(LevelLimit);
    return LevelLimitOf(Rank);
}

bool Captain::IsLevelLimit() const {
    HOTFIX(IsLevelLimit);
    return Level >= LevelLimit();
}

std::string Captain::QualityString() const {
    HOTFIX(QualityString);
    return CaptainQualityString(Quality);
}

std::string Captain::CaptainQualityString(int quality) {
    HOTFIX_STATIC(Captain, CaptainQualityString, quality);
    constexpr const char* keys[] = {"{CaptainQuality_Normal}", "{CaptainQuality_Fine}", "{CaptainQuality_Superior}",
                                    "{CaptainQuality_Epic}"};
    // Everything outside the four listed qualities, even 0, gets the legendary key. MaxQuality
    // must not exceed 5, or the index would run past the keys.
    return quality >= 1 && quality < MaxQuality ? keys[quality - 1] : "{CaptainQuality_Legendary}";
}

int Captain::UpgradeMedalAmount() const {
    HOTFIX(UpgradeMedalAmount);
    return GetUpgradeMedalAmount(Quality);
}

int Captain::GetUpgradeMedalAmount(int quality) {
    HOTFIX_STATIC(Captain, GetUpgradeMedalAmount, quality);
    const auto& constants = ParameterSettings::SingleSetting();
    const int amounts[] = {constants.CaptainQualityCount_1, constants.CaptainQualityCount_2,
                           constants.CaptainQualityCount_3, constants.CaptainQualityCount_4,
                           constants.CaptainQualityCount_5};
    // The current quality is the index, so quality 1 reads the second constant. The highest
    // quality costs nothing, as no step follows it.
    return quality >= 0 && quality < MaxQuality ? amounts[quality] : 0;
}

bool Captain::IsMaxRank() const {
    HOTFIX(IsMaxRank);
    return Rank == TopCaptainRank();
}

std::optional<Captain::ItemAmounts> Captain::GetRankUpItemDict() const {
    HOTFIX(GetRankUpItemDict);
    // The captain's price group fills the hundreds and the rank the rest: group 3 at rank 2 reads
    // row 302.
    const auto key = std::int64_t(Rank) + RowOfCaptain(ID).CaptainRankUp * 100;
    const auto* const price = TableManager::CaptainRankUpSettings::Get(int(key));
    if (!price) return {};
    const auto items = price->GetItemDict();
    return ItemAmounts(items.begin(), items.end());
}

bool Captain::IsRankUpItemEnough(const std::function<int(int itemId)>& getItemAmount) const {
    HOTFIX(IsRankUpItemEnough, getItemAmount);
    if (const auto price = GetRankUpItemDict())
        for (const auto& [itemId, amount] : *price)
            if (getItemAmount(itemId) < amount) return false;
    // Also true when there is no price at all, so this answer alone doesn't show that a further
    // rank exists.
    return true;
}

std::vector<int> Captain::GetSkillList(bool includeType1) const {
    HOTFIX(GetSkillList, includeType1);
    const auto fixed = RowOfCaptain(ID).CaptainSkill();
    const auto* const rank = CaptainRankSettings::Get(Rank);
    // The rank's Unlock says how many fixed skills are open, counted from the front. The clamp
    // keeps it within the list, and a missing rank opens none.
    std::vector<int> skills(fixed.begin(), fixed.begin() + std::clamp(rank ? rank->Unlock : 0, 0, int(fixed.size())));
    // The fifth skill doesn't depend on Unlock and goes last.
    if (Skill5ID > 0) skills.push_back(Skill5ID);
    // Dropping skills without a row is what lets Power and GetSkillAbilityList read the rows
    // without a check.
    std::erase_if(skills, [&](int skill) {
        const auto* const row = CaptainSkillSettings::Get(skill);
        return !row || (row->Type == PortSkillType && !includeType1);
    });
    return skills;
}

std::vector<int> Captain::GetSkillAbilityList(bool includeType1) const {
    HOTFIX(GetSkillAbilityList, includeType1);
    std::vector<int> abilities;
    for (const int skill : GetSkillList(includeType1)) abilities.push_back(CaptainSkillSettings::Get(skill)->Ability);
    return abilities;
}

bool Captain::IsOverSkillRank() const {
    HOTFIX(IsOverSkillRank);
    const auto* const opening = CaptainRankSettings::GetSkillRank(s_RandomSkillIndex);
    // Reaching the opening rank is enough. If no rank opens the skill, this throws.
    return Rank >= Required(opening, "a rank that unlocks the skill", s_RandomSkillIndex).CaptainRankID;
}
