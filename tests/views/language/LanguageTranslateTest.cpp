/*
 * Tests the button that translates a chat text through the device and afterwards switches between
 * both versions. A fake device method notes the key of each request under its text, and Answer
 * sends a reply with that key back through OrvSdkCross. The tests decide in this way when a reply
 * comes and for which message.
 */
#include "views/language/LanguageTranslate.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "account/sdk/OrvSdkCross.h"
#include "engine/device/DeviceClasses.h"
#include "engine/template/Template.h"
#include "engine/ui/UiWorld.h"
#include "ui/TestWidget.h"

namespace {

using testing::ElementsAre;

class LanguageTranslateTest : public testing::Test {
protected:
    LanguageTranslateTest() {
        auto& device = world.Service<Engine::DeviceClasses>();
        device.Define("initializeSdk", [](std::string, bool, std::string) {});
        device.Define("translate", [this](int key, std::string, std::string source) { requests[source] = key; });
        text.SetText("Ahoi");
        world.Step();
    }

    /// The device answers the request for this text.
    void Answer(const std::string& source, const std::string& translation) {
        OrvSdk::OrvSdkCross::Instance()->OnTranslateFinish(
            Core::Format(R"({{"key": {0}, "translatedString": "{1}"}})", requests.at(source), translation));
    }

    Engine::UiWorld world;
    std::map<std::string, int> requests;  ///< the keys by the texts
    LanguageTranslate& message = *world.Service<Engine::Templates>()
                                      .Read(R"({"components": {"LanguageTranslate": {}}})", "test")
                                      ->Instantiate(&world.canvas)
                                      .Get<LanguageTranslate>();
    Engine::Text& text = Find<Engine::Text>(message, "OriginalText");
    Engine::Button& button = Find<Engine::Button>(message, "TranslateButton");
};

TEST_F(LanguageTranslateTest, FurtherClicksSwitchBetweenTheTexts) {
    button.Press();
    EXPECT_FALSE(button.GetObject().IsActive()) << "it waits";
    Answer("Ahoi", "Ahoy");
    // Emptied so that the last check can show that switching needs no further request.
    requests.clear();
    std::vector<std::string> shown{text.GetText()};
    for (int click = 0; click < 3; ++click) {
        button.Press();
        shown.push_back(text.GetText());
    }
    EXPECT_THAT(shown, ElementsAre("Ahoy", "Ahoi", "Ahoy", "Ahoi"));
    EXPECT_TRUE(requests.empty());
}

TEST_F(LanguageTranslateTest, AFailureLeavesTheMessageAsItIs) {
    button.Press();
    // An empty translation counts as a failure. The original stays, and the next press asks again.
    Answer("Ahoi", "");
    EXPECT_EQ(text.GetText(), "Ahoi");
    button.Press();
    Answer("Ahoi", "Ahoy");
    EXPECT_EQ(text.GetText(), "Ahoy");
}

TEST_F(LanguageTranslateTest, ALateAnswerIsNotForTheNextMessage) {
    button.Press();
    // The reset drops the pending request, so its reply must not overwrite the new text.
    message.ResetContent();
    text.SetText("Moin");
    Answer("Ahoi", "Ahoy");
    EXPECT_EQ(text.GetText(), "Moin");
    button.Press();
    Answer("Moin", "Hello");
    EXPECT_EQ(text.GetText(), "Hello");
}

}  // namespace
