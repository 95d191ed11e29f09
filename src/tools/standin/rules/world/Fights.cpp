/*
 * Fights out the battles between players' ships on the world map, round by round, and settles what
 * follows from them. StepFights drives it: it lets the running battles take a step, then takes up
 * waiting campaigns or calls them off. A battle collects the armies of both sides when it is
 * built, asks the battle computer for a round at each step and shows the losses on the map
 * meanwhile. Once it is over, the order matters: losses are counted first, then the storage is
 * plundered, then the reports go out, and last the defending troops are sent on and the campaign
 * ends.
 */
#include "tools/standin/rules/world/Fights.h"

#include <list>

#include "battle/CampType.h"
#include "battle/driver/hosting/BattleModuleInterface.h"
#include "core/types/ToInteger.h"
#include "player/system/AttributeType.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Session.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/ships/ShipSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/battle/Stages.h"
#include "tools/standin/rules/defences/Gate.h"
#include "tools/standin/rules/events_and_quests/Scores.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/social/Mail.h"
#include "tools/standin/rules/social/Replays.h"
#include "tools/standin/rules/world/Campaigns.h"
#include "tools/standin/rules/world/Errands.h"
#include "tools/standin/rules/world/Stations.h"

namespace Standin {

namespace {

using BattleModuleWrap::BattleModuleInterface;
using GameLogic::BattleUpdateResult;
using GameLogic::CampType;

// Counted per server, since the list of fights is a service of one. At this number NextToFight
// offers nothing more, and further campaigns wait until a battle ends.
constexpr std::size_t MostFightsAtOnce = 4;
constexpr int LongestFightSeconds = 600;
// Their order is that of the amounts in a report. Plunder sorts a copy, so the reports keep this
// order.
constexpr std::array Plunderable{Currency::Food, Currency::Metal, Currency::Oil, Currency::Uranium};

/// One player's ships in a battle.
struct Fighter {
    PlayerTroop troop;  ///< without info for the idle ships of a capital
    CampType camp;
    std::shared_ptr<Wire::Army> army;  ///< as it began
    bool leavesAfterwards = false;

    Player& Owner() const { return *troop.owner; }
};

/// A place in the battle computer, which all servers of a process share with the stages.
class Computer {
public:
    Computer() {
        UseContentBattlefields();
        BattleModuleInterface::SCreateInterface(_id);
    }
    Computer(const Computer&) = delete;
    ~Computer() { BattleModuleInterface::SReleaseInterface(_id); }

    /// Null when it cannot be fought.
    std::shared_ptr<Wire::BattleResult> FightRound(const Wire::AllArmy& start, BattleUpdateResult& state) {
        int number = 0;
        // The computer knows the battle by its id, so the armies go in with round 0 alone. Changes
        // to start after the first call have no effect on the battle.
        const std::string input = _round == 0 ? Protocol::Encode(start) : "";
        const auto result = BattleModuleInterface::SDoCompute(_id, input, _round++, false, number);
        // Set even when there is no result, so the value that the caller passed in does not
        // survive the call.
        state = BattleUpdateResult(number);
        return result ? Protocol::Decode<Wire::BattleResult>(*result) : nullptr;
    }

private:
    // Static, so that battles of different servers in one process never get the same id. The first
    // one gets 2^40 + 1, which is 1099511627777.
    static inline std::int64_t s_lastId = std::int64_t(1) << 40;

    const std::int64_t _id = ++s_lastId;
    int _round = 0;
};

// One battle from its beginning to its settlement. Once Step answers true, losses, booty and
// reports have been handed out, so the fight must be dropped and not be stepped again.
class Fight {
public:
    Fight(Campaign campaign, const Target& target);

    std::uint64_t TargetId() const { return _campaign->enemyside->areaObjectId; }
    /// Answers whether it is over.
    bool Step();
    // A mark is set and never cleared, and a troop that is not in this battle changes nothing.
    // Disperse reads the marks at the end.
    void MarkLeaving(const PlayerTroop& troop) {
        for (Fighter& fighter : _fighters) fighter.leavesAfterwards |= fighter.troop == troop;
    }

private:
    void Enlist(const PlayerTroop& troop, CampType camp, std::shared_ptr<Wire::Army> army);
    void ShowOnMap();
    void ShowLosses(const Wire::BattleResult& state);
    void End(const Wire::BattleResult* result, bool haveAttackersWon);
    Wire::BattleReport BeginReport(bool haveAttackersWon) const;
    void CountLosses(const Fighter& fighter, const Wire::BattleResult* result, Wire::BattleReportDetail& detail) const;
    /// By the fighters' places in the list.
    std::vector<Goods> Plunder(Player& loser) const;
    void Disperse(bool haveAttackersWon);

    Server& _server;
    const Campaign _campaign;
    std::vector<Fighter> _fighters;  ///< the attackers first
    Wire::AllArmy _start;
    int _lastFleetId = 0;
    MapBattle _shown;                   ///< with the ships that are left
    std::optional<Computer> _computer;  ///< none unless both sides have warships
};

// A list, because a Fight has a reference and a const member and so cannot be assigned, which
// erasing from the middle of a vector would need.
struct Fights : std::list<Fight> {
    explicit Fights(Server&) {}
};

// Attackers go in before defenders, since Disperse takes the first fighter for the leader. If one
// side has no warships, there is no computer and nothing is shown on the map; the first Step then
// decides the battle at once.
Fight::Fight(Campaign campaign, const Target& target) : _server(*target.server), _campaign(std::move(campaign)) {
    // The seed is the campaign's id, so a battle that has to begin again gets the same one.
    _start.n64BattleId = _start.nRandomSeed = _campaign->id;
    _start.elapsedTime = LongestFightSeconds;
    const auto enlist = [this](const PlayerTroop& troop, CampType camp) {
        _server.PassTime(*troop.owner);  // his buffs run out also while he is away
        Enlist(troop, camp, ArmyOf(troop));
    };
    for (const PlayerTroop& troop : TroopsIn(_server, *_campaign)) enlist(troop, CampType::Attacker);
    // The owner's idle ships fight without troop info. He is enlisted before the reinforcements,
    // so his army leads the defence if it has a ship that can fight.
    if (target.capital) {
        Player& owner = *target.Holder();
        _server.PassTime(owner);
        const auto& captains = owner.Kept<Wire::MSG_GS2CL_GATE_GET_CAPTAIN_RESPONSE>().captainId;
        Enlist({&owner, nullptr}, CampType::Defender, ArmyOf(owner, ShipsIn(owner, EArmyState::eIdle), captains));
    }
    for (const PlayerTroop& troop : StationedAt(_server, target.id))
        if (target.IsOnSideOf(*troop.owner)) enlist(troop, CampType::Defender);
    SetCampaignStatus(_server, *_campaign, EGuildRallyStatus::eRALLY_BATTLE);
    // ShowOnMap reads the defender's name from _start.army, so it must not run without one.
    if (!_start.army || _start.attacker.empty()) return;
    _computer.emplace();
    ShowOnMap();
}

// Numbers the fleets through all armies, because ShowLosses finds them again by id alone. An army
// without warships still makes a fighter, so that its owner gets a report and its troop is sent
// on, but the computer never hears of it. The first defending army with warships becomes the main
// one and later ones its garrison: with an empty port and two armed reinforcements, the first of
// these leads.
void Fight::Enlist(const PlayerTroop& troop, CampType camp, std::shared_ptr<Wire::Army> army) {
    army->campType = camp;
    // Ships dropped here can neither be lost nor appear in the report, as both are counted from
    // this army.
    std::erase_if(army->fleets, [](const auto& fleet) { return !CanFight(fleet->shipId); });
    for (const auto& fleet : army->fleets) fleet->id = ++_lastFleetId;
    _fighters.push_back({troop, camp, army});
    if (troop.info) SetStatus(troop, ETroopStatus::eBATTLE);
    if (army->fleets.empty()) return;
    if (camp == CampType::Attacker)
        _start.attacker.push_back(army);
    else if (_start.army)
        _start.garrison.push_back(army);
    else
        _start.army = army;
}

void Fight::ShowOnMap() {
    _shown.areaObjId = TargetId();
    _shown.attackerName = _campaign->ourside->name;
    _shown.defenderName = _start.army->playerName;
    if (const Alliance* const alliance = FindAlliance(_server, _campaign->ourside->guildId))
        _shown.attackerFlag = alliance->Flag();
    if (const Alliance* const alliance = FindAlliance(_server, _campaign->enemyside->guildId))
        _shown.defenderFlag = alliance->Flag();
    for (const Fighter& fighter : _fighters) {
        Wire::CombatUnit& unit = AddTo(_shown.combatUnit);
        unit.u64PlayerId = fighter.Owner().Id();
        unit.packGuildId = AllianceIdOf(fighter.Owner());
        unit.campType = fighter.camp;
        // Copied down to the fleets, because ShowLosses writes the shrinking sizes into them.
        // Shared fleets would change the armies as they began, which CountLosses and the replay
        // still need.
        unit.army = std::make_shared<Wire::Army>(*fighter.army);
        for (auto& fleet : unit.army->fleets) fleet = std::make_shared<Wire::Fleet>(*fleet);
    }
    Kingdom::Of(_server).ShowBattle(_shown);
}

void Fight::ShowLosses(const Wire::BattleResult& state) {
    // A fleet that the state no longer lists is looked up as 0 and so counts as sunk.
    std::map<int, int> afloat;  // by the fleets' ids
    for (const auto& army : state.armies)
        for (const auto& fleet : army->fleets) afloat[fleet->id] = fleet->fleetSize;
    bool isNews = false;
    for (const auto& unit : _shown.combatUnit) {
        // The old size comes out as the new one goes in: from 80 to 65 is news, from 80 to 80 is
        // not. A round without losses sends nothing.
        for (const auto& fleet : unit->army->fleets)
            isNews |= std::exchange(fleet->fleetSize, afloat[fleet->id]) != afloat[fleet->id];
        // The unit itself stays even without fleets, since ShowBattle takes a battle with no units
        // for one that is over.
        std::erase_if(unit->army->fleets, [](const auto& fleet) { return fleet->fleetSize == 0; });
    }
    if (isNews) Kingdom::Of(_server).ShowBattle(_shown);
}

bool Fight::Step() {
    // This value holds only without a computer: attackers without warships lose, even against
    // nobody, and otherwise an undefended target falls at once.
    auto state = _start.attacker.empty() ? BattleUpdateResult::DefenderWin : BattleUpdateResult::AttackerWin;
    const auto result = _computer ? _computer->FightRound(_start, state) : nullptr;
    // Without a result the battle ends even if the state says that it is unfinished. Whatever is
    // not a win for the attackers then counts for the defence.
    if (result && state == BattleUpdateResult::NotFinish) {
        ShowLosses(*result);
        return false;
    }
    End(result.get(), state == BattleUpdateResult::AttackerWin);
    return true;
}

/// The battle computer does not tell who sank what, so each stack gets its share of what the other side has lost.
void CountKills(Wire::BattleReport& report) {
    struct Side {
        std::int64_t ships = 0, lost = 0;
    };
    std::map<int, Side> sides;
    const auto forStacks = [&](const auto& count) {
        for (const auto& detail : report.battleReportDetail)
            for (const auto& stack : detail->fleetDetail) {
                const std::int64_t lost = stack->lossFleet + stack->damagedFleet;
                count(detail->campType == CampType::Attacker, *stack, stack->survivalFleet + lost, lost);
            }
    };
    // Both sides must be summed up completely before the first share is taken.
    forStacks([&](bool attacks, const Wire::BattleReportFleetDetail&, std::int64_t ships, std::int64_t lost) {
        sides[attacks].ships += ships;
        sides[attacks].lost += lost;
    });
    // Ships and losses are taken off the totals along the way, so the last stack with ships gets
    // exactly what is left. Three stacks of 1 ship against 10 lost ones: 10 * 1 / 3 gives 3, then
    // 7 * 1 / 2 gives 3, then 4 * 1 / 1 gives 4.
    forStacks([&](bool attacks, Wire::BattleReportFleetDetail& stack, std::int64_t ships, std::int64_t) {
        // Keeps the division from a zero: while a stack with ships is still to come, its side's
        // total is at least that large.
        if (ships == 0) return;
        stack.destroyFleet = int(sides[!attacks].lost * ships / sides[attacks].ships);
        sides[!attacks].lost -= stack.destroyFleet;  // so that the shares add up
        sides[attacks].ships -= ships;
    });
}

/// Without a result nobody has lost a ship.
void Fight::End(const Wire::BattleResult* result, bool haveAttackersWon) {
    Wire::BattleReport report = BeginReport(haveAttackersWon);
    if (result) {
        Wire::PlaybackPacket replay;
        replay.versionNumber = result->versionNumber;
        replay.allArmy.push_back(std::make_shared<Wire::AllArmy>(_start));
        KeepReplay(_server, replay, report);
    }
    // Comes before Plunder, so that the sunken ships are already out of the troops when it asks
    // for their capacity. CountKills needs the losses of both sides and therefore waits for the
    // whole loop.
    for (const Fighter& fighter : _fighters) CountLosses(fighter, result, AddTo(report.battleReportDetail));
    CountKills(report);

    // Null unless the target is a player's capital; without an owner there is neither booty nor a
    // gate to describe.
    Player* const owner = Kingdom::Of(_server).OwnerOf(TargetId());
    // Either way there is one entry per fighter, since the loop below reads them by index.
    const auto booty = haveAttackersWon && owner ? Plunder(*owner) : std::vector<Goods>(_fighters.size());
    Goods allBooty;
    for (const Goods& share : booty)
        for (const auto& [itemId, amount] : share) allBooty[itemId] += amount;
    if (haveAttackersWon && owner) SetGateOnFire(*owner);
    if (owner) DescribeGate(*owner, report);
    for (std::size_t index = 0; const Fighter& fighter : _fighters) {
        const bool hasAttacked = fighter.camp == CampType::Attacker;
        report.campType = fighter.camp;
        report.resourceAmount.clear();
        // Makes eight numbers: four for the receiver's own share, then four for the whole booty.
        // The owner of the capital gets the whole in both halves, a reinforcement gets zeros in
        // the first. The goods are copied because looking up a missing one adds it.
        for (Goods goods : {&fighter.Owner() == owner ? allBooty : booty[index], allBooty})
            for (const Currency resource : Plunderable) report.resourceAmount.push_back(int(goods[int(resource)]));
        SendReport(fighter.Owner(), report);
        ReportDeed(fighter.Owner(), hasAttacked ? (haveAttackersWon ? Deed::WinAttack : Deed::LoseAttack)
                                                : (haveAttackersWon ? Deed::LoseDefence : Deed::WinDefence));
        ++index;
    }
    Disperse(haveAttackersWon);
}

/// As it stands before a name in reports; empty without an alliance.
std::string TagInReports(Server& server, int allianceId) {
    const std::string name = ShortNameOfAlliance(server, allianceId);
    return name.empty() ? name : "[" + name + "]";
}

// Fills in what is the same for all receivers; End adds the rest. The fields of an alliance that
// is not found stay unset.
Wire::BattleReport Fight::BeginReport(bool haveAttackersWon) const {
    const Wire::RallyObjectInfo& place = *_campaign->enemyside;
    Wire::BattleReport report;
    report.winCamp = haveAttackersWon ? CampType::Attacker : CampType::Defender;
    report.battlePosition = {Kingdom::Id, place.position->x, place.position->y};
    report.worldBuildingId = place.worldBuildingId;
    report.resourceTileID = place.resourceTileID;
    report.isSuper = place.type == EBattleTargetType::eSuperResourceTile;
    if (const Alliance* const alliance = FindAlliance(_server, _campaign->ourside->guildId)) {
        report.attackerGuildName = alliance->Name();
        report.attackerGuildFlag = alliance->Flag();
    }
    if (const Alliance* const alliance = FindAlliance(_server, place.guildId)) {
        report.defenderGuildName = alliance->Name();
        report.defenderGuildShortName = TagInReports(_server, alliance->Id());
        report.guildFlag = alliance->Flag();
    }
    return report;
}

std::int64_t ShipsAfloat(const Wire::BattleResult& result, std::uint64_t playerId, int shipId) {
    std::int64_t count = 0;
    for (const auto& army : result.armies)
        for (const auto& fleet : army->fleets)
            if (army->u64PlayerId == playerId && fleet->shipId == shipId) count += fleet->fleetSize;
    return count;
}

// Goes through the stacks in order until the count is used up. Taking 70 from stacks of 50 and 40
// of the same type leaves 0 and 20, and the empty stack is removed.
void TakeOutOf(Wire::TroopMemberInfo& member, int shipId, std::int64_t count) {
    for (const auto& stack : member.fleet) {
        const auto taken = int(stack->nShipId == shipId ? std::min<std::int64_t>(count, stack->nCount) : 0);
        stack->nCount -= taken;
        count -= taken;
    }
    std::erase_if(member.fleet, [](const auto& stack) { return stack->nCount == 0; });
}

/// A share of the sunken ships is gone; the others are towed home for repair. They count for the other side's leader.
void Fight::CountLosses(const Fighter& fighter, const Wire::BattleResult* result,
                        Wire::BattleReportDetail& detail) const {
    Player& owner = fighter.Owner();
    detail.playerName = ProfileOf(owner).Name;
    detail.playerPhoto = PhotoOf(ProfileOf(owner));
    detail.guildName = TagInReports(_server, AllianceIdOf(owner));
    detail.playerPosition = Target::CapitalOf(owner)->Position();
    detail.campType = fighter.camp;
    detail.captain = fighter.army->captain;
    detail.armyEquipmentUnits = fighter.army->armyEquipmentUnits;

    const auto& constants = TableManager::ParameterSettings::SingleSetting();
    const float shareGone = fighter.camp == CampType::Attacker ? constants.ShipDeadConversionRate_A_1
                                                               : constants.ShipDeadConversionRate_D_1;
    const EArmyState where = fighter.troop.info ? EArmyState::eOutside : EArmyState::eIdle;
    // There may be no such fighter. It is read below only after a ship has sunk, which takes a
    // result and therefore warships on both sides.
    const auto enemy =
        std::ranges::find_if(_fighters, [&](const Fighter& other) { return other.camp != fighter.camp; });
    for (const auto& fleet : fighter.army->fleets) {
        const int shipId = fleet->shipId;
        // A port's ships are not held fast, so some may have left it meanwhile.
        const std::int64_t most = std::min<std::int64_t>(fleet->fleetSize, ShipsIn(owner, where)[shipId]);
        // Of 100 ships with 30 still afloat, 70 have sunk; if the port holds only 50 of that type
        // by now, it is 50. More ships could not be moved out of the owner's count.
        const auto sunk =
            int(result ? std::clamp<std::int64_t>(fleet->fleetSize - ShipsAfloat(*result, owner.Id(), shipId), 0, most)
                       : 0);
        Wire::BattleReportFleetDetail& ships = AddTo(detail.fleetDetail);
        ships.shipId = shipId;
        ships.survivalFleet = fleet->fleetSize - sunk;
        // Rounded down, and the remainder is damaged, so both add up to the sunken ships: with a
        // share of 0.25, 70 sunken ships make 17 lost and 53 damaged.
        ships.lossFleet = Core::RoundDown(float(sunk) * shareGone);
        ships.damagedFleet = sunk - ships.lossFleet;
        if (sunk == 0) continue;
        MoveShips(owner, {{shipId, ships.lossFleet}}, where, EArmyState::eDead);
        MoveShips(owner, {{shipId, ships.damagedFleet}}, where, EArmyState::eDamaged);
        // The owner's count of ships outside and the troop's own list have to shrink together.
        // Idle ships belong to no troop.
        if (fighter.troop.info) TakeOutOf(*fighter.troop->member, shipId, sunk);
        ReportDeed(owner, Deed::LoseShips, 0, ships.lossFleet);
        ReportDeed(owner, Deed::DamageShips, 0, ships.damagedFleet);
        ReportDeed(enemy->Owner(), Deed::SinkShips, TableManager::ShipSettings::Get(shipId)->Type, sunk);
    }
}

/// Each attacker loads what he can of what the storage does not protect, as evenly as that allows.
std::vector<Goods> Fight::Plunder(Player& loser) const {
    const auto safe = std::int64_t(Attributes(loser)[AttributeType::MaxResourceProtectedAdd]);
    std::vector<Goods> booty;
    for (const Fighter& fighter : _fighters) {
        // Defenders get an empty entry too, so that the places match those in _fighters.
        Goods& share = booty.emplace_back();
        if (fighter.camp != CampType::Attacker) continue;
        std::array resources = Plunderable;
        // The scarcest goes first, and each may fill an even part of the room that is left, so
        // what it cannot fill passes on to the next. With room for 100 and 10, 20, 50 and 60
        // unprotected, the parts are 25, 30, 35 and 35, and 10, 20, 35 and 35 are loaded.
        std::ranges::stable_sort(resources, {}, [&](Currency resource) { return AmountOf(loser, resource); });
        std::int64_t room = CapacityOf(fighter.troop);
        for (auto left = std::ssize(resources); const Currency resource : resources) {
            // Below zero when the stock is smaller than the protected amount. Such a resource is
            // skipped but has still counted down left, so its part of the room goes to the others.
            const std::int64_t amount = std::min(AmountOf(loser, resource) - safe, room / left--);
            if (amount < 1) continue;
            // Taken off at once, so that the next attacker finds only what this one has left.
            // Though the method is const, it changes the loser's stock and the troops' cargo.
            Change(loser, resource, -amount);
            room -= share[int(resource)] = amount;
        }
        fighter.troop->cargos = ListOf(share);
    }
    return booty;
}

void Fight::Disperse(bool haveAttackersWon) {
    MapBattle over;
    over.areaObjId = TargetId();
    // Has no units, which tells the watchers that the battle is over. Without a computer it was
    // never shown.
    if (_computer) Kingdom::Of(_server).ShowBattle(over);
    for (const Fighter& fighter : _fighters) {
        const PlayerTroop& troop = fighter.troop;
        if (fighter.camp != CampType::Defender || !troop.info) continue;
        const auto target = troop.Destination();
        // A reinforcement stays only if the defence held, it was not told to leave, it has ships
        // left and the target still exists on its owner's side.
        if (haveAttackersWon || fighter.leavesAfterwards || troop->member->fleet.empty() || !target ||
            !target->IsOnSideOf(fighter.Owner())) {
            TurnHome(troop);
        } else {
            SetStatus(troop, ETroopStatus::eARRIVED);
            ShowStationed(*target, troop);
        }
    }
    // An attacker even if he had no warships, since Enlist keeps such fighters as well.
    const PlayerTroop& leader = _fighters.front().troop;
    if (haveAttackersWon && leader->type == ETroopType::eGATHER_RESOURCE) Station(leader);
    // These steps are given the campaign's troops, so they have to run before the campaign ends.
    if (haveAttackersWon && Kingdom::Of(_server).Find<MapBuilding>(TargetId()))
        for (const auto step : Rules::All().buildings.beaten) step(TargetId(), TroopsIn(_server, *_campaign));
    EndCampaign(_server, _campaign->id);
}

/// For a campaign whose target has gone, moved or ceased to be an enemy.
void CallOff(Server& server, const Wire::RallyInfo& campaign) {
    // Defenders are in a battle here only after a restart.
    for (const PlayerTroop& troop : StationedAt(server, campaign.enemyside->areaObjectId))
        if (troop->status == ETroopStatus::eBATTLE) SetStatus(troop, ETroopStatus::eARRIVED);
    for (const PlayerTroop& troop : TroopsIn(server, campaign)) {
        if (troop->type == ETroopType::eGATHER_RESOURCE) Station(troop);
        if (!troop.IsStationed()) ReportFailure(troop);
    }
    // Needed for StepFights to get on: NextToFight would otherwise offer the same campaign again
    // and again.
    EndCampaign(server, campaign.id);
}

/// Null when there is none that can begin.
Campaign NextToFight(Server& server, const Fights& fights) {
    if (fights.size() >= MostFightsAtOnce) return nullptr;
    // A campaign already marked as in battle is taken too when no fight runs at its target: its
    // battle was lost from memory in a restart and has to begin again.
    for (const Campaign& campaign : AllCampaigns(server))
        if ((campaign->status == EGuildRallyStatus::eRALLY_WAITING ||
             campaign->status == EGuildRallyStatus::eRALLY_BATTLE) &&
            std::ranges::count(fights, campaign->enemyside->areaObjectId.Value(), &Fight::TargetId) == 0)
            return campaign;
    return nullptr;
}

}  // namespace

// Steps the old battles before it begins new ones, so a place that becomes free is filled in the
// same call. A new battle has its first round in the next call.
void StepFights(Server& server) {
    Fights& fights = server.Service<Fights>();
    for (auto fight = fights.begin(); fight != fights.end();) fight = fight->Step() ? fights.erase(fight) : ++fight;
    // Each turn either adds a fight at a target that had none or ends a campaign, so the loop runs
    // out.
    while (const Campaign campaign = NextToFight(server, fights)) {
        const PlayerTroop leader = TroopsIn(server, *campaign).front();
        const auto target = leader.Destination();
        // The target may have moved since the leader set out, or may no longer be open to his
        // attack, so both are checked at the last moment.
        if (target && target->place.x == leader->destination->x && target->place.y == leader->destination->y &&
            CheckAttack(*leader.owner, *target) == EErrorCode::eEC_Success)
            fights.emplace_back(campaign, *target);
        else
            CallOff(server, *campaign);
    }
}

// Only leaves a mark: the troop fights on to the end, and Disperse then sends it home even if the
// defence has held.
void LeaveAfterFight(const PlayerTroop& troop) {
    for (Fight& fight : troop.GetServer().Service<Fights>()) fight.MarkLeaving(troop);
}

}  // namespace Standin
