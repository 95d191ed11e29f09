/*
 * Checks the endless cycle of phases in which aliens appear. The phases follow in table order,
 * each lasting its IntervalTime, and the time modulo the sum of all intervals picks the current
 * one. The tests count on empty tables at their start, since the last one asks before any load.
 */
#include "tables/world/AliensSettings.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "tables/TestTables.h"

namespace TableManager {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using Phases = AliensBornSettings;

class AliensBornSettingsTest : public testing::Test {
protected:
    Engine::TestWorld world;
    TestTables tables;
};

TEST_F(AliensBornSettingsTest, PhasesFollowEachOtherForEver) {
    constexpr std::string_view columns = "AliensBornID|IntervalTime|Type1Probability|Type3Probability|Type4Probability";
    tables.Load<Phases>(columns, {"9|3600|1|0|0", "5|7200|50|0|10", "7|1800|0|0|0"});
    struct Case {
        std::int64_t time;
        int phase;
    };
    // The cycle lasts 3600 + 7200 + 1800 = 12600, so 17600 stands at 5000, in phase 5. The huge
    // value needs 64 bits, and a negative time falls into the first phase.
    for (const auto& c : {Case{0, 9}, Case{3599, 9}, Case{3600, 5}, Case{10799, 5}, Case{10800, 7}, Case{12599, 7},
                          Case{12600, 9}, Case{17600, 5}, Case{12600 * 1'000'000'000LL + 3600, 5}, Case{-100, 9}})
        EXPECT_EQ(Phases::GetNowSetting(c.time), Phases::Get(c.phase)) << c.time;

    EXPECT_THAT(Phases::GetNowAlienTypeEndTimeDict(3600), ElementsAre(Pair(1, 7200), Pair(4, 7200)));
    // The result is the time left, not a moment: phase 5 ends at 10800, and 10800 - 5000 = 5800.
    // Type 3 is missing because its probability is 0.
    EXPECT_THAT(Phases::GetNowAlienTypeEndTimeDict(17600), ElementsAre(Pair(1, 5800), Pair(4, 5800)));
    EXPECT_THAT(Phases::GetNowAlienTypeEndTimeDict(-100), ElementsAre(Pair(1, 3700)));
    EXPECT_THAT(Phases::GetNowAlienTypeEndTimeDict(10800), IsEmpty());

    // Phase 5 is replaced in its place, so the cycle is 9000 long and 12600 stands at 3600, where
    // phase 5 begins.
    tables.Load<Phases>(columns, {"5|3600|50|0|10"});
    EXPECT_EQ(Phases::GetNowSetting(12600), Phases::Get(5)) << "the cycle is shorter now";
}

// This once divided by zero.
TEST_F(AliensBornSettingsTest, WithoutLastingPhasesThereIsNone) {
    EXPECT_EQ(Phases::GetNowSetting(5), nullptr);
    // A single phase of length 0 makes the cycle 0 long, which counts as having no phase.
    tables.Load<Phases>("AliensBornID|IntervalTime|Type1Probability", {"1|0|1"});
    EXPECT_EQ(Phases::GetNowSetting(5), nullptr);
    EXPECT_THAT(Phases::GetNowAlienTypeEndTimeDict(5), IsEmpty());
}

}  // namespace
}  // namespace TableManager
