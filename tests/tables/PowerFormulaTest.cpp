#include "tables/PowerFormula.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"

TEST(PowerFormula, RoundsUpToTens) {
    Engine::TestWorld world;
    for (const auto& [power, rounded] :
         {std::pair(0.0, 0), std::pair(0.5, 10), std::pair(20.0, 20), std::pair(20.5, 30), std::pair(21.0, 30)}) {
        EXPECT_EQ(PowerFormula::RoundUp(power), rounded) << power;
        EXPECT_EQ(PowerFormula::RoundUp(float(power)), rounded) << power;
    }
}
