/*
 * Tests measuring, line breaking, cutting and mesh building of Text and SdfText. UseFixedWidths()
 * makes the numbers predictable: a narrow character is half the font size wide, a wide one the
 * full size, and a line is 1.2 times as high. Make uses size 10, so these are 5, 10 and 12 units.
 */
#include "engine/ui/Text.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/text/Fonts.h"
#include "engine/ui/Utf8.h"

namespace Engine {
namespace {

class TextTest : public testing::Test {
protected:
    TextTest() { world.Service<Fonts>().UseFixedWidths(); }

    template <class T>
    T& Make(Vector2 size, const std::string& content) {
        T& text = SceneObject::Create("text").Add<T>();
        text.GetRect().SetSizeDelta(size);
        text.SetFontSize(10);
        text.SetText(content);
        return text;
    }

    TestWorld world;
};

TEST_F(TextTest, WidthsAreFixed) {
    struct Case {
        const char* text;
        float width;
    };
    // An accent adds no width, the widest line counts, and complete tags take no room. What is not
    // a complete tag, such as "a<b" or "<quad", is measured as plain characters, and so is each
    // broken byte. A quad is as wide as its size, 5 + 15 + 5 = 25. At size 900 a letter or quad is
    // held to 15.
    for (const Case& c :
         {Case{"", 0}, Case{"Ill", 15}, Case{"舰队", 20}, Case{"한글", 20}, Case{"e\u0301", 5}, Case{"ab\ncdef", 20},
          Case{"🚢", 10}, Case{"<color=#FF0000>ab</color>", 10}, Case{"a<b", 15}, Case{"\xFF\xC3", 10},
          Case{"a<quad name=🚢 size=15 width=1 />b", 25}, Case{"<quad name=🚢 />", 10}, Case{"<quad", 25},
          Case{"<size=900>ab", 30}, Case{"<quad name=🚢 size=900 />", 15}})
        EXPECT_EQ(Make<Text>({100, 100}, c.text).PreferredWidth(), c.width) << c.text;
}

TEST_F(TextTest, BreaksLinesBetweenWordsAndWideCharacters) {
    struct Case {
        const char* text;
        int lines;
    };
    // A line holds ten narrow characters. A word of twelve is broken inside, a blank at the end
    // may hang over, and a final line break opens another line.
    for (const Case& c : {Case{"12345 1234", 1}, Case{"123456 1234", 2}, Case{"123456789012", 2},
                          Case{"舰队舰队舰队", 2}, Case{"a\n\nb\n", 4}, Case{"1234567890 ", 1}}) {
        Text& text = Make<Text>({50, 100}, c.text);
        EXPECT_FLOAT_EQ(text.PreferredHeight(), 12 * float(c.lines)) << c.text;
    }
}

TEST_F(TextTest, CutsWhatHasNoRoom) {
    Text& text = Make<Text>({50, 25}, "1234567890 1234567890 1234567890");
    // Two lines of 12 fit into 25, each with ten digits and a blank.
    EXPECT_EQ(text.VisibleCharacterCount(), 22);
    text.SetVerticalOverflow(Text::VerticalOverflow::Overflow);
    EXPECT_EQ(text.VisibleCharacterCount(), 32);
    text.SetVerticalOverflow(Text::VerticalOverflow::Truncate);
    text.GetRect().SetSizeDelta({50, 5});
    EXPECT_EQ(text.VisibleCharacterCount(), 0);
    text.SetBestFitLimits(1, 40);
    text.SetBestFit(true);
    // Best fit shrinks the font instead of cutting: at size 3 the text is one line, 48 wide and
    // 3.6 high.
    EXPECT_EQ(text.VisibleCharacterCount(), 32);

    SdfText& line = Make<SdfText>({50, 25}, "12345678901234");
    line.SetWraps(false);
    EXPECT_EQ(line.VisibleCharacterCount(), 14);
    line.SetOverflow(SdfText::Overflow::Truncate);
    EXPECT_EQ(line.VisibleCharacterCount(), 10);
}

TEST_F(TextTest, NoTextIsTooLongForAFrame) {
    for (const char* const part : {"a", "舰", "<", "\x80"}) {
        // The parts cover a plain letter, a character of three bytes, an opening tag sign and a
        // stray byte. The cut may fall up to 4 bytes short of the limit, so that no character is
        // split.
        std::string text;
        while (text.size() < 10'000'000) text += part;
        Text& label = Make<Text>({500, 500}, text);
        label.SetVerticalOverflow(Text::VerticalOverflow::Overflow);
        const TextGenerator& lines = label.Lines();
        const std::size_t shown = lines.BytesOf(lines.CharacterCount());
        EXPECT_LE(shown, TextGenerator::MostBytes) << part;
        EXPECT_GT(shown, TextGenerator::MostBytes - 5) << part;
        EXPECT_EQ(shown % std::string_view(part).size(), 0u) << part << " is cut through";
    }
}

TEST_F(TextTest, EveryCharacterHasFourVertices) {
    Text& text = Make<Text>({100, 24}, "a 舰<color=#00FF00>b</color>");
    text.SetAlignment(Alignment::UpperRight);
    const auto& vertices = text.Mesh().vertices;
    const std::size_t count = FromUtf8(text.GetText()).size();
    ASSERT_EQ(vertices.size(), 4 * count);
    // Upper left and lower right of the wide character: 15 from the right edge, where "b" ends.
    EXPECT_EQ(vertices[8].position, (Vector3{35, 12, 0}));
    EXPECT_EQ(vertices[10].position, (Vector3{45, 0, 0}));
    EXPECT_EQ(vertices[4].position, vertices[6].position) << "a blank shows nothing";
    // Vertices go by characters, tags included, while find() counts bytes. "b" is one byte after
    // the match, and the wide character before it takes three bytes for one character: +1 - 2 =
    // -1.
    const std::size_t b = 4 * (text.GetText().find(">b") - 1);
    EXPECT_EQ(vertices[8].color, Color::White());
    EXPECT_EQ(vertices[b].color, (Color{0, 1, 0, 1}));
}

TEST_F(TextTest, TellsOfChangesAndTakesCharactersFromABuffer) {
    SdfText& text = Make<SdfText>({100, 100}, "");
    int changes = 0;
    text.onVerticesDirty.Add(&text, [&] { ++changes; });
    char digits[] = "0123456789";
    text.SetCharacters({digits + 2, 3});
    EXPECT_EQ(text.GetText(), "234");
    text.SetCharacters({digits + 2, 3});
    // The same characters again are no change.
    EXPECT_EQ(changes, 1);
    text.SetSizesContainer(true);
    world.Step();
    EXPECT_EQ(text.GetRect().Size(), (Vector2{15, 12}));
}

}  // namespace
}  // namespace Engine
