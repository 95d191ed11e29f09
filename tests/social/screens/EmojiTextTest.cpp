#include "social/screens/chat/EmojiText.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "social/screens/chat/EmojiIndex.h"

TEST(EmojiIndex, TakesTheLongestCode) {
    const EmojiIndex index(":)\t🙂\n:))\t😃\n\nbroken\n:)\t😡\n");
    EXPECT_EQ(index.Replace("a:)b:)) :"), "a🙂b😃 :");
    EXPECT_EQ(EmojiIndex("").Replace(":)"), ":)");
}

TEST(EmojiIndex, CountsACodeAsOnePlace) {
    const EmojiIndex index(":)\t🙂\n");
    const char* const text = "é:)b:)";
    EXPECT_TRUE(index.HasEmoji(text));
    EXPECT_FALSE(index.HasEmoji("é: )"));
    EXPECT_EQ(index.GetEmojiStringLength(text), 4);
    EXPECT_EQ(index.GetEmojiString(text, 1, 2), ":)b");
    EXPECT_EQ(index.GetEmojiString(text, 3, 9), ":)");
    EXPECT_EQ(index.GetEmojiString(text, 4, 1), "");
}

TEST(EmojiText, LimitsTheSizesOfStrangers) {
    const Engine::TestWorld world;
    auto& text = Engine::SceneObject::Create("text").Add<EmojiText>();
    text.SetFontSize(20);
    struct Case {
        const char *message, *shown;
    };
    for (const Case& c : {Case{"<size=999>A</size>", "<size=30>A</size>"}, Case{"<size=25>A", "<size=25>A"},
                          Case{"<quad name=🚢 size=1e9 width=1 />", "<quad name=🚢 size=30 width=1 />"},
                          Case{"<quad name=🚢 xsize=1 size=900 />", "<quad name=🚢 xsize=1 size=30 />"},
                          Case{"size=999 <size=", "size=999 <size="}}) {
        text.ShowMessage(c.message);
        EXPECT_EQ(text.GetText(), c.shown);
    }
}
