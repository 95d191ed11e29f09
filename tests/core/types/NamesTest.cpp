/*
 * Checks the names that enums and types get at run time. The enum test covers aliases, computed
 * values and a negative one in both directions of lookup; the type test covers templates, nested
 * classes and a built-in type.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/types/EnumNames.h"
#include "core/types/TypeName.h"

namespace Core {

// Stands outside the unnamed namespace, so its full name is simply Core and its own.
template <class First, class Second>
struct Couple {
    struct Inner {};
};

namespace {

using testing::ElementsAre;

struct Owner {
    // The values come to 0 for Idle and Resting, 16 for Busy, 4 for Waiting, 20 for Both, 21 for
    // Next and -3 for Low.
    NESTED_NAMED_ENUM(State, Idle, Busy = 0x10, Waiting = 1 << 2, Both = Busy | Waiting, Next, Resting = Idle,
                      Low = -3);
};

TEST(EnumNamesTest, ListsAllNamesByValue) {
    std::vector<std::pair<std::string, std::int64_t>> entries;
    for (const EnumEntry& entry : EnumEntries<Owner::State>()) entries.emplace_back(entry.name, entry.value);
    using S = Owner::State;
    // Entries go by value, not by place in the declaration; equal values keep their declared
    // order, so Idle comes before Resting.
    EXPECT_THAT(entries, ElementsAre(std::pair("Low", int(S::Low)), std::pair("Idle", int(S::Idle)),
                                     std::pair("Resting", int(S::Resting)), std::pair("Waiting", int(S::Waiting)),
                                     std::pair("Busy", int(S::Busy)), std::pair("Both", int(S::Both)),
                                     std::pair("Next", int(S::Next))));
    // The number 0 has two names and gives the first, though either name leads back to it.
    EXPECT_EQ(EnumName(S::Resting), "Idle");
    EXPECT_EQ(EnumName(S(77)), "");
    EXPECT_EQ(EnumFromName<S>("Resting"), S::Idle);
    EXPECT_EQ(EnumFromName<S>("resting"), std::nullopt);
}

TEST(TypeNameTest, NamesClassesAndTemplates) {
    EXPECT_EQ(SimpleName<EnumEntry>(), "EnumEntry");
    EXPECT_EQ(SimpleName<Owner>(), "Owner");
    using Nested = Couple<Couple<int, Owner>, EnumEntry>;
    EXPECT_EQ(SimpleName<Nested>(), "Couple`2");
    // The number after the backquote counts the template arguments. The outer type shows its
    // namespace, its arguments just their simple names.
    EXPECT_EQ(DisplayName(typeid(Nested)), "Core.Couple`2[Couple`2,EnumEntry]");
    EXPECT_EQ(SimpleName<Nested::Inner>(), "Inner");
    EXPECT_EQ(DisplayName(typeid(int)), "int");
}

}  // namespace
}  // namespace Core
