/*
 * Checks where the help panel and the rating window send the player: to a mail address, a web page
 * or the store. Nothing leaves the test, since the device records the pages it is asked to open
 * and a stubbed device call collects the mails. Support addresses come from a table by language,
 * page addresses from the configuration handed to the SDK.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "account/sdk/OrvSdkCross.h"
#include "engine/device/DeviceClasses.h"
#include "events/catalogue/PlayerEvents.h"
#include "tables/TestTables.h"
#include "tables/player/HelpSettings.h"
#include "tables/player/LanguageSettings.h"
#include "tables/world/StorySettings.h"
#include "ui/TestWidget.h"
#include "ui/windows/WindowWorld.h"
#include "views/help/HelpPanel.h"
#include "views/help/RatingUI.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class HelpTest : public testing::Test {
protected:
    HelpTest() {
        // The game runs in language 2, the ID that the support table has to match.
        tables.Load<TableManager::LanguageSettings>("LanguageID|LanguageCode|Key|Display", {"2|en|English|1"});
        auto& device = world.Service<Engine::DeviceClasses>();
        // The SDK calls these two on the device; they need a definition but have nothing to do
        // here.
        device.Define("initializeSdk", [](std::string, bool, std::string) {});
        device.Define("loadAssignedAgreements", [] {});
        device.Define("mailTo", [this](std::string address) { mails.push_back(address); });
    }

    /// The web pages that were opened.
    std::vector<std::string> TakePages() { return std::exchange(world.Service<Engine::Device>().openedPages, {}); }

    TableManager::TestTables tables;
    Utility::UI::StartedWorld world;
    std::vector<std::string> mails;
};

TEST_F(HelpTest, MailsGoToTheSupportOfTheLanguage) {
    tables.Load<TableManager::HelpSettings>("ID|Language|Device|MAIL", {"1|2|2|help@example.com"});
    world.canvas.Add<HelpPanel>().ShowMail();
    EXPECT_THAT(mails, ElementsAre("mailto:help@example.com"));
}

TEST_F(HelpTest, ALanguageWithoutSupportIsReported) {
    // No support table was loaded, so there is no row for language 2: a complaint names the ID,
    // and no mail is begun.
    world.canvas.Add<HelpPanel>().ShowMail();
    EXPECT_THAT(mails, IsEmpty());
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("沒有這個語言ID(2)")));
}

TEST_F(HelpTest, PagesKnowTheGameAndThePlayer) {
    auto& sdk = *OrvSdk::OrvSdkCross::Instance();
    auto& panel = world.canvas.Add<HelpPanel>();
    panel.ShowGuide();
    EXPECT_THAT(TakePages(), IsEmpty()) << "there is no configuration yet";

    // The configuration is JSON inside a JSON string, hence the escaped quotes. The placeholders
    // in the page addresses are filled in when a page is opened.
    sdk.OnConfigLoaded(R"({"rawString": "{\"PageLink\": {\"projectGuide\": \"http://guide/{0}/{1}\",)"
                       R"( \"suggestion\": \"http://suggest/{0}\"}}"})");
    // Supplies the access key that replaces the second placeholder of the guide; the suggestion
    // page has just the first.
    sdk.OnLogin(R"({"isValid": true, "accessKey": "secret"})");
    panel.ShowGuide();
    EXPECT_THAT(TakePages(), ElementsAre("http://guide/1000020202/secret"));

    auto& window = world.OpenFromContent<RatingUI>(UIName::RatingUI);
    // The button opens the suggestion page and also closes the window.
    Find<Engine::Button>(window, "_complainButton").Press();
    EXPECT_THAT(TakePages(), ElementsAre("http://suggest/1000020202"));
    EXPECT_FALSE(window.IsEnabled());
}

TEST_F(HelpTest, ARatingIsLeftInTheStore) {
    auto& device = world.Service<Engine::Device>();
    // The store page is found by this id, so it has to appear in the address that is opened.
    device.facts.applicationId = "ships";
    auto& window = world.OpenFromContent<RatingUI>(UIName::RatingUI);
    Find<Engine::Button>(window, "_goRateButton").Press();
    EXPECT_THAT(device.openedPages, ElementsAre(HasSubstr("ships")));
    EXPECT_FALSE(window.IsEnabled());
}

}  // namespace
