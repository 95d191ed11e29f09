/*
 * Loads one PNG file both as a texture and as a sprite, and a broken file as a sprite, to show
 * that the pixels are shared and that a failure is reported under the file's name.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/assets/Assets.h"
#include "engine/render/Picture.h"

namespace Engine {
namespace {

TEST(PictureAssets, ATextureAndItsSpriteShareThePixels) {
    TestWorld world;
    world.Service<Folders>().content = world.folder.path;
    Texture flag(3, 2);
    flag.pixels.assign(6, Pixel{200, 10, 10, 255});
    world.folder.Write("Flag.png", EncodePng(flag));
    world.folder.Write("Broken.png", "no picture");
    auto& assets = world.Service<Assets>();
    const auto sprite = assets.LoadNow<Sprite>("Flag");
    ASSERT_TRUE(sprite);
    // The sprite covers the whole picture, from the origin to its full size of 3 by 2.
    EXPECT_EQ(sprite->rect, (Rect{{0, 0}, {3, 2}}));
    // Compares pointers: both loads must yield the same texture object.
    EXPECT_EQ(sprite->texture, assets.LoadNow<Texture>("Flag"));
    EXPECT_EQ(sprite->texture->pixels, flag.pixels);
    EXPECT_FALSE(assets.LoadNow<Sprite>("Broken"));
    EXPECT_THAT(world.complaints, testing::ElementsAre(testing::HasSubstr("Broken.png")));
}

}  // namespace
}  // namespace Engine
