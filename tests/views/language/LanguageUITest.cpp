/*
 * Tests the window for choosing a language, both for the game itself and on behalf of another
 * window that just wants an id. The fixture writes a small language table and copies the needed
 * content to a folder of its own, then each test opens the window, sets a toggle and presses the
 * confirm button. For the game's own language the texts are loaded first, then the server is told
 * and the game returns to its initial scene. With ChangeUILanguage the id goes to the SelectResult
 * callback and nothing is loaded.
 */
#include "views/language/LanguageUI.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/scenes/SceneManager.h"
#include "resources/OwnContent.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/TestTables.h"
#include "ui/TestWidget.h"
#include "ui/windows/WindowWorld.h"
#include "views/settings/FakePlayer.h"

namespace {

using Localization::LocalizationManager;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using Utility::Scene::SceneManager;
using Utility::Scene::SceneType;

class LanguageUITest : public testing::Test {
protected:
    LanguageUITest() {
        // French has a Display of 0 and never shows up in the lists. The row for all languages
        // appears just when the window is opened with ChangeUILanguage.
        tables.Load<TableManager::LanguageSettings>("LanguageID|LanguageCode|Key|Display",
                                                    {"10001|all|AllLanguages|1", "10002|en|English|1",
                                                     "10003|de|German|1", "10004|fr|French|0", "10005|ja|Japanese|1"});
        // The path is copied before UseOwnContent switches the world to its own folder, and the
        // files must be in place by then.
        const std::filesystem::path content = world.Service<Engine::Folders>().content;
        for (const char* const file : {"UISceneTemplates/LanguageSelectionUI.template", "SceneSettings.asset"})
            world.folder.Write(file, Engine::ReadFile(content / file));
        std::filesystem::copy(content / "Kit", world.folder.path / "Kit");
        // German is the one language that gets texts here. Japanese can be chosen, but loading it
        // finds nothing.
        world.folder.Write("Assets/PublicAssets/Localization/German/German.template",
                           R"({"components": {"LanguageSource": {"language": "German", "texts": "German.txt"}}})");
        world.folder.Write("German.txt", "Key\tText\n\nCoal\tKohle\n");
        Engine::UseOwnContent(world);
        player = FakePlayer::Attach();
    }

    // Sets the two pointers that Toggles, Languages, Choose and the tests read, so it has to run
    // before them.
    void Open(const LanguageInitData& initData) {
        window = &world.OpenFromContent<LanguageUI>(UIName::LanguageSelectionUI,
                                                    std::make_shared<LanguageInitData>(initData));
        confirm = &Find<Engine::Button>(*window, "ConfirmButton");
    }
    /// The toggles that the player sees, by the names of their languages.
    std::map<std::string, Engine::Toggle*> Toggles() {
        std::map<std::string, Engine::Toggle*> toggles;
        for (auto* const item : window->GetObject().GetAllInChildren<LanguageToggleItem>())
            if (auto& toggle = Find<Engine::Toggle>(*item, "Toggle"); toggle.GetObject().IsActive())
                toggles[Find<Engine::Text>(*item, "LanguageText").GetText()] = &toggle;
        return toggles;
    }
    std::vector<std::string> Languages() {
        std::vector<std::string> languages;
        // The mark "!" stands behind the language whose toggle is on.
        for (const auto& [language, toggle] : Toggles()) languages.push_back(language + (toggle->IsOn() ? "!" : ""));
        return languages;
    }
    // A language that is not on offer makes at() throw, which fails the test.
    void Choose(const std::string& language) { Toggles().at(language)->SetOn(true); }

    TableManager::TestTables tables;
    Utility::UI::StartedWorld world;
    std::shared_ptr<FakePlayer> player;
    LanguageUI* window = nullptr;
    Engine::Button* confirm = nullptr;
};

TEST_F(LanguageUITest, AnotherLanguageStartsTheGameAnew) {
    Open({});
    EXPECT_THAT(Languages(), ElementsAre("English!", "German", "Japanese"));
    EXPECT_FALSE(confirm->IsInteractable());
    Choose("German");
    EXPECT_THAT(Languages(), ElementsAre("English", "German!", "Japanese"));
    EXPECT_TRUE(confirm->IsInteractable());
    Toggles().at("German")->Press();
    EXPECT_TRUE(Toggles().at("German")->IsOn()) << "one language is always chosen";
    Choose("English");
    // The choice is back at the language in use, so there is nothing to confirm.
    EXPECT_FALSE(confirm->IsInteractable());

    Choose("German");
    confirm->Press();
    // The window closes at once, while the texts are still loading. The checks on the language
    // therefore wait for IsLoadFinished.
    EXPECT_FALSE(window->IsEnabled());
    EXPECT_TRUE(world.PumpUntil(&LocalizationManager::IsLoadFinished));
    EXPECT_EQ(LocalizationManager::CurrentLanguage(), "German");
    EXPECT_THAT(player->requests, ElementsAre("language 10003"));
    EXPECT_EQ(SceneManager::Instance()->GoingToSceneType(), SceneType::InitialScene);
}

TEST_F(LanguageUITest, TheServerHearsOfTheLanguageThatWasLoaded) {
    Open({});
    Choose("German");
    confirm->Press();
    // This resets the list while German is still loading. The request to the server must carry the
    // language that was confirmed and not what the list holds now.
    Find<LanguageSelectionListView>(*window, "ListScrollRect").InitSetting(std::make_shared<LanguageInitData>());
    EXPECT_TRUE(world.PumpUntil(&LocalizationManager::IsLoadFinished));
    EXPECT_THAT(player->requests, ElementsAre("language 10003")) << "though the player has opened the window again";
}

TEST_F(LanguageUITest, TheServerHearsNothingOfALanguageThatIsMissing) {
    Open({});
    Choose("Japanese");
    confirm->Press();
    EXPECT_TRUE(world.PumpUntil(&LocalizationManager::IsLoadFinished));
    // Loading fails, so English stays and the server keeps its setting. The game goes to the
    // initial scene all the same.
    EXPECT_EQ(LocalizationManager::CurrentLanguage(), "English");
    EXPECT_THAT(player->requests, IsEmpty());
    EXPECT_EQ(SceneManager::Instance()->GoingToSceneType(), SceneType::InitialScene);
}

TEST_F(LanguageUITest, ItAlsoAsksForALanguageOnBehalfOfOthers) {
    std::int32_t chosen = 0;
    LanguageInitData initData;
    initData.SelectResult = decltype(initData.SelectResult)::Unowned([&](std::int32_t id) { chosen = id; });
    // This id decides which toggle is on at first, instead of the language in use.
    initData.DefaultLanguageId = 10003;
    initData.OpenType = OpenLanguageUIType::ChangeUILanguage;
    Open(initData);
    EXPECT_THAT(Languages(), ElementsAre("AllLanguages", "English", "German!", "Japanese"));
    Choose("AllLanguages");
    confirm->Press();
    EXPECT_EQ(chosen, 10001);
    EXPECT_TRUE(LocalizationManager::IsLoadFinished());
    EXPECT_EQ(LocalizationManager::CurrentLanguage(), "English");
}

TEST_F(LanguageUITest, AChoiceForAWindowThatIsGoneChangesNothing) {
    auto& alliance = Engine::SceneObject::Create("alliance");
    LanguageInitData initData;
    // The callback is tied to this object. Once the object is destroyed, confirming has no one
    // left to tell, and it must not fall back to changing the game's language.
    initData.SelectResult = {&alliance, [](std::int32_t) {}};
    initData.DefaultLanguageId = 10002;
    initData.OpenType = OpenLanguageUIType::ChangeUILanguage;
    Open(initData);
    Choose("German");
    alliance.DestroyNow();
    confirm->Press();
    EXPECT_TRUE(LocalizationManager::IsLoadFinished()) << "nothing is loaded";
}

TEST_F(LanguageUITest, WithoutDataItClosesItself) {
    window = &world.OpenFromContent<LanguageUI>(UIName::LanguageSelectionUI);
    EXPECT_FALSE(window->IsEnabled());
    EXPECT_THAT(world.complaints, testing::Contains(HasSubstr("LanguageInitData is null!")));
}

}  // namespace
