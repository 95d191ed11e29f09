#include "engine/render/Picture.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/assets/Assets.h"

namespace Engine {
namespace {

using testing::ElementsAre;

constexpr Pixel Red{255, 0, 0, 255}, Green{0, 255, 0, 128}, Blue{0, 0, 255, 255}, White{255, 255, 255, 255};

Texture Flag() {
    Texture flag(2, 2);
    flag.pixels = {Red, Green, Blue, White};
    return flag;
}

TEST(PictureTest, APngKeepsEveryPixelInItsPlace) {
    const auto read = DecodePicture(EncodePng(Flag()));
    EXPECT_EQ(read->width, 2);
    EXPECT_EQ(read->pixels, Flag().pixels);
    EXPECT_EQ(DecodePicture(EncodePng(Flag(), PngColors::WithoutAlpha))->pixels[1], (Pixel{0, 255, 0, 255}));
}

TEST(PictureTest, ReadsTgaFromTheBottomUp) {
    std::string file(18, '\0');
    file[2] = 2;                 // plain colours
    file[12] = 1, file[14] = 2;  // one pixel wide, two high
    file[16] = 24;
    file += std::string("\0\0\xFF", 3) + std::string("\xFF\0\0", 3);
    EXPECT_THAT(DecodePicture(file)->pixels, ElementsAre(Red, Blue));
}

TEST(PictureTest, RefusesWhatIsNoPicture) {
    const std::string png = EncodePng(Flag());
    std::string huge = png;
    huge[18] = '\x40';  // the width, 16386 pixels
    for (const std::string& file : {std::string(), std::string("<html>404</html>"), png.substr(0, 40), huge})
        EXPECT_THROW(DecodePicture(file), BrokenPicture) << file;
}

TEST(PictureTest, CutsAndPastesWhatLiesInside) {
    EXPECT_THAT(Crop(Flag(), 1, 0, 5, 5).pixels, ElementsAre(Green, White));
    EXPECT_THAT(Crop(Flag(), -1, 1, 2, 1).pixels, ElementsAre(Blue));
    EXPECT_TRUE(Crop(Flag(), 7, 7, 2, 2).pixels.empty());
    Texture atlas(3, 2);
    atlas.pixels.assign(6, White);
    Paste(Flag(), atlas, 2, -1);
    EXPECT_THAT(atlas.pixels, ElementsAre(White, White, Blue, White, White, White));
    EXPECT_EQ(Resize(Flag(), 4, 4).pixels.front(), Red);

    const Texture withoutPixels(2, 2);
    EXPECT_THAT(Crop(withoutPixels, 1, 0, 1, 1).pixels, ElementsAre(Pixel()));
    Texture fresh(1, 2);
    Paste(Flag(), fresh, 0, 1);
    EXPECT_THAT(fresh.pixels, ElementsAre(Pixel(), Red));
}

TEST(PictureTest, AFileIsLoadedAsATextureOrAsASpriteThatShowsIt) {
    TestWorld world;
    world.Service<Folders>().content = world.folder.path;
    world.folder.Write("Icons/Gold.png", EncodePng(Flag()));
    Assets& assets = world.Service<Assets>();
    const auto texture = assets.LoadNow<Texture>("Icons/Gold");
    const auto sprite = assets.LoadNow<Sprite>("Icons/Gold");
    ASSERT_TRUE(texture && sprite);
    EXPECT_EQ(sprite->texture, texture);
    EXPECT_EQ(sprite->rect.size, (Vector2{2, 2}));
    EXPECT_EQ(sprite->name, "Gold");
}

}  // namespace
}  // namespace Engine
