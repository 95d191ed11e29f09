/*
 * Checks that a refused text returned to the draft stays whole even after a later text made of
 * some of its words is accepted.
 */
#include "social/WrittenTexts.h"

namespace {

TEST(WrittenTextsTest, WhatCameBackStaysWholeWhenAnotherTextHoldsSomeOfItsWords) {
    WrittenTexts texts([] {}, "");
    texts.Send("world", "All hands on deck");
    texts.Send("world", "on deck");
    texts.Answer(false);
    EXPECT_EQ(texts.DraftFor("world").Show(0), "All hands on deck");
    texts.Answer(true);
    EXPECT_FALSE(texts.Find("world", "on deck"));
    EXPECT_EQ(texts.DraftFor("world").Show(0), "All hands on deck");
}

}  // namespace
