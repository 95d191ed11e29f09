#include "samples/Meanwhile.h"

#include "core/types/EnumNames.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/WorldMap.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/growth/TechSettings.h"
#include "tables/ships/CaptainSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/AllianceAffairs.h"
#include "tools/standin/rules/base/City.h"
#include "tools/standin/rules/captains/Crew.h"
#include "tools/standin/rules/events_and_quests/Scores.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/jobs/Jobs.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/ships/Ships.h"
#include "tools/standin/rules/social/Mail.h"

namespace Samples {

using namespace Standin;

namespace {

/// Of a game master: {"setcitybuildinglevel", "1", "5"}.
void Command(Player& player, const std::vector<std::string>& words) {
    // The first word selects the command and the rest are its arguments, so the list must not be
    // empty. An unknown command throws.
    Rules::All().commands.at(words.front())(player, std::span(words).subspan(1));
}

/// As another device of the player's would ask.
template <class Request>
void Ask(Player& player, const Request& request) {
    // Rules are found by the address of the request type's schema; a request without a rule
    // throws.
    const auto& rule = Rules::All().requests.at(&Request::Schema);
    // The rule needs a response of its own type to fill in. It is dropped afterwards, since the
    // player's own client did not ask.
    const auto response = rule.response->create();
    rule.apply(player, request, response.get());
}

void ChangePort(Player& player) {
    // Each occupied space goes up one level, so a building of level 4 is sent as "5". Spaces
    // without a building, or with id 0, are passed over.
    for (int spaceId = 1; spaceId <= 40; ++spaceId)
        if (const auto* const building = BuildingOn(player, spaceId); building && building->id != 0)
            Command(player, {"setcitybuildinglevel", std::to_string(spaceId), std::to_string(building->level + 1)});
    // Goes over a copy of the list, because speeding up a job may finish it and remove it from the
    // original. Legs of troops are left to run.
    for (const auto& job : std::vector(JobsOf(player)))
        if (!IsLegOfTroop(*job)) SpeedUpJob(player, job->uId, 100);
    // An id is raised only if the table has a row for the next one, so a technology at its last
    // level stays there.
    for (int& level : player.Kept<Wire::MSG_GS2CL_TECH_LOAD_RESPONSE>().techLevelId)
        if (TableManager::TechLevelSettings::Get(level + 1)) ++level;
    // Technologies not yet learnt begin at level 1: TechID 12 would be entered as 1201. This
    // follows the raising above, so the new entries are not lifted a second time.
    for (const auto& row : TableManager::TechSettings::GetAll())
        if (TechLevel(player, row.TechID) == 0)
            player.Kept<Wire::MSG_GS2CL_TECH_LOAD_RESPONSE>().techLevelId.push_back(row.TechID * 100 + 1);

    Wire::MSG_CL2GS_ALLOCATE_WORKS_BUREAU_REQUEST policy;
    policy.worksPolicy = 3;
    Ask(player, policy);
    Wire::MSG_CL2GS_INSTANT_BUILD_POWER_TOWER_REQUEST tower;
    tower.powerTowerId = 101;
    tower.powerTowerCount = 1;
    Ask(player, tower);
}

void ChangeGate(Player& player) {
    Wire::MSG_CL2GS_GATE_SET_CAPTAIN_REQUEST captains;
    // Takes the first two captains and puts each in front, so they are sent in reverse order: A
    // and B become B, A. With fewer captains the list is just shorter.
    for (const auto& captain : player.Kept<Wire::MSG_GS2CL_LOAD_CAPTAINS_RESPONSE>().captains)
        if (captains.captainId.size() < 2) captains.captainId.insert(captains.captainId.begin(), captain->id);
    Ask(player, captains);
    Wire::MSG_CL2GS_GATE_SET_BATTLE_PRIORITY_REQUEST priorities;
    priorities.battleship = 4;
    priorities.destroyer = 3;
    priorities.submarine = 2;
    priorities.aircraftCarrier = 1;
    priorities.power = 0;
    Ask(player, priorities);
}

void ChangeForces(Player& player) {
    MoveShips(player, {{201, 17}, {203, 13}, {301, 3}}, EArmyState::eDead, EArmyState::eIdle);
    MoveShips(player, {{201, 5}}, EArmyState::eDead, EArmyState::eDamaged);
    for (const auto& captain : player.Kept<Wire::MSG_GS2CL_LOAD_CAPTAINS_RESPONSE>().captains) {
        if (captain->quality < 5) captain->quality = captain->quality + 1;
        GainCaptainExp(player, captain->id, 1000);
    }
    // Adds the first captain of the table whom the player lacks, and only that one. If he has them
    // all, nothing is added. The newcomer misses the experience given above, as that loop is
    // already over.
    for (const auto& row : TableManager::CaptainSettings::GetAll()) {
        if (FindCaptain(player, row.CaptainID)) continue;
        Wire::CaptainInfo& captain = AddTo(player.Kept<Wire::MSG_GS2CL_LOAD_CAPTAINS_RESPONSE>().captains);
        captain.id = row.CaptainID;
        captain.level = captain.quality = captain.rank = 1;
        break;
    }
    Command(player, {"passpvestage", "2"});
}

void ChangeStock(Player& player) {
    Give(player, {{21, 10'000}, {22, 11'000}, {23, 12'000}, {24, 13'000}, {GoldItem, 1500}, {20101, 3}, {20201, 2}});
    GainExp(player, 1000);
    GainVipExp(player, 500);
    for (const Deed deed : {Deed::WinAttack, Deed::ClearStage, Deed::TradeAtPort, Deed::HelpMember})
        ReportDeed(player, deed);
    Command(player, {"refreshallgoods"});
    ++player.Number("talent points");
    Wire::MSG_CL2GS_ADD_BOOKMARK_REQUEST place;
    // The request holds its bookmark by pointer, so the packet must exist before its fields are
    // set.
    place.bookmark = std::make_shared<Wire::BookmarkPacket>();
    place.bookmark->title = "Reef";
    place.bookmark->positionX = place.bookmark->positionY = 300;
    place.bookmark->kingdomId = place.bookmark->blocksize = 1;
    Ask(player, place);
    SendSystemMail(player, "News", {"Something has come.", {}}, {{20101, 1}});
}

void ChangeAlliance(Player& player, Alliance& alliance) {
    Wire::GuildData changes;
    // The text is written both to the alliance's own data and to the message of changes; without
    // the first, a later load would still show the old bulletin.
    changes.bulletin = alliance.Data().bulletin = "We meet at eight.";
    NotifyAlliance(alliance, changes);
    // The number depends on the size of the alliance: with 5 members it is 995, and once that
    // player has been admitted the next call takes 996.
    Player& newcomer = player.GetServer().PlayerOf(990 + alliance.Members().size());
    ProfileOf(newcomer).Name = "Newcomer";
    // Comes before the contribution, the tax and the post, so that the newcomer does all of these
    // as a member.
    AdmitToAlliance(alliance, newcomer);
    Contribute(newcomer, 700);
    GiveAllianceGift(alliance, AllianceAffairs::UsualGift);
    ChangeAllianceFunds(alliance, 5000, 3);
    TaxForAlliance(alliance, newcomer, 21, 5000);
    Wire::MSG_CL2GS_GUILD_WRITE_BOARD_REQUEST post;
    post.packGuildId = alliance.Id();
    post.text = "Fair winds to all.";
    // Asked in the newcomer's name, so the post comes from somebody other than the player.
    Ask(newcomer, post);
    // Declares only the first neutral alliance hostile and then stops, so each call uses up one
    // more; without a neutral one, nothing happens.
    for (Alliance* const other : AllAlliances(player.GetServer()))
        if (other != &alliance && RelationBetween(alliance, other->Id()) == EGuildRelation::eNeutral) {
            Wire::MSG_CL2GS_GUILD_UPDATE_RELATION_REQUEST relation;
            relation.targetPackGuildId = other->Id();
            relation.relationType = EGuildRelation::eHostile;
            Ask(player, relation);
            break;
        }
    // Flips one bit for each position below the leader: a flag of 5 becomes 1, and 1 becomes 5. A
    // second call therefore turns it back.
    for (const auto& position : alliance.Kept<AllianceAffairs::Roster>().guildPosition)
        if (position->level < AllianceAffairs::LeaderLevel) position->flag = position->flag ^ 4;
}

}  // namespace

void LetTheWorldMoveOn(Player& player) {
    // The clock has to jump first, so that what falls due within the twenty minutes is settled for
    // the player before the changes below build on it.
    player.GetServer().Jump(std::chrono::minutes(20));
    player.GetServer().PassTime(player);
    ChangePort(player);
    ChangeForces(player);
    ChangeGate(player);
    ChangeStock(player);
    if (Alliance* const alliance = AllianceOf(player)) ChangeAlliance(player, *alliance);
}

}  // namespace Samples
