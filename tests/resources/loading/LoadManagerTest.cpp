/*
 * Tests how LoadManager queues, shares, orders and keeps loads, with files and scenes of a test
 * world in place of bundles. Load starts a request whose callback notes path and content in
 * "ended", so the order of the notes is the order in which the loads finished. The world has to be
 * stepped for anything to happen, and the tests count frames or wait for a number of notes. Other
 * tests hold the requests themselves and look at their state, at the number of loads under way and
 * at the assets that are kept.
 */
#include "resources/loading/LoadManager.h"

#include "engine/render/Texture.h"
#include "engine/template/Template.h"
#include "resources/loading/LoadSceneRequest.h"
#include "resources/loading/LoadingWorld.h"

namespace Utility::Resource {
namespace {

using Engine::TextAsset;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

using TextRequest = AssetRequestBase<TextAsset>;

class LoadManagerTest : public testing::Test {
protected:
    /// Notes the path, and what was found there, in the order in which the loads end.
    void Load(const std::string& path, const LoadOptions& options = {}) {
        // The callback does not own the fixture that it writes to, so the fixture has to outlive
        // the loads.
        world.loader->LoadResourceWithCallback<TextAsset>(
            path, TextRequest::FinishEventHandler::Unowned([this](TextRequest& request) {
                EXPECT_TRUE(request.IsDone());
                const auto text = request.LoadedAsset();
                ended.push_back(request.Path() + ": " + (text ? std::string(text->Text()) : "nothing"));
            }),
            options);
    }
    bool WaitFor(std::size_t count) {
        // A negative number of steps means that the condition did not come true in time.
        return world.StepsUntil([&] { return ended.size() >= count; }) >= 0;
    }

    LoadingWorld world;
    std::vector<std::string> ended;
};

TEST_F(LoadManagerTest, LoadsByPathAndAlwaysAnswers) {
    world.Write("Assets/port.txt", "a port");
    Load("Assets/port.txt");
    Load("Assets/sea.txt");
    // An empty path gets no answer: three calls lead to two notes, even after a further wait.
    Load("");
    EXPECT_THAT(ended, IsEmpty()) << "never inside the call";
    ASSERT_TRUE(WaitFor(2));
    world.Skip(1);
    EXPECT_THAT(ended, ElementsAre("Assets/port.txt: a port", "Assets/sea.txt: nothing"));
    // The direct way needs no steps and returns the asset at once.
    EXPECT_EQ(LoadManager::LoadResourceDirectly<TextAsset>("Assets/port.txt")->Text(), "a port");
}

TEST_F(LoadManagerTest, AMemberOfAFileIsFoundWithOrWithoutTheFilesExtension) {
    world.Write("Models/Colours.palette", "");
    world.Write("Materials/Model.mat", R"({"shader": "Unlit"})");
    world.Write("Models/Harbour.model", "model Lighthouse\nmodel Harbour\n");
    for (const std::string file : {"Models/Harbour", "Models/Harbour.model"}) {
        SCOPED_TRACE(file);
        // The part after "#" names a member of the file, here one of the two models.
        const auto request = world.loader->LoadResource<Engine::Template>(file + "#Lighthouse");
        world.Skip(1);
        for (const auto& model :
             {request->LoadedAsset(), LoadManager::LoadResourceDirectly<Engine::Template>(file + "#Lighthouse")})
            EXPECT_EQ(model ? model->name : "", "Lighthouse");
        // An unknown member gives null and not the whole file.
        EXPECT_FALSE(LoadManager::LoadResourceDirectly<Engine::Template>(file + "#Nothing"));
    }
}

TEST_F(LoadManagerTest, AHolderMayLetGoOfARequestAtAnyTime) {
    world.Write("Assets/port.txt", "a port");
    // The request is dropped at once while its load is under way. The next one for the same path
    // must still end with its asset, and no load may remain in the books.
    world.loader->LoadResource<TextAsset>("Assets/port.txt");
    const auto request = world.loader->LoadResource<TextAsset>("Assets/port.txt", {.tag = 7});
    ASSERT_GE(world.StepsUntil([&] { return request->IsDone(); }), 0);
    EXPECT_EQ(request->LoadedAsset()->Text(), "a port");
    EXPECT_EQ(world.loader->LoadedAssetCount(), 0);
}

TEST_F(LoadManagerTest, StartsABoundedNumberOfLoadsInAFrame) {
    for (int i = 0; i < 12; ++i) Load("Assets/" + std::to_string(i));
    world.Step();
    world.Step();
    // Twelve loads wait. Five have ended after two steps and ten after three, so two are still
    // left.
    EXPECT_EQ(ended.size(), 5u);
    world.Step();
    EXPECT_EQ(ended.size(), 10u);
}

TEST_F(LoadManagerTest, LoadsWithPriorityGoFirst) {
    Load("Assets/a");
    // A smaller number goes first, so -1 comes before 1, and both come before the load that was
    // given no priority.
    Load("Assets/b", {.priority = -1});
    Load("Assets/c", {.priority = 1});
    ASSERT_TRUE(WaitFor(3));
    EXPECT_THAT(ended, ElementsAre("Assets/b: nothing", "Assets/c: nothing", "Assets/a: nothing"));
}

TEST_F(LoadManagerTest, LoadsOfOnePathShareTheWork) {
    world.Write("Assets/port.txt", "a port");
    const auto first = world.loader->LoadResource<TextAsset>("Assets/port.txt");
    const auto second = world.loader->LoadResource<TextAsset>("Assets/port.txt");
    // Two requests count as one load, and they end together with the same object.
    EXPECT_EQ(world.loader->LoadedAssetCount(), 1);
    ASSERT_GE(world.StepsUntil([&] { return second->IsDone(); }), 0);
    EXPECT_TRUE(first->IsDone());
    EXPECT_EQ(first->LoadedAsset(), second->LoadedAsset());
}

TEST_F(LoadManagerTest, ALoadWithPriorityTakesTheQueuedOneThatItSharesAlong) {
    world.Write("Assets/port.txt", "a port");
    // Six loads fill more than the five places of a frame, so the plain request for the port has
    // to queue behind them.
    for (int i = 0; i < 6; ++i) Load("Assets/" + std::to_string(i));
    Load("Assets/port.txt");
    // It shares the load that is still in the queue. If only this request moved ahead, it would
    // wait for the other, so both have to come forward and end first.
    Load("Assets/port.txt", {.priority = 1});
    ASSERT_TRUE(WaitFor(8)) << "the two must not wait for each other";
    EXPECT_THAT(std::vector(ended.begin(), ended.begin() + 2),
                ElementsAre("Assets/port.txt: a port", "Assets/port.txt: a port"));
}

TEST_F(LoadManagerTest, OnePathCanBeLoadedAsSeveralClassesAtOnce) {
    world.Write("Assets/port.asset", "no picture");
    const auto text = world.loader->LoadResource<TextAsset>("Assets/port.asset");
    // Loads are shared by path and class. This one fails, as the file is no picture, and it must
    // not disturb the texts asked for before and after it.
    const auto sprite = world.loader->LoadResource<Engine::Sprite>("Assets/port.asset");
    const auto anotherText = world.loader->LoadResource<TextAsset>("Assets/port.asset");
    ASSERT_TRUE(sprite);
    ASSERT_GE(world.StepsUntil([&] { return text->IsDone() && sprite->IsDone() && anotherText->IsDone(); }), 0);
    EXPECT_TRUE(text->LoadedAsset());
    EXPECT_TRUE(anotherText->LoadedAsset());
    EXPECT_FALSE(sprite->LoadedAsset());
    EXPECT_EQ(world.loader->LoadedAssetCount(), 0);
}

TEST_F(LoadManagerTest, KeepsAssetsUntilTheSceneChanges) {
    const auto text = std::make_shared<TextAsset>();
    world.loader->AddPreloadedResource("Assets/Port.txt", text, KeepUntil::SceneChange);
    // The same path in another case: the asset that was added first stays, and it also keeps its
    // own limit, as the scene change below removes it.
    world.loader->AddPreloadedResource("assets/port.TXT", std::make_shared<TextAsset>(), KeepUntil::Unloaded);
    EXPECT_EQ(world.loader->GetPreloadedResource<TextAsset>("ASSETS/port.txt"), text);
    // The asset is there but of another class, which gives null and a complaint.
    EXPECT_FALSE(world.loader->GetPreloadedResource<Engine::Sprite>("Assets/Port.txt"));
    EXPECT_THAT(world.complaints, Contains(HasSubstr("cast failed !! path: Assets/Port.txt")));

    world.Write("Assets/sea.txt", "a sea");
    const auto preload = world.loader->PreloadResource("Assets/sea.txt", KeepUntil::Unloaded);
    ASSERT_GE(world.StepsUntil([&] { return preload->IsDone(); }), 0);
    world.GoTo(Scene::SceneType::MainScene);
    // Only the text that is kept until it is unloaded has outlived the change.
    EXPECT_EQ(world.loader->ResourceCount(), 1);
    EXPECT_TRUE(world.loader->GetPreloadedResource<TextAsset>("Assets/sea.txt"));
    world.loader->UnloadPreloadedResource("Assets/SEA.txt");
    EXPECT_EQ(world.loader->ResourceCount(), 0);
}

TEST_F(LoadManagerTest, APreloadThatIsCancelledNeverCompletes) {
    world.Write("Assets/sea.txt", "a sea");
    const auto cancelled = world.loader->PreloadResource("Assets/sea.txt", KeepUntil::Unloaded);
    cancelled->Cancel();
    const auto missing = world.loader->PreloadResource("Assets/nothing", KeepUntil::Unloaded);
    // A preload that finds nothing still ends. Waiting for it also gives the cancelled one time to
    // finish by mistake.
    ASSERT_GE(world.StepsUntil([&] { return missing->IsDone(); }), 0);
    world.Skip(1);
    EXPECT_FALSE(cancelled->IsDone());
    // Neither the cancelled nor the failed preload leaves an asset behind.
    EXPECT_EQ(world.loader->ResourceCount(), 0);
    EXPECT_THAT(world.complaints, Contains(HasSubstr("preload failed ! path: Assets/nothing")));
}

TEST_F(LoadManagerTest, AddsScenes) {
    world.GetScenes().Define("Dock", [](Engine::Scene&) { Engine::SceneObject::Create("crane"); });
    std::vector<std::string> told;
    const auto note = LoadManager::SceneCallback::Unowned([&](bool isOk, const std::string& path, Engine::LoadScene) {
        told.push_back(path + (isOk ? " is there" : " is missing"));
    });
    // The scene is defined as "Dock" and is found although folder and extension are given. The
    // callback gets the path as it was asked for.
    const auto dock = world.loader->LoadScene("Assets/Scenes/Dock.scene", Engine::LoadScene::Beside, note);
    const auto missing = world.loader->LoadScene("Nowhere", Engine::LoadScene::Beside, note);
    // A scene that does not exist ends its request as well, and the callback learns of it through
    // false.
    ASSERT_GE(world.StepsUntil([&] { return dock->IsDone() && missing->IsDone(); }), 0);
    EXPECT_THAT(told, ElementsAre("Assets/Scenes/Dock.scene is there", "Nowhere is missing"));
    EXPECT_TRUE(world.GetScenes().FindObject("crane"));
}

}  // namespace
}  // namespace Utility::Resource
