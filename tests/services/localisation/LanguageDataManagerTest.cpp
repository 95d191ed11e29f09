/*
 * Checks how the font of the current language is fetched and handed out. A fixture fills a
 * language table and a content folder before each test, then runs the routine of Initialize in a
 * test world whose frames are pumped by hand. English finishes at once, Japanese needs further
 * frames, and Korean ends up ready without a font. The manager is a singleton, so the tests also
 * cover repeated runs, stopped runs and Reset.
 */
#include "services/localisation/LanguageDataManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/Text.h"
#include "resources/OwnContent.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/TestTables.h"
#include "tables/player/LanguageSettings.h"

namespace {

using Localization::LocalizationManager;

class LanguageDataManagerTest : public testing::Test {
protected:
    LanguageDataManagerTest() {
        tables.Load<TableManager::LanguageSettings>("LanguageID|LanguageCode|Key|Display",
                                                    {"10002|en|English|1", "10003|ja|Japanese|1", "10004|ko|Korean|1"});
        Engine::UseOwnContent(world);
        for (const char* font : {"nasalization-rg SDF", "NotoSans SDF", "Japanese/Japanese"})
            world.folder.Write(Core::Format("Assets/PublicAssets/Fonts/SDF/{0}.asset", font),
                               R"({"characters": "ab"})");
        world.folder.Write("Assets/PublicAssets/Fonts/SDF/Japanese/Japanese Outline.mat", R"({"shader": "Text"})");
    }

    TableManager::TestTables tables;
    Engine::TestWorld world;
    LanguageDataManager& fonts = LanguageDataManager::Instance();
};

TEST_F(LanguageDataManagerTest, EnglishTextsNeedNoFontOfTheirOwn) {
    EXPECT_TRUE(world.StartRoutine(fonts.Initialize()).IsDone());
    EXPECT_TRUE(fonts.IsInitialized());
    world.Skip(1);
    EXPECT_EQ(fonts.GetCurrentLanguageSDF(), nullptr);
}

TEST_F(LanguageDataManagerTest, AnotherLanguageBringsItsFont) {
    LocalizationManager::SetCurrentLanguageCode("ja");
    world.StartRoutine(fonts.Initialize());
    // The first run is still loading, so this second routine ends at once without making the
    // manager ready.
    EXPECT_TRUE(world.StartRoutine(fonts.Initialize()).IsDone()) << "one run is enough";
    EXPECT_FALSE(fonts.IsInitialized());
    EXPECT_TRUE(world.PumpUntil([&] { return fonts.IsInitialized(); }));
    ASSERT_TRUE(fonts.GetCurrentLanguageSDF());
    EXPECT_TRUE(fonts.GetCurrentLanguageOutlineMaterial());
    EXPECT_FALSE(fonts.GetCurrentLanguageShadowMaterial()) << "there is no such file";

    auto& text = Engine::SceneObject::Create("text").Add<Engine::SdfText>();
    LocalizationManager::SetCurrentLanguageCode("en");
    // The font was loaded for Japanese, yet Dress goes by the language that is current now, so the
    // text stays without a font.
    fonts.Dress(text);
    EXPECT_EQ(text.GetFont(), nullptr) << "English texts keep theirs";
}

/// A scene that is left before it is ready takes its routines with it.
TEST_F(LanguageDataManagerTest, ARunThatIsStoppedLeavesItsPlaceToTheNext) {
    LocalizationManager::SetCurrentLanguageCode("ja");
    // Stopping must give up the claim that makes a second run end at once; otherwise the next
    // Initialize would return early and the pump would wait in vain.
    world.StartRoutine(fonts.Initialize()).Stop();
    world.StartRoutine(fonts.Initialize());
    EXPECT_TRUE(world.PumpUntil([&] { return fonts.IsInitialized(); }));
}

TEST_F(LanguageDataManagerTest, TheLastLanguageCounts) {
    LocalizationManager::SetCurrentLanguageCode("ja");
    world.StartRoutine(fonts.Initialize());
    fonts.Reset();
    // Gives the abandoned Japanese run a frame in which it could wrongly report itself ready.
    world.Skip(1);
    EXPECT_FALSE(fonts.IsInitialized()) << "the run before does not count any more";
    LocalizationManager::SetCurrentLanguageCode("ko");
    world.StartRoutine(fonts.Initialize());
    EXPECT_TRUE(world.PumpUntil([&] { return fonts.IsInitialized(); }));
    world.Skip(1);
    EXPECT_EQ(fonts.GetCurrentLanguageSDF(), nullptr) << "there is no font for it";
}

}  // namespace
