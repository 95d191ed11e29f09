/*
 * Plays a two-second film in the movie window and counts how often its end is reported. The
 * fixture builds a small content folder with the film, its sounds and the window's templates, and
 * the test answers for the device when playback is to begin. Whatever way a film ends, whether
 * played out, missing, skipped, closed or refused by a weak device, the end callback must come
 * exactly once. Time passes only through the world's Skip.
 */
#include "app/web/MovieViewUI.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "account/sdk/TestSdk.h"
#include "app/GameApp.h"
#include "engine/device/Folders.h"
#include "engine/device/StoredSettings.h"
#include "resources/media/VideoLoadManager.h"
#include "services/settings/GameConfig.h"
#include "tables/TestTables.h"
#include "tables/base/ResourcePathSettings.h"
#include "ui/windows/UIManager.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using Utility::UI::UIManager;

// There is no sound engine in these tests, so a sound that is played leaves this complaint.
// Counting complaints therefore counts sounds.
const auto NoSoundEngine = HasSubstr("AudioManager is not ready");

/// A game with one film of 2 seconds.
class MovieViewUITest : public testing::Test {
protected:
    MovieViewUITest() {
        // The original folder is remembered before the service is pointed at the temporary one,
        // because the templates are copied from it.
        const std::string own = world.Service<Engine::Folders>().content.string();
        world.Service<Engine::Folders>().content = world.folder.path / "content";
        for (const char* file : {"Config/LoadConfigSaveData.asset", "Config/Templates.json",
                                 "CommonTemplates/UICamera.template", "UISceneTemplates/MovieViewUI.template"})
            Write(file, Engine::ReadFile(std::filesystem::path(own) / file));
        std::filesystem::copy(std::filesystem::path(own) / "Kit", world.folder.path / "content/Kit");
        Write("Config/StaticGameSetting.asset", R"({"_debugSetting": {"_playVideo": true}})");
        Write("Assets/PublicAssets/Video/VideoFileSetting.asset",
              R"({"list": [{"fullPath": "Video/Opening.mp4", "fileName": "Opening", "extension": ".mp4"}]})");
        Write("Video/Opening.mp4", R"({"seconds": 2})");
        Write("Movies/Opening.asset", R"({"videoPath": "Video/Opening.mp4", "canSkip": true,
            "subtitle": [{"beginSecond": 0, "endSecond": 1, "content": "The sea is calm."}],
            "audioEffect": [{"second": 0.5, "audioEffectId": {"ID": 11}}, {"second": 0.5, "audioEffectId": {"ID": 12}}]})");
        // Film 100 leads to the asset written above, 101 to a file that does not exist.
        tables.Load<TableManager::AnimationResourcesSettings>("ID|Path",
                                                              {"100|Movies/Opening.asset", "101|Missing.asset"});
        GameApp::SetInitialized(true);
        GameConfig::Initialize();
        auto& videos = *Utility::Resource::VideoLoadManager::Instance();
        videos.SaveAllVideoToLocal();
        // The videos are copied over several frames, and a window opened earlier would not find
        // its film yet.
        EXPECT_TRUE(world.PumpUntil([&] { return videos.IsInitialized(); }));
    }
    void Write(const char* file, const std::string& content) {
        world.folder.Write(std::string("content/") + file, content);
    }

    // Opens the window and lets half a second pass, which the later times in the tests come on top
    // of. The callback does not own the fixture, so it must not be called after the fixture is
    // gone.
    void Show(int movie, bool staysOpen = false) {
        const auto data = std::make_shared<MovieViewInitData>();
        data->movieFileId = movie;
        data->noCloseOnEnd = staysOpen;
        data->onVideoEnd = Engine::Callback<void()>::Unowned([this] { ++ends; });
        UIManager::Instance()->Show(UIName::MovieViewUI, data);
        world.Skip(0.5);
    }
    static bool IsOpen() { return UIManager::Instance()->IsShow(UIName::MovieViewUI); }

    // The SDK double is built on the world, so it has to be declared after it and is destroyed
    // before it.
    TableManager::TestTables tables;
    Engine::TestWorld world;
    OrvSdk::TestSdk sdk{world};
    int ends = 0;
};

TEST_F(MovieViewUITest, PlaysAFilmWithItsSoundsAndClosesAfterIt) {
    Show(100);
    // The film waits for this answer from the device, so its two seconds count from here and not
    // from Show.
    sdk.Answer("OnVideoChecked", "true");
    // One second in, both sounds set for 0.5 are due, but the film is not over. Two more seconds
    // carry it past its end at 2.
    world.Skip(1);
    EXPECT_EQ(ends, 0);
    EXPECT_TRUE(IsOpen());
    EXPECT_THAT(world.complaints, ElementsAre(NoSoundEngine, NoSoundEngine));  // both sounds, once each
    world.Skip(2);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(IsOpen());
}

TEST_F(MovieViewUITest, WhatCannotBePlayedEndsOnce) {
    Show(101);
    EXPECT_EQ(ends, 1) << "a missing film";
    EXPECT_FALSE(IsOpen());
    Show(100);
    // No answer is given. The window must stop waiting within these 4.5 seconds, counting the half
    // second in Show.
    world.Skip(4);
    EXPECT_EQ(ends, 2) << "a device that does not answer";
    EXPECT_FALSE(IsOpen());
}

TEST_F(MovieViewUITest, AWeakDeviceGoesOnAtOnce) {
    // The stored quality takes effect when the configuration is initialised again. The film then
    // ends within Show, without an answer from the device.
    world.Service<Engine::StoredSettings>().Set(GameConfig::CurrentQualityKey, 2);
    GameConfig::Initialize();
    Show(100);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(IsOpen());
}

TEST_F(MovieViewUITest, ClosingTheWindowEndsTheFilm) {
    Show(100);
    sdk.Answer("OnVideoChecked", "true");
    world.Skip(0.5);
    EXPECT_EQ(ends, 0);
    // Closing in mid-film reports the end. The three seconds after it go past the film's natural
    // end, which must not report a second time.
    UIManager::Instance()->DestroyUI(UIName::MovieViewUI);
    world.Skip(3);
    EXPECT_EQ(ends, 1);
}

TEST_F(MovieViewUITest, SkippingEndsAFilmOnceAlsoWhenTheWindowStays) {
    Show(100, true);
    sdk.Answer("OnVideoChecked", "true");
    auto& window = dynamic_cast<MovieViewUI&>(*UIManager::Instance()->GetUI(UIName::MovieViewUI));
    window.Skip();
    // The window is still there and can be skipped again, so it has to remember that the end was
    // reported.
    window.Skip();
    world.Skip(1);
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(IsOpen());
}

}  // namespace
