/*
 * Checks reading and writing of pictures, and cutting, pasting and resizing in memory. Small
 * textures are encoded and read back, while sample files cover kinds of JPEG and PNG that the
 * encoder is not asked for here. Damaged or overlong input has to end in BrokenPicture. The last
 * test goes through the assets to the same decoder's results. Pixels lie row by row, and row 0 is
 * the bottom of the picture.
 */
#include "engine/render/Picture.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/assets/Assets.h"

namespace Engine {
namespace {

using testing::ElementsAre;

// Green is half transparent, so a lost alpha channel shows.
constexpr Pixel Red{255, 0, 0, 255}, Green{0, 255, 0, 128}, Blue{0, 0, 255, 255}, White{255, 255, 255, 255};

Texture Flag() {
    Texture flag(2, 2);
    // Index is y * 2 + x: Green lies at (1, 0) and Blue at (0, 1).
    flag.pixels = {Red, Green, Blue, White};
    return flag;
}

TEST(PictureTest, APngKeepsEveryPixelInItsPlace) {
    const auto read = DecodePicture(EncodePng(Flag()));
    EXPECT_EQ(read->width, 2);
    EXPECT_EQ(read->pixels, Flag().pixels);
    EXPECT_EQ(DecodePicture(EncodePng(Flag(), PngColors::WithoutAlpha))->pixels[1], (Pixel{0, 255, 0, 255}));
}

std::string ReadSample(const std::string& name) {
    // The path is relative, so the tests must be started from the folder that holds "tests".
    return ReadFile("tests/engine/render/pictures/" + name);
}

TEST(PictureTest, ReadsEveryKindOfColours) {
    constexpr Pixel Top{200, 100, 50}, Bottom{20, 60, 220}, GreyTop{117, 117, 117}, GreyBottom{63, 63, 63};
    struct Case {
        const char* file;
        Pixel top, bottom;
    };
    for (const Case& c :
         {Case{"colours.jpg", Top, Bottom}, Case{"progressive.jpg", Top, Bottom}, Case{"cmyk.jpg", Top, Bottom},
          Case{"grey.jpg", GreyTop, GreyBottom}, Case{"palette.png", Top, Bottom},
          Case{"transparent.png", Top, {20, 60, 220, 0}}, Case{"gamma-16.png", Top, Bottom},
          Case{"grey-alpha-16.png", {117, 117, 117, 102}, {63, 63, 63, 102}}}) {
        const auto read = DecodePicture(ReadSample(c.file));
        // Stops the test here if the size is wrong, because the first and last pixel are used
        // next.
        ASSERT_EQ(read->pixels.size(), 16u * 17u) << c.file;
        // The last pixel belongs to the top and the first to the bottom. The tolerance of 3 leaves
        // room for the losses of JPEG.
        for (const auto& [pixel, expected] : {std::pair(read->pixels.back(), c.top), {read->pixels[0], c.bottom}})
            for (const auto channel : {&Pixel::r, &Pixel::g, &Pixel::b, &Pixel::a})
                EXPECT_NEAR(pixel.*channel, expected.*channel, 3) << c.file;
    }
}

TEST(PictureTest, RefusesWhatIsNoPicture) {
    const std::string png = EncodePng(Flag()), jpeg = ReadSample("colours.jpg");
    std::string huge = png;
    // A PNG keeps its width in bytes 16 to 19, highest byte first. 0x40 in byte 18 adds 64 * 256 =
    // 16384 to the width of 2.
    huge[18] = '\x40';  // the width, 16386 pixels
    // Signature and header of a PNG take 33 bytes, so the cut at 40 falls into the chunk after
    // them.
    for (const std::string& file :
         {std::string(), std::string("<html>404</html>"), png.substr(0, 40), huge, jpeg.substr(0, jpeg.size() - 9)})
        EXPECT_THROW(DecodePicture(file), BrokenPicture) << file;
}

// A decoder once wrote beyond the first table, and read the second although there is none.
TEST(PictureTest, SurvivesHarmfulPictures) {
    EXPECT_THROW(DecodePicture(ReadSample("overfull-table.jpg")), BrokenPicture);
    EXPECT_EQ(DecodePicture(ReadSample("undefined-table.jpg"))->width, 33) << "the usual table takes its place";

    // A few bytes may ask for another pass over the whole picture.
    std::string jpeg = ReadSample("progressive.jpg");
    // FF DA begins a scan and FF C4 a Huffman table, so this cuts out the first scan up to the
    // next table and repeats it right behind itself.
    const std::size_t begin = jpeg.find("\xFF\xDA"), end = jpeg.find("\xFF\xC4", begin);
    const std::string pass = jpeg.substr(begin, end - begin);
    for (int i = 0; i < 200; ++i) jpeg.insert(end, pass);
    EXPECT_THROW(DecodePicture(jpeg), BrokenPicture);

    // Behind a picture of one pixel there may be any number of others.
    Texture noise(300, 300);
    // A fixed random sequence that wraps at 32 bits, so each run gets the same picture. Noise
    // hardly compresses, which keeps the data long. A new texture has a size but no pixels yet, so
    // they can be appended.
    for (std::uint32_t i = 0, random = 1; i < 300 * 300; ++i, random = random * 1664525 + 1013904223)
        noise.pixels.push_back({std::uint8_t(random >> 24), std::uint8_t(random >> 16), std::uint8_t(random >> 8)});
    std::string png = EncodePng(noise);
    // Width and height, four bytes each, both become 1 while the data of 90,000 pixels stays. The
    // length 8 is given because the text contains zero bytes.
    png.replace(16, 8, std::string("\0\0\0\1\0\0\0\1", 8));
    EXPECT_THROW(DecodePicture(png), BrokenPicture);
}

TEST(PictureTest, CutsAndPastesWhatLiesInside) {
    // Asks for 5 by 5 from column 1, but just that column exists, so two pixels remain.
    EXPECT_THAT(Crop(Flag(), 1, 0, 5, 5).pixels, ElementsAre(Green, White));
    // Columns -1 and 0 of row 1: the first lies outside, the second is Blue.
    EXPECT_THAT(Crop(Flag(), -1, 1, 2, 1).pixels, ElementsAre(Blue));
    EXPECT_TRUE(Crop(Flag(), 7, 7, 2, 2).pixels.empty());
    Texture atlas(3, 2);
    atlas.pixels.assign(6, White);
    // Row 1 of the flag lands in row 0 of the atlas, and its column 0 in column 2. Blue is the one
    // pixel that falls inside.
    Paste(Flag(), atlas, 2, -1);
    EXPECT_THAT(atlas.pixels, ElementsAre(White, White, Blue, White, White, White));
    EXPECT_EQ(Resize(Flag(), 4, 4).pixels.front(), Red);

    // A texture without pixels counts as filled with default ones, both when cut from and when
    // pasted into.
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
    // The name is the last part of the path, without folder and ending.
    EXPECT_EQ(sprite->name, "Gold");
}

}  // namespace
}  // namespace Engine
