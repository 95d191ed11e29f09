/*
 * Tests how a chat row switches between a message and its translation, with the component alone
 * and together with the device request, and looks up texts in the constant tables.
 * InitTranslateContent gives the row a message, OnTranslate asks for a translation or switches,
 * and OnTranslateEnd brings the result. The translation and the version shown last are kept with
 * the message and not with the row, so rows can be reused for other messages. The first fixture
 * counts the events by hand, while the controller test wires the real parts through a template.
 */
#include "views/language/TranslateContent.h"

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
    // The fake filter replaces a text only when the whole of it is "damn", so "damn it" passes
    // unchanged. The four events are noted in fields, and a request made through DoTranslate stays
    // open until a test calls OnTranslateEnd.
    TranslateContentTest() {
        world.Service<IllegalWords>().process = [](const std::string& text) { return text == "damn" ? "****" : text; };
        content.TextEvent.Add(&content, [this](const std::string& text) { shown = text; });
        content.SetTranslateStatus.Add(&content, [this](bool show) { isTranslated = show; });
        content.DoTranslate.Add(&content, [this] { ++requests; });
        content.RefreshScrollRect.Add(&content, [this] { ++refreshes; });
    }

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
    EXPECT_EQ(shown, "****");
    EXPECT_FALSE(isTranslated);
    content.OnTranslate();
    EXPECT_EQ(requests, 1);
    // The text has switched three times by now: to the translation, back to the original and to
    // the translation again. The last switch used the stored result, so there is still one
    // request.
    EXPECT_EQ(refreshes, 3);

    content.InitTranslateContent(std::make_shared<Message>("ahoy"));
    EXPECT_EQ(shown, "ahoy");
    // The row has shown another message in between, so the translation can only come from the
    // message itself.
    content.InitTranslateContent(message);
    EXPECT_EQ(shown, "damn it") << "as it was shown last";
}

TEST_F(TranslateContentTest, AFailedOrLateTranslationLeavesTheText) {
    content.InitTranslateContent(std::make_shared<Message>("ahoy"));
    content.OnTranslate();
    // An empty result counts as a failure and ends the request, so the next press may ask again.
    content.OnTranslateEnd("");
    EXPECT_EQ(shown, "ahoy");
    EXPECT_FALSE(isTranslated);
    content.OnTranslate();
    EXPECT_EQ(requests, 2);
    content.InitTranslateContent(std::make_shared<Message>("land"));
    // This reply belongs to "ahoy", but the row shows "land" by now and has no request open.
    content.OnTranslateEnd("ohé");
    EXPECT_EQ(shown, "land");
}

TEST(TranslateControllerTest, AsksTheDeviceForEachMessageAndShowsWhichVersionItIs) {
    Engine::UiWorld world;
    std::vector<int> requests;
    auto& device = world.Service<Engine::DeviceClasses>();
    device.Define("initializeSdk", [](std::string, bool, std::string) {});
    device.Define("translate", [&](int key, std::string, std::string) { requests.push_back(key); });
    // The "@" refers to the object itself: the row finds its translator there, and the
    // translator's result event calls OnTranslateEnd on the row.
    const auto row = world.Service<Engine::Templates>().Read(
        R"({"components": {"TranslateContent": {"TranslateController": "@"},
            "LanguageTranslate": {"TranslateResultEvent": [{"target": "@", "operation": "OnTranslateEnd"}]}}})",
        "test");
    std::string shown;
    // Rows made here write to the same text, so it holds what was shown last by whichever row.
    const auto makeRow = [&]() -> TranslateContent& {
        auto& made = *row->Instantiate(&world.canvas).Get<TranslateContent>();
        made.TextEvent.Add(&made, [&](const std::string& text) { shown = text; });
        return made;
    };
    const auto status = [](const TranslateContent& content) {
        const auto& label = *content.GetTransform().Find("LanguageStatus")->Get<LanguageSwitcher>();
        // The label's key is read from its serialized field, as the test needs the key and not the
        // text in the current language.
        return Engine::FromValue<std::string>(Engine::ReadRecord(label).As<Engine::Value::Map>()->at("_originalStr"));
    };

    auto& content = makeRow();
    const auto message = std::make_shared<Message>("Ahoi");
    content.InitTranslateContent(message);
    content.OnTranslate();
    ASSERT_EQ(requests.size(), 1u);
    OrvSdk::OrvSdkCross::Instance()->OnTranslateFinish(
        Core::Format(R"({{"key": {0}, "translatedString": "Ahoy"}})", requests.back()));
    EXPECT_EQ(shown, "Ahoy");
    EXPECT_EQ(status(content), "UI_Chat_Translated");

    content.InitTranslateContent(std::make_shared<Message>("Moin"));
    EXPECT_EQ(status(content), "UI_Chat_Original");
    content.OnTranslate();
    // A new message needs a request of its own. It stays unanswered here.
    EXPECT_EQ(requests.size(), 2u);

    auto& other = makeRow();
    other.InitTranslateContent(message);
    // The first frame runs the start-up of the new row's parts, which must not set the label back
    // to the original.
    world.Step();
    EXPECT_EQ(shown, "Ahoy");
    EXPECT_EQ(status(other), "UI_Chat_Translated") << "also after its first frame";
}

TEST(UIConstantTableTest, TextsAreFoundByPositionAndValue) {
    EXPECT_EQ(UIConstantTable::MessageBoxTextKeys().GetEnumNameByIndex(7), "{Message_100008}");
    EXPECT_EQ(UIConstantTable::MessageBoxTextKeys().GetEnumNameByIndex(25), "{Message_100131}");
    // Position 25 is the last one. A lookup by position throws beyond the end, while the lookup by
    // value below yields "UNDEFINED" for 12.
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
