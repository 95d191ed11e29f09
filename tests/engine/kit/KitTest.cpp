/*
 * Builds objects from small text templates and checks the tree, the fields, the layout and the
 * error messages that result. Show turns the lines of a template into a live object, and Write
 * replaces a file of parts or of the theme, which must happen before the Show that uses it. Names
 * in a template are bound to the fields of the components declared here, and clicks to their
 * operations, which leave their traces in a string. Layout tests change the tree from code and run
 * a frame before they measure again.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/artwork/Skin.h"
#include "engine/kit/KitWorld.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Toggle.h"

namespace Engine::Kit {
namespace {

// Adds nothing to Button but a type of its own, which shows whether a field can decide the class
// of the component made for it.
class LoudButton : public Button {};

// Shares the names title and Choose with Quay, so that the tests can tell which of two nested
// components a name or a click has reached.
class QuayRow : public Component {
public:
    void Choose(const std::string& word) { heard += word; }

    Field<Text> title{this, "title", Unset::StaysEmpty};
    std::string heard;
};

// Has one field for each way of binding: to a component, to the object itself, to a base class, to
// lists of either components or records, and to a plain value. Its operations append to heard, so
// the order of calls can be read there.
class Quay : public Component {
public:
    // An element of a list that is no component: each child row of the template fills one, and the
    // names inside the row go to its fields.
    struct Berth : Record {
        Field<Text> ship{this, "ship", Unset::StaysEmpty};
        Field<float> depth{this, "depth"};
    };

    void Choose(const std::string& word) { heard += word; }
    void Close() { heard += "closed"; }

    Field<Text> title{this, "title", Unset::StaysEmpty};
    Field<SceneObject> titleObject{this, "titleObject", Unset::StaysEmpty};
    Field<LoudButton> horn{this, "horn", Unset::StaysEmpty};
    Field<QuayRow> row{this, "row", Unset::StaysEmpty};
    Field<Graphic> flag{this, "flag", Unset::StaysEmpty};
    FieldList<Toggle> lamps{this, "lamps"};
    FieldList<Berth> berths{this, "berths"};
    Field<Color> paint{this, "paint"};
    std::string heard;
};

/// Gets the words of a label in place of its text.
class Interpreter : public Component {
public:
    Field<std::string> words{this, "words"};
};

// Registration lets templates find classes and operations by name; a class without it could not be
// written after a plus sign.
ENGINE_COMPONENT(LoudButton);
ENGINE_COMPONENT(QuayRow);
ENGINE_OPERATION(QuayRow, Choose);
ENGINE_COMPONENT(Quay);
ENGINE_OPERATION(Quay, Choose);
ENGINE_OPERATION(Quay, Close);
ENGINE_COMPONENT(Interpreter);

class KitTest : public testing::Test, protected KitWorld {
protected:
    // The outermost object of the template must carry a Quay, as the result is dereferenced
    // unchecked.
    Quay& ShowQuay(std::string_view lines) { return *Show(lines).Get<Quay>(); }

    /// "left,top width*height" on the screen of 1000 by 500.
    std::string PlaceOf(std::string_view name) const {
        // Corner 0 is the bottom left, 1 the top left and 2 the top right. World y grows upwards,
        // so it is taken from the height of 500: a top edge at 50 reads as 450.
        const auto corners = Named(name).GetTransform().AsRect()->WorldCorners();
        const auto whole = [](float number) { return std::to_string(std::lround(number)); };
        return whole(corners[1].x) + "," + whole(500 - corners[1].y) + " " + whole(corners[2].x - corners[1].x) + "*" +
               whole(corners[1].y - corners[0].y);
    }
    std::string Texts() const {
        std::string all;
        for (const Text* const text : shown->GetAllInChildren<Text>()) all += text->GetText() + ";";
        return all;
    }
    // Answers "none" if the template is accepted, so a fault that goes unnoticed shows up as a
    // plain mismatch. Exceptions of other types pass through and fail the test.
    std::string FaultOf(std::string_view lines) {
        try {
            Show(lines);
        } catch (const TemplateError& error) {
            return error.what();
        }
        return "none";
    }
};

TEST_F(KitTest, PartsTakeTextsChoicesFlagsAndChildren) {
    Write("Kit/Test.parts", R"(
part Sign "first" "others..." note=plain look=card|chosen loud?
  Column skin=$look
    slot for=head
    Text $first
    Text $each each=$others
    Text "!" if=$loud
    Text "-" unless=$head
    slot
    Text name=$note
)");
    // The first Sign fills the head slot, so "-" is left out, and its two further texts each make
    // a label. The second has no head, no further texts and is not loud, leaving "e", "-" and the
    // empty label that carries the note as its name. The backslash joins two lines into one.
    Show(R"(
Column
  Sign "a" "b \"c\"" "d" chosen loud \
      note=mine  // goes on
    Text "body"
    Text "head" in=head
  Sign "e"
)");
    EXPECT_EQ(Texts(), R"(head;a;b "c";d;!;body;;e;-;;)");
    const auto fill = [&](std::string_view note) {
        // The label named by the note sits directly in the Column that wears the skin. The cast
        // throws if its sprite is not made from a skin.
        return dynamic_cast<SkinSprite&>(*Named(note).Parent()->Get<Image>()->GetSprite()).GetSkin().fill.from;
    };
    // The bare word "chosen" picks a look; without one the first in the list, card, applies.
    EXPECT_EQ(fill("mine"), (Color{1, 0, 0, 1}));
    EXPECT_EQ(fill("plain"), Color::White());
}

TEST_F(KitTest, FieldsTakeTheObjectsOfTheirNamesAndGiveThemTheirClasses) {
    // One object may serve two fields: title takes its Text and titleObject the object itself.
    // Positions in a template count from 1, so berths.2 is berths[1]. The row named lamps gives
    // its children to the list, and a later object with the same name adds a third.
    Quay& quay = ShowQuay(R"(
Column Quay Quay.paint=red Quay.berths.2.depth=7.5
  Text title titleObject "Quay"
  Box horn +Button click=Close
  Image flag
  Row lamps
    Box name=port +Toggle
    Box +Toggle
  Box name=last lamps
  Row berths
    Text ship "Tern"
  Row berths
    Text ship "Gull"
)");
    EXPECT_EQ(quay.title->GetText(), "Quay");
    EXPECT_EQ(quay.titleObject.Get(), &quay.title->GetObject());
    EXPECT_EQ(quay.flag.Get(), Named("flag").Get<Image>());
    // The template asks for a Button, but the field needs a LoudButton, so exactly one component
    // of that class is made and no plain one beside it.
    EXPECT_THAT(Named("horn").GetAll<Button>(), testing::ElementsAre(quay.horn.Get()));
    ASSERT_EQ(quay.lamps.Size(), 3u);
    EXPECT_EQ(quay.lamps[0]->GetObject().Name(), "port");
    EXPECT_EQ(quay.lamps[2]->GetObject().Name(), "last");
    ASSERT_EQ(quay.berths.Size(), 2u);
    EXPECT_EQ(quay.berths[1]->ship->GetText(), "Gull");
    EXPECT_EQ(quay.berths[1]->depth, 7.5f);
    EXPECT_EQ(quay.paint.Get(), (Color{1, 0, 0, 1}));
    quay.horn->Press();
    EXPECT_EQ(quay.heard, "closed");
}

TEST_F(KitTest, ASearchEntersNeitherRowsNorParts) {
    // Four labels could pass for the title of the Quay. Those inside the part, in the scope and in
    // the row are not reached from outside; only the name handed into the part through its label
    // parameter is bound.
    Quay& quay = ShowQuay(R"(
part Sign label=
  Box
    Text title "of the part"
    Text bind=$label "handed in"
Column Quay
  Sign
  Box scope
    Text name=title "in a scope"
  Box row
    Text title "of the row"
  Sign label=title
)");
    EXPECT_EQ(quay.title->GetText(), "handed in");
    EXPECT_EQ(quay.row->title->GetText(), "of the row");
}

TEST_F(KitTest, ClicksGoToTheNearestComponentThatHasTheOperation) {
    Quay& quay = ShowQuay(R"(
Column Quay
  Box row height=small click=Choose("a")
    Box name=inner click=Choose("b"),Close,@secret.SetActive(true)
  Box name=outer click=Choose("c")
  Box secret hidden
)");
    // Ten pixels below the top edge lies the inner box. Its Choose stops at the row, the nearest
    // component that has one, while Close goes on up to the Quay because the row has none.
    Tap({500, 490});
    quay.row->Get<Button>()->Press();
    Named("outer").Get<Button>()->Press();
    // The tap on the inner box adds "b" before the press of the row itself adds "a".
    EXPECT_EQ(quay.row->heard, "ba");
    EXPECT_EQ(quay.heard, "closedc");
    EXPECT_TRUE(Named("secret").IsActive());
}

TEST_F(KitTest, EnumerationsGoByName) {
    Show("Box +InputField InputField.contentType=EmailAddress");
    EXPECT_EQ(shown->Get<InputField>()->GetContentType(), InputField::ContentType::EmailAddress);
}

TEST_F(KitTest, ATranslatorStaysAwayFromWhatCodeWritesItself) {
    // A field of type Text means that code writes the words, so that label gets no Interpreter.
    // Fields that take the object or a Graphic do not count as that, and the words are handed over
    // unchanged, braces included.
    Show(R"(
part Label "text"
  Text $text translator=Interpreter.words
Column Quay
  Label title "0"
  Label titleObject
  Label flag "{Key}"
)");
    EXPECT_FALSE(Named("title").Get<Interpreter>());
    EXPECT_TRUE(Named("titleObject").Get<Interpreter>());
    EXPECT_EQ(Named("flag").Get<Interpreter>()->words.Get(), "{Key}");
}

TEST_F(KitTest, OnlyWhatSaysSoGrows) {
    Show(R"(
Column pad=normal
  Row name=top height=small
    Row name=tight
      Box width=small grow
    Box name=rest grow
  Row grow even
    Box name=half minWidth=wide
    Box
  Box name=corner at=bottomRight size=small margin=normal
)");
    // The padding and the gap are 10 and a small size is 40, so the width is 1000 - 2 * 10 = 980.
    EXPECT_EQ(PlaceOf("top"), "10,10 980*40");
    // A child that grows does not make its row grow; the row stays as wide as the small box. The
    // box beside it starts at 10 + 40 + 10 = 60 and takes the remaining 930.
    EXPECT_EQ(PlaceOf("tight"), "10,10 40*40");
    EXPECT_EQ(PlaceOf("rest"), "60,10 930*40");
    // Two even shares of 980 less one gap are 485 each, whatever the smallest width of one of
    // them. The height is what the first row leaves: 490 - 60 = 430.
    EXPECT_EQ(PlaceOf("half"), "10,60 485*430");
    // An object with a place of its own takes no part in the column and is measured from the edges
    // of the screen: 1000 - 10 - 40 = 950.
    EXPECT_EQ(PlaceOf("corner"), "950,450 40*40");
}

TEST_F(KitTest, WhatCodeHidesLeavesNoHole) {
    Show(R"(
Column
  Image name=picture size=small
  Row pad=normal
    Row
      Box name=inner size=small
  Box name=last size=small
)");
    // The picture takes 40, the padded row 10 + 40 + 10 = 60, and two gaps make it 120.
    EXPECT_EQ(PlaceOf("last"), "0,120 40*40");
    // With its only content hidden the outer row vanishes together with its padding and one gap,
    // leaving 40 + 10 = 50.
    Named("inner").SetActive(false);
    Step();
    EXPECT_EQ(PlaceOf("last"), "0,50 40*40");
    // Switching off the component is enough to free the space; the object itself stays active.
    Named("picture").Get<Image>()->SetEnabled(false);
    Step();
    EXPECT_EQ(PlaceOf("last"), "0,0 40*40");
    Named("inner").SetActive(true);
    Step();
    EXPECT_EQ(PlaceOf("inner"), "10,10 40*40");
}

TEST_F(KitTest, SizesThatCodeSetsHold) {
    Show(R"(
Column
  Box name=byRect size=wide
  Box name=byElement size=wide +LayoutElement
  Column name=fitted at=topRight
    Box size=small
  Box name=moved free at=topLeft size=small
)");
    Named("byRect").GetTransform().AsRect()->SetSize(Axis::Vertical, 30);
    // A negative number leaves that direction to the template, so the height stays 200.
    Named("byElement").Get<LayoutElement>()->SetPreferredSize({50, -1});
    // The column is held at the right edge, so its left edge moves to 1000 - 70 = 930. Its height
    // still follows from its content.
    Named("fitted").GetTransform().AsRect()->SetSize(Axis::Horizontal, 70);
    // Without the word free the template would go on placing it. Anchored y grows upwards, so -5
    // is 5 below the top.
    Named("moved").GetTransform().AsRect()->SetAnchoredPosition({300, -5});
    Step();
    EXPECT_EQ(PlaceOf("byRect"), "0,0 200*30");
    EXPECT_EQ(PlaceOf("byElement"), "0,40 50*200");
    EXPECT_EQ(PlaceOf("fitted"), "930,0 70*40");
    EXPECT_EQ(PlaceOf("moved"), "300,5 40*40");
}

TEST_F(KitTest, LooksFollowTheStateOfTheirWidgetAlsoInCopies) {
    Show(R"(
Row +ToggleGroup
  Box name=first +Toggle Toggle.isOn=true
    Text name=word "on" color:on=red
)");
    const Color red{1, 0, 0, 1};
    Text& word = *Named("word").Get<Text>();
    EXPECT_EQ(word.GetColor(), red);
    // The copy comes up switched on in the same group, which allows one at a time, so the original
    // goes off and its word falls back to white.
    const SceneObject& copy = Named("first").Clone(shown);
    EXPECT_EQ(word.GetColor(), Color::White());
    // Set while the toggle is off, this becomes the colour to return to, which the last check
    // relies on.
    word.SetColor(Color::Black());
    Named("first").Get<Toggle>()->SetOn(true);
    EXPECT_EQ(copy.GetInChildren<Text>()->GetColor(), Color::White());
    copy.Get<Toggle>()->SetOn(true);
    EXPECT_EQ(word.GetColor(), Color::Black());
}

TEST_F(KitTest, AFaultNamesItsLineAndWhatMayBeMeant) {
    Write("Kit/Test.parts", R"(part Sign "text" look=card|chosen tint=white
  Row skin=$look
    Text $text color=$tint
    slot for=head
part Hen
  Egg
part Egg
  Box
    Hen
)");
    // Pairs of a line and its fault. Most misspell one word, and the nearest name must come from
    // the set that fits the spot: parts, fields and settings, looks, colours, sizes, classes or
    // operations.
    const std::pair<const char*, const char*> cases[] = {
        {"Sing", R"(there is no part "Sing"; the nearest is "Sign")"},
        {"Text titel", R"(no field around this object takes the name "titel"; the nearest is "title")"},
        {"Row gorw", R"(no field around this object takes the name "gorw"; the nearest is "grow")"},
        {"Sign chosne", R"(no field around this object takes the name "chosne"; the nearest is "chosen")"},
        {"Sign tnit=red", R"(Sign has no setting "tnit"; the nearest is "tint")"},
        {"Sign look=cart", R"(Sign has no look "cart"; the nearest is "card")"},
        {"Sign tint=rad", R"(the theme has no colour "rad"; the nearest is "red")"},
        {R"(Sign "a" "b")", R"(Sign has no use for the text "b")"},
        {"Box width=180", R"(a size goes by its name in the theme, not by a number; the nearest is "wide")"},
        {"Box color=#FF0000", R"(the theme has no colour "#FF0000"; the nearest is "red")"},
        {"Box at=centre", R"(there is no place "centre"; the nearest is "center")"},
        {"Box +QuayRwo", R"(there is no component class "QuayRwo"; the nearest is "QuayRow")"},
        {"Box click=Clsoe", R"(no component here or above has the operation "Clsoe"; the nearest is "Close")"},
        {"Box +Toggle Togle.isOn=true", R"(this object has no component "Togle"; the nearest is "Toggle")"},
        {"Box +Toggle Toggle.ison=true", R"(there is no field "ison"; the nearest is "isOn")"},
        {"Box +Toggle Toggle.isOn=3", R"("isOn": expected true or false, found the number 3)"},
        {"Box +Toggle Toggle.graphic=@Key", R"(there is no object "Key"; the nearest is "Quay")"},
        {"Box +Toggle Toggle.transition=none1",
         R"(Engine::Selectable::Transition has no "none1"; the nearest is "None")"},
        {"Box flag", R"(the field "flag" needs a Engine::Graphic here; add one with +Class)"},
        {"Row title", "Row cannot be a text; name a Label inside it"},
        {"Text title title", R"("title" is no list, and Test:3 has this name already)"},
        {"Text $text", R"(there is no parameter "text")"},
        {"Text \"open", R"(the text "open" lacks its closing quote)"},
        {"Box allow=overlapp", R"(there is no check "overlapp"; the nearest is "overlap")"},
    };
    // The comment counts as a line, so the line under test is always the third. It sits inside a
    // Quay, whose fields and operations are therefore among the names that can be suggested.
    for (const auto& [line, fault] : cases)
        EXPECT_EQ(FaultOf(std::string("// A quay\nColumn Quay\n  ") + line), std::string("Test:3: ") + fault);

    EXPECT_EQ(FaultOf("Sign\n  Box in=haed"), R"(Test:2: Sign has no slot "haed"; the nearest is "head")");
    // This fault lies in the parts and is reported with their file and line, not with those of the
    // template that used them.
    EXPECT_EQ(FaultOf("Hen"), "Kit/Test.parts:9: the part Hen contains itself: Hen > Egg > Hen");
    // The third line is indented by two, while the lines above it stand at none and at four.
    EXPECT_EQ(FaultOf("Box\n    Box\n  Box"), "Test:3: this line is indented unlike any line above it");
    EXPECT_EQ(FaultOf("Box\nBox"), "Test:2: a template is one object: indent this line");
    EXPECT_EQ(FaultOf(""), "Test: there is no object in it");
}

TEST_F(KitTest, ABrokenThemeFailsTheTemplate) {
    // The mistake stays unnoticed while the file is written and comes up in the next Show, even
    // for a template that uses no skin. Only white is defined here, so it is the nearest name.
    Write("Kit/Theme.txt", "Color white #FFF\nSkin card fill=whit");
    EXPECT_EQ(FaultOf("Box"), R"(Kit/Theme.txt:2: the theme has no colour "whit"; the nearest is "white")");
}

}  // namespace
}  // namespace Engine::Kit
