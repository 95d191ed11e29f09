/*
 * Checks where the ordered set and map put their entries by comparing whole sequences after
 * erasing, moving, clearing and refilling. Erased places are filled again, the one vacated last
 * first, and further entries go to the end, so iteration follows places and not age.
 */
#include "core/types/OrderedMap.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <memory>
#include <random>

namespace Core {
namespace {

using testing::ElementsAre;
using testing::Pair;

TEST(OrderedMapTest, ANewEntryTakesThePlaceVacatedLast) {
    OrderedSet<std::string> set{"a", "b", "c", "d"};
    set.erase("b");
    set.erase("d");
    // Places 1 and 3 are free and 3 was vacated last, so "e" lands behind "c", "f" then lands
    // behind "a", and "g" finds no gap and is appended.
    set.insert("e");
    EXPECT_THAT(set, ElementsAre("a", "c", "e"));
    set.insert("f");
    set.insert("g");
    EXPECT_THAT(set, ElementsAre("a", "f", "c", "e", "g"));
    set.clear();
    set.insert("z");
    set.insert("y");
    EXPECT_THAT(set, ElementsAre("z", "y"));
}

TEST(OrderedMapTest, AMovedMapIsEmptyAndCanBeFilledAgain) {
    OrderedMap<int, int> map{{1, 1}, {2, 2}, {3, 3}};
    map.erase(2);
    OrderedMap<int, int> other = std::move(map);
    EXPECT_TRUE(map.empty());
    map[4] = 4;
    map[5] = 5;
    EXPECT_THAT(map, ElementsAre(Pair(4, 4), Pair(5, 5)));
    map.erase(4);
    map = std::move(other);
    // The gap that 2 left moved along with the entries, so 6 lands between 1 and 3; the gap that 4
    // left in the overwritten map must be forgotten.
    map[6] = 6;
    EXPECT_THAT(map, ElementsAre(Pair(1, 1), Pair(6, 6), Pair(3, 3)));
    EXPECT_TRUE(other.empty());
    other[7] = 7;
    EXPECT_THAT(other, ElementsAre(Pair(7, 7)));
}

TEST(OrderedMapTest, ClearingKeepsTheMemory) {
    OrderedSet<int> set;
    for (int key = 0; key < 100; ++key) set.insert(key);
    const int* const firstPlace = &*set.begin();
    set.clear();
    for (int key = 0; key < 100; ++key) {
        set.insert(key);
        ASSERT_EQ(&*set.begin(), firstPlace);
    }
}

TEST(OrderedMapTest, AKeyKeepsItsPlaceWhenItsValueIsReplaced) {
    OrderedMap<int, std::unique_ptr<int>> map;
    map[5] = std::make_unique<int>(1);
    map.try_emplace(3, std::make_unique<int>(2));
    map.insert_or_assign(5, std::make_unique<int>(3));
    EXPECT_THAT(map, ElementsAre(Pair(5, testing::Pointee(3)), Pair(3, testing::Pointee(2))));
    EXPECT_THROW(map.at(4), std::out_of_range);
}

TEST(OrderedMapTest, EntriesMayComeAndGoDuringAWalk) {
    OrderedSet<int> set{1, 2, 3};
    std::vector<int> met;
    for (const int key : set) {
        met.push_back(key);
        set.erase(key);
        if (key == 2) set.erase(3);
        // 11 takes the place of 1, behind the walk, and is not met; 12 takes the place of 3, ahead
        // of the walk, and is.
        if (met.size() < 3) set.insert(key + 10);
    }
    EXPECT_THAT(met, ElementsAre(1, 2, 12));
}

TEST(OrderedMapTest, AgreesWithAPlainMapUnderRandomUse) {
    std::mt19937 random(7);
    OrderedMap<int, int> map;
    std::map<int, int> plain;
    for (int i = 0; i < 20000; ++i) {
        const int key = int(random() % 500) * 64;
        if (random() % 2) {
            map[key] = plain[key] = i;
        } else {
            ASSERT_EQ(map.erase(key), plain.erase(key));
        }
    }
    EXPECT_EQ((std::map<int, int>(map.begin(), map.end())), plain);
    EXPECT_EQ(map.size(), plain.size());
}

}  // namespace
}  // namespace Core
