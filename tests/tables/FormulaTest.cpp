#include "tables/Formula.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "tables/TestConstants.h"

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
