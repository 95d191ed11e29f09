/*
 * Tests the interactive widgets by touching them as a finger would and by calling their setters,
 * and compares what they report, show and hold afterwards. Events are received on behalf of
 * "listener", and several tests collect them as strings in "heard", so that order and repetition
 * are checked too. Most widgets get an Image because a pointer needs a graphic to hit. The last
 * test builds its widgets from the fields of a component instead of putting them together by hand.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "engine/motion/Animator.h"
#include "engine/template/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Readiness.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Scrollbar.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/UiEvents.h"
#include "engine/ui/UiWorld.h"

namespace Engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class WidgetTest : public testing::Test {
protected:
    UiWorld world;
    SceneObject& listener = SceneObject::Create("listener");
    std::vector<std::string> heard;
};

// Keeps the states a button shows, in order. A state shown twice in a row is noted once, so tests
// do not depend on how often the button refreshes its look.
struct StateButton : Button {
    std::vector<State> states;

protected:
    void ShowState(State state, Pace pace) override {
        Button::ShowState(state, pace);
        if (states.empty() || states.back() != state) states.push_back(state);
    }
};
ENGINE_COMPONENT(StateButton);

TEST_F(WidgetTest, AButtonThatIsNotReadyLooksDisabledButCanBePressed) {
    auto& button = world.Make<StateButton>("button", {{0, 0}, {100, 100}});
    button.GetObject().Add<Image>();
    auto& readiness = button.GetObject().Add<Readiness>();
    int clicks = 0;
    button.onClick.Add(&listener, [&] { ++clicks; });
    // Making the button has already shown a state, which would otherwise stand in front of the
    // Disabled one.
    button.states.clear();
    readiness.SetReady(false);
    world.Press({50, 50});
    world.Lift({50, 50});
    EXPECT_EQ(clicks, 1);
    EXPECT_THAT(button.states, ElementsAre(Selectable::State::Disabled));
    readiness.SetReady(true);
    // Nothing but Disabled was shown during the tap, yet the button kept track of its real state.
    // As in the next test, that is Highlighted once the finger is lifted.
    EXPECT_EQ(button.states.back(), Selectable::State::Highlighted);
}

TEST_F(WidgetTest, AButtonShowsItsFourStates) {
    auto& button = world.Make<StateButton>("button", {{0, 0}, {100, 100}});
    Image& image = button.GetObject().Add<Image>();
    button.targetGraphic = image;
    int clicks = 0;
    button.onClick.Add(&listener, [&] { ++clicks; });
    using State = Selectable::State;
    world.Press({50, 50});
    EXPECT_TRUE(button.IsPressed());
    // The tint is faded in, so it equals the pressed colour only after some time.
    world.Skip(0.2);
    EXPECT_EQ(image.Tint(), button.pressedColor);
    world.Lift({50, 50});
    EXPECT_THAT(button.states, ElementsAre(State::Normal, State::Highlighted, State::Pressed, State::Highlighted));
    EXPECT_EQ(clicks, 1);

    button.states.clear();
    auto& group = world.canvas.Add<CanvasGroup>();
    // The group is on the canvas above the button and still disables it. From here on neither a
    // tap nor a direct Press() may click.
    group.SetInteractable(false);
    world.Tap({50, 50});
    button.Press();
    EXPECT_THAT(button.states, ElementsAre(State::Disabled));
    EXPECT_EQ(clicks, 1);
}

TEST_F(WidgetTest, AButtonShowsItsStateByAnAnimator) {
    Button& button = world.Make<Button>("button", {{0, 0}, {100, 50}});
    button.GetObject().Add<Image>();
    Animator& animator = button.GetObject().Add<Animator>();
    const auto controller = std::make_shared<AnimatorController>();
    controller->Add("Idle", {});
    // The button drives the animator by the names of its states, so each transition waits for a
    // trigger named like its target. Normal and Highlighted, which the button also passes through,
    // are left out of the controller and must do no harm.
    for (const char* state : {"Pressed", "Disabled"}) {
        controller->Add(state, {});
        auto& transition = controller->fromAnyState.Add().Get();
        transition.to = state;
        transition.when = {state};
    }
    animator.controller = controller;
    button.transition = Selectable::Transition::Animation;
    world.Press({10, 10});
    EXPECT_TRUE(animator.IsIn("Pressed"));
    button.SetInteractable(false);
    // The animator takes up the trigger in its next frame, not inside SetInteractable().
    world.Step();
    EXPECT_TRUE(animator.IsIn("Disabled"));
}

TEST_F(WidgetTest, AGroupTurnsTheOldToggleOffFirst) {
    auto& group = world.canvas.Add<ToggleGroup>();
    std::vector<Toggle*> toggles;
    for (const char* name : {"a", "b"}) {
        Toggle& toggle = world.Make<Toggle>(name, {{0, 0}, {10, 10}});
        toggle.SetGroup(&group);
        // The name is captured by value because the loop variable is gone when the event comes.
        toggle.onValueChanged.Add(&listener,
                                  [&, name](bool on) { heard.push_back(name + std::string(on ? " on" : " off")); });
        toggles.push_back(&toggle);
    }
    toggles[0]->SetOn(true);
    toggles[0]->SetOn(true);
    toggles[1]->Press();
    // Pressing the toggle that is on changes nothing while allowSwitchOff is false, and so adds
    // nothing to what was heard.
    toggles[1]->Press();
    EXPECT_THAT(heard, ElementsAre("a on", "a off", "b on")) << "and one stays on";
    EXPECT_EQ(group.Current(), toggles[1]);
    group.allowSwitchOff = true;
    toggles[1]->Press();
    EXPECT_EQ(group.Current(), nullptr);

    heard.clear();
    // Taking the receivers out and putting them back lets a value change without being heard.
    const auto receivers = toggles[0]->onValueChanged.ExchangeReceivers();
    toggles[0]->SetOn(true);
    toggles[0]->onValueChanged.ExchangeReceivers(receivers);
    EXPECT_THAT(heard, IsEmpty()) << "the event was taken away for silence";
    EXPECT_TRUE(toggles[0]->IsOn());
}

TEST_F(WidgetTest, ASliderClampsBeforeItReports) {
    Slider& slider = world.Make<Slider>("slider", {{0, 0}, {200, 20}});
    slider.GetObject().Add<Image>();
    std::vector<float> values;
    slider.onValueChanged.Add(&listener, [&](float value) { values.push_back(value); });
    slider.SetWholeNumbers(true);
    slider.SetMaxValue(10);
    // 25 is held to 10 and reported; 11 becomes 10 again and is not. 6.6 is rounded to 7, the new
    // maximum pushes it to 5, the new minimum of 2 leaves it alone, and -3 ends at 2.
    slider.SetValue(25);
    slider.SetValue(11);
    slider.SetValue(6.6f);
    slider.SetMaxValue(5);
    slider.SetMinValue(2);
    slider.SetValue(-3);
    EXPECT_THAT(values, ElementsAre(10, 7, 5, 2));

    values.clear();
    slider.SetMinValue(0);
    slider.SetMaxValue(100);
    // 50 of 200 pixels is a quarter of the range from 0 to 100. Beyond the end the value stays at
    // 100.
    world.Press({50, 10});
    world.Move({100, 10});
    world.Move({900, 10});
    world.Lift({900, 10});
    EXPECT_THAT(values, ElementsAre(25, 50, 100));
}

TEST_F(WidgetTest, AHeldHandleDoesNotJump) {
    Slider& slider = world.Make<Slider>("slider", {{0, 0}, {200, 20}});
    Image& handle = world.Make<Image>("handle", {{0, 0}, {20, 20}}, &slider.GetObject());
    slider.handleRect = handle.GetRect();
    handle.GetRect().SetSizeDelta({20, 0});
    // The offset left by Make is cleared, so that the slider's value alone decides where the
    // handle is.
    handle.GetRect().SetAnchoredPosition({});
    slider.SetValue(0.5f);
    EXPECT_EQ(handle.GetRect().WorldCorners()[0], (Vector3{90, 0, 0}));
    // The handle reaches from 90 to 110. The press is 5 beside its middle, and this distance is
    // kept while it is held, so moving by 20 of 200 pixels adds 0.1.
    world.Press({95, 10});
    EXPECT_EQ(slider.Value(), 0.5f);
    world.Move({115, 10});
    EXPECT_FLOAT_EQ(slider.Value(), 0.6f);
    world.Lift({115, 10});
}

TEST_F(WidgetTest, AScrollbarPagesTowardsThePointer) {
    Scrollbar& bar = world.Make<Scrollbar>("bar", {{0, 0}, {200, 20}});
    bar.GetObject().Add<Image>();
    bar.SetSize(0.25f);
    world.Press({190, 10});
    EXPECT_FLOAT_EQ(bar.Value(), 0.5f) << "one page at once, one in the first frame";
    world.Skip(0.2);
    // A page is as long as the handle, 0.25. Holding on repeats it until the end is reached.
    EXPECT_FLOAT_EQ(bar.Value(), 1);
    world.Lift({190, 10});
    bar.SetNumberOfSteps(3);
    bar.SetValue(0.6f);
    // Three steps allow 0, 0.5 and 1, and 0.6 is nearest to the middle one.
    EXPECT_EQ(bar.Value(), 0.5f);
}

class InputFieldTest : public WidgetTest {
protected:
    // Finished edits are marked with "end ", so one list shows changes and endings in their order.
    InputFieldTest() {
        field.GetObject().Add<Image>();
        field.textComponent = SceneObject::Create("text", &field.GetObject()).Add<Text>();
        field.placeholder = SceneObject::Create("hint", &field.GetObject()).Add<Text>();
        field.onValueChanged.Add(&listener, [&](const std::string& text) { heard.push_back(text); });
        field.onEndEdit.Add(&listener, [&](const std::string& text) { heard.push_back("end " + text); });
    }
    InputField& field = world.Make<InputField>("field", {{0, 0}, {200, 20}});
};

TEST_F(InputFieldTest, IsEditedWhileItHasTheFocus) {
    // Without the focus typing has no effect, here as well as after the tap beside the field.
    field.Type("lost");
    world.Step();
    world.Tap({50, 10});
    EXPECT_TRUE(field.IsFocused());
    field.Type("Port");
    field.SetCaretPosition(0);
    field.Type("舰");
    // Caret and selection count characters, not bytes: 1 to 3 covers "Po" of "舰Port", although the
    // first character takes three bytes.
    field.SetSelection(1, 3);
    field.Type("a");
    field.MoveTextEnd(false);
    field.Backspace();
    EXPECT_EQ(field.textComponent->GetText(), "舰ar");
    EXPECT_FALSE(field.placeholder->IsEnabled());
    world.Tap({400, 400});
    EXPECT_FALSE(field.IsFocused());
    field.Type("lost");
    EXPECT_THAT(heard, ElementsAre("Port", "舰Port", "舰art", "舰ar", "end 舰ar"));
}

TEST_F(InputFieldTest, HearsTheKeyboard) {
    Input& input = world.Service<Input>();
    input.TypeText("lost");
    world.Step();
    world.Tap({50, 10});
    // Text and keys wait in one queue and are handled within a single frame in the order given.
    // Enter ends the editing, so what follows it is lost, like the text typed before the tap.
    input.TypeText("Porz");
    input.KeyDown(Key::Backspace);
    input.TypeText("t");
    input.KeyDown(Key::Enter);
    input.TypeText("lost");
    world.Step();
    EXPECT_THAT(heard, ElementsAre("Porz", "Por", "Port", "end Port"));
}

TEST_F(InputFieldTest, TakesWhatTypeAndLimitAllow) {
    using Type = InputField::ContentType;
    struct Case {
        Type type;
        int limit;
        const char* offered;
        const char* taken;
    };
    // A limit of 0 means none. The ship counts as two towards the limit of 3, as in UTF-16, so "b"
    // no longer fits. A minus is taken at the start alone, a second point or "@" is dropped, and
    // "-1.25" is cut to four characters. Names get capitals after a blank or an apostrophe, and a
    // double blank becomes one.
    for (const Case& c :
         {Case{Type::Standard, 3, "a🚢bc", "a🚢"}, Case{Type::Standard, 0, "a\nb\tc", "abc"},
          Case{Type::IntegerNumber, 0, "-1-2.5x", "-125"}, Case{Type::DecimalNumber, 4, "-1.2.5", "-1.2"},
          Case{Type::Alphanumeric, 0, "a-b 3舰", "ab3"}, Case{Type::Name, 0, "john  o'NEIL", "John O'Neil"},
          Case{Type::EmailAddress, 0, "a@@b..c d", "a@b.cd"}}) {
        field.SetText("");
        field.SetContentType(c.type);
        field.characterLimit = c.limit;
        field.SetText(c.offered);
        EXPECT_EQ(field.GetText(), c.taken) << c.offered;
    }
    field.characterLimit = 0;
    field.SetContentType(Type::Password);
    field.SetText("舰1");
    EXPECT_EQ(field.textComponent->GetText(), "**");
    // A result of 0 rejects the character: "a" and "b" move up by one letter, and "c" at position
    // 2 is refused.
    field.SetValidator(&listener,
                       [](std::u32string_view, int position, char32_t c) { return position < 2 ? c + 1 : 0; });
    field.SetText("abc");
    EXPECT_EQ(field.GetText(), "bc");
}

TEST_F(WidgetTest, ADropdownOpensAListAndReportsTheChoice) {
    Dropdown& dropdown = world.Make<Dropdown>("dropdown", {{100, 200}, {100, 20}});
    dropdown.GetObject().Add<Image>();
    dropdown.captionText = SceneObject::Create("caption", &dropdown.GetObject()).Add<Text>();
    dropdown.AddOptions(std::vector<std::string>{"Sloop", "Brig", "Frigate"});
    dropdown.onValueChanged.Add(&listener, [&](int value) { heard.push_back(std::to_string(value)); });
    EXPECT_EQ(dropdown.captionText->GetText(), "Sloop");
    // 7 is held to the last option, 2. Setting 2 afterwards is therefore no change, and "2" is
    // heard once.
    dropdown.SetValue(7);
    dropdown.SetValue(2);
    world.Tap({150, 210});
    ASSERT_EQ(dropdown.Rows().size(), 3u);
    // The rows hang below the dropdown's lower edge at 200 and are 20 high, so 170 falls on the
    // second one, from 160 to 180.
    world.Tap({150, 170});
    EXPECT_FALSE(dropdown.IsShown());
    EXPECT_EQ(dropdown.captionText->GetText(), "Brig");
    EXPECT_THAT(heard, ElementsAre("2", "1"));

    dropdown.Show();
    world.Step();
    world.Tap({900, 400});
    EXPECT_FALSE(dropdown.IsShown()) << "a press beside the list closes it";
    EXPECT_EQ(dropdown.Value(), 1);
}

TEST_F(WidgetTest, ADropdownAtTheFootOfTheScreenOpensUpwards) {
    Dropdown& dropdown = world.Make<Dropdown>("dropdown", {{100, 10}, {100, 20}});
    dropdown.GetObject().Add<Image>();
    dropdown.AddOptions(std::vector<std::string>{"Sloop", "Brig", "Frigate"});
    dropdown.Show();
    world.Step();
    // Three rows of 20 do not fit below y = 10, so they stand on the upper edge at 30. The order
    // from top to bottom stays, which puts the last option at 30 to 50.
    world.Tap({150, 40});
    EXPECT_EQ(dropdown.Value(), 2);
}

// A component that declares its widgets as named fields. Button and slider are bound to methods of
// the component, the others are reached through their fields.
struct Shop : Component {
    Field<Button> buy{this, "buy", &Shop::Buy};
    Field<Slider> count{this, "count", &Shop::SetCount};
    Field<Toggle> all{this, "all"};
    Field<ScrollRect> goods{this, "goods"};
    Field<InputField> search{this, "search"};
    Field<Dropdown> order{this, "order"};

    void Buy() { bought += count->Value(); }
    void SetCount(float value) { shown = value; }
    float bought = 0, shown = 0;
};
ENGINE_COMPONENT(Shop);

TEST_F(WidgetTest, WidgetsWorkFromTheirDeclarationsAlone) {
    const std::array classes{&ComponentClass::Of<Shop>()};
    const auto shop = world.Service<Templates>().Declare("Shop", classes);
    Shop& first = *shop->Instantiate().Get<Shop>();
    // The clone must have widgets of its own whose events call its own methods. If they still
    // pointed to the first shop, pressing here would raise first.bought.
    Shop& second = *first.GetObject().Clone().Get<Shop>();
    // The range has to be widened first, or the 7 would be held to the default maximum of 1.
    second.count->SetMaxValue(10);
    second.count->SetValue(7);
    second.buy->Press();
    EXPECT_EQ(second.shown, 7);
    EXPECT_EQ(second.bought, 7);
    EXPECT_EQ(first.bought, 0);
    second.all->SetOn(true);
    second.all->SetOn(false);
    EXPECT_FALSE(second.all->IsOn()) << "a toggle is in no group unless it is put there";
    // These checks reach for parts no one has added here: a view with a height, a text component
    // and a caption come with the declared fields.
    EXPECT_GT(second.goods->View().Height(), 0);
    second.search->SetText("rope");
    EXPECT_EQ(second.search->textComponent->GetText(), "rope");
    second.order->AddOption("Price");
    EXPECT_EQ(second.order->captionText->GetText(), "Price");
    world.Step();
    EXPECT_THAT(world.complaints, IsEmpty());
}

}  // namespace
}  // namespace Engine
