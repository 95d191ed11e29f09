// Many players who give all kinds of orders at random, without clients.

#include <gmock/gmock.h>

#include <random>

#include "engine/TestWorld.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "social/Records.h"
#include "tables/Formula.h"
#include "tables/world/StageSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/AllianceAffairs.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/battle/Stages.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/world/Campaigns.h"

namespace Standin {
namespace {

// Lets twelve players in three alliances throw random orders at the server's rules and checks
// after each pause that the books still balance. GiveAnOrder picks a player, a target and a
// request, and Ask hands the request straight to its rule, noting in granted which kinds succeed.
// Pass moves the clock, steps the server and compares each player's troops, ships, jobs and
// garrison, noting in typesSeen the types of troops under way. The random numbers start from a
// fixed seed, so a failing round can be repeated.
class WarTest : public testing::Test {
protected:
    static constexpr int PlayerCount = 12, AllianceCount = 3, Destroyer = 201, Worker = 501;

    WarTest() {
        for (int index = 0; index < PlayerCount; ++index) {
            Player& player = *players.emplace_back(&server.PlayerOf(std::uint64_t(index + 1)));
            const Square place = FreePlace(2);
            kingdom.MoveCapital(player, place.x, place.y, {});
            player.Kept<Wire::MSG_GS2CL_TECH_LOAD_RESPONSE>().techLevelId = {10030301};
            // The first four are the items that GiveAnOrder later uses up, and 21 is the cargo its
            // troops load.
            Give(player, {{27101, 500}, {27201, 500}, {28701, 500}, {27301, 500}, {21, 1'000'000}});
            // The first three players found the alliances, and the others join in turn: player 3
            // goes to that of player 0, player 11 to that of player 2. Founders must therefore
            // come first, and each alliance starts with four members.
            if (index < AllianceCount)
                FoundAlliance(player, "Alliance " + std::to_string(index), "A" + std::to_string(index));
            else
                AdmitToAlliance(*AllianceOf(*players[std::size_t(index % AllianceCount)]), player);
            // Capitals make up 12 of the 24 targets; the other 12 are the map objects added below,
            // four in each of three rounds.
            targets.push_back(Target::CapitalOf(player)->id);
        }
        for (int index = 0; index < 3; ++index) {
            Add<MapField>("tileId: 2101 amount: 3000");
            Add<MapField>("isSuper: 1 tileId: 2101 amount: 3000");
            Add<MapAlien>("alienId: 101 restHp: 9000 finishTimeOffset: 2000000000");
            Add<MapBuilding>(
                Core::Format("buildingId: 100002 packGuildId: {0}", AllianceIdOf(*players[std::size_t(index)])));
        }
    }

    // From 0 to limit - 1. The limit must not be 0, so callers with a list that may be empty check
    // that first.
    int Below(std::size_t limit) { return int(random() % limit); }
    Player& AnyPlayer() { return *players[std::size_t(Below(players.size()))]; }
    Square FreePlace(int size) { return kingdom.FreePlaceNear({200 + Below(60), 200 + Below(60), size}); }
    template <class Object>
    void Add(const std::string& fields) {
        const Square place = FreePlace(4);
        const std::string position = Core::Format(" positionX: {0} positionY: {1}", place.x, place.y);
        // Ids are only ever added to targets, so an order may also aim at something that has left
        // the map since.
        targets.push_back(kingdom.Add(*Social::Parsed<Object>(fields + position)).areaObjId);
    }

    // Finds the rule by the schema of the request and applies it without a client in between. A
    // refusal is no failure here, as random orders often make no sense; the response is dropped,
    // and only a success is recorded.
    template <class Request>
    void Ask(Player& player, const std::string& fields) {
        const Rules::Rule& rule = Rules::All().requests.at(&Request::Schema);
        // Brings the player up to the present before the rule looks at him.
        server.PassTime(player);
        if (rule.apply(player, *Social::Parsed<Request>(fields), rule.response->create().get()) ==
            EErrorCode::eEC_Success)
            granted.insert(&Request::Schema);
    }

    /// Now and then a member is expelled, wherever his troops are, and joins any alliance.
    void ChangeSides(Player& player) {
        Alliance& old = *AllianceOf(player);
        // Leaders stay, because the first three players are used to look up the alliances, here
        // and in the constructor, and must always have one. Of the others one in four goes.
        if (&old.Leader() == &player || Below(4) != 0) return;
        AllianceAffairs::Dismiss(old, player);
        // The draw is among all three alliances, so he may come back to the one he has just left.
        AdmitToAlliance(*AllianceOf(*players[std::size_t(Below(AllianceCount))]), player);
    }

    void GiveAnOrder() {
        using namespace Wire;
        Player& player = AnyPlayer();
        const int ship = Below(4) == 0 ? Worker : Destroyer;
        // Five ships of the chosen kind go from dead to idle before each order, so that losses do
        // not bring the war to a standstill.
        MoveShips(player, {{ship, 5}}, EArmyState::eDead, EArmyState::eIdle);
        const std::uint64_t target = targets[std::size_t(Below(targets.size()))];
        // Doubled braces come out as single ones: "member { fleet { nShipId: 201 nCount: 3 } }".
        // The count runs from 1 to 8 and so may exceed what is in port.
        const std::string member =
            Core::Format("member {{ fleet {{ nShipId: {0} nCount: {1} }} }}", ship, 1 + Below(8));
        const auto& campaigns = AllCampaigns(server);
        // Any rally will do, also that of another alliance; 0 stands for none, and an ordinary
        // attack may carry the id as well. The troop below is chosen in the same way, but among
        // the player's own.
        const int rally = campaigns.empty() ? 0 : campaigns[std::size_t(Below(campaigns.size()))]->id.Value();
        const auto troops = TroopsOf(player);
        const int troop = troops.empty() ? 0 : troops[std::size_t(Below(troops.size()))]->id.Value();
        // Types run from 1 to 9. Scouting has a price of its own, for a capital of level 1; the
        // rest offer 6.
        const int type = 1 + Below(9), cost = type == int(ETroopType::eSCOUT) ? Formula::ScoutCapitalRequirement(1) : 6;
        const Square place = FreePlace(2);
        // Cases 0 to 9 come up once in twenty each, and the numbers 10 to 19 fall to the default,
        // so that half of the orders send out a troop.
        switch (Below(20)) {
            case 0:
                return Ask<MSG_CL2GS_GUILD_CREATE_RALLY_REQUEST>(
                    player, Core::Format("rallyTime: 30 {0} target {{ id: {1} }}", member, target));
            case 1:
                return Ask<MSG_CL2GS_GUILD_START_RALLY_REQUEST>(player, Core::Format("rallyId: {0}", rally));
            case 2:
                return Ask<MSG_CL2GS_RECALL_TROOP_REQUEST>(player, Core::Format("troopId: {0}", troop));
            case 3:
                return Ask<MSG_CL2GS_REPATRIATE_ALL_REINFORCEMENTS_REQUEST>(player, "");
            case 4:
                return Ask<MSG_CL2GS_USE_ITEM_REQUEST>(
                    player, Core::Format("itemId: {0} amount: 1 parameters {{ iParams: {1} u64iParams: {2} }}",
                                         std::array{27101, 27201, 28701}[std::size_t(Below(3))], troop, player.Id()));
            case 5:
                return Ask<MSG_CL2GS_USE_ITEM_REQUEST>(
                    player, Core::Format("itemId: 27301 amount: 1 parameters {{ iParams: {0} iParams: {1} }}", place.x,
                                         place.y));
            case 6:
                return Ask<MSG_CL2GS_GUILD_DELETE_RALLY_REQUEST>(player, Core::Format("rallyId: {0}", rally));
            case 7:
                return Ask<MSG_CL2GS_RECALL_BATTLE_TROOP_REQUEST>(player, Core::Format("troopId: {0}", troop));
            case 8:
                return Ask<MSG_CL2GS_GUILD_RECALL_RALLY_REQUEST>(
                    player, Core::Format("rallyId: {0} recallPlayerId: {1}", rally, AnyPlayer().Id()));
            case 9:
                return ChangeSides(player);
            default:
                Ask<MSG_CL2GS_CREATE_TROOP_REQUEST>(
                    player, Core::Format("troop {{ type: {0} rallyId: {1} cost: {2} {3} destination {{ id: {4} }} "
                                         "cargos {{ id: 21 amount: 50 }} }}",
                                         type, rally, cost, member, target));
        }
    }

    // Its assertions return from here only, so callers wrap it in ASSERT_NO_FATAL_FAILURE.
    void Pass(int seconds) {
        server.Jump(std::chrono::seconds(seconds));
        server.Step();
        for (Player* const player : players) {
            // Each ship that counts as outside must sail in some troop, and the other way round.
            ASSERT_EQ(CountShips(TroopsOf(*player)), CountOf(ShipsIn(*player, EArmyState::eOutside)));
            // A troop with a leg has exactly one job that ends it. A job left over, or a troop
            // without one, would show as a difference.
            ASSERT_EQ(std::ranges::count_if(JobsOf(*player), [](auto& job) { return IsLegOfTroop(*job); }),
                      std::ranges::count_if(TroopsOf(*player), [](auto& troop) { return troop.Leg() != nullptr; }));
            for (const PlayerTroop& troop : TroopsOf(*player)) {
                // A rally may not vanish while a troop still refers to it.
                ASSERT_TRUE(troop->rallyId == 0 || FindCampaign(server, troop->rallyId));
                typesSeen.insert(troop->type);
            }
            const Target home = *Target::CapitalOf(*player);
            // The size of the garrison is stored with the capital as well, and must follow the
            // troops that are stationed there.
            ASSERT_EQ(home.capital->garrisonArmySize, CountShips(StationedAt(server, home.id)));
        }
        for (const auto& field : kingdom.All().resourceTiles) ASSERT_GE(field->amount, 0);
    }

    // Members are built in this order and destroyed in reverse: the tables and the world come
    // before the server and outlast it, and the kingdom is taken from a server that already
    // exists.
    TableManager::ContentTables tables;
    Engine::TestWorld world;
    Server server{{}};
    Kingdom& kingdom = Kingdom::Of(server);
    std::mt19937 random{7};
    std::vector<Player*> players;
    std::vector<std::uint64_t> targets;
    std::set<const Protocol::RecordSchema*> granted;
    std::set<int> typesSeen;
};

TEST_F(WarTest, NoShipIsLostTrackOfAndAllComesToRest) {
    // 9000 orders in 6000 seconds of the server's time, six before each check.
    for (int round = 0; round < 1500; ++round) {
        for (int count = 0; count < 6; ++count) GiveAnOrder();
        ASSERT_NO_FATAL_FAILURE(Pass(4)) << "round " << round;
    }
    // Ask is called in ten ways for nine kinds of request, as two of the cases use items.
    EXPECT_THAT(granted, testing::SizeIs(testing::Ge(7))) << "two of the nine succeed only rarely";
    EXPECT_THAT(typesSeen, testing::SizeIs(9));

    for (int round = 0; round < 40; ++round) {
        // Repeated in each round, since a troop that is still sailing may reach its target only
        // after the call.
        for (const std::uint64_t id : targets) SendAllHome(server, id);
        ASSERT_NO_FATAL_FAILURE(Pass(600));
    }
    // With no new orders, 40 rounds of 600 seconds must be enough for every troop and rally to
    // end, on the map as well as in the players' records.
    EXPECT_THAT(TroopsWhere(server, [](auto&) { return true; }), testing::IsEmpty());
    EXPECT_THAT(AllCampaigns(server), testing::IsEmpty());
    EXPECT_THAT(kingdom.All().troops, testing::IsEmpty());
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

TEST_F(WarTest, ADuelLeavesWorkersAndShipsThatTheTablesLackInPort) {
    // Both stacks lie idle in port when the duel is judged, which must be won without a complaint
    // about either.
    MoveShips(*players[0], {{Worker, 5}, {901, 5}}, EArmyState::eDead, EArmyState::eIdle);
    EXPECT_TRUE(JudgeDuel(*players[0], *TableManager::PVPStageSettings::Get(1), 1));
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

}  // namespace
}  // namespace Standin
