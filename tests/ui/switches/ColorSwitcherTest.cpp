/*
 * Checks how a switcher colours its image by key, with complaints for a missing table and for a
 * key that is there twice.
 */
#include "ui/switches/ColorSwitcher.h"

#include <gmock/gmock.h>

#include "engine/TestWorld.h"
#include "engine/template/AssetFields.h"
#include "engine/ui/Image.h"

namespace {

TEST(ColorSwitcher, TakesTheFirstColourOfAKeyFromTheListAsItIsNow) {
    using Engine::Color;
    constexpr Color Red{1, 0, 0, 1}, Blue{0, 0, 1, 1};
    Engine::TestWorld world;
    auto& image = Engine::SceneObject::Create("Rank").Add<Engine::Image>();
    auto& switcher = image.GetObject().Add<ColorSwitcher>();
    switcher.Switch(1);
    EXPECT_THAT(world.complaints, testing::ElementsAre(testing::HasSubstr("ColorConfig Not Find")));

    const auto table = std::make_shared<ColorConfig>();
    switcher.Colors = table;
    // An empty table answers white, a filled one answers clear for an unknown key.
    EXPECT_EQ(table->GetColor(1), Color::White());
    ReadFields(*table, R"({"ColorSettings": [{"Key": 1, "Color": "#ff0000"}, {"Key": 1, "Color": "#00ff00"}]})");
    EXPECT_EQ(table->GetColor(2), Color::Clear());
    EXPECT_EQ(world.complaints.size(), 2u) << "the key is there twice";
    // Key 2 isn't in the table, so the image keeps its red.
    for (const int key : {1, 2}) {
        switcher.Switch(key);
        EXPECT_EQ(image.GetColor(), Red);
    }

    // Switch sees the changed entry at once, while GetColor still answers the earlier red.
    table->ColorSettings[0]->Color = Blue;
    switcher.Switch(1);
    EXPECT_EQ(image.GetColor(), Blue);
    EXPECT_EQ(table->GetColor(1), Red);
}

}  // namespace
