/*
 * Checks how texts are found, filled in and switched between languages. Small tests add texts
 * straight to a language and look keys up, whole or inside braces, with and without parameters.
 * LanguageResourceTest writes resources into a content folder instead and loads them over several
 * frames: a load that succeeds makes its language current, tells its callback and then runs the
 * relocalize handlers. The first language depends on the stored name and the device, so each of
 * those cases gets a new world.
 */
#include "services/localisation/LocalizationManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/text/TextSources.h"
#include "engine/device/Device.h"
#include "engine/device/StoredSettings.h"
#include "resources/OwnContent.h"
#include "services/localisation/TestTexts.h"
#include "tables/TestTables.h"
#include "tables/player/LanguageSettings.h"

namespace Localization {
namespace {

using testing::ElementsAre;

class LocalizationManagerTest : public testing::Test {
protected:
    LocalizationManagerTest() {
        tables.Load<TableManager::LanguageSettings>(
            "LanguageID|LanguageCode|Key|Display",
            {"10001|all|AllLanguages|1", "10002|en|English|1", "10003|de|German|1", "10004|fr|French|0"});
    }

    TableManager::TestTables tables;
    Engine::TestWorld world;
};

TEST_F(LocalizationManagerTest, KeysAreFoundAloneAndInBraces) {
    AddTexts({{"Coal", "coal"},
              {"Buy", "Buy {Amount} of {Coal}"},
              {"Amount", "{0} tons"},
              {"Empty", ""},
              {"Fleet", "{Ship}s"},
              {"Ship", "ship"},
              {"Loop", "once {Loop}"},
              {"Hen", "{Egg}"},
              {"Egg", "{Hen}"}});
    struct Case {
        const char *text, *expected;
    };
    // A text that is a key itself is returned as translated, with its braces untouched. Otherwise
    // names in braces are replaced and the results searched again: {Fleet} becomes {Ship}s, then
    // ships. Replacing ends at the first name without a text, but earlier names are replaced
    // wherever they occur, so both {Coal} around {Tin} change and {Ship} stays. Loop and Hen lead
    // back to themselves and keep their braces. An empty translation counts as none.
    for (const Case& c : {
             Case{"Coal", "coal"},
             Case{"Buy", "Buy {Amount} of {Coal}"},
             Case{"Tin", "Tin"},
             Case{"Empty", "Empty"},
             Case{"no {Coal}, no {Coal}!", "no coal, no coal!"},
             Case{"{Fleet} and {Coal}", "ships and coal"},
             Case{"{Coal} {Tin} {Coal} {Ship}", "coal {Tin} coal {Ship}"},
             Case{"} {Coal}", "} {Coal}"},
             Case{"{Coal", "{Coal"},
             Case{"{Coal} {Loop}", "coal {Loop}"},
             Case{"{Hen}", "{Hen}"},
             Case{"{}", "{}"},
             Case{"", ""},
         })
        EXPECT_EQ(LocalizationManager::GetTextValue(c.text), c.expected) << c.text;

    std::string value;
    // The value is set in both cases: a missing key is handed back as the text, along with false.
    EXPECT_TRUE(LocalizationManager::GetTextValue("Coal", value));
    EXPECT_EQ(value, "coal");
    EXPECT_FALSE(LocalizationManager::GetTextValue("Tin", value));
    EXPECT_EQ(value, "Tin");
}

TEST_F(LocalizationManagerTest, ParametersAreTranslatedToo) {
    AddTexts({{"Trade", "{0} for {1}"}, {"Coal", "coal"}, {"Level", "Lv. {0}"}, {"Broken", "{0"}});
    std::vector<std::string> parameters{"{Coal}", "100"};
    // The vector is changed in place: {Coal} becomes coal before it is filled in, and the caller
    // sees that afterwards.
    EXPECT_EQ(LocalizationManager::GetTextValue("Trade", parameters), "coal for 100");
    EXPECT_THAT(parameters, ElementsAre("coal", "100"));
    EXPECT_EQ(LocalizationManager::GetTextValue("{Level}", {"7"}), "Lv. 7");
    // Trade needs two values, so a single one leaves its placeholders standing; the unclosed brace
    // of Broken is returned as it is, without an error.
    EXPECT_EQ(LocalizationManager::GetTextValue("Trade", {"Coal"}), "{0} for {1}");
    EXPECT_EQ(LocalizationManager::GetTextValue("Broken", {"Coal"}), "{0");

    const auto& sources = Engine::Service<ORVUtility::TextSources>();
    EXPECT_EQ(sources.getTextValue("Level", std::vector<std::string>{"8"}), "Lv. 8");
    EXPECT_EQ(sources.currentLanguageCode(), "en");
}

TEST_F(LocalizationManagerTest, LabelsHaveTheFormOfTheLanguage) {
    AddTexts({{"Attribute_LevelDisplay", "level {0}"}, {"MainUI_UTC", "UTC"}});
    EXPECT_EQ(LocalizationManager::LevelString(5), "level 5");
    EXPECT_EQ(LocalizationManager::LevelString("5/9"), "level 5/9");
    EXPECT_EQ(LocalizationManager::LevelString(5, "Dock"), "level 5 Dock");
    EXPECT_EQ(LocalizationManager::LevelString("Dock", 5), "Dock level 5");
    EXPECT_EQ(LocalizationManager::UTCPrefix("12:30"), "UTC 12:30");
}

TEST_F(LocalizationManagerTest, TheLanguageIsRememberedByItsName) {
    AddTexts({{"Coal", "coal"}});
    AddTexts({{"Coal", "Kohle"}}, "German");
    // An unknown code is ignored and leaves the language as it was.
    LocalizationManager::SetCurrentLanguageCode("xx");
    EXPECT_EQ(LocalizationManager::CurrentLanguage(), "English");
    LocalizationManager::SetCurrentLanguageCode("de");
    EXPECT_EQ(LocalizationManager::CurrentLanguage(), "German");
    EXPECT_EQ(LocalizationManager::CurrentLanguageId(), 10003);
    EXPECT_EQ(LocalizationManager::GetTextValue("Coal"), "Kohle");
    EXPECT_EQ(Engine::Service<Engine::StoredSettings>().Text(LocalizationManager::StoredLanguageKey), "German");

    EXPECT_EQ(LocalizationManager::GetLanguageIdFromCode("xx"), 0);
}

TEST(FirstLanguageTest, ItIsThatOfTheDeviceIfTheGameOffersIt) {
    TableManager::TestTables tables;
    tables.Load<TableManager::LanguageSettings>("LanguageID|LanguageCode|Key|Display",
                                                {"10002|en|English|1", "10003|de|German|1", "10004|fr|French|0"});
    struct Case {
        const char *stored, *device, *expected;
    };
    // German is offered and taken from the device. French has a Display of 0 and Greek has no row,
    // so both fall back to English. A stored name wins over the device, even French, which is not
    // offered.
    for (const Case& c : {Case{"", "German", "German"}, Case{"", "French", "English"}, Case{"", "Greek", "English"},
                          Case{"French", "German", "French"}}) {
        Engine::TestWorld world;
        world.Service<Engine::StoredSettings>().Set(LocalizationManager::StoredLanguageKey, c.stored);
        world.Service<Engine::Device>().facts.language = c.device;
        EXPECT_EQ(LocalizationManager::CurrentLanguage(), c.expected) << c.stored << c.device;
    }
}

class LanguageResourceTest : public LocalizationManagerTest {
protected:
    LanguageResourceTest() {
        Engine::UseOwnContent(world, "content");
        WriteResource("German", "Key\tText\n\nCoal\tKohle\n");
        AddTexts({{"Coal", "coal"}});
        LocalizationManager::AddRelocalizeHandler(LocalizationManager::RelocalizeHandler::Unowned(
            [this] { calls.push_back(LocalizationManager::GetTextValue("Coal")); }));
    }

    void WriteResource(const std::string& language, const std::string& texts) {
        const std::string path = "Assets/PublicAssets/Localization/" + language + "/" + language;
        world.folder.Write("content/" + path + ".txt", texts);
        // Doubled braces stand for single ones in the format. The path inside the template lacks
        // content/, as that folder is the root of the content.
        world.folder.Write(
            "content/" + path + ".template",
            Core::Format(R"({{"components": {{"LanguageSource": {{"language": "{0}", "texts": "{1}.txt"}}}}}})",
                         language, path));
    }
    void Load(const std::string& language) {
        const auto note = [this](bool isSuccess, const std::string& loaded) {
            calls.push_back(loaded + (isSuccess ? " is there" : " is missing"));
        };
        LocalizationManager::LoadCustomResource(language, LocalizationManager::LoadCallback::Unowned(note));
        // Loading takes frames: right after the call it must still be open, and the pump brings it
        // to its end.
        EXPECT_FALSE(LocalizationManager::IsLoadFinished());
        EXPECT_TRUE(world.PumpUntil(&LocalizationManager::IsLoadFinished));
    }

    std::vector<std::string> calls;
};

TEST_F(LanguageResourceTest, ALoadedLanguageBecomesTheCurrentOne) {
    Load("German");
    EXPECT_THAT(calls, ElementsAre("German is there", "Kohle"));
    EXPECT_EQ(LocalizationManager::CurrentLanguageCode(), "de");
    EXPECT_EQ(Engine::Service<Engine::StoredSettings>().Text(LocalizationManager::StoredLanguageKey), "German");

    WriteResource("German", "Key\tText\n\nCoal\tSteinkohle\n");
    calls.clear();
    Load("German");
    EXPECT_THAT(calls, ElementsAre("German is there", "Steinkohle")) << "newer texts replace the old ones";
}

TEST_F(LanguageResourceTest, TheTextsOfTheApplicationStay) {
    auto& broken = Engine::SceneObject::Create("broken").Add<LanguageSource>();
    broken.language = "German";
    // This source has a language but no texts, so adding it throws; the texts that are there must
    // survive that.
    EXPECT_THROW(LocalizationManager::AddToLocalizationResource(&broken.GetObject()), std::runtime_error);
    // Iron is empty in German and falls back to English. Kohle comes from the file the fixture
    // wrote, although this test starts no load.
    AddTexts({{"Tin", "Zinn"}, {"Iron", ""}}, "German");
    AddTexts({{"Iron", "iron"}});
    LocalizationManager::SetCurrentLanguageCode("de");
    EXPECT_EQ(LocalizationManager::GetTextValue("{Tin}, {Coal}, {Iron}"), "Zinn, Kohle, iron") << "English stands in";
}

TEST_F(LanguageResourceTest, ALanguageThatCannotBeLoadedChangesNothing) {
    // The French resource exists but its text file is empty, which counts as missing just like
    // Greek, which has no file. No handler runs either, as coal is absent from the log.
    WriteResource("French", "");
    Load("Greek");
    Load("French");
    EXPECT_THAT(calls, ElementsAre("Greek is missing", "French is missing"));
    EXPECT_EQ(LocalizationManager::CurrentLanguage(), "English");
    EXPECT_EQ(LocalizationManager::GetTextValue("Coal"), "coal");
}

TEST_F(LanguageResourceTest, ABrokenReceiverDoesNotKeepTheGameWaiting) {
    const auto fail = [](bool, const std::string&) { throw std::runtime_error("out of ink"); };
    LocalizationManager::LoadCustomResource("German", LocalizationManager::LoadCallback::Unowned(fail));
    EXPECT_TRUE(world.PumpUntil(&LocalizationManager::IsLoadFinished));
    // The handlers still ran after the callback threw, and the error ended up among the complaints
    // of the world.
    EXPECT_THAT(calls, ElementsAre("Kohle"));
    EXPECT_THAT(world.complaints, ElementsAre(testing::HasSubstr("out of ink")));
}

}  // namespace
}  // namespace Localization
