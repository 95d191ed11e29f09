/*
 * Pins the random sequence for given seeds and the number of steps each kind of draw takes. Two
 * generators that start alike stay comparable through State as long as they make equally many
 * steps.
 */
#include "battle/maths/XorShiftRandom.h"

#include <gtest/gtest.h>

namespace {

TEST(XorShiftRandom, DrawsTheNumbersThatServersDraw) {
    XorShiftRandom random;
    // Seed 0 comes back at the end to show that Reinitialise leaves nothing of the earlier draws.
    for (const auto& [seed, numbers] : {std::pair{0, std::array{12, 23, 43}}, {1, {73, 62, 94}}, {0, {12, 23, 43}}}) {
        random.Reinitialise(seed);
        EXPECT_EQ((std::array{random.Next(100), random.Next(100), random.Next(100)}), numbers);
    }
    random.Reinitialise(1);
    EXPECT_EQ(random.Next(-50, 50), 23);
}

TEST(XorShiftRandom, EveryDrawIsOneStepAndARefusalIsNone) {
    XorShiftRandom random(-1), counting(-1);
    EXPECT_THROW(random.Next(-1), std::out_of_range);
    EXPECT_THROW(random.Next(6, 5), std::out_of_range);
    // The results are fixed, yet each call costs a step, which the two NextInt calls below match.
    // The refused calls above cost none.
    EXPECT_EQ(random.Next(0), 0);
    EXPECT_EQ(random.Next(5, 5), 5);
    counting.NextInt();
    counting.NextInt();
    EXPECT_EQ(random.NextFloat(), float(counting.NextDouble()));
    EXPECT_EQ(random.NextFloatNonZero(), float((counting.NextInt() | 1) / 0x1p31));
    EXPECT_EQ(random.State(), counting.State());
}

TEST(XorShiftRandom, ASpanBeyondIntTakesAllBitsAndIsHeldToInt) {
    XorShiftRandom random(7);
    for (int draw = 0; draw < 20; ++draw) {
        const int number = random.Next(-2'000'000'000, 2'000'000'000);
        const double offset = random.State()[3] / 0x1p32 * 4e9;
        // The offset is held to INT_MAX, so the highest possible number is 147483647, not 2
        // billion.
        EXPECT_EQ(number, -2'000'000'000 + int(std::min<double>(offset, INT_MAX)));
    }
}

}  // namespace
