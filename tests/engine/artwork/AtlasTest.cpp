/*
 * Checks how pictures are packed into the pages of an atlas and when pages are dropped again. One
 * test reads each picture back after all have been added; the other counts repaints over frames
 * that end with Tidy.
 */
#include "engine/artwork/Atlas.h"

#include <gtest/gtest.h>

#include "engine/render/Picture.h"

namespace Engine {
namespace {

Texture PlainPicture(int width, int height, int number = 0) {
    Texture picture(width, height);
    // The number goes into red and green, low byte first: 300 becomes 44 and 1.
    picture.pixels.assign(std::size_t(width * height), {std::uint8_t(number), std::uint8_t(number >> 8), 1, 255});
    return picture;
}

TEST(AtlasTest, AFullPageIsFollowedByANewOneAndNoPictureHarmsAnother) {
    Atlas atlas;
    std::vector<std::pair<Texture, AtlasPlace>> added;
    for (int i = 0; i < 400; ++i) {
        const Texture picture =
            i == 200 ? PlainPicture(1500, 30, i) : PlainPicture(1 + i * 37 % 120, 1 + i * 53 % 130, i);
        added.emplace_back(picture, atlas.Add(picture));
    }
    EXPECT_GT(atlas.PageCount(), 2);
    EXPECT_LT(atlas.PageCount(), 5);
    for (const auto& [picture, place] : added) {
        const AtlasPage& page = *place.page;
        const int x = int(std::lround(place.uv.min.x * float(page.width))),
                  y = int(std::lround(place.uv.min.y * float(page.height)));
        // The frame of one clear pixel proves that no neighbour touches the picture.
        Texture framed(picture.width + 2, picture.height + 2);
        framed.pixels.assign(std::size_t(framed.width * framed.height), {0, 0, 0, 0});
        Paste(picture, framed, 1, 1);
        ASSERT_TRUE(Crop(page, x - 1, y - 1, framed.width, framed.height).pixels == framed.pixels) << x << "," << y;
        ASSERT_EQ(page.pixels[0], (Pixel{255, 255, 255, 255}));
    }
}

TEST(AtlasTest, DropsWhatHasGatheredButNotWhatEachFrameNeeds) {
    Atlas atlas;
    AtlasEntries<int, AtlasPlace> entries;
    int painted = 0;
    for (int frame = 0; frame < 5; ++frame) {
        for (int i = 0; i < 5; ++i)
            entries.Find(atlas, i, [&] { return atlas.Add(PlainPicture(900, 900, ++painted)); });
        atlas.Tidy();
    }
    // Of 25 lookups ten paint: all five pictures twice. After that they stay, although they take
    // up five pages.
    EXPECT_EQ(painted, 10);
    EXPECT_EQ(atlas.PageCount(), 5);
}

}  // namespace
}  // namespace Engine
