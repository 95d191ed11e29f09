/*
 * Checks how typed codes become emoji and how the chat label treats markup. The index is tested
 * alone, on strings; the label needs a test world, and its result is mostly read back through
 * SeenText, which sees only characters laid out with a width. Markup that a player types has to
 * come back letter for letter.
 */
#include "social/screens/chat/EmojiText.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "social/chat/ChatRelatedContent.h"
#include "social/screens/SeenText.h"
#include "social/screens/chat/EmojiIndex.h"

TEST(EmojiIndex, TakesTheLongestCode) {
    // Each line pairs a code with its emoji across a tab. The blank line and the one without a tab
    // are passed over, and the second ":)" does not replace the first.
    const EmojiIndex index(":)\t🙂\n:))\t😃\n\nbroken\n:)\t😡\n");
    EXPECT_EQ(index.Replace("a:)b:)) :"), "a🙂b😃 :");
    EXPECT_EQ(EmojiIndex("").Replace(":)"), ":)");
}

TEST(EmojiIndex, CountsACodeAsOnePlace) {
    const EmojiIndex index(":)\t🙂\n");
    const char* const text = "é:)b:)";
    EXPECT_TRUE(index.HasEmoji(text));
    EXPECT_FALSE(index.HasEmoji("é: )"));
    // Places are é, ":)", b and ":)", so 4 for 7 bytes. A count beyond the end is cut, and a start
    // at the end gives an empty string.
    EXPECT_EQ(index.GetEmojiStringLength(text), 4);
    EXPECT_EQ(index.GetEmojiString(text, 1, 2), ":)b");
    EXPECT_EQ(index.GetEmojiString(text, 3, 9), ":)");
    EXPECT_EQ(index.GetEmojiString(text, 4, 1), "");
}

TEST(EmojiText, ReadsNoMarkupButThatOfTheChat) {
    const Engine::TestWorld world;
    auto& text = Engine::SceneObject::Create("text").Add<EmojiText>();
    text.SetFontSize(20);
    for (const char* const message :
         {"<size=999>A</size>", "<b>A", "<color=#E6C27A>Ann</color>:", "<", "{UI_Set_12}"}) {
        text.ShowMessage(message);
        EXPECT_EQ(SeenText(text), message);
    }

    ChatRelatedContent link([](const std::string& key) { return key; });
    std::vector<std::string> labels;
    link.SetPositionContent("Ore", 1, 2, 3, 1);
    labels.push_back(link.DisplayContent());
    link.SetShipContent("Gull", 1);
    labels.push_back(link.DisplayContent());
    link.SetMailContent("Raid", 1);
    labels.push_back(link.DisplayContent());
    for (const std::string& label : labels) {
        text.ShowMessage(label);
        EXPECT_TRUE(SeenText(text).starts_with("{UI_Share_00")) << label;
    }
    // This quad is read as a picture, but its size of 900 is not obeyed.
    text.ShowMessage("<quad name=🚢 size=900 width=1 />");
    EXPECT_EQ(SeenText(text), "<");
    EXPECT_FLOAT_EQ(text.PreferredHeight(), 36) << "hardly larger than the text";
}

TEST(EmojiText, NoMessageIsTooLongForAFrame) {
    const Engine::TestWorld world;
    auto& text = Engine::SceneObject::Create("text").Add<EmojiText>();
    std::string message;
    while (message.size() < 10'000'000) message += "<quad ";
    text.ShowMessage(message);
    EXPECT_LT(text.GetText().size(), 2 * Engine::TextGenerator::MostBytes);
}
