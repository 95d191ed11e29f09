/*
 * Checks single map records apart from any map. Each test builds a record from a notice, lets time
 * pass with world.Step or sends an update, and reads back the values the record derives. Fields
 * left unset in an update mean "no change", while a zero or an empty list that was set does change
 * the record. Notices take their times from Now(), so they are made before the clock is stepped,
 * and the expected figures are counted from that moment.
 */
#include "tables/base/PowerTowerSettings.h"
#include "tables/world/WeaponSettings.h"
#include "tables/world/WorldBuildingSettings.h"
#include "world/map/MapWorld.h"

namespace MapNotices {
namespace {

using testing::ElementsAre;
using TileRecords = MapWorld;

TEST_F(TileRecords, PositionsAndTheEndsOfAWay) {
    EXPECT_EQ(WorldMapPosition(std::array{5, 10, 20}), WorldMapPosition(5, 10, 20));
    EXPECT_EQ(WorldMapPosition(std::array{10, 20}), WorldMapPosition(-1, 10, 20));
    // Three and four tiles give a distance of 5. A position without the first number cannot be
    // compared with one that has it, and the answer is -1.
    EXPECT_EQ(WorldMapPosition(1, 0, 0).Distance({1, 3, 4}), 5);
    EXPECT_EQ(WorldMapPosition(1, 0, 0).Distance({3, 4}), -1);

    // The id 9 outlives an update that says 10. The offset is added to the y already known, 4 +
    // 0.5, since the update brings no x or y of its own.
    AreaObjInfo end(*Point(3, 4, 9));
    Wire::AreaObjectInfo moved;
    moved.id = 10;
    moved.yOffset = 0.5f;
    end.Update(moved);
    EXPECT_EQ(std::tuple(end.AreaObjID, end.X(), end.Y()), std::tuple(9u, 3.f, 4.5f));
}

TEST_F(TileRecords, ACapitalKeepsWhatAnUpdateLeavesOut) {
    const auto tower = &TableManager::PowerTowerSettings::Get;
    auto notice = Capital(1, 0, 0);
    notice.playerName = "Ada";
    notice.playerLevel = 4;
    notice.level = 2;
    // Three digits for each tower, read from the right: 101 for the first, 000 for the second,
    // which stays null, and 102 for the third. Nothing is left for the fourth.
    notice.powerTowerState = 102'000'101;
    notice.dueTimeOffset = Now() + 30;
    notice.weaponEffects = std::make_shared<Wire::WeaponEffectList>();
    for (const auto& [id, seconds] : {std::pair(1, 90), {2, 30}, {4, 60}}) {
        auto& effect = *notice.weaponEffects->items.emplace_back(std::make_shared<Wire::WeaponEffectInfo>());
        effect.effectId = id;
        effect.endTimeOffset = Now() + seconds;
    }
    CapitalTileInfo capital(notice);
    // The level 2 of the first notice does not show; the setting is that of level 1 until an
    // update brings a level.
    EXPECT_EQ(capital.BuildingLevelSetting->Level, 1);

    CapitalTileInfo::Notice changes;
    changes.level = 3;
    changes.playerLevel = 9;
    capital.Update(changes);
    world.Step(10);
    // The name was left out and stays. The player's level stays 4 although the update says 9, and
    // only the building's level follows.
    EXPECT_EQ(std::tuple(capital.Name, capital.PlayerLevel, capital.BuildingLevelSetting->Level),
              std::tuple("Ada", 4, 3));
    EXPECT_THAT(capital.PowerTowers, ElementsAre(tower(101), nullptr, tower(102), nullptr));
    EXPECT_EQ(capital.StateRestTime(), 20);
    std::vector<std::int64_t> remaining;
    for (const auto& effect : capital.WeaponEffects) remaining.push_back(effect.RemainingTime());
    // Ten seconds later the effects stand in the order 4, 2, 1 and not as sent: 60 - 10, 30 - 10
    // and 90 - 10.
    EXPECT_THAT(remaining, ElementsAre(50, 20, 80));

    // A negative state empties all four slots. The list is now present but empty, which clears the
    // effects, while the missing list of the first update kept them.
    changes.powerTowerState = -101;
    changes.dueTimeOffset = 0;
    changes.weaponEffects = std::make_shared<Wire::WeaponEffectList>();
    capital.Update(changes);
    EXPECT_THAT(capital.PowerTowers, ElementsAre(nullptr, nullptr, nullptr, nullptr));
    EXPECT_TRUE(capital.WeaponEffects.empty());
    EXPECT_EQ(capital.StateRestTime(), 0);
    EXPECT_EQ(CapitalTileInfo(Capital(1, 0, 0)).PowerTowers.size(), 4u);
}

TEST_F(TileRecords, AFieldIsGatheredByTheClock) {
    auto notice = Field(1, 0, 0);
    notice.isSuper = 2;
    notice.amount = 1000;
    // Without miners there is no end to wait for, so the rest time is the largest int.
    EXPECT_EQ(ResourceTileInfo(notice).RestTime(), INT32_MAX);
    EXPECT_FALSE(ResourceTileInfo(notice).IsRestoring());
    // The second miner has a start time of 0 and adds only the 5 it already has until the time is
    // over.
    for (const int start : {Now(), 0}) {
        auto& miner = *notice.miners.emplace_back(std::make_shared<Wire::MinerInfo>());
        miner.startTimeOffset = start;
        miner.speed = 10;
        miner.maxDuration = 50;
        miner.gathered_amount = 5;
        miner.max_amount = 400;
    }
    notice.restoreStartTimeOffset = Now();
    notice.restoreDuration = 11;
    ResourceTileInfo field(notice);
    EXPECT_TRUE(field.RssTileSetting && !field.IsSupper && field.IsRestoring());

    world.Step(10.9);
    // The order of these checks matters: RestTime answers from figures worked out earlier, and
    // asking for the amounts below brings them up to date, after which it is 40.
    EXPECT_EQ(field.RestTime(), 50) << "nobody has asked for the miners' figures in this frame";
    // Ten whole seconds at 10 make 100, so 900 of 1000 are left. The 5 that each miner brought
    // along count as gathered, 105 + 5, but are not taken from the field again.
    EXPECT_EQ(field.CurrentRestAmount(), 900);
    EXPECT_EQ(field.CurrentGatherAmount(), 110);
    EXPECT_FLOAT_EQ(field.CurrentGatherPercentage(), 110 / 800.f);
    EXPECT_EQ(std::tuple(field.RestTime(), field.TotalSpeed(), field.RestRestoringTime()), std::tuple(40, 20, 0));

    world.Step(200);
    ResourceTileInfo::Notice changes;
    field.Update(changes);
    // Past their 50 seconds both miners count as full, 400 each. The empty update has left them in
    // place.
    EXPECT_EQ(std::tuple(field.CurrentRestAmount(), field.CurrentGatherAmount(), field.RestTime()),
              std::tuple(0, 800, 0));
    // A count of 0 that was set sends the miners away, and the field shows the amount of its
    // notice again.
    changes.minerCount = 0;
    field.Update(changes);
    EXPECT_EQ(field.Miner(), nullptr);
    EXPECT_EQ(field.CurrentRestAmount(), 1000);
}

TEST_F(TileRecords, ABuildingsHitPointsFollowItsState) {
    using enum GuildBuildingState;
    struct Case {
        int buildingId, serverState;
        float speed;
        double after;
        GuildBuildingState state;
        int hp, restTime;
        bool breaks;
    };
    // Hit points start at 1000 and change by the speed for each whole second. Halves go to the
    // even number: 2.5 seconds count as 2 and give 1010, 3.5 count as 4 and give 1020. A Fort
    // stops at 50,000, building 1 does not. Burning breaks it if the whole 100 seconds use up the
    // points: 10 a second take all 1000, 9.9 take only 990.
    for (const Case& c :
         {Case{Fort, 0, 5, 10, Idle, 1000, -1, false}, Case{Fort, 1, 5, 2.5, Building, 1010, 98, false},
          Case{Fort, 1, 5, 3.5, Building, 1020, 96, false}, Case{Fort, 4, 1e6f, 1, Fixing, 50000, 99, false},
          Case{Fort, 2, -10, 200, Burning, 0, 0, true}, Case{Fort, 2, -9.9f, 1, Burning, 990, 99, false},
          Case{Fort, 3, 0, 1, Idle, 1000, -1, false}, Case{Wonder, 3, 0, 1, Protected, 1000, 99, false},
          Case{Fort, 5, 5, 1, Broken, 0, 99, false}, Case{1, 1, 1e6f, 1, Building, 1'001'000, 99, false}}) {
        auto notice = MapNotices::Building(1, 0, 0, c.buildingId);
        notice.state = c.serverState;
        notice.restHp = 1000;
        notice.hpSpeed = c.speed;
        notice.stateStartTimeOffset = Now();
        notice.stateDuration = 100;
        const GuildBuildingTileInfo building(notice);
        world.Step(c.after);
        EXPECT_EQ(std::tuple(building.State, building.RestHp(), building.RestTime(), building.WillBurnToBreak()),
                  std::tuple(c.state, c.hp, c.restTime, c.breaks))
            << c.serverState << " after " << c.after;
        EXPECT_EQ(building.CompleteTime() != Core::DateTime(), c.state == Idle || c.state == Protected);
        // Goes on to the next whole second, as the next case starts its state at Now() and its
        // rounding would shift otherwise.
        world.Step(std::ceil(c.after) - c.after);
    }
}

TEST_F(TileRecords, ABuildingThatGoesLeavesItsBase) {
    auto notice = Building(1, 0, 0, 100013);
    notice.spaceType = EAreaSpaceType::eSTRATEGIC_BASE_LARGE_SNOW_RESERVED;
    notice.guildName = "Gulls";
    GuildBuildingTileInfo building(notice);
    EXPECT_FALSE(building.IsStrategicBase());

    GuildBuildingTileInfo::Notice changes;
    changes.buildingId = 0;
    changes.state = 6;
    // The state 6 throws, but only after the rest of the update was applied: the checks below find
    // the guild gone and the strategic base 200006 in the building's place.
    EXPECT_THROW(building.Update(changes), std::out_of_range);
    EXPECT_EQ(std::tuple(building.BuildingId, building.Level, building.GuildId, building.GuildName),
              std::tuple(200006, 1, 0, ""));
    EXPECT_TRUE(building.IsStrategicBase());
    EXPECT_EQ(building.SpaceSetting, building.BuildingSetting);
}

TEST_F(TileRecords, AliensRunOutAndBattlesKnowTheirFlags) {
    auto notice = Alien(1, 0, 0, 20);
    notice.alienAnimationSec = Now() + 15;
    notice.combatUnit = std::make_shared<Wire::CombatUnit>();
    AlienTileInfo alien(notice);
    // The animation ends in 15 seconds, but no more than 10 are shown; after 12 seconds the true 3
    // remain.
    EXPECT_EQ(alien.RemainDisplayTime(), 10);
    world.Step(12);
    EXPECT_EQ(alien.RemainDisplayTime(), 3);
    world.Step(12);
    alien.Update({});
    // After 24 seconds TimeToEnd runs below zero, 20 - 24, while the other two stop at 0.
    EXPECT_EQ(std::tuple(alien.TimeToEnd(), alien.RestTime(), alien.RemainDisplayTime()), std::tuple(-4, 0, 0));
    // The empty update keeps the alien's setting but drops its units, unlike fields that stay when
    // left out.
    EXPECT_TRUE(alien.Setting && !alien.Units);

    auto battle = Battle(0, 0);
    battle.attackerFlag = std::make_shared<Wire::GuildFlag>();
    battle.defenderFlag = std::make_shared<Wire::GuildFlag>();
    battle.attackerFlag->flagColor = 3;
    battle.defenderFlag->packGuildId = 0;
    // A flag counts once its guild id is set, even to 0. The attacker's has a colour but no guild
    // id and is dropped.
    EXPECT_TRUE(!WorldMapBattleInfo(battle).AttackerFlag && WorldMapBattleInfo(battle).DefenderFlag);
}

}  // namespace
}  // namespace MapNotices
