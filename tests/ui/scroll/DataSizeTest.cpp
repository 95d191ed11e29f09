/*
 * Tests the arithmetic behind a scrolling list: where items of different sizes start, how far the
 * content exceeds the view, and which items lie at an offset. The constructor takes the direction,
 * the gap between items and the length of the view.
 */
#include "ui/scroll/DataSize.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(DataSizeTest, ItemsFollowEachOtherAsSizesChange) {
    DataSize sizes(false, 5, 100);
    sizes.AddSizeData({0, 20}, 2);
    sizes.AddSizeData({0, 60});
    const auto starts = [&] {
        std::vector<float> found;
        for (int i = 0; i < sizes.Count(); ++i) found.push_back(sizes.GetDataFloatPosition(i));
        return found;
    };
    EXPECT_THAT(starts(), ElementsAre(0, 25, 50));
    // TotalSize leaves out the view: 20 + 20 + 60 and two gaps of 5 make 110, less 100 is 10.
    EXPECT_EQ(sizes.TotalSize(), 10);
    sizes.UpdateSizeData(0, {0, 50});
    EXPECT_THAT(starts(), ElementsAre(0, 55, 80));
    sizes.RemoveAt(1);
    EXPECT_THAT(starts(), ElementsAre(0, 55));
    EXPECT_EQ(sizes.TotalSize(), 15);
    sizes.RemoveAt(1);
    sizes.RemoveAt(0);
    // An empty list has no gaps to count, which leaves 0 - 100.
    EXPECT_EQ(sizes.TotalSize(), -100);
}

TEST(DataSizeTest, FindsTheItemAtAnOffset) {
    DataSize sizes(true, 10, 100);
    EXPECT_EQ(sizes.GetDataIndex(0), -1);
    sizes.AddSizeData({40, 0}, 3);
    // Items start every 50 units. The gap at 45 belongs to the item before it, and an offset past
    // the end gives the last item.
    for (const auto& [offset, index] : {std::pair(-1.0f, -1), {0, 0}, {45, 0}, {50, 1}, {149, 2}, {900, 2}})
        EXPECT_EQ(sizes.GetDataIndex(offset), index) << offset;
}

TEST(DataSizeTest, LongListsFindTheSameItemsAsShortOnes) {
    for (const int count : {512, 513, 5000}) {
        DataSize sizes(false, 0, 25);
        sizes.AddSizeData({0, 10}, count);
        const auto lastInView = [&](int first) { return std::min(first + 3, count - 1); };
        for (int i = 1; i < count; i += 7) {
            // Both neighbours of an edge touch it.
            const auto& found = sizes.GetOverlapsDataId(float(i * 10));
            EXPECT_EQ(found.front(), i - 1) << count;
            EXPECT_EQ(found.back(), std::min(i + 2, count - 1)) << count;
            EXPECT_EQ(sizes.GetDataIndex(float(i * 10) + 5), i) << count;
            // A view of 25 from 15 ends at 40, exactly where item 4 starts, so for i = 1 the last
            // item is i + 3.
            EXPECT_EQ(sizes.GetOverlapsDataId(float(i * 10) + 5).back(), lastInView(i)) << count;
        }
        EXPECT_THAT(sizes.GetOverlapsDataId(float(count * 10 + 1)), IsEmpty());
    }
}

}  // namespace
