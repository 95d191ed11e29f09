#include "tables/Formula.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/maths/Vector.h"
#include "tables/GameSources.h"
#include "tables/TestConstants.h"
#include "tables/world/WorldBuildingSettings.h"
#include "world/map/GuildBuildingTileInfo.h"

TEST(Formula, SkippedWorkCostsGold) {
    Engine::TestWorld world;
    TableManager::TestTables tables;
    LoadParameters(tables, {{"TtoG_N1", "60"},
                            {"TtoG_C1", "1"},
                            {"TtoG_N2", "3600"},
                            {"TtoG_C2", "20"},
                            {"TtoG_N3", "7200"},
                            {"TtoG_C3", "30"},
                            {"TtoG_N4", "7300"},
                            {"TtoG_C4", "31"},
                            {"TtoG_N5", "7400"},
                            {"TtoG_C5", "32"},
                            {"TtoG_N6", "7500"},
                            {"TtoG_C6", "33"},
                            {"TtoG_N7", "7600"},
                            {"TtoG_C7", "34"},
                            {"TtoG_N8", "7700"},
                            {"TtoG_C8", "35"},
                            {"TtoG_N9", "17700"},
                            {"TtoG_C9", "135"}});
    struct Case {
        std::int64_t seconds;
        int gold;
    };
    for (const auto& c : {Case{-5, 0}, Case{0, 0}, Case{1, 1}, Case{60, 1}, Case{150, 1}, Case{1000, 6}, Case{3599, 20},
                          Case{3600, 20}, Case{7200, 30}, Case{7700, 35}, Case{17700, 135}, Case{27700, 235}})
        EXPECT_EQ(Formula::WorkTimeToGold(c.seconds), c.gold) << c.seconds;
}

TEST(Formula, ScoutingAndDailyPointsRoundAsTheyShould) {
    Engine::TestWorld world;
    TableManager::TestTables tables;
    LoadParameters(tables, {{"DetectRequirement_player_1", "250"},
                            {"DetectRequirement_player_2", "5"},
                            {"DetectRequirement_player_3", "2"},
                            {"DetectTravelSpeed", "300"},
                            {"BuildingRemoveRequirement_2", "0.5"}});
    EXPECT_EQ(Formula::ScoutCapitalRequirement(5), 200);  // 2.5 hundreds go to the even number
    EXPECT_EQ(Formula::ScoutCapitalRequirement(6), 1000);
    EXPECT_EQ(Formula::ScoutRequirementTime({1, 1}, {4, 5}), 16);
    EXPECT_EQ(Formula::BuildingRemoveRequirementTime(61), 31);
    EXPECT_EQ(Formula::DailyVipPoint(2, 1), 41);
    EXPECT_EQ(Formula::DailyVipPoint(2, 30), 162);
    EXPECT_EQ(Formula::DailyVipPoint(15, 7), 600);
}

TEST(Formula, TheBuildingsOfAnAllianceCostItsPoints) {
    Engine::TestWorld world;
    TableManager::TestTables tables;
    LoadParameters(tables, {{"MaxGuildOutpost_1", "10"},
                            {"GuildOutpostRequirement_1", "1000"},
                            {"GuildOutpostRequirement_2", "10"},
                            {"GuildOutpostRequirement_3", "50"},
                            {"GuildStrategicBaseRequirement_1", "101"},
                            {"GuildPointToGoldRate", "0.75"},
                            {"WorldBuildingHPFix_1", "0.25"},
                            {"WorldBuildingHPToGoldRate", "0.5"}});
    EXPECT_EQ(Formula::AllianceTowerGuildPointRequirement(10), 1100);
    EXPECT_EQ(Formula::AllianceTowerGuildPointRequirement(11), 1550);
    EXPECT_EQ(Formula::GuildPointToGold(3), 3);

    const auto secondRank = EWorldBuildingType(7);
    EXPECT_EQ(Formula::GuildStrategicBaseRequirement(secondRank, 2), 606);
    world.Service<TableManager::GameSources>().abilityValue = [](int type, int) { return type == 1312 ? -0.25f : 0; };
    EXPECT_EQ(Formula::GuildStrategicBaseRequirement(secondRank, 2), 455);
    EXPECT_EQ(Formula::GuildStrategicBaseDestroyReturnAmount(secondRank, 2), 606);

    TableManager::WorldBuildingSetting building;
    building.HP = 1001;
    EXPECT_EQ(Formula::WorldBuildingHpFix(building), 251);
    EXPECT_EQ(Formula::WorldBuildingHpFixGoldRequirement(building), 126);
    EXPECT_EQ(Formula::WorldBuildingHpFixGuildPointRequirement(building), 168);
    GuildBuildingTileInfo burning;
    burning.BuildingSetting = &building;
    EXPECT_EQ(Formula::WorldBuildingBurnExtinguishGoldRequirement(burning), 501);
    EXPECT_EQ(Formula::WorldBuildingBurnExtinguishGuildPointRequirement(burning), 668);
}
