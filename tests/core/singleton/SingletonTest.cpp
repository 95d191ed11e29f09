/*
 * Checks two kinds of singleton: scene components, made on demand or brought by a scene, and
 * settings assets read from the Config folder. Harbour records the order of its hooks and Depths
 * changes its value on initialization, so the tests can see what ran and how often. Both need a
 * running engine, which the fixture's TestWorld supplies.
 */
#include "core/singleton/Singleton.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "core/singleton/LocalConfig.h"
#include "engine/TestWorld.h"
#include "engine/template/AssetFields.h"
#include "engine/template/Field.h"

namespace {

using Engine::SceneObject;
using testing::ElementsAre;

class Harbour : public Singleton<Harbour> {
public:
    std::vector<std::string> calls;

protected:
    void OnSingletonInitialize() override { calls.push_back("initialize"); }
    void OnAwake() override { calls.push_back("awake"); }
    void OnSingletonDestroy() override { calls.push_back("destroy"); }
};
ENGINE_COMPONENT(Harbour);

class SingletonTest : public testing::Test {
protected:
    Engine::TestWorld world;
};

TEST_F(SingletonTest, OneMadeOnDemandOutlivesScenesUnderTheSharedRoot) {
    Harbour* const harbour = Harbour::Instance();
    // Adding the component alone gives the first two calls, as the next test shows. Making it
    // through Instance adds another initialize, so that hook must bear being run twice.
    EXPECT_THAT(harbour->calls, ElementsAre("initialize", "awake", "initialize"));
    EXPECT_EQ(harbour->GetObject().Name(), "(singleton) Harbour");
    EXPECT_EQ(harbour->GetObject().Parent()->Name(), "Singleton Use");

    world.GetScenes().Define("sea", [](Engine::Scene&) {});
    world.GetScenes().Load("sea", Engine::LoadScene::Alone);
    world.Step();
    EXPECT_EQ(Harbour::Instance(), harbour);

    const Engine::Ref<Harbour> old = harbour;
    harbour->GetObject().DestroyNow();
    // Instance makes a new one after the old has been destroyed, and the Ref to the old one turns
    // empty.
    ASSERT_NE(Harbour::Instance(), nullptr);
    EXPECT_FALSE(old);
}

TEST_F(SingletonTest, OneThatASceneBringsIsInitializedOnceAndASecondRemovesItself) {
    Harbour& harbour = SceneObject::Create("port").Add<Harbour>();
    EXPECT_THAT(harbour.calls, ElementsAre("initialize", "awake"));
    EXPECT_EQ(harbour.GetObject().Parent()->Name(), "Singleton Use");
    const Engine::Ref<SceneObject> second = SceneObject::Create("copy");
    second->Add<Harbour>();
    // The surplus object is gone after this step, and the first one stays the instance.
    world.Step();
    EXPECT_FALSE(second);
    EXPECT_EQ(Harbour::Instance(), &harbour);
    EXPECT_EQ(world.GetScenes().FindAll<Harbour>().size(), 1u);
}

TEST_F(SingletonTest, AReplacementClassStandsInForTheCoreClass) {
    struct DeepHarbour : Harbour {};
    // Registered before the first call of Instance, which decides the class of the object it
    // makes.
    const auto proxy = CoreScriptLib::CoreScriptProxy::Of<Harbour, DeepHarbour>();
    EXPECT_NE(dynamic_cast<DeepHarbour*>(Harbour::Instance()), nullptr);
    // The extra brackets keep the macro from splitting its argument at the comma.
    EXPECT_THROW((CoreScriptLib::CoreScriptProxy::Of<Harbour, DeepHarbour>()), std::logic_error);
}

TEST(SingletonEndTest, NothingIsMadeWithoutARunningEngine) {
    // Static, because a local class cannot use the automatic variables of the function around it.
    static bool found;
    struct Asks : Engine::Component {
        void OnDestroyed() override { found = Harbour::Instance() != nullptr; }
    };
    ENGINE_COMPONENT(Asks);
    // No TestWorld exists yet, so there is nothing to make the object in.
    EXPECT_EQ(Harbour::Instance(), nullptr);
    {
        const Engine::TestWorld world;
        SceneObject::Create("asks").Add<Asks>();
        // Starts as true, so the false below proves that OnDestroyed ran. While the world ends,
        // Instance must answer null and not make a new object.
        found = true;
    }
    EXPECT_FALSE(found);
}

class Depths : public LocalScriptableConfigSingleton<Depths>, public Engine::FieldOwner {
public:
    Engine::Field<int> metres{this, "metres"};

protected:
    // Doubling shows in the value how often this ran: 5 becomes 10 after one call and would be 20
    // after two.
    void Initialize() override { metres = metres * 2; }
};
ENGINE_ASSET(Depths);

TEST_F(SingletonTest, ASettingsAssetIsCopiedAndLookedForOnce) {
    const std::filesystem::path content = world.Service<Engine::Folders>().content = world.folder.path;
    std::filesystem::create_directories(content / "Config");
    // The unnamed stream closes at the end of the statement, so the file is complete before it is
    // loaded.
    std::ofstream(content / "Config/Depths.asset") << R"({"metres": 5})";
    const auto asset = world.Service<Engine::Assets>().LoadNow<Depths>("Config/Depths");
    ASSERT_NE(asset, nullptr);
    EXPECT_EQ(Depths::Instance()->metres, 10);
    // The instance is a copy, so its initialization leaves the loaded asset at 5.
    EXPECT_EQ(asset->metres, 5);

    struct Missing : LocalScriptableConfigSingleton<Missing> {};
    // A file that does not exist gives null without a complaint, unlike a broken one.
    EXPECT_EQ(Missing::Instance(), nullptr);
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

TEST_F(SingletonTest, ABrokenSettingsAssetIsReportedOnce) {
    const std::filesystem::path content = world.Service<Engine::Folders>().content = world.folder.path;
    std::filesystem::create_directories(content / "Config");
    std::ofstream(content / "Config/Depths.asset") << R"({"fathoms": 5})";
    EXPECT_EQ(Depths::Instance(), nullptr);
    // The failure is remembered: the second call answers null again but adds no second complaint.
    EXPECT_EQ(Depths::Instance(), nullptr);
    EXPECT_THAT(world.complaints,
                ElementsAre(testing::AllOf(testing::HasSubstr("Depths.asset"), testing::HasSubstr("fathoms"))));
}

}  // namespace
