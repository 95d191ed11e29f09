// The keypad and the sliders for whole numbers.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "engine/ui/UiWorld.h"
#include "services/audio/SoundIds.h"
#include "services/audio/SoundWorld.h"
#include "ui/TestWidget.h"
#include "ui/input/InputSlider.h"
#include "ui/input/SliderWithInput.h"
#include "ui/input/UIKeyboard.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// A component with all that it declares.
class UIKeyboardTest : public testing::Test {
protected:
    UIKeyboardTest() {
        keyboard.NumberText->placeholder = hint;
        keyboard.OnClose = {&keyboard, [this] { ++closed; }};
        // The event carries a float, while the callback given to Init gets the whole number. The
        // two are kept apart because large numbers differ between them.
        keyboard.onKeyboardConfirm.Add(&keyboard, [this](float value) { raised.push_back(value); });
    }
    void Open(const std::string& placeholder, int min, std::int64_t max, std::optional<int> defaultValue = {}) {
        keyboard.Init(placeholder, min, max, {&keyboard, [this](std::int64_t value) { confirmed.push_back(value); }},
                      defaultValue);
    }
    /// Digits, and < for a step back.
    std::string Type(std::string_view keys) {
        for (const char key : keys) {
            if (key == '<')
                keyboard.OnBackSpaceButton();
            else
                keyboard.OnInputNumber({key});
        }
        return keyboard.NumberText->GetText();
    }

    // The world has to stay first: members are made in this order, and the hint is made in the
    // world and below the keyboard's object.
    Engine::UiWorld world;
    UIKeyboard& keyboard = MakeWidget<UIKeyboard>();
    Engine::Text& hint = world.Make<Engine::Text>("hint", {}, &keyboard.GetObject());
    std::vector<std::int64_t> confirmed;
    std::vector<float> raised;
    int closed = 0;
};

TEST_F(UIKeyboardTest, KeepsTheNumberWithinItsBounds) {
    struct Case {
        const char* keys;
        int min;
        std::int64_t max;
        const char* shown;
        std::int64_t confirmed;
    };
    constexpr std::int64_t Most = std::numeric_limits<std::int64_t>::max();
    // Digits are held to the bounds as they are typed: 2 becomes 50, and a 1 behind that makes
    // 501, which becomes 100. A step back is not raised again, so "21<" shows 10 and only the
    // confirmation makes it 50. Leading zeros go, 3000000000 needs more than 32 bits, and twenty
    // nines stop at the largest number instead of overflowing. If the bounds are crossed, as with
    // 1 and 0, the lower one wins.
    for (const Case& c :
         {Case{"2", 50, 100, "50", 50}, Case{"21", 50, 100, "100", 100}, Case{"21<", 50, 100, "10", 50},
          Case{"0042", 0, 100, "42", 42}, Case{"3000000000", 0, 5000000000, "3000000000", 3000000000},
          Case{"99999999999999999999", 0, Most, "9223372036854775807", Most}, Case{"5", 1, 0, "1", 1}}) {
        Open("", c.min, c.max);
        EXPECT_EQ(Type(c.keys), c.shown);
        keyboard.OnConfirm();
        EXPECT_EQ(keyboard.value(), c.confirmed) << c.keys;
        EXPECT_EQ(confirmed.back(), c.confirmed);
        // The expected number is rounded to a float as well, since the largest ones have no exact
        // float.
        EXPECT_EQ(raised.back(), float(c.confirmed));
        EXPECT_FALSE(keyboard.GetObject().IsActive());
    }
    // A confirmed number hides the keypad without calling OnClose, which is for leaving without
    // one.
    EXPECT_EQ(closed, 0);
}

TEST_F(UIKeyboardTest, TheKeysOfARealKeyboardWorkToo) {
    const auto strike = [this](std::string_view keys, bool slowly) {
        using Engine::Key;
        auto& input = world.Service<Engine::Input>();
        for (const char c : keys) {
            // Digits follow each other from Key::Digit0, so '7' becomes Digit0 + 7.
            const Key key = c == '<' ? Key::Backspace : c == '!' ? Key::Enter : Key(int(Key::Digit0) + c - '0');
            input.KeyDown(key);
            // The window reports the key and its character.
            if (key >= Key::Digit0) input.TypeText({c});
            // Slowly means one frame for pressing and one for letting go. Otherwise the whole
            // text, with its repeated digits, arrives within a single frame and must still be read
            // in order.
            if (slowly) world.Step();
            input.KeyUp(key);
            if (slowly) world.Step();
        }
        // Gives keys that were struck without a step the frames in which they are handled.
        world.Skip(0.1);
    };
    for (const bool slowly : {true, false}) {
        for (const bool hasFocus : {false, true}) {
            confirmed.clear();
            // "110!" has the same digit twice in a row, "42<7!" takes one back on the way to 47,
            // and in "5!3" the digit behind Enter comes too late to count.
            for (const std::string_view keys : {"40!", "110!", "42<7!", "5!3"}) {
                Open("", 0, 1000);
                // With focus the field gets the characters as well, and a digit must not be
                // entered twice, once by the field and once by the keypad.
                if (hasFocus) keyboard.NumberText->ActivateInputField();
                strike(keys, slowly);
                EXPECT_FALSE(keyboard.GetObject().IsActive()) << keys;
            }
            // One confirmation for each text: Enter must not confirm twice, either.
            EXPECT_THAT(confirmed, ElementsAre(40, 110, 47, 5))
                << (slowly ? "slowly" : "in one frame") << (hasFocus ? ", into the field" : "");
        }
    }
}

TEST_F(UIKeyboardTest, ClosesWithoutANumber) {
    Open("", 0, 100, 7);
    // The default value stands in the field as ordinary text, so a step back deletes it.
    EXPECT_EQ(Type("<"), "");
    // With an empty field there is nothing to confirm: the default value returns, OnClose is
    // called, and neither the callback nor the event hears of a number.
    keyboard.OnConfirm();
    EXPECT_EQ(keyboard.NumberText->GetText(), "7");
    EXPECT_EQ(closed, 1);
    Open("", 0, 100, 8);
    Type("3");
    keyboard.OnClickClose();
    EXPECT_EQ(keyboard.NumberText->GetText(), "8");
    EXPECT_EQ(closed, 2);
    EXPECT_THAT(confirmed, IsEmpty());
    EXPECT_THAT(raised, IsEmpty());
}

TEST_F(UIKeyboardTest, TakesOverItsHintOnce) {
    Open("250", 0, 1000);
    EXPECT_EQ(hint.GetText(), "250");
    // The first step back takes the hint as if it had been typed and removes its last digit, 250
    // to 25. The hint then becomes "0", so it cannot be taken a second time.
    EXPECT_EQ(Type("<"), "25");
    EXPECT_EQ(hint.GetText(), "0");
    EXPECT_EQ(Type("<<<"), "") << "not again";
    Open("250", 0, 1000);
    // A digit starts a new number instead of being added to the hint, so this is 4 and not 2504.
    EXPECT_EQ(Type("4"), "4");
    EXPECT_EQ(hint.GetText(), "0");
    Open("1,250", 0, 1000);
    // The comma is dropped before the step back: 1,250 is read as 1250 and becomes 125.
    EXPECT_EQ(Type("<"), "125") << "numbers may be written for reading";
    Open("none", 0, 1000);
    EXPECT_EQ(Type("<"), "") << "a hint without a number";
}

TEST_F(UIKeyboardTest, LeavesTheFieldsOwnHintAloneWhenThereIsAnother) {
    hint.SetText("Tap here");
    auto& other = world.Make<Engine::Text>("other", {}, &keyboard.GetObject()).GetObject().Add<UITextHandler>();
    // With a separate placeholder the hint goes there, and keys no longer take it over: a step
    // back on 250 leaves the field empty.
    keyboard.PlaceholderText = other;
    Open("250", 0, 1000);
    EXPECT_EQ(other.Text(), "250");
    EXPECT_EQ(Type("<"), "");
    EXPECT_EQ(Type("4"), "4");
    EXPECT_EQ(hint.GetText(), "Tap here");
}

class InputSliderTest : public testing::Test {
protected:
    InputSliderTest() {
        Part<UITextHandler>(input, "_valueText").GetObject().Add<Engine::Text>();
        // The text handler looks for its text element here, so the element must have been added
        // before.
        Part<UITextHandler>(input, "_valueText").UpdateTextElemment();
        input.maxValue(10);
        input.minValue(1);
        // Added last, so that setting the bounds is not among the reported values.
        input.onValueChanged.Add(&input, [this](float value) { reported.push_back(value); });
    }

    Engine::UiWorld world;
    InputSlider& input = MakeWidget<InputSlider>();
    std::vector<float> reported;
};

TEST_F(InputSliderTest, KeepsSliderTextAndValueTogether) {
    input.value(9);
    Part<Engine::Button>(input, "_plusButton").Press();
    Part<Engine::Button>(input, "_plusButton").Press();
    EXPECT_EQ(input.value(), 10);
    // The second press leaves 10 as it was and is reported all the same, whereas setting 10 from
    // code, below, reports nothing.
    EXPECT_THAT(reported, ElementsAre(9, 10, 10)) << "a try to go beyond the end counts";
    reported.clear();
    input.value(10);
    EXPECT_THAT(reported, IsEmpty());

    // Lowering the upper bound takes the value of 10 down with it.
    input.maxValue(5);
    EXPECT_EQ(input.value(), 5);
    Part<Engine::Button>(input, "_minusButton").Press();
    EXPECT_EQ(Part<Engine::Slider>(input, "_slider").Value(), 4);
    // Fractions are cut off, not rounded: 2.7 becomes 2, and 3.9 below becomes 3.
    Part<Engine::Slider>(input, "_slider").SetValue(2.7f);
    EXPECT_EQ(input.value(), 2);
    input.fValue(3.9f);
    EXPECT_EQ(input.value(), 3);

    input.maxValue(std::numeric_limits<int>::max());
    // 16777216 is 2 to the power of 24, and the next whole number has no exact float. The button
    // therefore has to count in whole numbers and not through the slider's float.
    input.value(16777216);
    reported.clear();
    Part<Engine::Button>(input, "_plusButton").Press();
    EXPECT_EQ(input.value(), 16777217);
    EXPECT_EQ(Part<UITextHandler>(input, "_valueText").Text(), "16,777,217");
    EXPECT_THAT(reported, testing::SizeIs(1));
    input.value(std::numeric_limits<int>::max());
    // One more would overflow an int, so the value has to stay.
    Part<Engine::Button>(input, "_plusButton").Press();
    EXPECT_EQ(input.value(), std::numeric_limits<int>::max());
}

TEST_F(InputSliderTest, TakesNumbersFromTheKeypad) {
    Part<Engine::Button>(input, "_openKeyboardButton").Press();
    auto& keyboard = Part<UIKeyboard>(input, "_keyboard");
    EXPECT_TRUE(keyboard.GetObject().IsActive());
    // 25 is above the slider's upper bound of 10, which is what arrives.
    keyboard.OnInputNumber("25");
    keyboard.OnConfirm();
    EXPECT_EQ(input.value(), 10);

    // The event that data binds carries a float, which knows large numbers only roughly.
    keyboard.onKeyboardConfirm.Add(&input, &InputSlider::OnKeyboardChanged);
    input.maxValue(20000000);
    Part<Engine::Button>(input, "_openKeyboardButton").Press();
    keyboard.OnInputNumber("16777217");
    keyboard.OnConfirm();
    // As a float the number would be 16777216. The exact one from the callback has to win although
    // the event reaches the slider too.
    EXPECT_EQ(input.value(), 16777217);

    input.value(10);
    input.SetInteractable(false);
    EXPECT_FALSE(input.interactable());
    EXPECT_FALSE(Part<Engine::Slider>(input, "_slider").IsInteractable());
    // Pressing the button directly must have no effect either while the slider is locked.
    Part<Engine::Button>(input, "_minusButton").Press();
    EXPECT_EQ(input.value(), 10);
}

TEST(NumberInputSound, ComesFromThePlayersHandOnly) {
    Utility::Audio::SoundWorld world;
    world.StartSound();
    InputSlider& input = MakeWidget<InputSlider>();
    auto& slider = Part<Engine::Slider>(input, "_slider");
    input.GetObject().Add<Utility::Audio::AudioPlayerSoundEngine>().audioPlayDatas.Add()->ID =
        SoundIds::EVENTS::UI_BACK;
    input.maxValue(10);
    input.value(4);
    Part<Engine::Button>(input, "_plusButton").Press();
    // Neither a value set by code nor the button makes the slider's sound. Only a change that
    // comes from the slider itself does, as below.
    EXPECT_THAT(world.Heard(), IsEmpty());
    slider.SetValue(7);
    EXPECT_THAT(world.Heard(), ElementsAre("UI_BACK"));

    UIKeyboard& keyboard = MakeWidget<UIKeyboard>();
    keyboard.audioPlayer = keyboard.GetObject().Add<Utility::Audio::AudioPlayerSoundEngine>();
    // The keypad must also work with no callback to receive the number.
    keyboard.Init("", 0, 9, nullptr);
    keyboard.OnInputNumber("5");
    keyboard.OnBackSpaceButton();
    keyboard.OnConfirm();
    // One sound for each of the three keys. UI_BACK is not in this list, so Heard tells only what
    // came since it was last asked.
    EXPECT_THAT(world.Heard(), ElementsAre("UI_GENERAL", "UI_GENERAL", "UI_GENERAL"));
}

class SliderWithInputTest : public testing::Test {
protected:
    SliderWithInputTest() {
        input.slider->SetWholeNumbers(true);
        input.SetMaxValue(100);
        // The receivers are set after the upper bound, so the lists begin empty.
        input.onValueChanged = {&input, [this](float value) { reported.push_back(value); }};
        input.onSubmitValue = {&input, [this](float value) { submitted.push_back(value); }};
    }

    Engine::UiWorld world;
    SliderWithInput& input = MakeWidget<SliderWithInput>();
    std::vector<float> reported, submitted;
};

TEST_F(SliderWithInputTest, TakesTypedNumbers) {
    struct Case {
        const char* typed;
        const char* shown;
        int value;
    };
    // 1000 is cut to 100, which is already the value, so it is not reported again. Text that is no
    // number stays in the field and leaves the value at 0. Five entries thus give three reports.
    for (const Case& c : {Case{"42", "42", 42}, Case{"150", "100", 100}, Case{"1000", "100", 100}, Case{"-3", "0", 0},
                          Case{"ships", "ships", 0}}) {
        input.inputField->SetText(c.typed);
        EXPECT_EQ(input.inputField->GetText(), c.shown);
        EXPECT_EQ(input.Value(), c.value) << c.typed;
    }
    EXPECT_THAT(reported, ElementsAre(42, 100, 0));
    EXPECT_EQ(submitted, reported);
}

TEST_F(SliderWithInputTest, SubmitsAtTheEndOfADrag) {
    input.SetValue(250);
    EXPECT_EQ(input.inputField->GetText(), "100");
    Engine::PointerEvent drag;
    for (const int value : {30, 60}) {
        input.slider->OnBeginDrag(drag);
        input.slider->SetValue(float(value));
        // The first drag goes from 100 over 30 to 60 and is submitted once, at its end. In the
        // second the value is 60 all along, so nothing is reported or submitted.
        input.slider->SetValue(60);
        input.slider->OnEndDrag(drag);
    }
    EXPECT_EQ(input.inputField->GetText(), "60");
    EXPECT_THAT(reported, ElementsAre(100, 30, 60));
    EXPECT_THAT(submitted, ElementsAre(60)) << "not when it ends where it began";

    input.slider->SetMaxValue(5e7f);
    input.slider->SetValue(2e7f);
    // Large numbers are written out in digits, not as 2e+07.
    EXPECT_EQ(input.inputField->GetText(), "20000000");
}

}  // namespace
