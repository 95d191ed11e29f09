/*
 * Compares what a client knows about its player with what the server keeps, and returns one line
 * for each number that does not agree. The List functions each cover one area and enter their
 * numbers into a shared Ledger, the client's as "here" and the server's as "there", under a label
 * and an id. After the last of them the ledger compares the two sides of each entry. Nothing in
 * either side is changed on purpose; the lists only read.
 */
#include "tools/loadtest/Agreement.h"

#include <map>

#include "alliance/system/GuildSystem.h"
#include "base/model/BuildingSystem.h"
#include "captains/CaptainSystem.h"
#include "core/types/Format.h"
#include "items/ItemSystem.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/WorldMap.h"
#include "research/talents/TalentSystem.h"
#include "research/tech/TechSystem.h"
#include "ships/ShipSystem.h"
#include "ships/parts/MilitarySystem.h"
#include "tables/RowGroups.h"
#include "tables/items/AttributeTypeSettings.h"
#include "tables/items/ItemSettings.h"
#include "tools/robots/core/RobotModule.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/jobs/Jobs.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/world/Troops.h"
#include "world/fleets/FleetSystem.h"

namespace LoadTest {

namespace {

using Client = Subsystems::ISystemManager;
using Standin::Player;

/// Numbers of both sides by what they count; one that a side does not name is 0 there.
class Ledger {
public:
    // Numbers under the same label and id add up, so several stacks of one kind need no summing
    // beforehand.
    void Here(const char* what, std::int64_t id, double number) { _facts[{what, id}].here += number; }
    void There(const char* what, std::int64_t id, double number) { _facts[{what, id}].there += number; }
    void Each(const char* what, std::int64_t id, double here, double there, double tolerance = 0) {
        // Replaces the entry instead of adding to it, so a label filled by Here and There should
        // not be used with Each as well.
        _facts[{what, id}] = {here, there, tolerance};
    }
    void Both(const char* what, double here, double there, double tolerance = 0) {
        Each(what, NoId, here, there, tolerance);
    }

    std::vector<std::string> Differences() const {
        std::vector<std::string> lines;
        // The map is ordered by label and then by id, so the same differences come out in the same
        // order each time.
        for (const auto& [key, fact] : _facts)
            if (!(std::abs(fact.here - fact.there) <= fact.tolerance))  // what is no number differs too
                lines.push_back(Core::Format("{0}{1}: {2} here, {3} there", key.first,
                                             key.second == NoId ? "" : " " + std::to_string(key.second), fact.here,
                                             fact.there));
        return lines;
    }

private:
    // Marks a number that exists once for the player; its line is written without an id.
    static constexpr std::int64_t NoId = -1;
    struct Fact {
        double here = 0, there = 0, tolerance = 0;
    };
    // The labels are views and own no text. The callers pass string literals, which outlive the
    // ledger; a label built at run time would have to be kept alive as long.
    std::map<std::pair<std::string_view, std::int64_t>, Fact> _facts;
};

void ListProfile(const Client& client, Player& there, Ledger& facts) {
    const auto& player = SubsystemOf<PlayerSystem>(client);
    const Wire::PlayerBaseAttribute& profile = ProfileOf(there);
    facts.Both("level", player.Level().Value(), profile.Level);
    facts.Both("experience", player.Exp().Value(), profile.Exp);
    facts.Both("VIP level", player.Vip().Value(), profile.VipLevel);
    facts.Both("gold", double(player.Gold().Value()), double(profile.Gold));
    facts.Both("power", double(player.TotalPower().Value()), double(profile.TotalPower));
    // The last argument is the tolerance: 99 against 100 still agrees, 98 does not.
    facts.Both("stamina", player.Stamina().Value(), profile.Stamina, 1);
    facts.Both("energy", player.Energy().Value(), profile.Energy, 1);

    // With what grows either side may be a step of about a second ahead, and the client behind by the age of a total
    // that came late.
    const double seconds = 2 + double(Standin::Server::LateBy.count());
    const auto growing = [&](const char* what, const PlayerSystem::Amount& here, std::int64_t amount, int perHour) {
        // If LateBy were 3 seconds, an amount that grows by 7200 an hour could differ by 1 + 5 *
        // 7200 / 3600 = 11. As seconds is a double, the division keeps its fraction.
        facts.Both(what, double(here.Value()), double(amount), 1 + seconds * perHour / 3600);
    };
    growing("food", player.FoodRes(), profile.Food, player.FoodRevenueAddPerHour());
    growing("metal", player.MetalRes(), profile.Metal, player.MetalRevenueAddPerHour());
    growing("oil", player.OilRes(), profile.Oil, player.OilRevenueAddPerHour());
    growing("uranium", player.UraniumRes(), profile.Uranium, player.UraniumRevenueAddPerHour());
}

void ListAttributes(const Client& client, Player& there, Ledger& facts) {
    // A client without a guild subsystem cannot count that subsystem's share, though the server's
    // sum contains it. Guild buildings and guild areas both depend on GuildBuildingSystem; the
    // sources not named here count as known.
    const auto isKnown = [&client](EAbilitySource source) {
        if (source == EAbilitySource::eGUILD_TECH)
            return client.GetSubsystem(SubsystemType::GuildTechSystem) != nullptr;
        return (source != EAbilitySource::eGUILD_BUILDING && source != EAbilitySource::eGUILD_AREA) ||
               client.GetSubsystem(SubsystemType::GuildBuildingSystem);
    };
    const Standin::Attributes summed(there);
    // Each share that is left out is the difference between the sums up to it and with it.
    std::vector<std::pair<Standin::Attributes, Standin::Attributes>> leftOut;
    const auto& shares = Standin::Rules::All().abilities;
    // The pair for share 3 sums shares 0 to 2 and shares 0 to 3. This goes by position, so index
    // has to be the share's place in the same list that Attributes sums.
    for (std::size_t index = 0; index < shares.size(); ++index)
        if (!isKnown(shares[index].first))
            leftOut.emplace_back(Standin::Attributes(there, index), Standin::Attributes(there, index + 1));
    const auto& player = SubsystemOf<PlayerSystem>(client);
    for (const auto& row : TableManager::AttributeTypeSettings::GetAll()) {
        // Takes the id apart again: 1203 is type 12 with target 3.
        const int id = row.AttributeTypeID, type = id / 100, target = id % 100;
        // The client answers with three separate values for an attribute while the server has one
        // number, so the three are added before they are compared.
        const double here = double(player.GetAbilityValue(type, target)) + player.GetAbilityIntValue(type, target) +
                            double(player.GetAbilityLongValue(type, target));
        double expected = summed[id];
        // If the sum is 50 and a share left out raises the sum from 12 to 20, then 42 is expected.
        for (const auto& [without, with] : leftOut) expected -= with[id] - without[id];
        // The small tolerance lets the fractions of the two sums round differently.
        facts.Each("attribute", id, here, expected, 1e-4);
    }
}

void ListItemsAndShips(const Client& client, Player& there, Ledger& facts) {
    for (const auto& item : SubsystemOf<ItemSystem>(client).AllItems())
        if (item->BaseData->Type >= int(EItemType::ePC_Item_Start))  // the profile has the others
            facts.Each("item", item->Id, item->Amount, double(StockOf(there, item->Id)));

    const auto& ships = SubsystemOf<ShipSystem>(client);
    // The client has a set for each state, while the server has armies that carry their state. Two
    // idle armies with 3 and 4 ships of one id add up to 7, which the idle set must then show.
    const auto list = [&](const char* what, const ShipSet& here, EArmyState state) {
        for (const auto& [shipId, stack] : here) facts.Here(what, shipId, stack->Count());
        for (const auto& army : there.Kept<Wire::MSG_GS2CL_SHIP_INFO_RESPONSE>().shipData)
            for (const auto& stack : army->shipData)
                if (army->state == state) facts.There(what, stack->nShipId, stack->nCount);
    };
    list("idle ships", ships.ShipSet(), EArmyState::eIdle);
    list("damaged ships", ships.ShipDamagedSet(), EArmyState::eDamaged);
}

void ListPort(const Client& client, Player& there, Ledger& facts) {
    const auto& port = SubsystemOf<BuildingSystem>(client);
    for (const auto& space : there.Kept<Wire::MSG_GS2CL_LOAD_SPACE_RESPONSE>().spaces) {
        const auto here = port.GetBuildingInfo(space->spaceId);
        // Goes through the server's spaces. A space where the client knows no building counts as
        // building 0 at level 0, so it agrees with an empty one on the server.
        facts.Each("building on space", space->spaceId, here ? here->TableId : 0, space->building->id);
        // AdditionalInfo is the client's place for the level, as the comparison shows.
        facts.Each("level on space", space->spaceId, here ? here->AdditionalInfo : 0, space->building->level);
    }
    // The job's type is the number compared, so a job that one side lacks shows up as its type
    // against 0.
    for (const auto& job : SubsystemOf<ScheduleSystem>(client).GetAllSchedule())
        facts.Here("type of job", job->UId, int(job->Type));
    for (const auto& job : JobsOf(there)) facts.There("type of job", job->uId, job->type);

    // The value is the id of the level reached, not a plain count of levels. The server sends just
    // these ids, and OwnerOf finds the research each belongs to, which gives both sides the same
    // key. Talents below work the same way.
    for (const auto& [id, level] : SubsystemOf<TechSystem>(client).GetAllTech()) facts.Here("research", id, level);
    for (const int level : there.Kept<Wire::MSG_GS2CL_TECH_LOAD_RESPONSE>().techLevelId)
        facts.There("research", TableManager::OwnerOf(level), level);
    const auto& talents = SubsystemOf<TalentSystem>(client);
    const auto& learnt = there.Kept<Wire::MSG_GS2CL_TALENT_INFO_RESPONSE>();
    facts.Both("talent points", talents.TalentPoint(), learnt.talentPoint);
    for (const auto& [id, level] : talents.GetAllTalent()) facts.Here("talent", id, level);
    for (const int level : learnt.talentLevelId) facts.There("talent", TableManager::OwnerOf(level), level);
}

void ListCrew(const Client& client, Player& there, Ledger& facts) {
    const auto& captains = SubsystemOf<CaptainSystem>(client);
    // Three labels for each captain, so a line tells which of the figures differs. A captain
    // missing on one side appears under each label whose number is not 0.
    for (const auto& [id, captain] : captains.CaptainGroupInst().CaptainDict) {
        facts.Here("experience of captain", id, captain->Exp);
        facts.Here("rank of captain", id, captain->Rank);
        facts.Here("quality of captain", id, captain->Quality);
    }
    const auto& crew = there.Kept<Wire::MSG_GS2CL_LOAD_CAPTAINS_RESPONSE>();
    for (const auto& captain : crew.captains) {
        facts.There("experience of captain", captain->id, captain->exp);
        facts.There("rank of captain", captain->id, captain->rank);
        facts.There("quality of captain", captain->id, captain->quality);
    }
    for (const auto& [id, medal] : captains.MedalGroupInst().MedalDict)
        facts.Here("medals of captain", id, medal->Count);
    for (const auto& medal : crew.medals) facts.There("medals of captain", medal->id, medal->count);

    // Parts are matched by id and not by their place in the lists, so the two sides may list them
    // in different orders.
    for (const auto& part : SubsystemOf<MilitarySystem>(client).Parts()) {
        facts.Here("quality of part", part->Id, part->Quality());
        facts.Here("level of part", part->Id, part->Level());
    }
    for (const auto& record : there.Kept<Wire::MSG_GS2CL_PART_LOAD_PARTS_RESPONSE>().parts) {
        facts.There("quality of part", record->id, record->quality);
        facts.There("level of part", record->id, record->enhancementLevel);
    }
}

void ListWorld(const Client& client, Player& there, Ledger& facts) {
    // Troops are matched by id too; a troop that one side has already dropped shows its status and
    // ships against 0.
    for (const auto& [id, troop] : SubsystemOf<FleetSystem>(client).TroopGroupInst().TroopDict) {
        facts.Here("status of troop", id, int(troop->Status));
        facts.Here("ships of troop", id, troop->FleetInst.GetShipCount());
    }
    for (const auto& troop : TroopsOf(there)) {
        facts.There("status of troop", troop->id, troop->status);
        // The server keeps the members as a plain message record. A Fleet made from it counts the
        // ships, so that no second way of counting is needed here.
        facts.There("ships of troop", troop->id, Fleet(*troop->member).GetShipCount());
    }

    const DetailGuildInfo* const here = SubsystemOf<GuildSystem>(client).GuildInfo();
    // Without guild information the client's alliance is 0, which has to match the server's id for
    // a player without one.
    facts.Both("alliance", here ? here->GuildId : 0, AllianceIdOf(there));
    if (here)
        for (const auto& member : here->MembersInfo().MemberList)
            facts.Here("member", std::int64_t(member->u64PlayerId), 1);
    // Without an alliance on the server nothing is entered, so members the client still lists
    // stand against 0.
    if (const Standin::Alliance* const alliance = AllianceOf(there))
        for (const Player* const member : alliance->Members()) facts.There("member", std::int64_t(member->Id()), 1);
}

}  // namespace

std::vector<std::string> Differences(const Client& client, Player& there) {
    Ledger facts;
    // The functions must share one signature, since the list's type is deduced from them. A new
    // area needs a function of that form and its name here, with labels that no other area uses.
    for (const auto list : {ListProfile, ListAttributes, ListItemsAndShips, ListPort, ListCrew, ListWorld})
        list(client, there, facts);
    return facts.Differences();
}

}  // namespace LoadTest
