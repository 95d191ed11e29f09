/*
 * Checks how enum values are turned into names, by value and by index, with gaps, aliases and
 * replaced names, and that the shared caches fit their enums.
 */
#include "core/collections/EnumCache.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/collections/EnumCaches.h"
#include "engine/TestWorld.h"

NAMED_ENUM(Deck, Upper = 0, Lower, Hold);
NAMED_ENUM(Signal, Stop = 100, Go = 5, Run = 5);

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(EnumCacheTest, NamesValuesAndNothingElse) {
    const auto& decks = EnumCache<Deck>::Instance();
    EXPECT_EQ(decks.GetEnumName(Deck::Hold), "Hold");
    for (const int missing : {-1, 3}) EXPECT_EQ(decks.GetEnumNameByValue(missing), "UNDEFINED");

    const auto& signals = EnumCache<Signal>::Instance();
    EXPECT_EQ(signals.Count(), 3);
    // Indices follow the values and not the declaration: 5, 5, 100, so Stop comes last.
    EXPECT_EQ(signals[2], 100);
    EXPECT_EQ(signals.GetEnumNameByIndex(2), "Stop");
    EXPECT_EQ(signals.GetEnumName(Signal::Go), "Run");  // the later alias
    for (const int missing : {0, 4, 6, 101}) EXPECT_EQ(signals.GetEnumNameByValue(missing), "UNDEFINED");
}

TEST(EnumCacheTest, OtherNamesMayTakeTheirPlace) {
    const Engine::TestWorld world;
    // Two names for three values: the mismatch is reported, and the value left over becomes
    // "UNDEFINED".
    EnumCache<Deck> decks({"top", "bottom"});
    EXPECT_THAT(world.complaints, ElementsAre(testing::HasSubstr("Enum Cache Name/Count 2/3 Count Mismatch!")));
    EXPECT_EQ(decks.GetEnumName(Deck::Lower), "bottom");
    EXPECT_EQ(decks.GetEnumName(Deck::Hold), "UNDEFINED");
    decks.ApplyEnumNameMods([](const std::string& name) { return "decks/" + name; });
    EXPECT_EQ(decks.GetEnumNameMods(1), "decks/bottom");

    const BraceEnumCache<Deck> keys({"Deck_01", "Deck_02"});
    EXPECT_EQ(keys.GetKey(1), "{Deck_02}");
    // Here a value without a replacement keeps its own name, unlike in the cache above.
    EXPECT_EQ(keys.GetKey(2), "{Hold}");
}

TEST(EnumCacheTest, SharedCachesNameWindowsAndSubsystems) {
    EXPECT_EQ(EnumCaches::UINames().Count(), 175);
    EXPECT_EQ(EnumCaches::UINames().GetEnumNameByValue(31), "SpeedUpItemUseUI");
    // With 175 names counted from 0, this is the first value past the end.
    EXPECT_EQ(EnumCaches::UINames().GetEnumNameByValue(175), "UNDEFINED");
    EXPECT_EQ(EnumCaches::SubsystemTypes().GetEnumNameByValue(35), "CountSystem");
}

}  // namespace
