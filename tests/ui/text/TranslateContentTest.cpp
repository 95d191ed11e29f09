#include "ui/text/TranslateContent.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "account/sdk/OrvSdkCross.h"
#include "engine/device/DeviceClasses.h"
#include "engine/template/Template.h"
#include "engine/ui/UiWorld.h"
#include "ui/text/UIConstantTable.h"

namespace {

struct Message : TranslateBase {
    explicit Message(std::string written) : text(std::move(written)) {}
    std::string GetOriginalContent() const override { return text; }
    std::string text;
};

class TranslateContentTest : public testing::Test {
protected:
    TranslateContentTest() {
        // Only a text that is exactly "damn" is masked, so the translation "damn it" passes
        // through this filter unchanged.
        world.Service<IllegalWords>().process = [](const std::string& text) { return text == "damn" ? "****" : text; };
        content.TextEvent.Add(&content, [this](const std::string& text) { shown = text; });
        content.SetTranslateStatus.Add(&content, [this](bool show) { isTranslated = show; });
        content.DoTranslate.Add(&content, [this] { ++requests; });
        content.RefreshScrollRect.Add(&content, [this] { ++refreshes; });
    }

    // Members are built in the order of their declaration, so the world exists before the row is
    // created in it.
    Engine::TestWorld world;
    TranslateContent& content = Engine::SceneObject::Create("row").Add<TranslateContent>();
    std::string shown;
    bool isTranslated = false;
    int requests = 0, refreshes = 0;
};

TEST_F(TranslateContentTest, PressesSwitchBetweenTheTextAndItsTranslation) {
    const auto message = std::make_shared<Message>("damn");
    content.InitTranslateContent(message);
    EXPECT_EQ(shown, "****");
    content.OnTranslate();
    content.OnTranslate();
    EXPECT_EQ(requests, 1) << "the first is under way";
    content.OnTranslateEnd("damn it");
    EXPECT_EQ(shown, "damn it");
    EXPECT_TRUE(isTranslated);
    content.OnTranslate();
    // Going back shows the masked text again, not the raw original of the message.
    EXPECT_EQ(shown, "****");
    EXPECT_FALSE(isTranslated);
    content.OnTranslate();
    // The translation is already known, so showing it again costs no second request.
    EXPECT_EQ(requests, 1);
    // One refresh for the arrival of the translation and one for each of the two switches; the
    // ignored press adds none.
    EXPECT_EQ(refreshes, 3);

    content.InitTranslateContent(std::make_shared<Message>("ahoy"));
    EXPECT_EQ(shown, "ahoy");
    // The translation and the choice to show it are kept with the message, not the row, so they
    // survive the row being used for another message.
    content.InitTranslateContent(message);
    EXPECT_EQ(shown, "damn it") << "as it was shown last";
}

TEST_F(TranslateContentTest, AFailedOrLateTranslationLeavesTheText) {
    content.InitTranslateContent(std::make_shared<Message>("ahoy"));
    content.OnTranslate();
    // An empty result means failure. It also ends the request, so that the next press may ask
    // again.
    content.OnTranslateEnd("");
    EXPECT_EQ(shown, "ahoy");
    EXPECT_FALSE(isTranslated);
    content.OnTranslate();
    EXPECT_EQ(requests, 2);
    // The row gets a new message while the second request is still open. Its answer must not
    // appear under a message it does not belong to.
    content.InitTranslateContent(std::make_shared<Message>("land"));
    content.OnTranslateEnd("ohé");
    EXPECT_EQ(shown, "land");
}

TEST(TranslateControllerTest, AsksTheDeviceAndShowsWhichVersionItIs) {
    Engine::UiWorld world;
    int request = -1;
    auto& device = world.Service<Engine::DeviceClasses>();
    device.Define("initializeSdk", [](std::string, bool, std::string) {});
    // Keeps the key of the request, since the answer has to carry the same one to find its way
    // back.
    device.Define("translate", [&](int key, std::string, std::string) { request = key; });
    // The template wires the components of one object together: "@" makes the content use the
    // controller beside it, and the translation result calls OnTranslateEnd on that same object.
    const Engine::SceneObject& row = world.Service<Engine::Templates>()
                                         .Read(R"({"components": {"TranslateContent": {"TranslateController": "@"},
                                             "LanguageTranslate": {"TranslateResultEvent": [
                                                 {"target": "@", "operation": "OnTranslateEnd"}]}}})",
                                               "test")
                                         ->Instantiate(&world.canvas);
    world.Step();
    auto& content = *row.Get<TranslateContent>();
    std::string shown;
    content.TextEvent.Add(&content, [&](const std::string& text) { shown = text; });
    // The template lists no such child, yet it has to be there once the first step is over.
    const auto& status = row.GetTransform().Find("LanguageStatus")->GetObject();
    content.InitTranslateContent(std::make_shared<Message>("Ahoi"));
    content.OnTranslate();
    ASSERT_GE(request, 0);
    // Doubled braces stand for single ones, so request 0 would give {"key": 0, "translatedString":
    // "Ahoy"}.
    OrvSdk::OrvSdkCross::Instance()->OnTranslateFinish(
        Core::Format(R"({{"key": {0}, "translatedString": "Ahoy"}})", request));
    EXPECT_EQ(shown, "Ahoy");
    // The switcher's stored key is read from its record, which makes the check independent of the
    // language in use.
    EXPECT_EQ(Engine::FromValue<std::string>(
                  Engine::ReadRecord(*status.Get<LanguageSwitcher>()).As<Engine::Value::Map>()->at("_originalStr")),
              "UI_Chat_Translated");
}

TEST(UIConstantTableTest, TextsAreFoundByPositionAndValue) {
    EXPECT_EQ(UIConstantTable::MessageBoxTextKeys().GetEnumNameByIndex(7), "{Message_100008}");
    EXPECT_EQ(UIConstantTable::MessageBoxTextKeys().GetEnumNameByIndex(25), "{Message_100131}");
    // Position 25 is the last one. A position beyond it throws instead of giving a default text.
    EXPECT_THROW(UIConstantTable::MessageBoxTextKeys().GetEnumNameByIndex(26), std::out_of_range);
    EXPECT_EQ(UIConstantTable::WorksPolicyMessageUIKeys().GetEnumNameByValue(6), "{}");
    EXPECT_EQ(UIConstantTable::WorksPolicyMessageUIKeys().GetEnumNameByValue(7), "{MAX}");
    EXPECT_EQ(UIConstantTable::WorksOrderIdleUIKeys().GetEnumNameByValue(3), "{UI_Worker_Produce_Idle}");
    EXPECT_EQ(UIConstantTable::AbilitySource().GetEnumNameByValue(0), "城建");
    EXPECT_EQ(UIConstantTable::AbilitySource().GetEnumNameByValue(11), "總數");
    EXPECT_EQ(UIConstantTable::AbilitySource().GetEnumNameByValue(12), "UNDEFINED");
    EXPECT_EQ(UIConstantTable::AbilityTarget().GetEnumNameByValue(39), "ePOWER_BUILDING");
    EXPECT_EQ(UIConstantTable::PowerSource().GetEnumNameByValue(4), "天賦");
}

}  // namespace
