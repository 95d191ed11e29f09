/*
 * Checks that the loading mask keeps touches from a button beneath it for as long as a request is
 * open, and that its picture comes later than the block. A test opens requests with the manager's
 * Show and ends them with Dismiss on the returned handle. Whether the mask blocks is found out by
 * tapping the button and counting its clicks. One test follows the published set of requests, and
 * another replaces the manager.
 */
#include "ui/loading/LoadingMask.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "ui/windows/WindowWorld.h"

namespace Utility {
namespace {

class LoadingMaskTest : public testing::Test {
protected:
    LoadingMaskTest() {
        world.Make<Engine::Image>("button", {{400, 200}, {200, 100}});
        auto& button = world.canvas.GetInChildren<Engine::Image>()->GetObject().Add<Engine::Button>();
        button.onClick.Add(Engine::Callback<void()>::Unowned([this] { ++clicks; }));
        world.canvas.Get<Engine::Canvas>()->SetWorldCamera(world.windows.UICamera());
        world.canvas.Get<Engine::Canvas>()->SetMode(Engine::Canvas::Mode::ScreenCamera);
        WaitForMask();
    }
    void WaitForMask() {
        // Asks for the instance anew instead of using the manager field, since one test calls this
        // after destroying the manager.
        const auto start = world.StartRoutine(LoadingMaskManager::Instance()->Initialize());
        EXPECT_TRUE(world.PumpUntil([&] { return start.IsDone(); }));
        world.Step();
    }
    bool IsPictureShown() {
        const Engine::SceneObject* const picture = world.GetScenes().FindObject("LoadingMask/_root/_image");
        return picture && picture->IsActive();
    }
    // A tap at the middle of the button that adds no click was blocked. When nothing blocks, the
    // call itself raises clicks.
    bool IsBlocked() {
        const int before = clicks;
        world.Tap({500, 250});
        return clicks == before;
    }

    UI::WindowWorld world;
    int clicks = 0;
    LoadingMaskManager* manager = LoadingMaskManager::Instance();
};

TEST_F(LoadingMaskTest, ItBlocksAtOnceAndShowsItsPictureAfterASecond) {
    EXPECT_FALSE(IsBlocked());
    auto first = manager->Show("LoadUI");
    EXPECT_TRUE(IsBlocked());
    EXPECT_FALSE(IsPictureShown());
    world.Skip(1.1);
    EXPECT_TRUE(IsPictureShown());

    auto second = manager->Show("LoadUI");
    EXPECT_FALSE(IsPictureShown()) << "each request begins the second anew";
    world.Skip(1.1);
    EXPECT_TRUE(IsPictureShown());
    first.Dismiss();
    // Dismissing twice must count once, or the second call would end the other request, which is
    // still open.
    first.Dismiss();
    EXPECT_TRUE(IsPictureShown());
    second.Dismiss();
    EXPECT_FALSE(IsPictureShown());
    EXPECT_FALSE(IsBlocked());

    auto brief = manager->Show("LoadUI");
    brief.Dismiss();
    world.Skip(1.1);
    EXPECT_FALSE(IsBlocked()) << "the picture of a request that is over does not come later";
    first.Dismiss();
    EXPECT_TRUE(world.complaints.empty());
}

TEST_F(LoadingMaskTest, TheOpenRequestsArePublished) {
    using Requests = std::shared_ptr<LoadingMaskManager::Requests>;
    int changes = 0;
    const auto listener = CommonUtility::EventSystem::PropertyManager::Instance().Subscribe<Requests>(
        LoadingMaskManager::LoadingMaskRequestsPropertyName, [&] { ++changes; });
    // Under this lock a request is still published, though the mask does not block.
    LoadingMask::lockShow() = true;
    auto request = manager->Show("LoadUI");
    EXPECT_FALSE(IsBlocked());
    EXPECT_EQ(listener->Value()->size(), 1u);
    request.Dismiss();
    world.Step();
    // One change for the Show and one for the Dismiss.
    EXPECT_EQ(changes, 2);
    EXPECT_TRUE(listener->Value()->empty());
}

TEST_F(LoadingMaskTest, ThereIsOneMaskAndItEndsWithItsManager) {
    // Puts a second mask into the scene by hand, and a Step later just one is left.
    world.Service<Engine::Assets>().LoadNow<Engine::Template>("PreloadTemplates/LoadingMask")->Instantiate();
    world.Step();
    EXPECT_EQ(world.GetScenes().FindAll<LoadingMask>().size(), 1u);
    auto late = manager->Show("LoadUI");
    manager->GetObject().DestroyNow();
    world.Step();
    EXPECT_TRUE(world.GetScenes().FindAll<LoadingMask>().empty());
    WaitForMask();
    // The manager field still points to the destroyed object, so the new one has to be fetched
    // here.
    auto next = LoadingMaskManager::Instance()->Show("LoadUI");
    late.Dismiss();
    EXPECT_TRUE(IsBlocked()) << "the old request is none of the new manager's";
    next.Dismiss();
    EXPECT_TRUE(world.complaints.empty());
}

}  // namespace
}  // namespace Utility
