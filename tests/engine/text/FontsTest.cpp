/*
 * Tests measuring, cutting, hit testing and drawing of text with the real font files. Write makes
 * a new text object for each call, and most checks read its width or its lines. Drawn asks for the
 * mesh, and glyphs are painted into the atlas only then, so the atlas stays empty while text is
 * merely measured.
 */
#include "engine/text/Fonts.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/artwork/Atlas.h"
#include "engine/ui/Text.h"

namespace Engine {
namespace {

class FontsTest : public testing::Test {
protected:
    SdfText& Write(const std::string& content, Vector2 size = {1000, 100}) {
        auto& text = SceneObject::Create("text").Add<SdfText>();
        // Puts the origin at the upper left corner, so x grows from 0 to the right and y is
        // negative below the top. The coordinates in the tests depend on this.
        text.GetRect().SetPivot({0, 1});
        text.GetRect().SetSizeDelta(size);
        text.SetFontSize(20);
        text.SetText(content);
        return text;
    }
    const UiMesh& Drawn(TextGraphic& text, float scale = 1) { return text.Mesh(scale, atlas.Edition()); }

    TestWorld world;
    Atlas& atlas = world.Service<Atlas>();
};

TEST_F(FontsTest, WidthsAreThoseOfTheFontFiles) {
    struct Case {
        const char* text;
        // Multiplied by the font size of 20: "10" should be 20 * 2300 / 2048, about 22.46 wide.
        // The same number is expected with underline tags around it, as markup adds no width.
        float shareOfSize;
    };
    // The text font counts 2048 to its size, and its digits are 1150 wide.
    for (const Case& c : {Case{"10", 2300.0f / 2048}, Case{"舰队", 2}, Case{"한", 1}, Case{"🚢", 1.2f},
                          Case{"⚓\uFE0F", 1.2f}, Case{"<u>10</u>", 2300.0f / 2048}})
        EXPECT_NEAR(Write(c.text).PreferredWidth(), 20 * c.shareOfSize, 0.03f) << c.text;
    EXPECT_LT(Write("illicit").PreferredWidth(), Write("mom").PreferredWidth());
    EXPECT_GT(Write("<b>fleet</b>").PreferredWidth(), Write("fleet").PreferredWidth());

    SdfText& title = Write("Shipyard");
    const float plain = title.PreferredWidth();
    title.SetStyle({.typeface = Typeface::Title});
    EXPECT_NE(title.PreferredWidth(), plain);
    EXPECT_EQ(atlas.PageCount(), 0) << "measuring paints nothing";
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

TEST_F(FontsTest, TellsWhatNoFontHasAndWhatIsCut) {
    // Each missing character is named once, in order of appearance. The zero-width space and the
    // line feed are not reported.
    EXPECT_EQ(Write("Флот 港 🪙 กกข\u200B\n").MissingCharacters(), U"กข");
    // The space at the end does not count as reaching beyond the rectangle.
    EXPECT_FALSE(Write("Harbour ", {80, 24}).IsCut());
    EXPECT_TRUE(Write("Harbour master", {80, 24}).IsCut()) << "it reaches beyond its rectangle";
    EXPECT_FALSE(Write("", {0, 0}).IsCut());
}

TEST_F(FontsTest, DotsTakeThePlaceOfAsManyCharactersAsTheyNeed) {
    SdfText& text = Write("llllllllllllllll", {50, 24});
    text.SetWraps(false);
    text.SetAlignment(Alignment::MiddleCenter);
    text.SetOverflow(SdfText::Overflow::Ellipsis);
    const TextGenerator& lines = text.Lines();
    // The last visible cell holds the dots. It is wider than two letters, so more than one had to
    // give way, and the line must still end between 45 and 50.
    const Rect dots = lines.CellOf(lines.VisibleCharacterCount() - 1);
    EXPECT_GT(dots.size.x, 2 * lines.CellOf(0).size.x);
    EXPECT_THAT(dots.Max().x, testing::AllOf(testing::Gt(45), testing::Le(50)));
    EXPECT_GE(lines.CellOf(0).min.x, 0);
}

TEST_F(FontsTest, PointsAndCharactersFindEachOther) {
    const TextGenerator& lines = Write("Wi 港\nab\n").Lines();
    // Runs up to and including the count, since the place after the last character has a cell too.
    // The point lies just right of each cell's left edge.
    for (int i = 0; i <= lines.CharacterCount(); ++i) {
        const Rect cell = lines.CellOf(i);
        EXPECT_EQ(lines.CharacterAt({cell.min.x + 1, cell.Center().y}), i);
    }
    // The height of -30 falls in the second line, which spans -24 to -48. Far to the right, the
    // answer is index 7, the line feed that ends "ab". Index 8 is an empty cell on the third line,
    // 24 high.
    EXPECT_EQ(lines.CharacterAt({900, -30}), 7) << "before the line feed";
    EXPECT_EQ(lines.CellOf(8), (Rect{{0, -72}, {0, 24}}));
}

TEST_F(FontsTest, BothKindsOfTextDrawAlike) {
    auto& basic = SceneObject::Create("text").Add<Text>();
    basic.GetRect().SetPivot({0, 1});
    basic.SetFontSize(20);
    basic.SetText("A 港");
    basic.SetStyle({.outlineWidth = 2});
    SdfText& other = Write("A 港");
    // The same outline of 2, given here by a material and above by the style.
    const auto outline = std::make_shared<Material>("Text");
    outline->Set("_OutlineWidth", 2.0f);
    other.SetMaterial(outline);

    const UiMesh &a = Drawn(basic, 1.5f), &b = Drawn(other, 1.5f);
    // The space has four vertices as well, but no outline.
    ASSERT_EQ(a.vertices.size(), 4u * (3 + 2)) << "three characters, two outlines";
    EXPECT_TRUE(std::ranges::equal(a.vertices, b.vertices, {}, &UiVertex::position, &UiVertex::position));
    EXPECT_TRUE(std::ranges::equal(a.vertices, b.vertices, {}, &UiVertex::uv, &UiVertex::uv));
    // The outlines' vertices follow the 3 * 4 of the characters, but their triangles come first,
    // so they are drawn first.
    EXPECT_EQ(a.triangles.front(), 12u) << "outlines lie behind";
}

TEST_F(FontsTest, AStrangersMarkupCannotFillTheMemory) {
    // Sizes of a billion and of infinity must be limited before painting, so that one page of the
    // usual width is enough.
    Drawn(Write("<size=1e9>W🚢</size><size=inf>W"));
    ASSERT_EQ(atlas.PageCount(), 1);
    EXPECT_EQ(atlas.FirstPage()->width, Atlas::PageSide);
}

TEST_F(FontsTest, AMissingFontIsNamedOnceAndLeavesBoxes) {
    // The folder holds no fonts, so each character becomes a box half the font size wide: 3 * 10 =
    // 30. Regular and bold are both missing, yet there is one complaint.
    world.Service<Fonts>().folder = world.folder.path;
    SdfText& text = Write("il<b>m</b>");
    EXPECT_EQ(text.PreferredWidth(), 30);
    EXPECT_EQ(Drawn(text).triangles.size(), 3u * 6);
    EXPECT_THAT(world.complaints, testing::ElementsAre(testing::HasSubstr("fonts-roboto-unhinted")));
}

}  // namespace
}  // namespace Engine
