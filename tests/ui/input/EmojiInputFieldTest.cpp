/*
 * Checks which part of a long text an input field shows while it is being edited. The field keeps
 * the whole text and writes a part that fits into its label, chosen so that the caret is in sight.
 * Codes for pictures are measured through replaceable functions of a service, which one test fills
 * with its own. The label has to be set as the text component before editing starts.
 */
#include "ui/input/EmojiInputField.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/text/Fonts.h"
#include "engine/ui/UiWorld.h"
#include "ui/input/EmojiCodes.h"

namespace UI {
namespace {

class EmojiInputFieldTest : public testing::Test {
protected:
    EmojiInputFieldTest() {
        // Fixed widths make the results independent of a real font: ten letters in 100 units are
        // 10 units for each.
        world.Service<Engine::Fonts>().UseFixedWidths();
        field.textComponent = label;
        label.SetFontSize(20);
        label.GetRect().SetSize({100, 24});  // ten letters
    }
    // Leaves the field focused with the caret behind the text, so a text that is too long shows
    // its end.
    void Edit(const std::string& text) {
        field.SetText(text);
        field.ActivateInputField();
        world.Step();
        world.Step();
    }

    Engine::UiWorld world;
    EmojiInputField& field = world.Make<EmojiInputField>("field", {{0, 0}, {100, 24}});
    // Members are made in the order of their declaration, so the field's object exists when the
    // label is put below it.
    Engine::Text& label = world.Make<Engine::Text>("label", {{0, 0}, {100, 24}}, &field.GetObject());
};

TEST_F(EmojiInputFieldTest, ShowsThePartWithTheCaret) {
    Edit("abcdefghijklmnop");
    EXPECT_EQ(label.GetText(), "ghijklmnop");
    field.SetCaretPosition(3);
    EXPECT_EQ(label.GetText(), "abcdefghij");
    field.DeactivateInputField();
    // Without focus there is no caret to follow, and the label gets the whole text back.
    EXPECT_EQ(label.GetText(), "abcdefghijklmnop");

    field.lineType = Engine::InputField::LineType::MultiLineNewline;
    label.GetRect().SetSize({100, 48});
    Edit("one\ntwo\nthree\nfour");
    EXPECT_EQ(label.GetText().substr(label.GetText().size() - 4), "four");
    // A height of 48 holds two lines of 24, which have one line break between them.
    EXPECT_EQ(std::ranges::count(label.GetText(), '\n'), 1);
}

TEST_F(EmojiInputFieldTest, CountsPicturesByTheirRoom) {
    // The code "(!)" shows as a picture in one place.
    const auto places = [](std::string_view text) {
        std::vector<std::string> found;
        while (!text.empty()) {
            found.emplace_back(text.substr(0, text.starts_with("(!)") ? 3 : 1));
            text.remove_prefix(found.back().size());
        }
        return found;
    };
    auto& codes = world.Service<EmojiCodes>();
    codes.HasEmoji = [](std::string_view text) { return text.find("(!)") != text.npos; };
    codes.GetEmojiStringLength = [&](std::string_view text) { return int(places(text).size()); };
    std::vector<std::pair<int, int>> asked;
    codes.GetEmojiString = [&](std::string_view text, int first, int count) {
        asked.emplace_back(first, count);
        std::string part;
        const auto all = places(text);
        for (int i = first; i < std::min(first + count, int(all.size())); ++i) part += all[std::size_t(i)];
        return part;
    };
    Edit("ab(!)c(!)");
    EXPECT_EQ(label.GetText(), "ab(!)c(!)") << "nine letters fit";
    // The text has nine letters but five places: a, b, a picture, c and a picture. The service is
    // asked in places.
    EXPECT_EQ(asked.back(), std::pair(0, 5));
    field.Type("defg");
    // The last ten of the 13 letters would begin with "!)", inside the first code, so the part
    // starts behind it and has only eight.
    EXPECT_EQ(label.GetText(), "c(!)defg") << "a code is never cut";
}

TEST_F(EmojiInputFieldTest, GoesOnWhileItsMaskIsPutInOrder) {
    struct Watched : Engine::Text {
        int enabled = 0;
        void OnEnabled() override {
            Text::OnEnabled();
            ++enabled;
        }
    };
    ENGINE_COMPONENT(Watched);
    auto& watched = world.Make<Watched>("watched", {{0, 0}, {100, 24}}, &field.GetObject());
    field.textComponent = watched;
    field.m_HasParentMask = true;
    Edit("a");
    field.Type("b");
    world.Step();
    // It is enabled once when it is made and once more for the mask. The typing of b does not add
    // a third time, and neither focus nor text is lost.
    EXPECT_EQ(watched.enabled, 2) << "once more";
    EXPECT_TRUE(field.IsFocused());
    EXPECT_EQ(field.GetText(), "ab");
}

}  // namespace
}  // namespace UI
