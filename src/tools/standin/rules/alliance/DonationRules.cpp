// The alliances' research. Donations bring energy, and enough of that the next level. Each player has two counters of
// donations, which recover one at a time; who has left an alliance must wait before he donates to the next.

#include <cmath>

#include "player/system/AttributeType.h"
#include "protocol/messages/Session.h"
#include "tables/growth/GuildTechSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/AttributeTypeSettings.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/AllianceAffairs.h"
#include "tools/standin/rules/alliance/Buildings.h"
#include "tools/standin/rules/events_and_quests/Scores.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/player/Profile.h"

namespace Standin::Donations {

namespace {

using enum EErrorCode;
using AllianceAffairs::Constants;
using TableManager::GuildTechSettings;
/// An alliance keeps the researches that were begun and the priority in it, a player his counters and his time.
using Research = Wire::MSG_GS2CL_GUILD_TECH_LOAD_RESPONSE;

struct Terms {
    int itemId, price, coins, contribution, energy, points;  ///< of one donation
};

struct InResources {
    using Notice = Wire::MSG_GS2CL_GUILD_DONATE_RESOURCE_COUNT_CHANGED_NOTIFY;
    static constexpr auto Counter = &Research::donateResourceCountInfo;
    static constexpr EErrorCode Lacking = eEC_GuildTech_InsufficientResource;
    static Terms TermsAt(const TableManager::GuildTechLevelSetting& row) {
        const int itemId = int(Currency::Food) + row.Type - 1;
        return {itemId, row.Amount, row.GuildCoin, row.GuildContribution, row.TechEnergy, row.GuildPoint};
    }
};

struct InGold {
    using Notice = Wire::MSG_GS2CL_GUILD_DONATE_GOLD_COUNT_CHANGED_NOTIFY;
    static constexpr auto Counter = &Research::donateGoldCountInfo;
    static constexpr EErrorCode Lacking = eEC_GuildTech_InsufficientGold;
    static Terms TermsAt(const TableManager::GuildTechLevelSetting& row) {
        return {GoldItem,           row.GoldAmount,    row.GoldGuildCoin, row.GoldContribution,
                row.GoldTechEnergy, row.GoldGuildPoint};
    }
};

template <class Kind>
const std::shared_ptr<Wire::DonateCountInfo>& CounterOf(Player& player) {
    auto& counter = player.Kept<Research>().*Kind::Counter;
    if (!counter) counter = std::make_shared<Wire::DonateCountInfo>();
    return counter;
}

template <class Kind>
void NotifyCounter(Player& player) {
    typename Kind::Notice notice;
    notice.donateCountInfo = CounterOf<Kind>(player);
    player.NotifyOnceLoaded<Research>(notice);
}

template <class Kind>
void Recover(Player& player) {
    Wire::DonateCountInfo& counter = *CounterOf<Kind>(player);
    const int interval = player.GetServer().JobSeconds(Constants().GuildContributionRevenueTime);
    const int recovered = std::min((player.Now() - counter.lastChangedTimeOffset) / interval, counter.count.Value());
    if (recovered < 1) return;
    counter.count -= recovered;
    counter.lastChangedTimeOffset += recovered * interval;
    NotifyCounter<Kind>(player);
}

/// A copy; at level 0 when it has not been begun.
std::shared_ptr<Wire::GuildTechInfo> TechOf(const Alliance& alliance, int techId) {
    const auto kept =
        AllianceAffairs::FindBy(alliance.Kept<Research>().technologies, &Wire::GuildTechInfo::techId, techId);
    auto tech = kept ? std::make_shared<Wire::GuildTechInfo>(*kept) : std::make_shared<Wire::GuildTechInfo>();
    tech->techId = techId;
    return tech;
}

EErrorCode LoadResearch(Player& player, const Wire::MSG_CL2GS_GUILD_TECH_LOAD_REQUEST&, Research& response) {
    response.donateResourceCountInfo = CounterOf<InResources>(player);
    response.donateGoldCountInfo = CounterOf<InGold>(player);
    response.timeEnableToDonate = player.Kept<Research>().timeEnableToDonate;
    const Alliance* const alliance = AllianceOf(player);
    if (!alliance) return eEC_Success;
    response.majorTechId = alliance->Kept<Research>().majorTechId;
    for (const auto& row : GuildTechSettings::GetAll())
        response.technologies.push_back(TechOf(*alliance, row.GuildTechID));
    return eEC_Success;
}

/// All at once ends with the level, since the next has other terms, or with what he has.
template <class Kind, class Request, class Response>
EErrorCode Donate(Player& player, const Request& request, Response& response) {
    Alliance* const alliance = AllianceOf(player);
    const auto* const row = GuildTechSettings::Get(request.techId);
    if (!alliance) return eEC_GuildTech_NotJoinGuildYet;
    if (!row) return eEC_GuildTech_InvalidTechId;
    if (player.Now() < player.Kept<Research>().timeEnableToDonate) return eEC_GuildTech_InvalidJoinTime;
    const auto tech = TechOf(*alliance, request.techId);
    if (request.level != tech->level) return eEC_GuildTech_InvalidTechLevel;
    const auto* const level = row->GetLevelSetting(tech->level);
    if (!level || !row->GetLevelSetting(tech->level + 1)) return eEC_GuildTech_ReachMaxTechLevel;
    Wire::DonateCountInfo& counter = *CounterOf<Kind>(player);
    const int left = Constants().MaxGuildContribution - counter.count;
    if (left < 1) return eEC_GuildTech_InsufficientDonateCount;

    const Terms terms = Kind::TermsAt(*level);
    const int needed = (level->RequirementEnergy - tech->energy - 1) / std::max(terms.energy, 1) + 1;
    const auto times = int(std::min<std::int64_t>(request.isUseAllCount ? std::clamp(needed, 1, left) : 1,
                                                  StockOf(player, terms.itemId) / std::max(terms.price, 1)));
    if (times < 1 || Pay(player, {{terms.itemId, times * terms.price}}) != eEC_Success) return Kind::Lacking;

    if (counter.count == 0) counter.lastChangedTimeOffset = player.Now();
    counter.count += times;
    NotifyCounter<Kind>(player);
    Change(player, Currency::GuildCoin, times * terms.coins);
    Contribute(player, times * terms.contribution);
    ChangeAllianceFunds(*alliance, times * terms.points);
    ReportDeed(player, Deed::Donate, 0, times);

    tech->energy += times * terms.energy;
    if (tech->energy >= level->RequirementEnergy) {
        tech->energy -= level->RequirementEnergy;
        tech->level += 1;
    }
    auto& kept = alliance->Kept<Research>().technologies;
    std::erase_if(kept, [&](const auto& before) { return before->techId == tech->techId; });
    Wire::MSG_GS2CL_GUILD_TECH_CHANGED_NOTIFY notice;
    notice.tech = response.tech = kept.emplace_back(tech);
    alliance->NotifyOnceLoaded<Research>(notice, &player);
    return eEC_Success;
}

template <class Kind, class Request, class Response>
EErrorCode ResetCounter(Player& player, const Request&, Response& response) {
    if (!AllianceOf(player)) return eEC_GuildTech_NotJoinGuildYet;
    const auto& counter = CounterOf<Kind>(player);
    if (counter->count == 0) return eEC_GuildTech_DonateCountIsFull;
    if (Pay(player, {{GoldItem, Constants().ResetGuildContribution}}) != eEC_Success) return InGold::Lacking;
    counter->count = 0;
    counter->lastChangedTimeOffset = player.Now();
    response.donateCountInfo = counter;
    return eEC_Success;
}

EErrorCode SetPriority(Player& player, const Wire::MSG_CL2GS_GUILD_TECH_SET_MAJOR_TECH_REQUEST& request,
                       Wire::MSG_GS2CL_GUILD_TECH_SET_MAJOR_TECH_RESPONSE& response) {
    if (!HasRight(player, EGuildAuthority::eGA_GuildTechPriority)) return eEC_GuildTech_FailedToCheckAuthority;
    if (!GuildTechSettings::Has(request.techId)) return eEC_GuildTech_InvalidTechId;
    const Alliance& alliance = *AllianceOf(player);
    if (alliance.Kept<Research>().majorTechId == request.techId) return eEC_GuildTech_SameMajorTechId;
    Wire::MSG_GS2CL_GUILD_TECH_MAJOR_CHANGED_NOTIFY notice;
    notice.techId = response.techId = alliance.Kept<Research>().majorTechId = request.techId;
    alliance.NotifyOnceLoaded<Research>(notice, &player);
    return eEC_Success;
}

void StartWaiting(Player& player, Alliance&) {
    player.Kept<Research>().timeEnableToDonate =
        player.Now() + player.GetServer().JobSeconds(Constants().GuildContributionConditionTime);
}

void AddResearchAbilities(Player& player, Attributes& sum) {
    constexpr int WholeNumber = 1;
    const Alliance* const alliance = AllianceOf(player);
    if (!alliance) return;
    for (const auto& tech : alliance->Kept<Research>().technologies) {
        const auto* const row = GuildTechSettings::Get(tech->techId);
        const auto* const group = row ? TableManager::GuildTechGroupSettings::Get(row->GuildtechGroup) : nullptr;
        const TableManager::AbilitySetting* ability = nullptr;  // null when the tables lack one of the levels
        float amount = 0;
        for (int level = 1; group && level <= tech->level; ++level) {
            const auto* const passed = row->GetLevelSetting(level);
            ability = passed ? passed->GetAbility() : nullptr;
            if (!ability) break;
            amount += ability->ValueQuality1;
        }
        if (!ability || !ability->TypeSetting()) continue;
        const MapBuilding* const source = Territory::FindBuilding(*alliance, group->RelativeBuilding);
        if (!source || !source->isActive)
            amount = ability->TypeSetting()->Type == WholeNumber ? std::trunc(amount / 2) : amount / 2;
        sum.Add(AttributeType::Of(ability->Type, ability->TargetType), amount);
    }
}

}  // namespace

}  // namespace Standin::Donations

namespace Standin {

SERVER_RULES(Donation) {
    using namespace Donations;
    rules.On(&Donations::LoadResearch);
    rules.On(&Donate<InResources, Wire::MSG_CL2GS_GUILD_TECH_DONATE_RESOURCE_REQUEST,
                     Wire::MSG_GS2CL_GUILD_TECH_DONATE_RESOURCE_RESPONSE>);
    rules.On(&Donate<InGold, Wire::MSG_CL2GS_GUILD_TECH_DONATE_GOLD_REQUEST,
                     Wire::MSG_GS2CL_GUILD_TECH_DONATE_GOLD_RESPONSE>);
    rules.On(&ResetCounter<InResources, Wire::MSG_CL2GS_GUILD_TECH_RESET_DONATE_RESOURCE_COUNT_REQUEST,
                           Wire::MSG_GS2CL_GUILD_TECH_RESET_DONATE_RESOURCE_COUNT_RESPONSE>);
    rules.On(&ResetCounter<InGold, Wire::MSG_CL2GS_GUILD_TECH_RESET_DONATE_GOLD_COUNT_REQUEST,
                           Wire::MSG_GS2CL_GUILD_TECH_RESET_DONATE_GOLD_COUNT_RESPONSE>);
    rules.On(&SetPriority);
    rules.passTime.push_back(&Recover<InResources>);
    rules.passTime.push_back(&Recover<InGold>);
    rules.alliances.left.push_back(&StartWaiting);
    rules.abilities.emplace_back(EAbilitySource::eGUILD_TECH, &Donations::AddResearchAbilities);
}

}  // namespace Standin
