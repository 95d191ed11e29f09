/*
 * Types a place into the go-to window and checks where the camera ends up. The window starts from
 * the last place it led to, or from home if there is none, and input that is no number or names
 * another kingdom does not move the camera. A separate test covers the text that shows a position.
 */
#include "world/screens/search/GoToWorldPositionUI.h"

#include "engine/ui/InputField.h"
#include "ui/TestWidget.h"
#include "ui/text/UITextHandler.h"
#include "world/MapScreen.h"
#include "world/screens/search/WorldPositionText.h"

namespace {

class GoToPlace : public MapScreen {
protected:
    static constexpr UIName Name = UIName::GoToWorldPositionUI;

    static Engine::InputField& Field(std::string_view name) { return *Named(Name, name).Get<Engine::InputField>(); }
    static std::string Typed() {
        return Field("k").GetText() + " " + Field("x").GetText() + " " + Field("y").GetText();
    }
};

TEST_F(GoToPlace, LeadsToWhatIsTypedAndRemembersItForTheOwnKingdom) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    const WorldMapPosition home = Home();
    Tap(UIName::MainUI, "GoTo");
    EXPECT_EQ(Typed(), Core::Format("{0} {1} {2}", home.k, home.x, home.y));
    Field("x").SetText("");
    Tap("Go there");
    EXPECT_TRUE(IsShown(Name)) << "not a number";

    Field("x").SetText("700");
    Field("y").SetText("650");
    // Activated first, since a player who presses enter has the cursor in the field.
    Field("y").ActivateInputField();
    PlayFor(0.1);
    Field("y").Submit();  // with the enter key
    PlayFor(1);
    EXPECT_FALSE(IsShown(Name));
    EXPECT_TRUE(LooksAt({700, 650}, 1));

    Tap(UIName::MainUI, "GoTo");
    EXPECT_EQ(Typed(), Core::Format("{0} 700 650", home.k));
    Field("k").SetText("99");
    Field("x").SetText("1");
    Tap("Go there");
    EXPECT_EQ(LastHint(), "That place lies in another kingdom.");
    EXPECT_FALSE(IsShown(Name));
    EXPECT_TRUE(LooksAt({700, 650}, 1));
    Tap(UIName::MainUI, "GoTo");
    // The refused place also wiped what was remembered: the fields are back at home, not at 700
    // 650.
    EXPECT_EQ(Typed(), Core::Format("{0} {1} {2}", home.k, home.x, home.y));
}

TEST(WorldPositionText, LeavesOutAnUnknownKingdom) {
    Engine::UiWorld world;
    auto& place = MakeWidget<WorldPositionText>(R"("uiText": "@text")",
                                                R"({"name": "text", "components": {"Text": {}, "UITextHandler": {}}})");
    place.SetPosition(0, 12, 34);
    EXPECT_EQ(Part<UITextHandler>(place, "text").Text(), "X:12 Y:34");
    place.SetPosition(3, 12, 34);
    EXPECT_EQ(Part<UITextHandler>(place, "text").Text(), "K:3 X:12 Y:34");
    // Checks all three parts in one number: 3 * 10000 + 12 * 100 + 34 = 31234.
    EXPECT_EQ(place.K() * 10'000 + place.X() * 100 + place.Y(), 31'234);
}

}  // namespace
