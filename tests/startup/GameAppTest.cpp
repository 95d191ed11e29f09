/*
 * Checks how GameApp starts the client and what it sets up on the way: the scenes it passes, the
 * stored language, the loading masks, the size of the picture and the back key. Most of the tests
 * open a scene in a TestClient and step the world until a scene or a state is reached.
 * Initialization runs across many steps, so a test has to wait for its state and cannot read it
 * right after opening.
 */
#include "app/GameApp.h"
#include "engine/ObjectNamed.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "account/screens/startup/InitialUI.h"
#include "account/sdk/TestSdk.h"
#include "app/SceneUiHandler.h"
#include "app/loading/PatchView.h"
#include "app/subsystems/TestScreen.h"
#include "battle/driver/core/BattleModuleFactory.h"
#include "core/text/ORVUtility.h"
#include "engine/device/Device.h"
#include "engine/device/StoredSettings.h"
#include "engine/ui/Text.h"
#include "protocol/messages/ErrorCodes.h"
#include "render/post/PostRenderManager.h"
#include "services/localisation/LocalizationManager.h"
#include "services/settings/GameConfig.h"
#include "services/settings/QualitySettingDB.h"
#include "startup/TestClient.h"
#include "ui/messages/MessageBoxManager.h"

namespace {

using Utility::Scene::SceneManager;
using Utility::Scene::SceneType;

using GameAppTest = TestClient;

TEST_F(GameAppTest, StartsFromTheFirstSceneToTheLoginScene) {
    Open("FirstScene");
    ASSERT_TRUE(UntilIn(SceneType::LoginScene));
    EXPECT_EQ(world.GetScenes().Active().Name(), "LoginScene");
    EXPECT_TRUE(GameApp::IsInitialized());
    EXPECT_FALSE(GameApp::IsInitializing());
    EXPECT_NE(GameApp::GameSettings(), nullptr);
    EXPECT_GT(BattleModuleFactory::MODULE_VERSION, 1) << "which it is without a file";
    EXPECT_EQ(ORVUtility::GetErrorCodeDescription(EErrorCode::eEC_General_TaskTimeOut), "Time out");
    // A code without a description gets a text with its number and not an empty one.
    EXPECT_EQ(ORVUtility::GetErrorCodeDescription(EErrorCode(0)), "unknown error code: 0");
    // The loading view stays until the player goes on.
    auto* const view = world.GetScenes().FindFirst<PatchView>();
    ASSERT_NE(view, nullptr);
    EXPECT_FALSE(view->IsRequestLoginUI);
    const auto& tip = *ObjectNamed(view->GetObject(), "Tips").Get<Engine::Text>();
    EXPECT_TRUE(Until([&] { return tip.IsEnabled() && !tip.GetText().empty(); }));
    view->OnLoginUIClick();
    EXPECT_TRUE(view->IsRequestLoginUI);
    EXPECT_FALSE(view->GetObject().IsActive());
}

TEST_F(GameAppTest, EachEntryIntoTheInitialSceneStartsItAnew) {
    Open("InitialScene");
    ASSERT_TRUE(UntilIn(SceneType::LoginScene));
    // Kept to show at the end that the second start reuses the same object, so pointers to it stay
    // valid.
    GameApp* const application = GameApp::Instance();
    ASSERT_TRUE(SceneManager::Instance()->LoadScene(SceneType::InitialScene));
    // The initialized state of the first start has to be withdrawn before the new one ends, or
    // others would take the old state for the new.
    ASSERT_TRUE(Until([] { return GameApp::IsInitializing(); }));
    EXPECT_FALSE(GameApp::IsInitialized());
    application->Initialize();  // is under way already
    ASSERT_TRUE(Until([] { return SceneManager::Instance()->GoingToSceneType() == SceneType::LoginScene; }));
    ASSERT_TRUE(UntilIn(SceneType::LoginScene));
    EXPECT_TRUE(GameApp::IsInitialized());
    EXPECT_EQ(GameApp::Instance(), application);
}

TEST_F(GameAppTest, TheLogoPlaysOnAReturnButNotAtTheFirstStart) {
    const auto showsLogoOnTheWayToTheLogin = [&] {
        bool isShown = false;
        // The window exists for only part of the way, so it is looked up on each step, and one
        // sighting of the playing animation is enough.
        EXPECT_TRUE(Until([&] {
            if (auto* const window = world.GetScenes().FindFirst<InitialUI>())
                isShown |= window->GetObject().GetAllInChildren<Engine::TweenAnimation>().at(0)->IsPlaying();
            return IsIn(SceneType::LoginScene);
        }));
        return isShown;
    };
    Open("InitialScene");
    EXPECT_FALSE(showsLogoOnTheWayToTheLogin());
    ASSERT_TRUE(SceneManager::Instance()->LoadScene(SceneType::InitialScene));
    // The lambda stops as soon as the login scene is current. Called before that scene is left, it
    // would return without having looked at the logo.
    ASSERT_TRUE(Until([] { return !IsIn(SceneType::LoginScene); }));
    EXPECT_TRUE(showsLogoOnTheWayToTheLogin());
}

TEST_F(GameAppTest, ComesBackToTheSceneThatNeededTheApplication) {
    using Utility::Scene::MakeSceneBundle, Utility::Scene::SceneBundle;
    // An empty scene that does nothing for the start, so the application is still missing when the
    // test asks for the initial scene.
    world.GetScenes().Define("Harbour", [](Engine::Scene&) {});
    Open("Harbour");
    SceneBundle received;
    Utility::Scene::ChangeSceneListener listener;
    listener.OnFinish = {&listener,
                         [&received](bool, SceneType, SceneType, const SceneBundle& bundle) { received = bundle; }};
    const SceneBundle back = MakeSceneBundle({{"Place", Engine::MakeData(7)}});
    // Registered before the change of scene, since OnFinish is the only place where the test gets
    // hold of the bundle that was handed back.
    SceneManager::Instance()->AddSceneChangeListener(listener);
    SceneManager::Instance()->LoadInitScene(MakeSceneBundle({{"BackSceneType", Engine::MakeData(SceneType::LoginScene)},
                                                             {"BackSceneBundle", Engine::MakeData(back)},
                                                             {"ForInitializeGameApp", Engine::MakeData(true)}}));
    ASSERT_TRUE(UntilIn(SceneType::LoginScene));
    EXPECT_TRUE(GameApp::IsInitialized());
    EXPECT_EQ(received, back);
}

TEST_F(GameAppTest, StartsAlsoWhenTheSdkNeverAnswers) {
    OrvSdk::TestSdk sdk(world);
    Open("InitialScene");
    // Together the two waits bound the delay: the client still waits for the SDK after 20, and has
    // gone on without it after 60 more.
    EXPECT_FALSE(Until([] { return GameApp::IsInitialized(); }, 20));
    EXPECT_TRUE(Until([] { return GameApp::IsInitialized(); }, 60));
}

TEST_F(GameAppTest, AMaskCoversAllChangesButTheFirstAndThoseBack) {
    using enum SceneType;
    GameApp::SceneUiHandler handler;
    struct Case {
        SceneType from, to;
        bool isCovered;
    };
    // The way to the login and the way back to the initial scene stay uncovered. Entering the main
    // scene is covered, even straight from the initial scene.
    for (const auto& [from, to, isCovered] :
         {Case{InitialScene, LoginScene, false}, Case{MainScene, InitialScene, false},
          Case{LoginScene, MainScene, true}, Case{InitialScene, MainScene, true}}) {
        SCOPED_TRACE(Core::EnumText(from) + " to " + Core::EnumText(to));
        handler.OnOpenLoadingMask(from, to, nullptr);
        EXPECT_EQ(!Utility::OpenMasks().empty(), isCovered);
        // Also called where no mask was opened, and it has to cope with that.
        handler.OnCloseLoadingMask(from, to, nullptr);
        EXPECT_TRUE(Utility::OpenMasks().empty());
    }
}

TEST(GameAppLanguageTest, IsEnglishWhenTheStoredOneIsNoLongerOffered) {
    struct Case {
        const char *stored, *expected;
    };
    // German is replaced, while a name the client does not know at all, like Atlantean, is left as
    // stored.
    for (const auto& [stored, expected] :
         {Case{"German", "English"}, Case{"English", "English"}, Case{"Atlantean", "Atlantean"}, Case{"", ""}}) {
        const TableManager::TestTables tables;
        // A fresh world for each case, so neither the stored language nor the state of an earlier
        // start carries over. That is why this test does without the fixture.
        Engine::TestWorld world;
        auto& settings = world.Service<Engine::StoredSettings>();
        settings.Set(Localization::LocalizationManager::StoredLanguageKey, stored);
        GameApp::Instance()->Initialize();
        EXPECT_EQ(settings.Text(Localization::LocalizationManager::StoredLanguageKey), expected) << stored;
    }
}

TEST_F(GameAppTest, DrawsSmallerOnScreensWithManyDots) {
    struct Case {
        const char* name;
        int quality, width, height;
        float dotsPerInch;
        bool savesPower;
        int expectedWidth, expectedHeight;
    };
    // None of the screens has this size, so finding it afterwards shows that the drawing size was
    // not touched.
    constexpr int unchanged = 7;
    PostRenderManager& rendering = *PostRenderManager::Instance();
    // At quality 3, 326 dots per inch change nothing and 400 do. Saving power lowers that limit,
    // so 300 are already too many, though not at quality 2. A screen of 480 by 320 keeps its own
    // size and is not blown up to 512.
    for (const Case& c : {Case{"few dots", 3, 1920, 1080, 96, false, unchanged, unchanged},
                          Case{"as many as wanted", 3, 1920, 1080, 326, false, unchanged, unchanged},
                          Case{"a wide screen", 3, 1920, 1080, 400, false, 1024, 1024},
                          Case{"a small screen", 3, 1000, 600, 400, false, 512, 512},
                          Case{"a tiny screen", 3, 480, 320, 400, false, 480, 320},
                          Case{"the best quality", 4, 1920, 1080, 400, false, 1920, 1080},
                          Case{"power saving wants fewer", 3, 1920, 1080, 300, true, 1024, 1024},
                          Case{"but not on weak devices", 2, 1920, 1080, 300, true, unchanged, unchanged}}) {
        auto& screen = world.Service<Engine::Device>().screen;
        screen.Resize(c.width, c.height);
        screen.dotsPerInch = c.dotsPerInch;
        world.Service<Engine::StoredSettings>().Set(GameConfig::CurrentQualityKey, c.quality);
        GameConfig::SetPowerSaving(c.savesPower);
        // Comes after the stored quality and the power saving, so that the configuration is set up
        // from the values of this case.
        GameConfig::Initialize();
        // Puts the marker back, or a case that expects no change would find the size of the case
        // before.
        rendering.ReInitialize(unchanged, unchanged);
        GameApp::Instance()->ApplyPerformanceSetting();
        EXPECT_EQ(rendering.Width(), c.expectedWidth) << c.name;
        EXPECT_EQ(rendering.Height(), c.expectedHeight) << c.name;
    }
}

TEST_F(GameAppTest, TheBackKeyGoesToTheMessageBoxFirst) {
    Open("InitialScene");
    ASSERT_TRUE(UntilIn(SceneType::LoginScene));
    auto request = Utility::MessageBoxRequest::CreateDefault();
    request.IsSystem = request.HasCancelButton = true;
    auto& boxes = *Utility::MessageBoxManager::Instance();
    boxes.Show(request);
    ASSERT_TRUE(boxes.IsShowing());
    world.Service<Engine::Input>().KeyDown(Engine::Key::Back);
    // The key is handled in the next step and not within KeyDown.
    world.Step();
    EXPECT_FALSE(boxes.IsShowing());
}

}  // namespace
