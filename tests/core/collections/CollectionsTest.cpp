/*
 * Checks small collection helpers one by one: an order of counted groups, a mapping of ship types,
 * bit casts, a map with two keys and a growing list. The last QuickList test is a chain in which
 * the steps work on what the earlier ones left.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/collections/DualKeyDictionary.h"
#include "core/collections/EnumExtensionMethods.h"
#include "core/collections/EnumOrder.h"
#include "core/collections/QuickList.h"
#include "core/collections/Reinterpreter.h"

namespace {

using testing::ElementsAre;

TEST(EnumOrderTest, CountsGroupsThroughAndPassesOverEmptyOnes) {
    EnumOrder<char> order({'a', 'b', 'c'});
    order.UpdateCount('c', 7);
    order.UpdateCount('a', 2);
    order.UpdateCount('b', 0);
    // A new count replaces the old one. With a 2, b 0 and c 3 there are 5 places: a has 0 and 1, c
    // has 2 to 4.
    order.UpdateCount('c', 3);
    using Place = EnumOrder<char>::Place;
    EXPECT_EQ(order.Count(), 5);
    EXPECT_EQ(order.GetEnumByIndex(1), (Place{'a', 1}));
    EXPECT_EQ(order.GetEnumByIndex(2), (Place{'c', 0}));
    EXPECT_EQ(order.GetEnumByIndex(4), (Place{'c', 2}));
    EXPECT_EQ(order.GetEnumByIndex(5), std::nullopt);
    EXPECT_EQ(order.GetIndexByEnum('b'), -1);
    EXPECT_EQ(order.GetIndexByEnum('c'), 2);
    EXPECT_EQ(order.GetIndexByEnum('x'), -1);
}

TEST(EnumExtensionMethodsTest, OnlyWarshipsAreUnits) {
    using EnumExtensionMethods::ToUnitType;
    EXPECT_EQ(ToUnitType(EShipType::EBattleShip), GameLogic::UnitType::Battleship);
    EXPECT_EQ(ToUnitType(EShipType::ESubmarine), GameLogic::UnitType::Submarine);
    EXPECT_THROW(ToUnitType(EShipType::EWorker), std::invalid_argument);
}

TEST(ReinterpreterTest, KeepsTheBits) {
    EXPECT_EQ(Reinterpreter::Cast(1.0f), 1065353216);
    EXPECT_EQ(Reinterpreter::Cast(1065353216), 1.0f);
    // Minus zero has only its sign bit set, which read as an integer is the smallest one.
    EXPECT_EQ(Reinterpreter::Cast(-0.0), INT64_MIN);
}

TEST(DualKeyDictionaryTest, BothKeysCount) {
    DualKeyDictionary<int, std::string, int> map;
    map.Add(1, "a", 7);
    EXPECT_EQ(*map.TryGetValue(1, "a"), 7);
    EXPECT_EQ(map.TryGetValue(1, "b"), nullptr);
    EXPECT_FALSE(map.ContainsKey(2, "a"));
    EXPECT_THROW(map.Add(1, "a", 8), std::invalid_argument);
    // A pair that is not there is passed over without an exception.
    map.Remove(2, "a");
    map.Remove(1, "a");
    EXPECT_TRUE(map.empty());
}

TEST(QuickListTest, AWalkNoticesChangesButNotNewValues) {
    QuickList<int> list;
    // Fails if a walk over an empty list enters its body even once.
    for (const int item : list) ADD_FAILURE() << item;
    for (const int capacity : {4, 4, 4, 4, 8}) {
        list.Add(1);
        EXPECT_EQ(list.Capacity(), capacity);
    }
    for (int& item : list) item = 2;
    list.BackingArray()[4] = 3;
    EXPECT_THAT(list.ToArray(), ElementsAre(2, 2, 2, 2, 3));
    // Adding during a walk throws, whereas the walk above could replace values freely.
    EXPECT_THROW(for (const int item : list) list.Add(item), std::logic_error);
    list.Clear();
    EXPECT_EQ(list.Capacity(), 8);
}

TEST(QuickListTest, ChangesAndSearches) {
    QuickList<int> list(std::vector{5, 3, 5, 1});
    // The list is inserted into itself, so its items must not be lost while the tail moves up.
    list.InsertRange(1, list);
    EXPECT_THAT(list.ToArray(), ElementsAre(5, 5, 3, 5, 1, 3, 5, 1));
    list.RemoveRange(1, 4);
    list.Insert(4, 9);
    EXPECT_THAT(list.ToArray(), ElementsAre(5, 3, 5, 1, 9));
    EXPECT_THROW(list.Insert(6, 0), std::out_of_range);
    EXPECT_THROW(list[5], std::out_of_range);
    EXPECT_THROW(list.GetRange(3, 3), std::invalid_argument);
    EXPECT_EQ(list.IndexOf(5, 1), 2);
    EXPECT_EQ(list.LastIndexOf(5, 1), 0);
    // Searches backwards over two items of 5, 3, 5, 1, 9, from index 3 to 2. The next search
    // covers index 1 alone and finds nothing.
    EXPECT_EQ(list.LastIndexOf(5, 3, 2), 2);
    EXPECT_EQ(list.LastIndexOf(5, 1, 1), -1);
    EXPECT_TRUE(list.Remove(5));
    list.ArraySort([](int a, int b) { return b - a; });
    EXPECT_THAT(list.ToArray(), ElementsAre(9, 5, 3, 1));
    // Turns 9, 5, 3, 1 into 9, 1, 3, 5, so the sort that follows has work to do.
    list.Reverse(1, 3);
    list.ArraySort();
    EXPECT_EQ(list.BinarySearch(5), 2);
    // 4 is missing and would belong at index 2; the complement tells that apart from a hit.
    EXPECT_EQ(list.BinarySearch(4), ~2);
    EXPECT_EQ(list.RemoveAll([](int item) { return item < 4; }), 2);
    EXPECT_THAT(list.ConvertAll([](int item) { return item * 0.5; }).ToArray(), ElementsAre(2.5, 4.5));
    EXPECT_EQ(*list.Find([](int item) { return item > 5; }), 9);
}

}  // namespace
