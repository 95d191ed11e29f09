/*
 * Drives the widgets through which a player picks a number or enters a text: buttons, sliders,
 * keypads and input fields. Most tests build a widget with MakeWidget, reach its named children
 * through Part, act on them and compare the displayed text with the stored count. The recurring
 * rule is that a typed, dragged or stepped value is brought back within its bounds, and that the
 * text and the slider follow the corrected value.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "ui/TestWidget.h"
#include "ui/dialogs/CommonInputPanel.h"
#include "ui/dialogs/SelectCountUI.h"
#include "ui/numbers/CommonNumberInput.h"
#include "ui/numbers/CommonSliderView.h"
#include "ui/numbers/KeyboardSlider.h"
#include "ui/numbers/NumberSliderView.h"
#include "ui/numbers/NumberSwitcher.h"

namespace {

using testing::ElementsAre;

struct NumberInputs : testing::Test {
    /// Types a number on the keypad that the widget opened.
    void Enter(const Engine::Component& widget, std::string_view keyboard, const std::string& digits) {
        auto& pad = Part<UIKeyboard>(widget, keyboard);
        // Digits go in singly, as key presses do, and the number takes effect with OnConfirm.
        for (const char digit : digits) pad.OnInputNumber(std::string(1, digit));
        pad.OnConfirm();
    }

    Engine::UiWorld world;
};

TEST_F(NumberInputs, ACountStaysBetweenZeroAndTheMost) {
    auto& input = MakeWidget<CommonNumberInput>();
    const auto press = [&](const char* button) { Part<Engine::Button>(input, button).Press(); };
    // A start above the maximum is kept as it is. The first press corrects it: plus on 15 with a
    // maximum of 10 gives 10.
    input.Init(15, 10);
    EXPECT_EQ(Part<Engine::Text>(input, "InputText").GetText(), "15") << "until it is changed";
    press("PlusButton");
    EXPECT_EQ(input.Count(), 10);
    input.Init(0, 10);
    press("MinusButton");
    EXPECT_EQ(input.Count(), 0);
    press("KeyboardButton");
    Enter(input, "UiKeyboard", "25");
    EXPECT_EQ(Part<Engine::Text>(input, "InputText").GetText(), "10");
    press("KeyboardButton");
    // Closing the keypad without confirming leaves the count alone.
    Part<UIKeyboard>(input, "UiKeyboard").OnClickClose();
    EXPECT_EQ(input.Count(), 10);
}

TEST_F(NumberInputs, ASharedSupplyLimitsTheSlider) {
    auto& view = MakeWidget<NumberSliderView>();
    std::vector<int> told;
    view.OnNumberChanged = {&view, [&](int count) { told.push_back(count); }};
    // The last argument makes the view depend on a shared supply. Until UpdateReminder reports
    // some, plus cannot go beyond the starting 5.
    view.InitView(5, 0, 100, true);
    EXPECT_THAT(told, ElementsAre());
    view.OnClickPlus();
    EXPECT_EQ(view.Count(), 5);
    // 20 left on top of the 5 already chosen makes 25 the ceiling. It stays 25 after plus has
    // raised the count to 6, so the drag to 60 ends there.
    view.UpdateReminder(20);
    told.clear();
    view.OnClickPlus();
    Part<Engine::Slider>(view, "NumberSlider").SetValue(60);
    EXPECT_EQ(view.Count(), 25);
    // The slider itself is moved back to 25 as well, and that correction must not be told as
    // another change.
    EXPECT_EQ(Part<Engine::Slider>(view, "NumberSlider").Value(), 25);
    view.OnClickNumber();
    Enter(view, "UIKeyboard", "12");
    EXPECT_EQ(Part<Engine::Text>(view, "NumberText").GetText(), "12");
    EXPECT_THAT(told, ElementsAre(6, 25, 12)) << "each change is told once";
}

TEST_F(NumberInputs, ANumberThatIsTooLargeForASliderKeepsItsDigits) {
    auto& view = MakeWidget<NumberSliderView>();
    view.InitView(0, 0, 100'000'000, false);
    view.OnClickNumber();
    // 16777217 is 2^24 + 1, the first whole number a float cannot hold. Reading the count back
    // from the float slider would turn it into 16777216.
    Enter(view, "UIKeyboard", "16777217");
    EXPECT_EQ(view.Count(), 16777217);
    EXPECT_EQ(Part<Engine::Text>(view, "NumberText").GetText(), "16,777,217");
    // The maximum may exceed the range of int, but the count may not: 4e9 and one more step end at
    // the largest int instead of wrapping round.
    view.UpdateMaxValue(5'000'000'000);
    Part<Engine::Slider>(view, "NumberSlider").SetValue(4e9f);
    view.OnClickPlus();
    EXPECT_EQ(view.Count(), std::numeric_limits<int>::max());
}

TEST_F(NumberInputs, AKeyboardSliderTellsWhatCanStillBeDone) {
    // The first argument binds the widget's outputs to children by name, and the second creates
    // those children.
    auto& slider = MakeWidget<KeyboardSlider>(
        R"("_valueText": [{"target": "@value:Text", "operation": "SetText"}],
           "_maxValText": [{"target": "@most:Text", "operation": "SetText"}],
           "_canAdd": [{"target": "@add", "operation": "SetActive"}],
           "_canSub": [{"target": "@sub", "operation": "SetActive"}])",
        R"({"name": "value", "components": {"Text": {}}}, {"name": "most", "components": {"Text": {}}},
           {"name": "add"}, {"name": "sub"})");
    // Sums up the widget in one string: the number, then a plus if adding is possible and a minus
    // if taking away is.
    const auto shown = [&] {
        return Part<Engine::Text>(slider, "value").GetText() + (Part(slider, "add").IsActive() ? " +" : "") +
               (Part(slider, "sub").IsActive() ? " -" : "");
    };
    slider.Init(1, 2000);
    EXPECT_EQ(Part<Engine::Text>(slider, "most").GetText(), "2,000");
    EXPECT_EQ(shown(), "1 +");
    slider.Add(1499);
    EXPECT_EQ(shown(), "1,500 + -");
    slider.ShowKeyboard();
    Enter(slider, "_keyboard", "9999");
    EXPECT_EQ(shown(), "2,000 -");
    // Start and maximum are both 3, so neither direction is offered.
    slider.Init(3, 3);
    EXPECT_EQ(shown(), "3");
}

TEST_F(NumberInputs, APlainSliderHasWholeNumbersOrFractions) {
    auto& view =
        MakeWidget<CommonSliderView>(R"("nowNumberValue": [{"target": "@shown:Text", "operation": "SetText"}])",
                                     R"({"name": "shown", "components": {"Text": {}}})");
    const auto after = [&](float value) {
        view.mainSlider->SetValue(value);
        return Part<Engine::Text>(view, "shown").GetText();
    };
    // Integer arguments select whole numbers, so 7.4 shows as 7. The float arguments further down
    // keep the fraction.
    view.InitView(0, 10, 4);
    EXPECT_EQ(after(7.4f), "7");
    view.InitView(0.0f, 10.0f, 4.0f);
    EXPECT_EQ(after(2.5f), "2.5");
    view.OnMinusClick();
    // A click takes off 1 and keeps the fraction: 2.5 becomes 1.5.
    EXPECT_EQ(Part<Engine::Text>(view, "shown").GetText(), "1.5");
}

TEST_F(NumberInputs, ACountIsTypedWithinItsBoundsAndConfirmed) {
    auto& chooser = MakeWidget<SelectCountUI>();
    int confirmed = 0;
    bool wasHidden = false;
    chooser.Init(3, 8, {&chooser, [&](int count) {
                            confirmed = count;
                            // Noted inside the handler, because the chooser must already be hidden
                            // when the handler runs.
                            wasHidden = !chooser.GetObject().IsActive();
                        }});
    auto& field = Part<Engine::InputField>(chooser, "CountInput");
    // An empty field becomes 1, the least count. Eleven nines do not fit an int and must still end
    // at the maximum of 8.
    for (const auto& [typed, kept] : {std::pair("12", "8"), {"", "1"}, {"99999999999", "8"}, {"6", "6"}}) {
        field.SetText(typed);
        EXPECT_EQ(field.GetText(), kept) << typed;
    }
    chooser.OnPlusClick();
    chooser.OnConfirm();
    // The last typed value, 6, plus one click.
    EXPECT_EQ(confirmed, 7);
    EXPECT_TRUE(wasHidden);
}

TEST_F(NumberInputs, ANumberIsSeenAsObjects) {
    auto& stars = MakeWidget<NumberSwitcher>(R"("children": ["@a", "@b", "@c"])",
                                             R"({"name": "a"}, {"name": "b"}, {"name": "c"})");
    const auto seen = [&](int number) {
        stars.SetNumber(number);
        std::string names;
        for (const char* const name : {"a", "b", "c"})
            if (Part(stars, name).IsActive()) names += name;
        return names;
    };
    // The first so many children are on, in list order. A number beyond the list switches on all
    // three.
    EXPECT_EQ(seen(2), "ab");
    EXPECT_EQ(seen(0), "");
    EXPECT_EQ(seen(7), "abc");
}

TEST_F(NumberInputs, AConfirmedTextReachesItsHandler) {
    auto& panel = MakeWidget<CommonInputPanel>();
    std::string got;
    Part<Engine::InputField>(panel, "InputField").SetText("Ahoy");
    // Confirming without a handler must do no harm, and the text must still be there for the
    // second confirm.
    panel.OnConfirm();
    panel.Handle({&panel, [&](const std::string& text) { got = text; }});
    panel.OnConfirm();
    EXPECT_EQ(got, "Ahoy");
}

}  // namespace
