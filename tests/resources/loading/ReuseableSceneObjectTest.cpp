/*
 * Checks how instances of a preloaded template are lent, given back and lent again. A template has
 * to be preloaded before an instance can be made, and an instance that is recycled comes back only
 * when the frame ends, so the tests step the world between giving back and asking again. Other
 * tests follow what a change of scene does to templates and instances, depending on how long the
 * template is to be kept. The last one puts a filter in front of the making.
 */
#include "resources/loading/ReuseableSceneObject.h"

#include "engine/object/Transform.h"
#include "resources/loading/FilterManager.h"
#include "resources/loading/LoadingWorld.h"

namespace Utility::Resource {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

// Counts the calls of both hooks. OnRecycle() counts first and throws afterwards, so a failing
// call is counted as well.
struct Effect : ReuseableSceneObject {
    void OnReuse() override { ++reused; }
    void OnRecycle() override {
        ++recycled;
        if (isBroken) throw std::runtime_error("a broken effect");
    }
    int reused = 0, recycled = 0;
    bool isBroken = false;
};
ENGINE_COMPONENT(Effect);

class ReuseableSceneObjectTest : public testing::Test {
protected:
    void SetUp() override { world.Write(Path, R"({"name": "Splash", "components": {"Effect": {}}})"); }
    // Runs frames until the template is there. A failed ASSERT leaves only this helper, and the
    // test that called it goes on.
    void Preload(KeepUntil keepUntil = KeepUntil::Unloaded) {
        const auto preload = world.loader->PreloadTemplate(Path, keepUntil);
        ASSERT_GE(world.StepsUntil([&] { return preload->IsDone(); }), 0);
        ASSERT_TRUE(preload->LoadedAsset);
    }
    Engine::SceneObject* Make() { return world.loader->InstantiateFromPreloadTemplate(Path); }

    static constexpr const char* Path = "Assets/Effects/Splash.template";
    LoadingWorld world;
};

TEST_F(ReuseableSceneObjectTest, LendsInstancesAgain) {
    EXPECT_FALSE(Make()) << "the template is not there yet";
    Preload();
    Engine::SceneObject* const splash = Make();
    ASSERT_TRUE(splash);
    // The reference is emptied when the instance comes back, while the plain pointer stays and
    // serves to recognise the same instance later.
    const Engine::Ref<Engine::SceneObject> borrowed = splash;
    auto& effect = *splash->Get<Effect>();
    splash->GetTransform().SetLocalPosition({1, 2, 3});

    world.loader->Recycle(splash);
    // The same instance is given back twice, once as an object and once by its component, yet it
    // is recycled only once.
    world.loader->Recycle(&effect);
    EXPECT_TRUE(splash->IsActive()) << "it serves until the end of the frame";
    // The first instance is not back before the frame ends, so a second one is made. That is why
    // the pool counts 2 further down.
    EXPECT_NE(Make(), splash);
    world.Step();
    EXPECT_EQ(effect.recycled, 1);
    EXPECT_FALSE(splash->IsActive());
    EXPECT_FALSE(borrowed) << "whoever had it has it no longer";

    EXPECT_EQ(Make(), splash);
    EXPECT_EQ(effect.reused, 1);
    EXPECT_TRUE(splash->IsActive());
    // The position set by the last borrower is still there, so whoever borrows an instance must
    // place it anew.
    EXPECT_EQ(splash->GetTransform().LocalPosition(), Engine::Vector3(1, 2, 3));
    EXPECT_EQ(world.loader->LoadedInstancePoolCount(), 2);

    world.GoTo(Scene::SceneType::MainScene);
    EXPECT_EQ(world.loader->LoadedInstancePoolCount(), 0) << "instances that are lent end with the scene";
    // The template was preloaded until it is unloaded, so it outlasts the scene and can make new
    // instances.
    EXPECT_TRUE(Make());
}

TEST_F(ReuseableSceneObjectTest, AnInstanceThatFailsDoesNotKeepOthersFromComingBack) {
    Preload();
    Engine::SceneObject* const instances[]{Make(), Make(), Make()};
    // The broken one stands in the middle, so the test sees that the one after it still comes
    // back.
    instances[1]->Get<Effect>()->isBroken = true;
    for (Engine::SceneObject* const instance : instances) world.loader->Recycle(instance);
    world.Step();
    EXPECT_THAT(world.complaints, Contains(HasSubstr("a broken effect")));
    // Instances are lent in the order in which they came back, including the one whose hook threw.
    for (Engine::SceneObject* const instance : instances) EXPECT_EQ(Make(), instance);
}

TEST_F(ReuseableSceneObjectTest, InstancesEndWithTheirTemplate) {
    Preload(KeepUntil::SceneChange);
    const Engine::Ref<Engine::SceneObject> idle = Make(), lent = Make();
    // Both are kept from ending with the scene, so that what happens to them comes from the end of
    // their template.
    idle->SurviveSceneLoads();
    lent->SurviveSceneLoads();
    // The id is noted now because recycling empties the reference.
    const Engine::Object::Id idleId = idle->GetId();
    world.loader->Recycle(idle);
    world.Step();
    world.GoTo(Scene::SceneType::MainScene);
    EXPECT_FALSE(world.loader->IsTemplatePreloaded(Path));
    EXPECT_FALSE(Make());
    for (const Effect* effect : world.GetScenes().FindAll<Effect>()) EXPECT_NE(effect->GetObject().GetId(), idleId);
    // An instance that is still lent outlives its template and ends only after it has been given
    // back.
    ASSERT_TRUE(lent);
    world.loader->Recycle(lent);
    world.Step();
    EXPECT_FALSE(lent);
}

TEST_F(ReuseableSceneObjectTest, PreloadsSeveralTemplatesAndTellsWhichAreMissing) {
    world.Write("Assets/Effects/Fire.template", R"({"name": "Fire"})");
    int calls = 0;
    // Of the four paths the empty one and the missing file drop out, which leaves the 2 templates
    // the callback expects.
    const std::vector<std::string> paths{Path, "", "Assets/Nothing.png", "Assets/Effects/Fire.template"};
    world.loader->PreloadTemplatesWithCallback(
        paths, KeepUntil::SceneChange,
        Engine::Callback<void(PreloadTemplatesRequest&)>::Unowned([&](PreloadTemplatesRequest& request) {
            ++calls;
            EXPECT_EQ(request.Templates.size(), 2u);
        }));
    ASSERT_GE(world.StepsUntil([&] { return calls > 0; }), 0);
    EXPECT_THAT(world.complaints, Contains(HasSubstr("preload failed ! path: Assets/Nothing.png")));

    // The template was first wanted until the scene changes and is now wanted for longer. The
    // difference brings a complaint, but the new setting counts: after the change of scene Fire is
    // gone and Splash is the 1 that remains.
    const auto longer = world.loader->PreloadTemplate(Path, KeepUntil::Unloaded);
    EXPECT_THAT(world.complaints, Contains(HasSubstr("setting is different ! path: Assets/Effects/Splash")));
    world.GoTo(Scene::SceneType::MainScene);
    EXPECT_EQ(world.loader->TemplateCount(), 1) << "the later wish holds";
    EXPECT_TRUE(Make());
}

TEST_F(ReuseableSceneObjectTest, TheFilterKeepsInstancesAwayOrEmptiesThem) {
    // Replaces the file from SetUp() before it is preloaded, because two levels of children are
    // needed below.
    world.Write(Path, R"({"name": "Splash", "children": [{"name": "Drops", "children": [{"name": "Drop"}]}]})");
    Preload();
    auto& filter = *FilterManager::Instance();
    filter.Initialize();
    EXPECT_TRUE(filter.AddFilterName(Path));
    // Adding a name twice or removing one that is not there answers false.
    EXPECT_FALSE(filter.AddFilterName(Path));
    EXPECT_FALSE(Make());
    EXPECT_TRUE(filter.RemoveFilterName(Path));
    EXPECT_FALSE(filter.RemoveFilterName(Path));

    filter.AddDisableName(Path);
    const Engine::SceneObject* const splash = Make();
    ASSERT_TRUE(splash);
    EXPECT_TRUE(splash->IsActive());
    const Engine::Transform& drops = *splash->GetTransform().Child(0);
    // Only the direct children of the instance are switched off. The root stays active, and the
    // grandchild keeps its own flag.
    EXPECT_FALSE(drops.GetObject().IsActiveSelf());
    EXPECT_TRUE(drops.Child(0)->GetObject().IsActiveSelf());
}

}  // namespace
}  // namespace Utility::Resource
