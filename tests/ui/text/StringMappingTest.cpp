/*
 * Loads a mapping from a JSON asset and checks that setting a known key overwrites its entry in
 * place, while an unknown key becomes findable.
 */
#include "ui/text/StringMapping.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/assets/Assets.h"

TEST(StringMappingTest, ANameKeepsItsPlaceWhenItsTextChanges) {
    Engine::TestWorld world;
    world.Service<Engine::Folders>().content = world.folder.path;
    world.folder.Write("Sums.asset", R"({"cachedMapping": [{"key": "checkSum", "value": "1"}, {"key": "Ship"}]})");
    const auto sums = world.Service<Engine::Assets>().LoadNow<StringMapping>("Sums");
    ASSERT_TRUE(sums);
    sums->AddOrSet("checkSum", "2");
    sums->AddOrSet("Item", "3");
    EXPECT_EQ(sums->cachedMapping[0]->value.Get(), "2");
    EXPECT_EQ(sums->Get("Item"), "3");
    // Keys are case-sensitive, and a missing one gives an empty string.
    EXPECT_EQ(sums->Get("item"), "");
    EXPECT_TRUE(sums->ContainsKey("Ship"));
    EXPECT_FALSE(sums->ContainsKey("Tower"));
}
