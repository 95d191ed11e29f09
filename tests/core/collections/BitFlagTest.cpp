/*
 * Checks how BitFlag numbers and bounds its bits.
 */
#include <gtest/gtest.h>

#include "core/collections/BitFlag.h"

namespace {

TEST(BitFlagTest, BitsAreReadFromTheLowestOfTheFirstWord) {
    // 5 is 101 in binary, so bits 0 and 2 are set; the second word begins at bit 64.
    const std::uint64_t words[] = {5, 1};
    BitFlag flags(words);
    EXPECT_EQ(flags.Count(), 128);
    EXPECT_TRUE(flags.Get(0) && !flags.Get(1) && flags.Get(2) && flags.Get(64));
    flags.Set(127, true);
    flags.Set(0, false);
    EXPECT_TRUE(flags.Get(127) && !flags.Get(0) && flags.Get(2));
    EXPECT_THROW(flags.Get(128), std::out_of_range);
    EXPECT_THROW(flags.Set(-1, true), std::out_of_range);
}

}  // namespace
