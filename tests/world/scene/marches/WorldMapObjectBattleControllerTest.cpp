/*
 * Battles on the map are tested from both ends. The first test hands fleets straight to the
 * function that picks the few ships which stand for them; the others let the server announce
 * battles on a port or an alien and watch the groups of ships, the sounds and the battle bar. A
 * battle with attackers starts or updates a group on its object, and one without units ends it.
 * The port exists only while the map scene is loaded, so these tests enter the map and wait for it
 * before they announce anything.
 */
#include "world/scene/marches/WorldMapObjectBattleController.h"

#include "alliance/flags/GuildFlagMixer.h"
#include "base/screens/hud/PortScreen.h"
#include "battle/formulas/CombatFleetBind.h"
#include "engine/device/Sound.h"
#include "player/system/PlayerSystem.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/world/Kingdom.h"
#include "world/map/MapNotices.h"
#include "world/map/MapWorld.h"
#include "world/scene/entry/WorldMapBattleInfoView.h"
#include "world/scene/entry/WorldSceneEntry.h"
#include "world/scene/marches/WorldMapShipBattleGroup.h"
#include "world/scene/marches/WorldMapShipModel.h"
#include "world/scene/tiles/DynamicObjectInWorldController.h"
#include "world/scene/tiles/WorldMapObject.h"

namespace {

using GameLogic::CampType;
constexpr int Submarine = 101, Destroyer = 201, Worker = 501, Unknown = 99999;

using BattleShips = MapWorld;

TEST_F(BattleShips, AFewStandForManyFleets) {
    // A number is a thousand for each type plus the place within it from 1, so the third destroyer
    // is 2003. The count grows far more slowly than the fleets: 11 fleets give 6 ships, 12 give 7
    // and 200 give 11.
    const struct {
        const char* name;
        std::map<int, int> fleets;  ///< of each ship
        std::vector<int> ships;     ///< by their numbers
    } cases[] = {{"one", {{Submarine, 1}}, {1001}},
                 {"six for up to eleven", {{Destroyer, 11}}, {2001, 2002, 2003, 2004, 2005, 2006}},
                 {"then one more", {{Submarine, 12}}, {1001, 1002, 1003, 1004, 1005, 1006, 1007}},
                 {"11 at most", {{Submarine, 200}}, {1001, 1002, 1003, 1004, 1005, 1006, 1007, 1008, 1009, 1010, 1011}},
                 {"each type its share", {{Submarine, 1}, {Destroyer, 9}}, {1001, 2001, 2002, 2003, 2004, 2005, 2006}},
                 {"unknown ships are submarines", {{Unknown, 1}}, {1001}},
                 {"workers only take room", {{Worker, 3}, {Submarine, 3}}, {1001, 1002, 1003}}};
    for (const auto& [name, fleets, ships] : cases) {
        SCOPED_TRACE(name);
        std::vector<CombatFleetBind> binds;
        for (const auto& [ship, count] : fleets) {
            CombatFleetBind bind;
            bind.shipId = ship;
            bind.fleetSize = 10;
            // The count is that of fleets, not of ships: {Destroyer, 11} becomes eleven equal
            // entries of 10 ships each.
            binds.insert(binds.end(), std::size_t(count), bind);
        }
        std::vector<std::shared_ptr<WorldMapShipModel>> models;
        WorldMapObjectBattleController::HandleMapBattleShip(CampType::Attacker, binds, models);
        std::vector<int> numbers;
        int total = 0;
        for (const auto& model : models) {
            numbers.push_back(model->serialIdx);
            total += model->TotalFleetSize();
        }
        EXPECT_EQ(numbers, ships);
        // Few models stand for many fleets, yet no ship may be lost from their sum: 200 fleets of
        // 10 still add up to 2000 on 11 models. Workers are left out, so 3 of them beside 3
        // submarines give 30.
        EXPECT_EQ(total, (int(binds.size()) - (fleets.contains(Worker) ? fleets.at(Worker) : 0)) * 10);
    }
}

/// A player whose port on the map is attacked.
class BattleOnTile : public PortScreen {
protected:
    static WorldMapPosition Home() { return Get<PlayerSystem>().PlayerPosition().Value(); }
    // Null while no map scene is loaded, which makes it fit as a condition to wait for. Fight uses
    // the result unchecked, so wait for the port first.
    WorldMapObject* Port() {
        const auto maps = world.GetScenes().FindAll<WorldSceneEntry>();
        return maps.empty() ? nullptr : maps.front()->dynamicObjectController->GetWorldMapObject(Home().x, Home().y);
    }
    // Each entry becomes one attacking unit with a single fleet of 50. An empty list sends a
    // battle without units, which the tests use as its end.
    void Fight(const std::vector<int>& attackers, const std::function<void(Standin::MapBattle&)>& change = {}) {
        Standin::MapBattle battle;
        battle.areaObjId = Port()->TileInfo()->AreaObjId;
        battle.defenderName = Get<PlayerSystem>().PlayerName().Value();
        battle.attackerFlag = std::make_shared<Wire::GuildFlag>();
        // Only the attackers get a flag; the test of the bar counts on finding exactly one.
        battle.attackerFlag->packGuildId = 7;
        for (const int ship : attackers) {
            auto& unit = *battle.combatUnit.emplace_back(std::make_shared<Wire::CombatUnit>());
            unit.campType = int(CampType::Attacker);
            unit.army = std::make_shared<Wire::Army>();
            auto& fleet = *unit.army->fleets.emplace_back(std::make_shared<Wire::Fleet>());
            fleet.shipId = ship;
            fleet.fleetSize = 50;
        }
        // Runs last, so it can override anything set above. A change that touches the last unit
        // needs at least one attacker in the list.
        if (change) change(battle);
        Standin::Kingdom::Of(server).ShowBattle(battle);
        PlayFor(0.5);
    }
    /// In the bar of the battle.
    bool IsDefenderBlue() {
        // The graphic for the defender is the one named GreenForce, whatever colour it has. The
        // bar must be on the map, as the result of the search is used unchecked.
        const auto& bar = world.GetScenes().FindFirst<WorldMapBattleInfoView>()->GetObject();
        const Engine::Color color = Engine::ObjectNamed(bar, "GreenForce").Get<Engine::Graphic>()->GetColor();
        return color.b > color.r;
    }
    /// Of battles, since the last call.
    std::vector<std::string> Sounds() {
        auto& engine = world.Service<Engine::SoundEngine>();
        std::vector<std::string> names;
        for (const Engine::SoundRecord& record : engine.Journal())
            if (record.what == Engine::SoundRecord::What::Posted && record.name.starts_with("BM_BATTLE"))
                names.push_back(record.name);
        // Emptying the journal is what limits the next call to new sounds. Both the start and the
        // stop of a battle match the prefix above.
        engine.ClearJournal();
        return names;
    }
    std::vector<WorldMapShipBattleGroup*> Groups() { return world.GetScenes().FindAll<WorldMapShipBattleGroup>(); }
};

TEST_F(BattleOnTile, ShipsSurroundItUntilItIsOverOrThePlayerLeaves) {
    ASSERT_NO_FATAL_FAILURE(Enter());
    // The second round shows that leaving the map in the middle of a battle leaves nothing behind
    // that disturbs the next visit.
    for (int visit = 0; visit < 2; ++visit) {
        GoTo(SceneType::WorldScene);
        ASSERT_TRUE(PlayUntil([this] { return Port(); }));
        world.complaints.clear();
        Fight({});  // which went on since the last visit
        // Drops the sounds of the battle that was just ended, so that the first check hears only
        // the new one.
        Sounds();
        Fight({Submarine, Destroyer});
        ASSERT_EQ(Groups().size(), 1u);
        // The reference turns false when the group is destroyed, so it can tell the same group
        // from a new one in its place.
        const Engine::Ref<WorldMapShipBattleGroup> group = Groups().front();
        EXPECT_TRUE(group->GetTransform().IsBelow(Port()->GetTransform()));
        // One attacker fewer, but the battle is the same: the group stays, and the sound is not
        // started a second time.
        Fight({Submarine});
        EXPECT_EQ(Groups().size(), 1u);
        EXPECT_TRUE(group) << "news keeps the ships";
        EXPECT_THAT(Sounds(), testing::ElementsAre("BM_BATTLE"));
        Fight({});
        EXPECT_TRUE(Groups().empty());
        EXPECT_THAT(Sounds(), testing::ElementsAre("BM_BATTLE_STOP"));
        Fight({Destroyer});
        EXPECT_EQ(Groups().size(), 1u);
        auto& battle = *Port()->GetObject().GetInChildren<WorldMapObjectBattleController>();
        // Out of sight the ships are taken away although the battle goes on, and that takes a
        // step. Back in sight they return within the call.
        battle.DoBecameInvisible();
        world.Step();
        EXPECT_TRUE(Groups().empty());
        battle.DoBecameVisible();
        ASSERT_EQ(Groups().size(), 1u);
        PlayFor(0.2);
        const auto& bar = world.GetScenes().FindFirst<WorldMapBattleInfoView>()->GetObject();
        // The only attacker has 50 ships and the port none, so the text named "ours" belongs to
        // the attackers, even though the player is the one defending.
        EXPECT_EQ(TextOf(Engine::ObjectNamed(bar, "ours")) + " " + TextOf(Engine::ObjectNamed(bar, "theirs")), "50 0");
        // Only the attacker has an alliance.
        EXPECT_EQ(bar.GetAllInChildren<GuildFlagMixer>().size(), 1u);
        const auto wayFromFlagTo = [&bar](const char* text) {
            return Distance(bar.GetInChildren<GuildFlagMixer>()->GetTransform().Position(),
                            Engine::ObjectNamed(bar, text).GetTransform().Position());
        };
        // The one flag is that of the attackers, so it has to stand on the side where their 50 is
        // written.
        EXPECT_LT(wayFromFlagTo("ours"), wayFromFlagTo("theirs"));
        EXPECT_TRUE(IsDefenderBlue()) << "his side is blue, also when he is raided";
        WorldMapObject& port = *Port();
        TileInfo& tile = *port.TileInfo();
        // The object is emptied and given the same tile again, without any news from the server.
        // Ships and bar must come back from what is already known of the battle, and only once.
        port.ClearAll();
        port.SetPositionData(tile, true);
        EXPECT_TRUE(PlayUntil([this] {
            return Groups().size() == 1 && world.GetScenes().FindAll<WorldMapBattleInfoView>().size() == 1;
        })) << "it goes on where the camera comes back";
        // The battle is not ended before leaving, so it is still on when the second visit begins.
        GoTo(SceneType::MainScene);
        EXPECT_TRUE(Groups().empty());
        EXPECT_THAT(world.complaints, testing::IsEmpty());
    }
}

TEST_F(BattleOnTile, TheSideWhereHeOrHisAllianceFightsIsBlue) {
    ASSERT_NO_FATAL_FAILURE(Enter());
    const int gulls = Standin::FoundAlliance(OnServer(), "Gulls", "GUL").Id();
    // The alliance is founded on the server; reconnecting lets the client start again as its
    // member.
    ASSERT_NO_FATAL_FAILURE(Reconnect());
    GoTo(SceneType::WorldScene);
    ASSERT_TRUE(PlayUntil([this] { return Port(); }));
    const std::uint64_t me = Get<PlayerSystem>().PlayerId().Value();
    struct Case {
        const char* name;
        std::uint64_t player;
        int alliance;
        CampType camp;
        bool isDefender;
    };
    // Player 1 is somebody else and alliance 0 is none. The camp is that of the unit in question,
    // and the last value says whether the defender's side must be blue.
    for (const Case& c : {Case{"strangers defend", 1, 0, CampType::Defender, false},
                          Case{"he helps", me, gulls, CampType::Defender, true},
                          Case{"his alliance defends", 1, gulls, CampType::Defender, true},
                          Case{"his alliance attacks", 1, gulls, CampType::Attacker, false}}) {
        Fight({Submarine, Destroyer}, [&c](Standin::MapBattle& battle) {
            // Fight names the player as defender, which would decide the colour by itself. With
            // another name only the units are left to go by.
            battle.defenderName = "Tern";
            // Only the destroyer is rewritten. The submarine before it stays an attacker without a
            // player or alliance, so there is an enemy in the first three cases.
            auto& unit = *battle.combatUnit.back();
            unit.u64PlayerId = c.player;
            unit.packGuildId = c.alliance;
            unit.campType = int(c.camp);
        });
        EXPECT_EQ(IsDefenderBlue(), c.isDefender) << c.name;
    }
}

TEST_F(BattleOnTile, ShipsLeaveAnAlienThatHasWon) {
    ASSERT_NO_FATAL_FAILURE(Enter());
    GoTo(SceneType::WorldScene);
    ASSERT_TRUE(PlayUntil([this] { return Port(); }));
    auto alien = MapNotices::Alien(9000, Home().x + 4, Home().y);
    alien.restHp = 100;
    alien.alienState = EAlienState::eALIEN_BATTLE;
    // The fight would be animated for 8 more seconds.
    alien.alienAnimationSec = MapNotices::Now() + 8;
    alien.combatUnit = std::make_shared<Wire::CombatUnit>();
    alien.combatUnit->army = std::make_shared<Wire::Army>();
    alien.combatUnit->army->fleets.push_back(std::make_shared<Wire::Fleet>());
    OnServer().Notify(alien);
    EXPECT_TRUE(PlayUntil([this] { return Groups().size() == 1; }));
    // The same object is sent again with only its state changed and its HP left above zero. That
    // alone must send the ships away.
    alien.alienState = EAlienState::eALIEN_IDLE;
    OnServer().Notify(alien);
    EXPECT_TRUE(PlayUntil([this] { return Groups().empty(); }));
}

}  // namespace
