/*
 * Plays the cover of a scene change in PatchView, from fading in to closing, and checks its bar,
 * its splash and the film before the port. Enter runs the begin routine and then the close routine
 * to their ends, as a real change would. Whether the film was seen is kept in the stored settings,
 * which the tests read through FirstVideo.
 */
#include "app/loading/PatchView.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/assets/Assets.h"
#include "engine/device/StoredSettings.h"
#include "engine/template/Template.h"
#include "events/bus/EventSystemEntry.h"
#include "services/input/LocalPmCmdEvent.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/TestWidget.h"

namespace {

using Utility::Scene::SceneType;

class PatchViewTest : public testing::Test {
protected:
    PatchViewTest() {
        EventSystemEntry::Instance();
        const auto window = world.Service<Engine::Assets>().LoadNow<Engine::Template>("PreloadTemplates/PatchView");
        view = window->Instantiate().Get<PatchView>();
        view->GetObject().SetActive(true);
    }
    void RunToEnd(Engine::Routine routine) {
        // The view itself runs the routine. The limit of 2000 frames turns one that hangs into a
        // failed check.
        const Engine::RoutineHandle process = view->StartRoutine(std::move(routine));
        for (int frame = 0; process.IsRunning() && frame < 2000; ++frame) world.Step();
        EXPECT_TRUE(process.IsDone());
    }
    int FirstVideo() { return world.Service<Engine::StoredSettings>().Integer(PatchView::FirstVideoPrefsKey); }
    void Enter(SceneType from, SceneType to) {
        RunToEnd(view->StartBeginProcess(from, to, nullptr));
        RunToEnd(view->StartCloseProcess(from, to, nullptr));
    }

    Engine::TestWorld world;
    PatchView* view;
};

TEST_F(PatchViewTest, CoversAChangeWithABarThatGrowsByItself) {
    const Engine::RoutineHandle begin =
        view->StartRoutine(view->StartBeginProcess(SceneType::MainScene, SceneType::WorldScene, nullptr));
    world.Step();
    EXPECT_TRUE(view->IsFading());
    EXPECT_FALSE(Find<Engine::Slider>(*view, "slider").GetObject().IsActive());
    // Long enough for the fade to end, after which the background must cover everything.
    world.Skip(1.2);
    ASSERT_TRUE(begin.IsDone());
    EXPECT_EQ(Part<Engine::CanvasGroup>(*view, "bgCanvasGroup").Alpha(), 1);
    world.Skip(3);
    // Nobody reports any progress, so after 3 seconds the bar has come this far by itself.
    // Rounding keeps a value such as 0.6999 from counting as 69, and the tip must name the same
    // percentage.
    const int percent = int(std::lround(Find<Engine::Slider>(*view, "slider").Value() * 100));
    EXPECT_GE(percent, 60);
    EXPECT_LE(percent, 74);
    EXPECT_THAT(Find<LanguageSwitcher>(*view, "tipText").Text(),
                testing::HasSubstr("(" + std::to_string(percent) + " %)"));
    RunToEnd(view->StartCloseProcess(SceneType::MainScene, SceneType::WorldScene, nullptr));
    EXPECT_EQ(Part<Engine::CanvasGroup>(*view, "bgCanvasGroup").Alpha(), 0);
}

TEST_F(PatchViewTest, StaysAsTheSplashOfTheLoginScene) {
    Enter(SceneType::InitialScene, SceneType::LoginScene);
    // Still opaque after the close routine, unlike in the change to WorldScene, where it ends at
    // 0.
    EXPECT_EQ(Part<Engine::CanvasGroup>(*view, "bgCanvasGroup").Alpha(), 1);
    EXPECT_TRUE(Part(*view, "uiCanvasGroup/splash").IsActive());
    EXPECT_FALSE(view->IsRequestLoginUI);
}

TEST_F(PatchViewTest, ShowsTheFilmOnceOnTheFirstWayIntoThePort) {
    const auto clip = std::make_shared<Engine::VideoClip>();
    clip->seconds = 5;
    Engine::SetField(*view, "firstLoginVideo", Engine::ToValue(clip));
    const double start = world.Time().realNow;
    Enter(SceneType::LoginScene, SceneType::MainScene);
    // The film lasts 5 seconds, so a longer change has played it through. The second change finds
    // the stored 1 and must take less than the film alone.
    EXPECT_GT(world.Time().realNow - start, 5);
    EXPECT_EQ(FirstVideo(), 1);

    const double again = world.Time().realNow;
    Enter(SceneType::LoginScene, SceneType::MainScene);
    EXPECT_LT(world.Time().realNow - again, 5);
}

TEST_F(PatchViewTest, AFilmThatNeverBeginsHoldsNobodyUp) {
    const auto clip = std::make_shared<Engine::VideoClip>();
    Engine::SetField(*view, "firstLoginVideo", Engine::ToValue(clip));
    // Stopping the player as soon as it is prepared means that playback does not begin. The change
    // must end even so, within the frames that RunToEnd allows.
    Part<Engine::VideoPlayer>(*view, "videoPlayer")
        .onPrepared.Add(
            Engine::Callback<void(Engine::VideoPlayer&)>::Unowned([](Engine::VideoPlayer& player) { player.Stop(); }));
    Enter(SceneType::LoginScene, SceneType::MainScene);
    EXPECT_EQ(FirstVideo(), 0);  // the next time may be better
}

TEST_F(PatchViewTest, DevelopersCanSeeTheFilmAgain) {
    // As if the film had been seen; the command has to set this back to 0.
    world.Service<Engine::StoredSettings>().Set(PatchView::FirstVideoPrefsKey, 1);
    CommonUtility::EventSystem::EventSystem::Instance().SendEvent(LocalPmCmdEvent::Allocate("clearfirstvideoflag", {}));
    // The command is given two frames to arrive and take effect before the setting is read.
    world.Step();
    world.Step();
    EXPECT_EQ(FirstVideo(), 0);
}

}  // namespace
