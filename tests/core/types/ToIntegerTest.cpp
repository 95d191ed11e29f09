/*
 * Checks that conversion to integers by cutting, rounding up, down and half to even clamps to the
 * limits of the target type and turns NaN into 0.
 */
#include "core/types/ToInteger.h"

#include <gtest/gtest.h>

namespace {

TEST(ToInteger, RoundsEachWayAndSaturates) {
    constexpr int most = std::numeric_limits<int>::max(), least = std::numeric_limits<int>::min();
    struct Case {
        double value;
        int cut, up, down, even;
    };
    for (const Case& c :
         {Case{2.5, 2, 3, 2, 2}, Case{3.5, 3, 4, 3, 4}, Case{-2.5, -2, -2, -3, -2},
          Case{2147483647.5, most, most, most, most}, Case{-2147483648.5, least, least, least, least},
          Case{1e300, most, most, most, most}, Case{-INFINITY, least, least, least, least}, Case{NAN, 0, 0, 0, 0}}) {
        EXPECT_EQ(Core::Truncate(c.value), c.cut) << c.value;
        EXPECT_EQ(Core::RoundUp(c.value), c.up) << c.value;
        EXPECT_EQ(Core::RoundDown(c.value), c.down) << c.value;
        EXPECT_EQ(Core::RoundHalfToEven(c.value), c.even) << c.value;
    }
    // 2^31 is one above the greatest int, and 2^63 is one above the greatest 64-bit integer.
    EXPECT_EQ(Core::Truncate(0x1p31f), most);
    EXPECT_EQ(Core::Truncate<std::int64_t>(0x1p63), INT64_MAX);
    // Below the range of an unsigned type the result is 0, while 255.9 is cut to 255 and fits.
    EXPECT_EQ(Core::Truncate<std::uint8_t>(-3.0f), 0);
    EXPECT_EQ(Core::Truncate<std::uint8_t>(255.9), 255);
}

}  // namespace
