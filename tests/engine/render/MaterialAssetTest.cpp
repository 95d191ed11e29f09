/*
 * Loads materials from JSON files that the tests write into a temporary content folder. A file
 * names a shader or another material to begin from, and then sets values, textures, keywords and
 * the queue on top. Numbers stay numbers, while lists of four and "#rrggbb" texts become colours.
 */
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/assets/Assets.h"
#include "engine/render/Material.h"
#include "engine/render/Picture.h"

namespace Engine {
namespace {

TEST(MaterialAssetTest, AFileNamesTheShaderAndItsValues) {
    TestWorld world;
    // Needed before the first load, since "Glow" is looked up below this folder.
    world.Service<Folders>().content = world.folder.path;
    world.folder.Write("Glow.mat", R"({"shader": "Text", "values": {"_Softness": 0.25, "_Outline": [1, 0, 0, 0.5]}})");
    const auto glow = world.Service<Assets>().LoadNow<Material>("Glow");
    ASSERT_TRUE(glow);
    EXPECT_EQ(glow->GetShader(), world.Service<Shaders>().Find("Text"));
    EXPECT_EQ(glow->Number("_Softness"), 0.25f);
    EXPECT_EQ(glow->GetColor("_Outline"), (Color{1, 0, 0, 0.5f}));
}

TEST(MaterialAssetTest, ItMayBeginAsAnotherAndKeepsItsOwnName) {
    TestWorld world;
    world.Service<Folders>().content = world.folder.path;
    Texture dot(1, 1);
    dot.pixels.resize(1);
    world.folder.Write("Dot.png", EncodePng(dot));
    world.folder.Write("Base.mat", R"({"shader": "Text", "values": {"_A": 1, "_B": 2}, "textures": {"_Map": "Dot"}})");
    // Replaces the number _B by a colour, while _A and the texture come from Base.
    world.folder.Write("Red.mat",
                       R"({"from": "Base", "values": {"_B": "#ff0000"}, "queue": 2450, "keywords": ["GREY"]})");
    world.folder.Write("Lost.mat", R"({"from": "Base", "textures": {"_Map": "Nowhere"}})");
    const auto red = world.Service<Assets>().LoadNow<Material>("Red");
    ASSERT_TRUE(red);
    EXPECT_EQ(std::tuple(red->name, red->Number("_A"), red->queue), std::tuple("Red", 1.f, 2450));
    EXPECT_EQ(red->GetColor("_B"), (Color{1, 0, 0, 1}));
    EXPECT_EQ(red->GetTexture("_Map")->name, "Dot");
    EXPECT_TRUE(red->HasKeyword("GREY"));
    // One missing texture makes the whole material fail, and this is reported once, not again for
    // the material.
    EXPECT_EQ(world.Service<Assets>().LoadNow<Material>("Lost"), nullptr);
    EXPECT_EQ(world.complaints.size(), 1u);
}

}  // namespace
}  // namespace Engine
