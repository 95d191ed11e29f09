/*
 * Checks by node addresses that LinkedListPool keeps the nodes of cleared values and hands them
 * out again, oldest first.
 */
#include "core/memory/LinkedListPool.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {

TEST(LinkedListPoolTest, NodesOfRemovedValuesAreUsedAgainInTheirOrder) {
    LinkedListPool<int> list;
    const std::vector<const int*> nodes{&*list.AddLast(1), &*list.AddLast(2), &*list.AddLast(3)};
    list.Clear();
    EXPECT_TRUE(list.empty());
    // Braces evaluate from left to right, so AddFirst gets the second node although its value goes
    // to the front.
    EXPECT_EQ((std::vector<const int*>{&*list.AddLast(4), &*list.AddFirst(5), &*list.AddLast(6)}), nodes);
    EXPECT_THAT(list, testing::ElementsAre(5, 4, 6));
    EXPECT_TRUE(list.Remove(4));
    EXPECT_FALSE(list.Remove(4));
    list.RemoveFirst();
    list.RemoveLast();
    EXPECT_THROW(list.RemoveLast(), std::logic_error);
}

}  // namespace
