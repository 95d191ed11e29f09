/*
 * Runs a capture camera and its chain of post passes through whole frames and judges the outcome
 * by texture names, camera masks and recorded draw orders. A world sets up the manager and its
 * target camera first. Passes then note which texture they read and which they write, so that a
 * test can follow the picture from the capture to the final draw. Further cases change the window,
 * the scene, the target camera or the texture size between two frames and look at what the next
 * frame does with it.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/scenes/TestScenes.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/WindowEvents.h"
#include "render/post/PostEffect.h"
#include "render/post/PostWorld.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Draws nothing and only writes down the names of its two textures, which shows both the order of
// the passes and the direction of each swap.
class NotingPass : public PostEffect {
public:
    // The notes are borrowed by pointer, so they must live as long as frames are run with this
    // pass.
    static NotingPass& Make(std::string name, unsigned priority, std::vector<std::string>& notes) {
        auto& pass = Engine::SceneObject::Create(std::move(name)).Add<NotingPass>();
        pass.Priority = priority;
        pass._notes = &notes;
        return pass;
    }

    std::shared_ptr<Engine::Material> GetMaterial() const override { return _material; }
    PostEffectType GetPostEffectType() const override { return PostEffectType::NullType; }

private:
    void ProcessOnPostRender(const RenderTexturePtr& input, const RenderTexturePtr& output) override {
        // The pointer is used unchecked, so a pass has to come from Make before it may run.
        _notes->push_back(GetObject().Name() + ": " + input->name + " to " + output->name);
    }

    std::shared_ptr<Engine::Material> _material = std::make_shared<Engine::Material>("Unlit");
    std::vector<std::string>* _notes = nullptr;
};
ENGINE_COMPONENT(NotingPass);

/// Runs a frame.
std::string ShownTexture(PostWorld& world) {
    // Record runs a whole frame, so each call also makes the enabled passes add to their notes.
    // The last mesh drawn is taken as the one that shows the picture, and a frame without any
    // would leave back() nothing to return.
    return world.Record<Engine::DrawMesh>().back().material->GetTexture("_MainTex")->name;
}

TEST(PostRenderManagerTest, EnabledPassesRunByPriorityAndSwapTwoTextures) {
    PostWorld world;
    std::vector<std::string> notes;
    // Without a pass nothing is swapped, and the captured texture itself is shown.
    EXPECT_EQ(ShownTexture(world), "MainRTT");

    // The priorities come in the order 1, 9, 5, so that the order of creation cannot be mistaken
    // for that of priority. The highest runs first.
    NotingPass& last = NotingPass::Make("last", 1, notes);
    NotingPass::Make("first", 9, notes);
    NotingPass& middle = NotingPass::Make("middle", 5, notes);
    // Three passes swap three times, from MainRTT to PostRTT, back, and to PostRTT again, so an
    // odd number ends in PostRTT.
    EXPECT_EQ(ShownTexture(world), "PostRTT");
    // Make has already led to its registration, so a second one is refused.
    EXPECT_FALSE(world.manager.AddInterface(last));

    // The frame above has left its own lines, which would otherwise stand before those compared
    // below.
    notes.clear();
    middle.SetEnabled(false);
    EXPECT_EQ(ShownTexture(world), "MainRTT");
    EXPECT_THAT(notes, ElementsAre("first: MainRTT to PostRTT", "last: PostRTT to MainRTT"));

    // Only the first pass remains, and its single swap ends in PostRTT.
    last.DestroyNow();
    EXPECT_EQ(ShownTexture(world), "PostRTT");
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST(PostRenderManagerTest, BehindAFullScreenWindowTheLastPictureStays) {
    PostWorld world;
    std::vector<std::string> notes;
    NotingPass::Make("pass", 1, notes);
    // A frame with the pass must have run, or there would be no last picture to keep.
    world.Step();
    struct Case {
        bool isFullScreen, with3D, isDrawn;
    };
    // All cases share one world, so each starts from the state the one before it left. Drawing
    // stops, resumes for a window with 3D, stops again and resumes once no window is full screen.
    for (const Case c :
         {Case{true, false, false}, Case{true, true, true}, Case{true, false, false}, Case{false, false, true}}) {
        notes.clear();
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(
            FullScreenEvent::Allocate(c.isFullScreen, c.with3D), true);
        // This runs the frame that the count of notes below refers to, so the two checks cannot
        // change places. With one pass the picture lies in PostRTT, also when the pass rests.
        EXPECT_EQ(ShownTexture(world), "PostRTT");
        EXPECT_EQ(notes.size(), c.isDrawn ? 1 : 0);
    }
}

TEST(PostRenderManagerTest, TheCaptureRestsDuringAChangeOfScenesWithOrWithoutATransition) {
    using Utility::Scene::SceneType;
    // This world does not set up the manager as PostWorld does, so the test does it itself.
    Utility::Scene::TestScenes world;
    PostRenderManager& manager = *PostRenderManager::Instance();
    manager.Initialize(8, 8);
    for (const SceneType scene : {SceneType::LoginScene, SceneType::MainScene}) {
        auto& loader = world.AddProcessor("loader");
        // Progress 0 holds the change open, so that the camera can be looked at in the middle of
        // it. Progress 1 lets it finish.
        loader.progress = 0;
        world.GoTo(scene);
        EXPECT_FALSE(manager.SelfCamera()->IsEnabled());
        loader.progress = 1;
        world.FinishChange();
        EXPECT_TRUE(manager.SelfCamera()->IsEnabled());
    }
}

TEST(PostRenderManagerTest, TheTargetLendsItsLayersAndGetsThemBack) {
    PostWorld world;
    Engine::Camera& capture = *world.manager.SelfCamera();
    Engine::Camera& other = PostWorld::MakeCamera();
    other.cullingMask = 6;
    other.depth = 3;
    other.GetTransform().SetPosition({1, 2, 3});
    // The second call names the camera that has already lent its layers. Its mask is 0 by then,
    // and taking that for its own would lose the 6 expected below.
    for (int times = 0; times < 2; ++times) RenderSystem::ChangeMainCamera(&other);
    world.Step();
    // The former target has its own mask back as soon as another camera takes over.
    EXPECT_EQ(world.camera.cullingMask.Get(), Engine::EveryLayer);
    EXPECT_EQ(other.cullingMask.Get(), 0);
    EXPECT_EQ(capture.cullingMask.Get(), 6);
    // One less than the depth 3 of the target.
    EXPECT_EQ(world.manager.GetTargetDepth(), 2);
    EXPECT_EQ(capture.WorldToCamera(), other.WorldToCamera());
    EXPECT_EQ(world.Record<Engine::DrawMesh>().size(), 1) << "only the target shows the picture";

    // Make adds the camera alone, while MakeCamera also adds a CameraEventHandler.
    RenderSystem::ChangeMainCamera(&PostWorld::Make<Engine::Camera>());
    EXPECT_EQ(other.cullingMask.Get(), 0) << "a camera without a relay is passed over";

    other.GetObject().DestroyNow();
    world.Step();
    EXPECT_EQ(capture.cullingMask.Get(), 0) << "nothing is drawn for nobody";
}

TEST(PostRenderManagerTest, AResizeReplacesAllTexturesAndItsEndGivesThemBack) {
    // The two levels lie on either side of 30, from which on the capture has a fourth texture as a
    // further target.
    for (const int shaderLevel : {25, 30}) {
        PostWorld world(64, 32, shaderLevel);
        const int textures = shaderLevel < 30 ? 3 : 4;
        // The world's constructor has initialized the manager, so a second time is refused, as is
        // a new size equal to the present one.
        EXPECT_FALSE(world.manager.Initialize(8, 8));
        EXPECT_FALSE(world.manager.ReInitialize(64, 32));
        world.Step();
        EXPECT_TRUE(world.manager.ReInitialize(16, 48));
        // The longer side counts, here 48 of 16 by 48.
        EXPECT_EQ(world.manager.GetRTTSize(), 48);
        // An empty slot is allowed, but a width of 64 would betray an old texture that is still
        // bound.
        for (const Engine::RenderTargets& targets : world.Record<Engine::RenderTargets>())
            for (const auto& texture : {targets.colors[0], targets.colors[1], targets.depth})
                EXPECT_TRUE(!texture || texture->width == 16);
        EXPECT_EQ(world.manager.SelfCamera()->furtherTargets.size(), textures - 3);
        // Had the old textures been kept, twice as many would be out.
        EXPECT_EQ(world.graphics.LentTextures(), textures);

        world.manager.GetObject().DestroyNow();
        EXPECT_FALSE(PostRenderManager::IsEnable());
        EXPECT_EQ(world.graphics.LentTextures(), 0);
        // With the manager gone nobody would draw borrowed layers, so the camera must keep its
        // own.
        RenderSystem::ChangeMainCamera(&world.camera);
        EXPECT_EQ(world.camera.cullingMask.Get(), Engine::EveryLayer);
    }
}

TEST(PostRenderManagerTest, TexturesOfTheScreensSizeFollowTheWindowAndOthersStay) {
    PostWorld world(64, 32);
    // The textures are compared only after a frame, in which they follow the window.
    const auto sizeInWindow = [&](int width, int height) {
        world.Service<Engine::Device>().screen.Resize(width, height);
        world.Step();
        return std::pair(world.manager.SelfRT()->width, world.manager.SelfRT()->height);
    };
    EXPECT_EQ(sizeInWindow(96, 24), std::pair(96, 24));
    EXPECT_FLOAT_EQ(world.manager.SelfCamera()->Aspect(), 4);
    // A window without any size must not keep the next real size from being taken up.
    sizeInWindow(0, 0);
    EXPECT_EQ(sizeInWindow(80, 40), std::pair(80, 40));

    world.manager.SelfCamera()->SetEnabled(false);
    EXPECT_EQ(sizeInWindow(48, 40), std::pair(80, 40)) << "they hold the last picture";
    world.manager.SelfCamera()->SetEnabled(true);
    // The window already has this size, so the textures catch up once the camera is enabled again.
    EXPECT_EQ(sizeInWindow(48, 40), std::pair(48, 40));

    // This size differs from the window's, so from here on the textures no longer follow it.
    world.manager.ReInitialize(16, 16);
    EXPECT_EQ(sizeInWindow(128, 64), std::pair(16, 16));
}

TEST(RenderSystemTest, SubscribersHearOfEveryCameraAndTheMainOneStandsIn) {
    Engine::TestWorld world;
    Engine::Camera &main = PostWorld::MakeCamera(), &other = PostWorld::MakeCamera();
    // The tag makes this camera the one to fall back on when the chosen one is destroyed.
    main.GetObject().tag = Engine::Camera::MainTag;
    std::vector<Engine::Camera*> heard;
    RenderSystem::onChangeMainCameraDelegates().Add(&main, [&](Engine::Camera* camera) { heard.push_back(camera); });
    // Subscribers hear of a null camera too, besides the complaint it causes.
    RenderSystem::ChangeMainCamera(nullptr);
    RenderSystem::ChangeMainCamera(&other);
    EXPECT_THAT(heard, ElementsAre(nullptr, &other));
    EXPECT_THAT(world.complaints, ElementsAre(testing::HasSubstr("ChangeMainCamera NULL Camera")));
    other.DestroyNow();
    EXPECT_EQ(RenderSystem::GetTargetCamera(), &main);

    main.GetTransform().SetEulerAngles({20, 70, 0});
    // A place on the screen is turned into a point of the world and projected back. Depth 0 must
    // land at distance 0.3 and depth 1 at 1000, with x and y unchanged, also for a turned camera.
    for (const float depth : {0.0f, 1.0f}) {
        const Engine::Vector3 seen =
            main.WorldToViewportPoint(RenderSystem::GetDestScreenPosition(0.25f, 1, main, depth));
        EXPECT_LT(Distance(seen, {0.25f, 1, depth == 0 ? 0.3f : 1000}), 0.001f);
    }
}

}  // namespace
