/*
 * Settles what a troop does when its march is over: fight an alien, scout a target, hand over
 * goods or report that it came for nothing. A fight takes two calls in order. AttackAlien takes
 * the hit points at once, keeps a report with the troop's owner and starts a leg for the display;
 * LeaveAlien then finds that report by the troop's id, pays the reward, mails it and turns the
 * troop home. Scout and Deliver do their work in a single call and do not turn the troop home
 * themselves.
 */
#include "tools/standin/rules/world/Errands.h"

#include "core/config/ConstantDefine.h"
#include "core/text/ORVUtility.h"
#include "core/types/Saturate.h"
#include "core/types/ToInteger.h"
#include "player/system/AttributeType.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Records.h"
#include "protocol/messages/Session.h"
#include "tables/base/BuildingSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/ships/ShipSettings.h"
#include "tables/world/AliensSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/base/City.h"
#include "tools/standin/rules/captains/Crew.h"
#include "tools/standin/rules/events_and_quests/Scores.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/social/Mail.h"

namespace Standin {

namespace {

using TableManager::AliensSetting;

constexpr int CruiseDamageBonus = 140600, CruiseCostBonus = 140800;

/// The reports of battles that the map still shows, each with its troop's id as its group.
using ReportsToCome = Wire::MailCache;

// Sums attack times count over the ships, each weighted by the alien's factor for its type, then
// applies the bonus and takes off the defence. 100 ships of attack 10 at factor 1.5 make 1500; a
// bonus of 0.5 makes 2250, and a defence of 300 leaves 1950. The result is at least 1, because
// AttackAlien divides by it.
std::int64_t DamageOfOneBlow(const PlayerTroop& troop, const AliensSetting& alien) {
    const std::array byShipType{alien.BySub, alien.ByDs, alien.ByAr, alien.ByBt};
    double damage = 0;
    for (const auto& [shipId, count] : troop.ShipsAboard()) {
        const auto* const ship = TableManager::ShipSettings::Get(shipId);
        if (!ship) continue;
        // Types count from 1. A type of 0 wraps to a huge index and, like one above 4, falls back
        // to a factor of 1.
        const auto type = std::size_t(ship->Type - 1);
        damage += double(ship->Attack * count) * (type < byShipType.size() ? byShipType[type] : 1);
    }
    return std::max(Core::RoundDown(damage * (1 + Attributes(*troop.owner)[CruiseDamageBonus])) - alien.Defence, 1);
}

/// Gives them, and adds them to the report.
void RewardBlows(const PlayerTroop& troop, Wire::AlienReport& report) {
    Player& player = *troop.owner;
    const AliensSetting& alien = *TableManager::AliensSettings::Get(report.alienId);
    const int blows = report.damageMultiplier;
    // The first reward is paid for each blow, the second once, when the alien is dead. Both go
    // into one sum by item for the report.
    Goods reward = GiveReward(player, alien.AliensReward1, blows);
    if (report.restHp == 0) {
        for (const auto& [itemId, amount] : GiveReward(player, alien.Reward)) reward[itemId] += amount;
        if (Alliance* const alliance = alien.GuildGift != 0 ? AllianceOf(player) : nullptr)
            GiveAllianceGift(*alliance, alien.GuildGift);
        ReportDeed(player, Deed::DefeatAlien, alien.Level);
    }
    ReportDeed(player, Deed::AttackAlien, alien.Level, blows);
    Give(player,
         {{int(EItemType::eEXP), alien.PlayerExp * blows}, {int(EItemType::eANTIMATTER), alien.Antimatter * blows}});
    report.reward = ListOf(reward);
    // The report carries the experience for one blow, with the number of blows beside it in
    // damageMultiplier, though the player gets the product: at 50 and 4 blows he gains 200 and the
    // report holds 50.
    report.playerExp = alien.PlayerExp;
    report.captain = ArmyOf(troop)->captain;
    for (const auto& captain : report.captain) {
        GainCaptainExp(player, captain->id, alien.CaptainExp * blows);
        captain->exp = alien.CaptainExp;
    }
}

Wire::ScoutReport ReportAbout(Player* player, const Target& target) {
    Wire::ScoutReport report;
    report.playerPosition = target.Position();
    report.guildName = ShortNameOfAlliance(*target.server, target.AllianceId());
    if (!player) return report;
    const Wire::PlayerBaseAttribute& profile = ProfileOf(*player);
    report.playerName = profile.Name;
    report.playerPhoto = PhotoOf(profile);
    report.playerLevel = profile.Level;
    report.playerPower = Core::Saturate(profile.TotalPower);
    return report;
}

void DescribeArmy(Wire::ArmyReport& report, Player& owner, const Ships& ships) {
    report.playerName = ProfileOf(owner).Name;
    for (const auto& [shipId, count] : ships) {
        Wire::FleetReport& fleet = AddTo(report.fleet);
        fleet.id = shipId;
        fleet.size = ORVUtility::ConvertIntToStringWithCommas(count);
    }
}

}  // namespace

int EnergyFor(Player& player, const MapAlien& alien) {
    const int usual = TableManager::AliensSettings::Get(alien.alienId)->RequiredEnergy;
    // Halves go to the even number: a usual cost of 10 with a bonus of -0.75 gives 2.5 and so 2.
    // At least 1 is due, since AttackAlien divides by the result.
    return std::max(Core::RoundHalfToEven((float(Attributes(player)[CruiseCostBonus]) + 1) * float(usual)), 1);
}

void AttackAlien(const PlayerTroop& troop, const Target& target) {
    Player& player = *troop.owner;
    MapAlien& alien = *target.alien;
    const AliensSetting& row = *TableManager::AliensSettings::Get(alien.alienId);
    const int energy = EnergyFor(player, alien);
    const std::int64_t blow = DamageOfOneBlow(troop, row);
    // Strikes as often as it takes to kill, as far as the energy in troop->cost reaches, and at
    // least once. With 1000 hit points and blows of 300, (1000 + 299) / 300 gives 4; a cost of 30
    // at 10 a blow allows 3, so 900 are taken and 100 remain.
    const auto blows =
        int(std::clamp<std::int64_t>((alien.restHp + blow - 1) / blow, 1, std::max(troop->cost / energy, 1)));
    troop->cost = std::max(troop->cost - blows * energy, 0);

    Wire::MailContent& mail = AddTo(player.Kept<ReportsToCome>().mails);
    mail.u64GroupId = std::uint64_t(troop->id.Value());
    mail.alienReport = std::make_shared<Wire::AlienReport>();
    Wire::AlienReport& report = *mail.alienReport;
    report.alienId = alien.alienId;
    report.damageMultiplier = blows;
    report.damage = int(std::min<std::int64_t>(blow * blows, alien.restHp));
    // Taken off at once and not after the display, so a troop that arrives meanwhile meets the
    // weakened alien.
    report.restHp = alien.restHp -= report.damage;
    report.battleResult = alien.restHp == 0 ? "{Mail_AlienDefeated}" : "{Mail_AlienDamaged}";
    report.battlePosition = target.Position();
    report.playerName = ProfileOf(player).Name;
    report.playerPhoto = PhotoOf(ProfileOf(player));
    report.guildName = ShortNameOfAlliance(player.GetServer(), AllianceIdOf(player));
    for (const auto& [shipId, count] : troop.ShipsAboard()) {
        Wire::BattleReportFleetDetail& detail = AddTo(report.fleetDetail);
        detail.shipId = shipId;
        detail.survivalFleet = int(count);
    }

    // The leg comes first, because its times say when the alien's animation ends: begun at 1000
    // for 10 seconds, at 1010. LeaveAlien compares that with the clock.
    const auto display = StartLeg(troop, TableManager::ParameterSettings::SingleSetting().CruiseBattleTime);
    SetStatus(troop, ETroopStatus::eBATTLE);
    NotifyLeg(troop);
    alien.alienState = alien.restHp == 0 ? EAlienState::eALIEN_DEAD : EAlienState::eALIEN_BATTLE;
    alien.alienAnimationSec = display->startTimeOffset + display->duration;
    alien.combatUnit = std::make_shared<Wire::CombatUnit>();
    alien.combatUnit->army = ArmyOf(troop);
    Kingdom::Of(player).Announce(target.id);
}

void LeaveAlien(const PlayerTroop& troop) {
    auto& reports = troop.owner->Kept<ReportsToCome>().mails;
    const auto own = std::ranges::find_if(
        reports, [&](const auto& mail) { return mail->u64GroupId == std::uint64_t(troop->id.Value()); });
    if (own != reports.end()) {
        // If the alien's row is gone from the table nothing is paid, but the report still goes
        // out. Erasing it afterwards keeps its reward from being paid twice.
        if (TableManager::AliensSettings::Has((*own)->alienReport->alienId)) RewardBlows(troop, *(*own)->alienReport);
        SendReport(*troop.owner, *(*own)->alienReport);
        reports.erase(own);
    }
    const auto target = troop.Destination();
    // The alien comes to rest only if no later fight has moved the end of its animation past the
    // present. One that is dead stays dead.
    if (target && target->alien->alienState == EAlienState::eALIEN_BATTLE &&
        target->alien->alienAnimationSec <= troop.owner->Now()) {
        target->alien->alienState = EAlienState::eALIEN_IDLE;
        target->alien->combatUnit = nullptr;
        Kingdom::Of(*troop.owner).Announce(target->id);
    }
    TurnHome(troop);
}

void Scout(const PlayerTroop& troop, const Target& target) {
    Player* const holder = target.Holder();
    Wire::ScoutReport report = ReportAbout(holder, target);
    report.informationCenterLevel = BuildingLevel(*troop.owner, ConstantDefine::InformationCenterId);
    if (target.capital) {
        // Brings the holder up to date before his resources, ships and buildings are read. A
        // capital must have a holder here, while a field or building may have none.
        troop.GetServer().PassTime(*holder);
        // The amounts carry no ids, so their order is what tells them apart.
        for (const Currency resource : {Currency::Food, Currency::Metal, Currency::Oil, Currency::Uranium})
            report.resourceAmount.push_back(ORVUtility::ConvertIntToStringWithCommas(AmountOf(*holder, resource)));
        report.defender = std::make_shared<Wire::ArmyReport>();
        DescribeArmy(*report.defender, *holder, ShipsIn(*holder, EArmyState::eIdle));
        for (const auto& row : TableManager::BuildingSettings::GetAll()) {
            const int level = BuildingLevel(*holder, row.BuildingID);
            if (level == 0) continue;
            Wire::PlayerCityBuilding& building = AddTo(report.building);
            building.id = row.BuildingID;
            building.level = level;
        }
    } else if (target.field) {
        report.resourceTileID = target.field->tileId;
        report.isSuper = target.field->isSuper == 1;
    } else {
        report.worldBuildingId = target.building->buildingId;
        report.worldBuildingLevel = target.building->level;
    }
    const std::vector<PlayerTroop> stationed = StationedAt(troop.GetServer(), target.id);
    report.reinforcementCount = ORVUtility::ConvertIntToStringWithCommas(CountShips(stationed));
    for (const PlayerTroop& guard : stationed)
        DescribeArmy(AddTo(report.reinforcement), *guard.owner, guard.ShipsAboard());

    SendReport(*troop.owner, report);
    if (holder)
        SendReport(*holder, ReportAbout(troop.owner, *Target::CapitalOf(*troop.owner)),
                   EMailType::eMailType_BeScoutReport);
    ReportDeed(*troop.owner, Deed::Scout);
}

double ArrivingShare(Player& sender) {
    // The attribute is read as the share lost on the way and held to 0.99, so at least a hundredth
    // arrives; 0.25 lets 0.75 through.
    return 1 - std::clamp(Attributes(sender)[AttributeType::ResourceSupplyRateAdd], 0.0, 0.99);
}

void Deliver(const PlayerTroop& troop, const Target& target) {
    Player &sender = *troop.owner, &receiver = *target.Holder();
    const double arriving = ArrivingShare(sender);
    Goods arrived;
    // The exchange empties the troop's hold, so the goods cannot be delivered twice. Each cargo is
    // rounded by itself: 10 at 0.75 make 7.5 and so 8.
    for (const auto& cargo : std::exchange(troop->cargos, {}))
        arrived[cargo->id] += Core::RoundHalfToEven(cargo->amount * arriving);
    // Time passes for the receiver before the goods are added, so that it is reckoned on his old
    // stock.
    troop.GetServer().PassTime(receiver);
    Give(receiver, arrived);
    for (const auto& [itemId, amount] : arrived) ReportDeed(sender, Deed::SendGoods, itemId, amount);
    for (const auto& [reader, other] : {std::pair(&sender, &receiver), {&receiver, &sender}}) {
        Wire::ResourceTransportReport report;
        report.isSender = reader == &sender;
        report.playerName = ProfileOf(*other).Name;
        report.playerPhoto = PhotoOf(ProfileOf(*other));
        report.cargoes = ListOf(arrived);
        SendReport(*reader, report);
    }
}

void ReportFailure(const PlayerTroop& troop) {
    const bool wasForResources =
        troop->type == ETroopType::eGATHER_RESOURCE || troop->type == ETroopType::eTRANSPORT_RESOURCE;
    const EMailType type = troop->type == ETroopType::eATTACK_ALIEN ? EMailType::eMailType_AlienResult
                           : wasForResources                        ? EMailType::eMailType_ResourceFailedReport
                                                                    : EMailType::eMailType_BattleFailedReport;
    // Mails of this kind are shown without their places.
    if (type == EMailType::eMailType_BattleFailedReport)
        return SendNotice(*troop.owner, type, "{Mail_MarchFailed}", {"{Mail_AttackFailed_Info}"});
    // The two other kinds of mail name the place, so the coordinates go along as text.
    SendNotice(*troop.owner, type, "{Mail_MarchFailed}",
               {"{Mail_MarchFailed_Info}",
                {std::to_string(troop->destination->x.Value()), std::to_string(troop->destination->y.Value())}});
}

}  // namespace Standin
