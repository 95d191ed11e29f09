/*
 * Works out prices and durations from the parameter settings, which each method looks up afresh
 * through Rates(). The guild building figures form a chain: the hit points of a building become
 * gold and the gold becomes guild points, and each link rounds up to a whole number before the
 * next one starts. Products that could pass the range of int are taken in 64 bits and then
 * saturated.
 */
#include "tables/Formula.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "core/types/Saturate.h"
#include "core/types/ToInteger.h"
#include "engine/loop/Runtime.h"
#include "engine/maths/Vector.h"
#include "engine/script/Hotfix.h"
#include "tables/GameSources.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "world/map/GuildBuildingTileInfo.h"

namespace {

const TableManager::ParameterSettingRemap& Rates() {
    return TableManager::ParameterSettings::SingleSetting();
}

float Raised(float base, float exponent) {
    return float(std::pow(double(base), double(exponent)));
}

// Runs opposite to GuildPointToGold, but both round up, so going there and back can raise the
// amount: at a rate of 3, 10 gold are 4 points, and 4 points are 12 gold.
int GoldToGuildPoints(int gold) {
    return Core::RoundUp(float(gold) / Rates().GuildPointToGoldRate);
}

int HitPointsToGold(int hitPoints) {
    return Core::RoundUp(float(hitPoints) * Rates().WorldBuildingHPToGoldRate);
}

}  // namespace

int Formula::WorkTimeToGold(std::int64_t time) {
    HOTFIX_STATIC(Formula, WorkTimeToGold, time);
    if (time <= 0) return 0;
    const auto& P = Rates();
    struct Step {
        int seconds, gold;
    };
    // The seconds must ascend from step to step, because the search takes the first step that lies
    // above the time. Neighbouring steps must differ in gold, because that difference is a
    // divisor.
    const std::array steps{Step{P.TtoG_N1, P.TtoG_C1}, Step{P.TtoG_N2, P.TtoG_C2}, Step{P.TtoG_N3, P.TtoG_C3},
                           Step{P.TtoG_N4, P.TtoG_C4}, Step{P.TtoG_N5, P.TtoG_C5}, Step{P.TtoG_N6, P.TtoG_C6},
                           Step{P.TtoG_N7, P.TtoG_C7}, Step{P.TtoG_N8, P.TtoG_C8}, Step{P.TtoG_N9, P.TtoG_C9}};
    // Even one second of work costs the whole price of the first step.
    if (time < steps.front().seconds) return steps.front().gold;

    // The price rises in a straight line from step to step, and beyond the last one as before it.
    const auto upper = std::find_if(steps.begin() + 1, steps.end() - 1, [&](Step step) { return time < step.seconds; });
    // The search starts at the second step, so there is one before it, and it falls back to the
    // ninth, so a longer time is priced along the line from the eighth to the ninth.
    const Step from = upper[-1], to = *upper;
    // Taking off half a unit before rounding up gives the nearest whole gold, with halves going
    // down. From 60 s for 10 gold to 120 s for 20 gold, one gold is 6 s: 90 s give (30 - 3) / 6 =
    // 4.5, so 15 gold, and 63 s still cost 10.
    const float secondsPerGold = float(to.seconds - from.seconds) / float(to.gold - from.gold);
    const float gold = (float(time - from.seconds) + -0.5f * secondsPerGold) / secondsPerGold;
    return Core::RoundUp(float(from.gold) + std::max(0.0f, gold));
}

int Formula::BuildingRemoveRequirementTime(int baseTime) {
    HOTFIX_STATIC(Formula, BuildingRemoveRequirementTime, baseTime);
    return Core::RoundUp(float(baseTime) * Rates().BuildingRemoveRequirement_2);
}

int Formula::DailyVipPoint(int vip, int days) {
    HOTFIX_STATIC(Formula, DailyVipPoint, vip, days);
    // Level and days multiply each other; days count up to 7, and the product is capped at 600.
    // Level 1 on day 1 gives 25 * 1.1 = 27.5, which rounds to 28.
    const float ofLevel = 5 * Raised(float(vip), 1.8f) + 20;
    const float ofDays = 0.1f * Raised(float(std::min(days, 7)), 1.8f) + 1;
    return Core::RoundHalfToEven(std::min(600.0f, ofLevel * ofDays));
}

int Formula::ScoutCapitalRequirement(int level) {
    HOTFIX_STATIC(Formula, ScoutCapitalRequirement, level);
    const auto& P = Rates();
    // Levels count in bands, and the result is a multiple of 100. With parameters 130, 5 and 2,
    // level 7 is in band 2: 130 * 2^2 = 520, which becomes 500.
    const float factor = Raised(std::ceil(float(level) / P.DetectRequirement_player_2), P.DetectRequirement_player_3);
    return Core::Saturate(std::int64_t(Core::RoundHalfToEven(float(P.DetectRequirement_player_1) * factor / 100)) *
                          100);
}

int Formula::ScoutRequirementTime(const Engine::Vector2& start, const Engine::Vector2& target) {
    HOTFIX_STATIC(Formula, ScoutRequirementTime, start, target);
    const float x = target.x - start.x, y = target.y - start.y;
    // The fraction is dropped: a distance of 5 at a speed of 200 gives 25.
    return Core::RoundDown(std::sqrt(x * x + y * y) * 1000 / Rates().DetectTravelSpeed);
}

int Formula::AllianceTowerGuildPointRequirement(int towerCount) {
    HOTFIX_STATIC(Formula, AllianceTowerGuildPointRequirement, towerCount);
    const auto& P = Rates();
    // Past the limit the other rate applies to all towers, not just to those above it. With a
    // limit of 10, a base of 1000 and rates of 50 and 80, 10 towers give 1500 and 11 give 1880.
    const int each = towerCount > P.MaxGuildOutpost_1 ? P.GuildOutpostRequirement_3 : P.GuildOutpostRequirement_2;
    return Core::Saturate(P.GuildOutpostRequirement_1 + std::int64_t(towerCount) * each);
}

int Formula::GuildPointToGold(int guildPoint) {
    HOTFIX_STATIC(Formula, GuildPointToGold, guildPoint);
    return Core::RoundUp(float(guildPoint) * Rates().GuildPointToGoldRate);
}

int Formula::GuildStrategicBaseRequirement(EWorldBuildingType type, int buildingCount) {
    HOTFIX_STATIC(Formula, GuildStrategicBaseRequirement, type, buildingCount);
    constexpr int GuildStrategicBaseRequirementBonus = 1312;  // a type of ability
    const auto& abilityValue = Engine::Service<TableManager::GameSources>().abilityValue;
    // The bonus is a fraction of the amount: 0.25 turns 1000 into 1250. While no ability source is
    // set, the price equals the amount given back.
    const float bonus = abilityValue ? abilityValue(GuildStrategicBaseRequirementBonus, 0) : 0;
    return Core::RoundUp((bonus + 1) * float(GuildStrategicBaseDestroyReturnAmount(type, buildingCount)));
}

int Formula::GuildStrategicBaseDestroyReturnAmount(EWorldBuildingType type, int buildingCount) {
    HOTFIX_STATIC(Formula, GuildStrategicBaseDestroyReturnAmount, type, buildingCount);
    const std::int64_t rank = std::int64_t(type) - 5;  // eFACILITIES_RANK_1 is 6
    // The added 1 keeps the amount above zero for a count of 0. Rank 2 with 3 buildings and a
    // parameter of 100 gives 2 * 4 * 100 = 800.
    return Core::Saturate(rank * (std::int64_t(buildingCount) + 1) * Rates().GuildStrategicBaseRequirement_1);
}

int Formula::WorldBuildingHpFix(const TableManager::WorldBuildingSetting& building) {
    HOTFIX_STATIC(Formula, WorldBuildingHpFix, building);
    return Core::RoundUp(float(building.HP) * Rates().WorldBuildingHPFix_1);
}

int Formula::WorldBuildingHpFixGoldRequirement(const TableManager::WorldBuildingSetting& building) {
    HOTFIX_STATIC(Formula, WorldBuildingHpFixGoldRequirement, building);
    return HitPointsToGold(WorldBuildingHpFix(building));
}

int Formula::WorldBuildingHpFixGuildPointRequirement(const TableManager::WorldBuildingSetting& building) {
    HOTFIX_STATIC(Formula, WorldBuildingHpFixGuildPointRequirement, building);
    return GoldToGuildPoints(WorldBuildingHpFixGoldRequirement(building));
}

int Formula::WorldBuildingBurnExtinguishGoldRequirement(const GuildBuildingTileInfo& tile) {
    HOTFIX_STATIC(Formula, WorldBuildingBurnExtinguishGoldRequirement, tile);
    // Putting out a fire is priced by the full hit points, not by the share that one repair
    // restores. A tile without a setting costs 0, in guild points too.
    return tile.BuildingSetting ? HitPointsToGold(tile.BuildingSetting->HP) : 0;
}

int Formula::WorldBuildingBurnExtinguishGuildPointRequirement(const GuildBuildingTileInfo& tile) {
    HOTFIX_STATIC(Formula, WorldBuildingBurnExtinguishGuildPointRequirement, tile);
    return GoldToGuildPoints(WorldBuildingBurnExtinguishGoldRequirement(tile));
}
