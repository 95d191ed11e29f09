/*
 * Types, clicks and drags in input fields through queued events, then compares the text, caret and
 * selection in a compact notation. Strike, Click and TypeText only queue, and nothing reaches a
 * field until the world runs, which Marked does before it reads. Events of one frame must act in
 * the order they were queued, across fields too, and several tests queue a whole sequence without
 * a frame in between to check just that. The fixed character width lets positions on the screen be
 * worked out by hand.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/input/Hand.h"
#include "engine/input/Input.h"
#include "engine/text/Fonts.h"
#include "engine/ui/InputCaret.h"
#include "engine/ui/InputField.h"
#include "engine/ui/UiWorld.h"

namespace Engine {
namespace {

/// Fields with room for ten characters of ten pixels in each of two lines.
class TypingTest : public testing::Test {
protected:
    using Chord = std::vector<Key>;

    // The field spans x from 100 to 200 on the screen, so column n begins at 100 + 10 * n. The
    // label is a child of the field and fills it.
    InputField& AddField(float bottom) {
        world.Service<Fonts>().UseFixedWidths();
        auto& made = world.Make<InputField>("field", {{100, bottom}, {100, 50}});
        made.textComponent = world.Make<Text>("label", {{0, 0}, {100, 50}}, &made.GetObject());
        made.textComponent->SetFontSize(20);
        return made;
    }

    // The caret is set last, after the frames in which the field takes the focus, so that nothing
    // done to the selection in them can override it.
    void Edit(const std::string& text, int caret) {
        field.SetText(text);
        field.ActivateInputField();
        world.Skip(0.1);
        field.SetCaretPosition(caret);
    }

    // Keys go down in the order given, so modifiers must come first in a chord.
    void Strike(const Chord& chord) {
        for (const Key key : chord) input.KeyDown(key);
        for (const Key key : chord) input.KeyUp(key);
    }

    void Click(Vector2 point) {
        input.MouseMove(point);
        input.MouseDown(PointerButton::Left);
        input.MouseUp(PointerButton::Left);
    }

    /// With a bar for the caret, and a bracket for the other end of a selection.
    std::string Marked() {
        world.Skip(0.2);
        std::string text = field.GetText();
        const int caret = field.CaretPosition(), anchor = field.SelectionAnchor();
        text.insert(std::size_t(caret), "|");
        // The bar has already moved everything behind the caret by one. With the caret at 4 and
        // the anchor at 6 in "one two", the bracket goes in at 7, giving "one |tw]o". An anchor
        // before the caret needs no correction.
        if (anchor != caret) text.insert(std::size_t(anchor + (anchor > caret)), anchor > caret ? "]" : "[");
        return text;
    }

    /// From where to where something is drawn over the label, in pixels of the screen.
    std::vector<float> Highlight() {
        auto* const caret = field.GetObject().GetInChildren<InputCaret>();
        // Vertices share their edges, and the set leaves each x once, in ascending order: one
        // upright bar gives two numbers.
        std::set<float> edges;
        if (caret && caret->IsActiveAndEnabled())
            for (const UiVertex& vertex : caret->Mesh().vertices)
                edges.insert(caret->GetRect().ToWorld(vertex.position).x);
        return {edges.begin(), edges.end()};
    }

    // The members below are initialised from the world, and field through AddField, so it has to
    // come first.
    UiWorld world;
    Input& input = world.Service<Input>();
    std::string& clipboard = world.Service<Device>().clipboard;
    InputField& field = AddField(100);
};

TEST_F(TypingTest, KeysMoveSelectAndErase) {
    using enum Key;
    // Each case starts from "one tw|o, three". A plain Left after selecting 6 to 8 goes to the
    // near end of the selection, 6, and not one character on from the caret.
    const struct {
        std::vector<Chord> keys;
        const char* expected;
    } cases[] = {
        {{{Left}}, "one t|wo, three"},
        {{{Home}, {Left}}, "|one two, three"},
        {{{End}, {Right}}, "one two, three|"},
        {{{Control, Right}, {Control, Right}}, "one two, three|"},
        {{{Control, Shift, Left}}, "one |tw]o, three"},
        {{{Shift, Right}, {Shift, Right}, {Left}}, "one tw|o, three"},
        {{{Shift, End}, {Delete}}, "one tw|"},
        {{{Delete}, {Backspace}}, "one t|, three"},
        {{{Control, Backspace}, {Control, Backspace}}, "|o, three"},
        {{{Control, A}}, "[one two, three|"},
        {{{Shift, Home}, {Control, X}, {End}, {Control, V}, {Shift, Insert}}, "o, threeone twone tw|"},
        {{{Shift, Left}, {Control, C}, {Control, A}, {Control, V}}, "w|"},
    };
    for (const auto& [keys, expected] : cases) {
        Edit("one two, three", 6);
        for (const Chord& chord : keys) Strike(chord);
        EXPECT_EQ(Marked(), expected);
    }
}

TEST_F(TypingTest, UpAndDownGoByLinesAlsoBeyondThoseThatAreShown) {
    field.lineType = InputField::LineType::MultiLineNewline;
    Edit("abc\ndefgh\ni\njklm", 2);
    // The column is not remembered across a shorter line: from column 2 the caret lands at the end
    // of "i", in column 1, and stays in column 1 from there on, also on the way back up.
    for (const char* expected : {"abc\nde|fgh\ni\njklm", "abc\ndefgh\ni|\njklm", "abc\ndefgh\ni\nj|klm"}) {
        Strike({Key::Down});
        EXPECT_EQ(Marked(), expected);
    }
    // The label holds only the two lines that fit, scrolled to the caret.
    EXPECT_EQ(field.textComponent->GetText(), "i\njklm");
    Strike({Key::Up});
    Strike({Key::Up});
    EXPECT_EQ(Marked(), "abc\nd|efgh\ni\njklm");
}

TEST_F(TypingTest, WhatIsPastedIsCheckedAndPasswordsAreNotCopied) {
    field.SetContentType(InputField::ContentType::Pin);
    field.characterLimit = 4;
    Edit("", 0);
    // The letter and the line break are dropped before the limit counts, so 1, 2, 3 and 4 remain
    // and the 5 is cut off.
    clipboard = "1a2\r\n345";
    Strike({Key::Control, Key::V});
    Strike({Key::Control, Key::A});
    // For a pin, cutting neither fills the clipboard nor erases the selection.
    Strike({Key::Control, Key::X});
    EXPECT_EQ(Marked(), "[1234|");
    EXPECT_EQ(clipboard, "1a2\r\n345");
}

TEST_F(TypingTest, TheMousePlacesTheCaretAndSelects) {
    field.SetText("one two");
    // 121 is 2.1 characters into the field, so the caret goes to 2.
    Click({121, 140});
    input.TypeText("x");
    EXPECT_EQ(Marked(), "onx|e two") << "typed in the frame of the click";
    // The pause keeps the next press from counting as a double click with the last one.
    world.Skip(1);
    input.MouseDown(PointerButton::Left);
    // The drag goes from column 2 to column 6, 62 pixels into the field, hence the highlight from
    // 120 to 160.
    input.MouseMove({162, 140});
    input.MouseUp(PointerButton::Left);
    EXPECT_EQ(Marked(), "on[xe t|wo");
    EXPECT_THAT(Highlight(), testing::ElementsAre(120, 160));
    world.Skip(1);
    // Two clicks in quick succession select the word under the mouse.
    Click({168, 140});
    Click({168, 140});
    EXPECT_EQ(Marked(), "onxe [two|");
}

TEST_F(TypingTest, WhatIsTypedBeforeAPressGoesToTheFieldBefore) {
    InputField& next = AddField(200);
    for (const Hand::Kind kind : {Hand::Mouse, Hand::Finger}) {
        Edit("a", 1);
        // The first round leaves its "c" here.
        next.SetText("");
        Hand hand{input, kind};
        input.TypeText("b");
        hand.Press({105, 225});
        hand.Lift({105, 225});
        EXPECT_EQ(Marked(), "ab|");
        input.TypeText("c");
        world.Skip(0.1);
        EXPECT_EQ(next.GetText(), "c");
    }
}

TEST_F(TypingTest, InASlowFrameEachFieldGetsWhatIsTypedAfterItsPress) {
    InputField& next = AddField(200);
    for (const Hand::Kind kind : {Hand::Mouse, Hand::Finger}) {
        field.SetText("");
        next.SetText("");
        Hand hand{input, kind};
        const auto type = [&](Vector2 point, const char* text) {
            hand.Press(point);
            hand.Lift(point);
            input.TypeText(text);
        };
        // All three presses and texts are queued before any frame runs. The third press returns to
        // the first field and has to put the caret behind the "a", or the result would be "ca".
        type({105, 125}, "a");
        type({105, 225}, "b");
        type({105, 125}, "c");
        world.Skip(1);
        EXPECT_EQ(field.GetText() + " " + next.GetText(), "ac b") << kind;
    }
}

TEST_F(TypingTest, TheCaretBlinksAndStaysInSightOfALongText) {
    Edit("abcdefghijklmnop", 16);
    // Ten of the sixteen characters fit, so the view starts at 6. Position 8 is inside it and does
    // not scroll; its bar is centred on 100 + (8 - 6) * 10 = 120.
    EXPECT_EQ(field.textComponent->GetText(), "ghijklmnop");
    field.SetCaretPosition(8);
    EXPECT_EQ(field.textComponent->GetText(), "ghijklmnop");
    EXPECT_THAT(Highlight(), testing::ElementsAre(119, 121));
    world.Skip(0.6);
    EXPECT_THAT(Highlight(), testing::IsEmpty());
    // Position 3 lies before the view, which now starts there. Setting the caret also makes it
    // visible again in the middle of a blink.
    field.SetCaretPosition(3);
    EXPECT_EQ(field.textComponent->GetText(), "defghijklm");
    EXPECT_THAT(Highlight(), testing::ElementsAre(99, 101));
    field.DeactivateInputField();
    EXPECT_EQ(field.textComponent->GetText(), "abcdefghijklmnop");
    EXPECT_THAT(Highlight(), testing::IsEmpty());
}

TEST_F(TypingTest, TabGoesRoundTheFieldsAndLosesNoCharacter) {
    // A field that cannot be used is passed over by Tab.
    AddField(200).SetInteractable(false);
    InputField& last = AddField(300);
    last.SetText("old");
    Edit("first", 5);
    Strike({Key::Tab});
    // Tab selects the whole text of the field it enters, so "new" replaces "old". The second Tab
    // wraps round to the first field.
    input.TypeText("new");
    Strike({Key::Tab});
    EXPECT_EQ(Marked(), "[first|");
    EXPECT_EQ(last.GetText(), "new");
    EXPECT_TRUE(field.IsFocused());
}

}  // namespace
}  // namespace Engine
