/*
 * Checks sprites that are drawn from two text tables, Shapes.txt and Icons.txt, instead of being
 * read from image files. Tests that call UseFiles replace the tables with small ones of their own;
 * the others work on the content the world starts with. Sprites are loaded by path, painted at a
 * given size and compared pixel by pixel, while the world's complaints show which lines or paths
 * were reported.
 */
#include "engine/artwork/Artwork.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "engine/TestWorld.h"
#include "engine/artwork/Skin.h"
#include "engine/assets/Assets.h"
#include "engine/render/Picture.h"

namespace Engine {
namespace {

class ArtworkTest : public testing::Test {
protected:
    // Moves the whole content folder, so that afterwards nothing is found but what the test itself
    // has written.
    void UseFiles(std::string_view shapes, std::string_view icons) {
        world.folder.Write("content/Artwork/Shapes.txt", shapes);
        world.folder.Write("content/Artwork/Icons.txt", icons);
        world.Service<Folders>().content = world.folder.path / "content";
    }
    std::shared_ptr<Sprite> Load(std::string_view path) { return world.Service<Assets>().LoadNow<Sprite>(path); }
    // For drawn sprites only: the cast to a reference throws std::bad_cast for any other kind.
    std::vector<Pixel> Painted(std::string_view path, int width, int height) {
        return dynamic_cast<DrawingSprite&>(*Load(path)).GetDrawing().Paint(width, height).pixels;
    }

    static constexpr Pixel Clear{0, 0, 0, 0}, Red{255, 0, 0, 255}, Blue{0, 0, 255, 255};
    TestWorld world;
};

TEST_F(ArtworkTest, EveryIconOfTheTablesHasAPicture) {
    int icons = 0;
    for (const auto& table : std::filesystem::directory_iterator(world.Service<Folders>().content / "TableSetting")) {
        if (!table.is_regular_file()) continue;
        const std::string text = ReadFile(table);
        for (std::size_t end = 0; (end = text.find(".png", end + 1)) != std::string::npos; ++icons) {
            // A path begins after the nearest tab or line break. In "7\tIcons/a.png" the extension
            // is at 9 and the start at 2, which gives "Icons/a". With neither before it, npos + 1
            // wraps to 0, the start of the text.
            const std::size_t start = text.find_last_of("\t\n", end) + 1;
            ASSERT_TRUE(Load(text.substr(start, end - start))) << text.substr(start, end - start);
        }
    }
    // Without a least number the test would also pass if the loop found no icon at all.
    EXPECT_GE(icons, 478);
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

TEST_F(ArtworkTest, ShapesAreMadeOfShapesAndIconsAreFoundByPattern) {
    UseFiles(R"(color red #F00
                shape dot            // white, so that it takes a tint
                  box 0,0 1,1
                shape row 0,0 4,1
                  dot red repeat=2 step=2,0
                  dot #00F 4,0 mirror)",
             R"(folder Icons/
                Row/*   row
                *       box #00F -50,-50 100,100
                +*2     box red 0,-50 50,100; box #00000000 0,0 1,1)");
    // The red dot falls on x 0 and, one step of 2 further, on x 2. The blue one is mirrored at 4
    // and so covers x 3, which leaves x 1 clear.
    EXPECT_THAT(Painted("Shapes/row", 4, 1), testing::ElementsAre(Red, Clear, Red, Blue));
    EXPECT_EQ(Load("Icons/Row/a.png")->rect.size, (Vector2{4, 1}));
    EXPECT_THAT(Painted("Icons/b1.png", 2, 1), testing::ElementsAre(Blue, Blue));
    // This name fits both patterns. The line with the plus is painted over the other, and its red
    // box from 0 to 50 covers the right half.
    EXPECT_THAT(Painted("Icons/b2.png", 2, 1), testing::ElementsAre(Blue, Red));
    EXPECT_FALSE(Load("Elsewhere/b2.png"));
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

TEST_F(ArtworkTest, ARealFileWins) {
    UseFiles("", "folder Icons/\n* anchor");
    Texture picture(1, 1);
    picture.pixels = {Red};
    world.folder.Write("content/Icons/Gold.png", EncodePng(picture));
    // A texture shows that the sprite came from a file. Oil has no file, so the pattern draws it.
    EXPECT_TRUE(Load("Icons/Gold")->texture);
    EXPECT_FALSE(Load("Icons/Oil")->texture);
}

TEST_F(ArtworkTest, WhatIsMissingIsMagentaAndNamedOnce) {
    for (const char* path : {"Symbols/ankor", "Emoji/a", "Shapes/raft", "Assets/PublicAssets/Icons/Nothing"}) {
        world.complaints.clear();
        EXPECT_TRUE(Artwork::IsMissing(*Load(path))) << path;
        EXPECT_THAT(Painted(path, 1, 1), testing::ElementsAre(Pixel{255, 0, 255, 255}));
        // The path has been loaded twice by now, here and in Painted, but only one complaint is
        // expected.
        EXPECT_THAT(world.complaints, testing::ElementsAre(testing::HasSubstr(path)));
    }
    EXPECT_FALSE(Artwork::IsMissing(*Load("Symbols/anchor")));
    EXPECT_FALSE(Artwork::IsMissing(*Load("Emoji/🪙")));
}

TEST_F(ArtworkTest, ABrokenLineIsNamedAndLeftOut) {
    UseFiles("box 0,0 1,1\nshape a\n  polygon 0,0 1,1\n  disc 5x\n  a_typo\n  box #F00 -50,-50 100,100\nshape a",
             "folder Icons/\nlonely");
    EXPECT_THAT(Painted("Shapes/a", 1, 1), testing::ElementsAre(Red));
    using testing::HasSubstr;
    EXPECT_THAT(world.complaints, testing::ElementsAre(HasSubstr("Shapes.txt:1: \"box\""), HasSubstr(":3: \"polygon\""),
                                                       HasSubstr(":4: \"5x\""), HasSubstr(":5: \"a_typo\""),
                                                       HasSubstr(":7: \"a\""), HasSubstr("Icons.txt:2")));
}

TEST_F(ArtworkTest, AGrowingBarPaintsOnlyAFewPictures) {
    const SkinSprite bar({.fill = {Color::Black(), Color::White()}, .across = true, .radius = 3});
    // Pictures are told apart by address: the 980 widths from 20 to 999 must share fewer than 30.
    std::set<const void*> pictures;
    for (float width = 20; width < 1000; ++width)
        pictures.insert(&bar.Paint({width, 8}, 1, PaintedSprite::Slices::Allowed));
    EXPECT_LT(pictures.size(), 30u);
}

}  // namespace
}  // namespace Engine
