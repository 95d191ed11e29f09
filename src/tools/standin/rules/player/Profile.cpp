/*
 * Does the arithmetic on a player's profile record: attributes summed from base values and the
 * families' shares, currencies held within their fields, growth over time, and levels climbed by
 * experience. Regenerate works out rates and caps from Attributes and hands them to Grow, which
 * saves the unfinished part of a step for the next call. Change and the two gains write to the
 * kept record first, then send the client a fresh one in which only the changed fields are set.
 */
#include "tools/standin/rules/player/Profile.h"

#include "core/types/ToInteger.h"
#include "player/system/AttributeType.h"
#include "protocol/messages/Session.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/AttributeTypeSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"

namespace Standin {

namespace {

using Profile = Wire::PlayerBaseAttribute;
using TableManager::ParameterSettings;

/// Calls `visit` with the field that holds the currency.
void VisitAmount(Profile& profile, Currency currency, const auto& visit) {
    // The visitor gets the field itself, so it can ask for its integer type, as SetAmount does. A
    // number outside the enum visits nothing, which AmountOf turns into 0.
    switch (currency) {
        case Currency::Food:
            return visit(profile.Food);
        case Currency::Metal:
            return visit(profile.Metal);
        case Currency::Oil:
            return visit(profile.Oil);
        case Currency::Uranium:
            return visit(profile.Uranium);
        case Currency::Gold:
            return visit(profile.Gold);
        case Currency::GuildCoin:
            return visit(profile.GuildCoin);
        case Currency::Diamond:
            return visit(profile.Diamond);
        case Currency::Energy:
            return visit(profile.Energy);
        case Currency::Stamina:
            return visit(profile.Stamina);
        case Currency::Antimatter:
            return visit(profile.Antimatter);
    }
}

void SetAmount(Profile& profile, Currency currency, std::int64_t amount) {
    VisitAmount(profile, currency, [amount](auto& field) {
        using Whole = decltype(field.Value());
        // Stops at the limits of the field's own type instead of wrapping round: in a 32-bit
        // field, 3,000,000,000 becomes 2,147,483,647, and a debt becomes 0.
        field = Whole(std::clamp<std::int64_t>(amount, 0, std::numeric_limits<Whole>::max()));
    });
}

// Lets a fraction be kept as a whole number: a quarter of a step is 250,000,000.
constexpr std::int64_t WholeStep = 1'000'000'000;

/// How far the currency is towards its next step, in parts of WholeStep.
std::int64_t& ProgressOf(Player& player, Currency currency) {
    return player.Number("growth of " + std::to_string(int(currency)));
}

/// Stops at the cap, or at the first step beyond it.
void Grow(Player& player, Currency currency, double steps, double cap, int perStep = 1) {
    std::int64_t& progress = ProgressOf(player, currency);
    const std::int64_t amount = AmountOf(player, currency);
    // With 95 of 100 and 2 for each step, 2.5 is rounded up to 3 steps, which end at 101. At or
    // above the cap this is 0 or less.
    const double stepsToCap = std::ceil((cap - double(amount)) / perStep);
    const double taken = std::min(steps + double(progress) / WholeStep, stepsToCap);
    // 2.5 new steps and a saved 0.75 make 3.25: three are paid out and 250,000,000 is saved.
    // Reaching the cap gives a whole number and so saves nothing. An amount already above the cap
    // is not lowered; only its progress is dropped.
    progress = taken > 0 ? Core::Truncate<std::int64_t>((taken - std::floor(taken)) * WholeStep) : 0;
    if (taken >= 1) SetAmount(ProfileOf(player), currency, amount + Core::Truncate<std::int64_t>(taken) * perStep);
}

double StaminaInterval(const Attributes& attributes) {
    const double usual = ParameterSettings::SingleSetting().StaminaRevenue_1;
    // A bonus of 0.2 shortens 300 seconds to 240. The lower limit of 1 keeps Regenerate from
    // dividing by zero when the bonus reaches 1.
    return std::max(1.0, std::nearbyint(usual * (1 - attributes[AttributeType::StaminaRevenueBonus])));
}

/// `needOf` is 0 above the top level.
void Climb(Protocol::Field<std::int32_t>& level, Protocol::Field<std::int32_t>& exp, std::int64_t gained,
           int (*needOf)(int level)) {
    std::int64_t rest = exp + gained;
    // Each level is paid for out of the rest. With 50 and a gain of 200, where the next levels
    // need 100 and 200, one level is climbed and 150 remain.
    for (int need; (need = needOf(level + 1)) > 0 && rest >= need; level += 1) rest -= need;
    // At the top level no experience is kept. A negative gain stops at 0 and takes no level away.
    exp = needOf(level + 1) > 0 ? std::int32_t(std::max<std::int64_t>(rest, 0)) : 0;
}

}  // namespace

Attributes::Attributes(Player& player, std::size_t shares) {
    using namespace AttributeType;
    const auto& base = ParameterSettings::SingleSetting();
    // The base values stand under the same ids that the families add to, so their shares simply go
    // on top.
    _values = {{MaxFleetSize, TableManager::BattleParameterSettings::SingleSetting().FormulaMaxFleetSize_1},
               {MaxUnionArmySizeAdd, base.MaxUnionArmySize_1},
               {MaxFoodAdd, base.MaxFood_1},
               {MaxMetalAdd, base.MaxMetal_1},
               {MaxOilAdd, base.MaxOil_1},
               {MaxUraniumAdd, base.MaxUranium_1},
               {FoodRevenueAdd, base.FoodRevenue_1},
               {MetalRevenueAdd, base.MetalRevenue_1},
               {OilRevenueAdd, base.OilRevenue_1},
               {UraniumRevenueAdd, base.UraniumRevenue_1},
               {MaxResourceProtectedAdd, base.MaxResourceProtected_1},
               {MaxShipProduceCountAdd, base.MaxShipProduceCount_1},
               {MaxShipFixCountAdd, base.MaxShipFixCount_1},
               {ResourceSupplyRateAdd, base.ResourceSupplyRate_1},
               {MaxResourceSupplyAdd, base.MaxResourceSupply_1},
               {MaxTravelQueueCountAdd, base.TravelQueueCount_1},
               {MaxGuildTowerAdd, base.MaxGuildOutpost_1},
               {GuildAreaTaxRate, base.GuildAreaTaxRate_1},
               {MaxEnergyAdd, base.MaxEnergy_1},
               {MaxStaminaAdd, base.MaxStamina_1},
               {MaxAntimatterAdd, base.MaxAntimatter_1}};
    const auto& abilities = Rules::All().abilities;
    // The shares run in their registered order, and a smaller number leaves out the later ones.
    // They are given this half-summed object; a share that built the full Attributes of the player
    // itself would call itself without end.
    for (const auto& [source, add] : std::span(abilities).first(std::min(shares, abilities.size()))) add(player, *this);
}

double Attributes::operator[](int attributeId) const {
    // Looks up without inserting, as the map's own operator would add an entry and could not be
    // used here.
    const auto found = _values.find(attributeId);
    return found == _values.end() ? 0 : found->second;
}

void Attributes::Add(int attributeId, float value) {
    constexpr int Fraction = 2;
    const auto* const row = TableManager::AttributeTypeSettings::Get(attributeId);
    if (!row) return;
    // Before the rounding below, which would otherwise turn a 0.05 into 0 instead of 5.
    if (AttributeType::CountsInHundreds(attributeId)) value *= 100;
    // Other types are rounded at each addition, not at the end: 2.4 and 2.4 make 4.
    _values[attributeId] += row->Type == Fraction ? value : std::nearbyint(value);
}

void Attributes::AddAbility(int abilityId, int valueIndex) {
    const auto* const row = TableManager::AbilitySettings::Get(abilityId);
    // A negative index becomes a huge number in the cast and fails the same check.
    if (row && std::size_t(valueIndex) < row->ValueList().size())
        Add(AttributeType::Of(row->Type, row->TargetType), row->ValueList()[std::size_t(valueIndex)]);
}

Profile& ProfileOf(Player& player) {
    return player.Kept<Profile>();
}

void NotifyProfile(Player& player, const Profile& changes) {
    Wire::MSG_GS2CL_ATTRIBUTE_NOTIFY notice;
    notice.attribute = std::make_shared<Profile>(changes);
    player.NotifyOnceLoaded<Wire::MSG_GS2CL_ATTRIBUTE_RESPONSE>(notice);
}

Player* FindByName(Player& asker, const std::string& name) {
    for (auto& [id, player] : asker.GetServer().Players())
        if (ProfileOf(player).Name == name) return &player;
    return nullptr;
}

std::shared_ptr<Wire::PlayerPhoto> PhotoOf(const Wire::PlayerBaseAttribute& profile) {
    auto photo = std::make_shared<Wire::PlayerPhoto>();
    photo->nHeadId = profile.PhotoHeadId;
    photo->nFrameId = profile.PhotoFrameId;
    photo->level = profile.Level;
    photo->vipLevel = profile.VipLevel;
    return photo;
}

std::int64_t AmountOf(Player& player, Currency currency) {
    std::int64_t amount = 0;
    VisitAmount(ProfileOf(player), currency, [&](const auto& field) { amount = field; });
    return amount;
}

void Change(Player& player, Currency currency, std::int64_t by) {
    constexpr std::int64_t Most = 1'000'000'000'000'000;
    // Limiting the change first keeps the sum within 64 bits for amounts up to Most. Taking 80
    // from 50 ends at 0 through SetAmount.
    SetAmount(ProfileOf(player), currency, std::min(AmountOf(player, currency) + std::clamp(by, -Most, Most), Most));
    // The comparison relies on the enum's order, in which the four resources have the lowest
    // numbers. Stamina is not included and keeps its progress.
    if (currency <= Currency::Uranium || currency == Currency::Energy) ProgressOf(player, currency) = 0;  // as there
    Profile changes;
    // Read back from the profile, so that the client hears the amount after all limits.
    SetAmount(changes, currency, AmountOf(player, currency));
    NotifyProfile(player, changes);
}

void GainExp(Player& player, std::int64_t exp) {
    // Only `profile` is a reference; `changes` is a new record of its own.
    Profile &profile = ProfileOf(player), changes;
    const int before = profile.Level;
    // Climb takes a plain function pointer, so this lambda cannot capture anything.
    Climb(profile.Level, profile.Exp, exp, [](int level) {
        const auto* const row = TableManager::PlayerLevelSettings::Get(level);
        return row ? row->Exp : 0;
    });
    changes.Exp = profile.Exp;
    // The experience is sent in any case, the level only if it has risen.
    if (profile.Level != before) changes.Level = profile.Level;
    NotifyProfile(player, changes);
}

void GainVipExp(Player& player, std::int64_t exp) {
    Profile &profile = ProfileOf(player), changes;
    const int before = profile.VipLevel;
    Climb(profile.VipLevel, profile.VipExp, exp, [](int level) {
        constexpr int ExpGroup = 10001;
        const auto* const row = TableManager::VIPDataSettings::Get(level, ExpGroup);
        return row ? row->Value1 : 0;
    });
    changes.VipExp = profile.VipExp;
    if (profile.VipLevel != before) changes.VipLevel = profile.VipLevel;
    NotifyProfile(player, changes);
}

int TodayOf(const Player& player) {
    // Whole days only: 172,799 seconds are still day 1, and 172,800 begin day 2.
    return player.Now() / SecondsPerDay;
}

int StaminaCountdown(Player& player) {
    const Attributes attributes(player);
    if (double(AmountOf(player, Currency::Stamina)) >= attributes[AttributeType::MaxStaminaAdd]) return 0;
    // The saved progress shortens the wait: with 300 seconds for a step and a quarter of it done,
    // 225 remain.
    return Core::RoundUp(StaminaInterval(attributes) * (1 - double(ProgressOf(player, Currency::Stamina)) / WholeStep));
}

int VipPrivilege(Player& player, int type) {
    const auto* const row = TableManager::VIPDataSettings::Find(type, ProfileOf(player).VipLevel);
    return row ? row->Value1 : 0;
}

// Changes the kept profile without telling the client.
void Regenerate(Player& player) {
    using namespace AttributeType;
    const std::int64_t now = player.GetServer().Now();
    std::int64_t& grownUntil = player.Number("grown until");
    // The first call only sets the starting point, so that nothing grows for the time before it.
    if (grownUntil == 0) grownUntil = now;
    // The server's clock counts thousandths. Within the same second nothing is done, and since
    // grownUntil stays as it is, that time counts in the next call.
    if (now / 1000 <= grownUntil / 1000) return;
    // Reads the old moment and stores the new one in one step, so no span is counted twice.
    const double seconds = double(now - std::exchange(grownUntil, now)) / 1000;

    const Attributes attributes(player);
    const auto& rates = ParameterSettings::SingleSetting();
    struct Resource {
        Currency currency;
        int revenue, bonus, cap;
    };
    // The revenue is what ResourceRevenueTime seconds bring: 30 seconds at 1200 for 3600, with a
    // bonus of 0.5, give 15.
    for (const Resource& r : {Resource{Currency::Food, FoodRevenueAdd, FoodRevenueBonus, MaxFoodAdd},
                              {Currency::Metal, MetalRevenueAdd, MetalRevenueBonus, MaxMetalAdd},
                              {Currency::Oil, OilRevenueAdd, OilRevenueBonus, MaxOilAdd},
                              {Currency::Uranium, UraniumRevenueAdd, UraniumRevenueBonus, MaxUraniumAdd}})
        Grow(player, r.currency,
             seconds * attributes[r.revenue] * (1 + attributes[r.bonus]) / rates.ResourceRevenueTime,
             attributes[r.cap]);
    Grow(player, Currency::Energy,
         seconds * rates.EnergyRevenue_2 * (1 + attributes[EnergyRevenueBonus]) / rates.EnergyRevenue_1,
         attributes[MaxEnergyAdd]);
    // Stamina grows in steps of an interval, each worth several points if the table says so. At
    // least 1 is passed because Grow divides by it.
    Grow(player, Currency::Stamina, seconds / StaminaInterval(attributes), attributes[MaxStaminaAdd],
         std::max(1, rates.StaminaRevenue_2));
}

}  // namespace Standin
