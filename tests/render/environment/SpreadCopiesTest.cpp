/*
 * Checks that queued copies of templates are spread over frames. Queue hands the instantiate
 * manager a batch that writes its letter for each copy and a full stop at its end, and Run adds a
 * bar after each frame. The resulting text therefore shows what happened in which frame. The last
 * test does the same for the tree loader by counting its children.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/scenes/SceneManager.h"
#include "render/environment/EnvironmentWorld.h"
#include "render/environment/InstantiateManager.h"
#include "render/environment/ObjDynamicLoader.h"

namespace {

class SpreadCopiesTest : public testing::Test {
protected:
    SpreadCopiesTest() {
        manager.Initialize();
        // Without this permission queued batches just wait; a change of scenes takes it away
        // again.
        manager.SetShoudInstantiateNow(true);
    }

    /// Notes its letter for each copy, and a full stop at its end.
    std::shared_ptr<InstantiateSetting> Queue(char letter, std::size_t count, int priority, int perFrame = 1) {
        const auto batch = std::make_shared<InstantiateSetting>(
            InstantiateSetting{.InstantiatePerFrame = perFrame, .priority = priority, .parent = parent.GetTransform()});
        // The position differs from the template's own (7, 0, 0), so a copy shows which of the two
        // was used.
        batch->infos.assign(count, {.template_ = tree,
                                    .localPosition = {1, 2, 3},
                                    .OnInstantiateFinished = {&manager, [this, letter](auto*) { notes += letter; }}});
        batch->OnAllInstantiateFinished = {&manager, [this] { notes += '.'; }};
        manager.AddInstantiateRecorder(batch);
        return batch;
    }
    /// With a bar after each frame.
    std::string Run(int frames) {
        for (; frames > 0; --frames) {
            world.Step();
            notes += '|';
        }
        return std::exchange(notes, {});
    }

    EnvironmentWorld world;
    InstantiateManager& manager = *InstantiateManager::Instance();
    Engine::SceneObject& parent = Engine::SceneObject::Create("parent");
    std::shared_ptr<Engine::Template> tree = world.Read(R"({"position": [7, 0, 0], "children": [{}]})");
    std::string notes;
};

TEST_F(SpreadCopiesTest, BatchesRunByPriorityAndOneThatHasBegunRunsToItsEnd) {
    Queue('a', 1, 5);
    const auto begun = Queue('b', 7, 10, 3);
    manager.RemoveInstantiateRecorder(Queue('x', 1, 7));
    EXPECT_EQ(Run(2), "|bbb|");
    // The batch has made three of its seven copies, so removal comes too late: it goes on with 3
    // and 1. Only then comes c with priority 20, ahead of a with 5.
    manager.RemoveInstantiateRecorder(begun);
    Queue('c', 1, 20)->useTemplateTransform = true;
    EXPECT_EQ(Run(7), "bbb|b.||c.||a.||");
    EXPECT_EQ(parent.GetTransform().Child(0)->LocalPosition(), Engine::Vector3(1, 2, 3));
    EXPECT_EQ(parent.GetTransform().Child(7)->LocalPosition(), Engine::Vector3(7, 0, 0));
}

TEST_F(SpreadCopiesTest, NoFaultyBatchHoldsUpTheOthers) {
    // An empty batch and one without a parent just end, and a count of 0 per frame still makes the
    // copy. The first t throws, which is logged, and the second is noted as usual.
    Queue('e', 0, 4);
    Queue('z', 1, 3, 0);
    Queue('p', 1, 2)->parent = nullptr;
    Queue('t', 2, 1, 2)->infos[0].OnInstantiateFinished = {&manager, [](auto*) { throw std::runtime_error("rotten"); }};
    EXPECT_EQ(Run(7), ".||z.||.||t.|");
    EXPECT_THAT(world.complaints, testing::ElementsAre(testing::HasSubstr("rotten")));
}

TEST_F(SpreadCopiesTest, AChangeOfScenesStopsTheWorkAndDropsItOnWeakDevices) {
    for (const auto& [level, expected] :
         {std::pair(GameConfig::QuilityLevel::Simple, "|a.|"), std::pair(GameConfig::QuilityLevel::Fast, "||")}) {
        world.SetLevel(level);
        Queue('a', 1, 0);
        Utility::Scene::SceneManager::Instance()->ForceNotifyListenerStart(Utility::Scene::SceneType::WorldScene);
        EXPECT_EQ(Run(2), "||");
        // Allowed again, the batch runs at Simple, but at Fast it was dropped with the change of
        // scenes.
        manager.SetShoudInstantiateNow(true);
        EXPECT_EQ(Run(2), expected);
    }
}

TEST_F(SpreadCopiesTest, TreesComeSomeInEachFrameAndAreThinnedAtLowLevels) {
    world.SetLevel(GameConfig::QuilityLevel::Simple);
    // Only the name of the loader's object differs between the rounds: "trees" keeps the copies 0
    // and 8 of ten, "rocks" all of them.
    for (const auto& [name, expected] : {std::pair("trees", "08"), std::pair("rocks", "0123456789")}) {
        auto& loader = Engine::SceneObject::Create(name).Add<ObjDynamicLoader>();
        loader.GetTransform().SetPosition({100, 0, 0});
        loader.SetOneFrameGenTreeCount(1);
        parent.layer = 6;
        for (int kind = 0; kind < 10; ++kind) {
            // One transform is moved and passed ten times, so AddTrans has to note the place
            // during the call. The loader's own 100 must not shift the copies.
            parent.GetTransform().SetPosition({float(kind), 0, 0});
            loader.AddTrans(world.Read(R"({"children": [{}]})"), parent.GetTransform());
        }
        Run(2);
        EXPECT_EQ(loader.GetTransform().ChildCount(), 0);
        loader.ForceLoadWorking();
        Run(1);
        EXPECT_EQ(loader.GetTransform().ChildCount(), 2);
        Run(9);
        std::string places;
        for (const Engine::Transform* copy : loader.GetTransform().Children()) {
            places += std::to_string(int(copy->Position().x));
            EXPECT_EQ(copy->Child(0)->GetObject().layer, 6);
        }
        EXPECT_EQ(places, expected);
    }
}

}  // namespace
