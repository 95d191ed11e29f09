#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/assets/Assets.h"
#include "engine/render/Material.h"

namespace Engine {
namespace {

TEST(MaterialAssetTest, AFileNamesTheShaderAndItsValues) {
    TestWorld world;
    world.Service<Folders>().content = world.folder.path;
    world.folder.Write("Glow.mat", R"({"shader": "Text", "values": {"_Softness": 0.25, "_Outline": [1, 0, 0, 0.5]}})");
    const auto glow = world.Service<Assets>().LoadNow<Material>("Glow");
    ASSERT_TRUE(glow);
    EXPECT_EQ(glow->GetShader(), world.Service<Shaders>().Find("Text"));
    EXPECT_EQ(glow->Number("_Softness"), 0.25f);
    EXPECT_EQ(glow->GetColor("_Outline"), (Color{1, 0, 0, 0.5f}));
}

}  // namespace
}  // namespace Engine
