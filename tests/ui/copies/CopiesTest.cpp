/*
 * Covers three ways of copying scene objects. The pool lends numbered copies of an original and
 * takes them back by number, the spawner fills an area with copies of several templates in turn,
 * and TakeTurnObject restarts a limited set of copies one after another. Each test builds its own
 * world, and objects are also destroyed behind the back of the pool and of TakeTurnObject to see
 * that both replace them.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/template/Field.h"
#include "ui/copies/SceneObjectPoolManager.h"
#include "ui/copies/SceneObjectsSpawner.h"
#include "ui/copies/TakeTurnObject.h"

namespace {

using Engine::SceneObject;
using Engine::Vector3;
using testing::ElementsAre;

class SceneObjectPoolTest : public testing::Test {
protected:
    // Returns the number of the lent copy and leaves the copy itself in "taken", which further
    // calls overwrite.
    int Take() { return pool.GetSceneObject(&original, taken); }

    Engine::TestWorld world;
    SceneObjectPoolManager& pool = *SceneObjectPoolManager::Instance();
    SceneObject& original = SceneObject::Create("original");
    SceneObject* taken = nullptr;
};

TEST_F(SceneObjectPoolTest, LendsFirstWhatWasGivenBackFirst) {
    for (int i = 0; i < 4; ++i) EXPECT_EQ(Take(), i);
    taken->GetTransform().SetLocalPosition({1, 2, 3});
    // Copy 3, which "taken" still points to, is returned before copy 1, so 3 is lent first and
    // then 1. With nothing left to reuse, the next call makes number 4.
    EXPECT_TRUE(pool.ClaimSceneObject(&original, 3));
    EXPECT_TRUE(pool.ClaimSceneObject(&original, 1));
    EXPECT_FALSE(taken->IsActiveSelf());
    EXPECT_EQ(Take(), 3);
    EXPECT_TRUE(taken->IsActiveSelf());
    // A returned copy must not keep the position (1, 2, 3) that its last user gave it.
    EXPECT_EQ(taken->GetTransform().LocalPosition(), Vector3());
    EXPECT_EQ(Take(), 1);
    EXPECT_EQ(Take(), 4);
    EXPECT_EQ(pool.GetSceneObjectByID(&original, 4), taken);

    const Engine::Ref<SceneObject> lent = taken;
    EXPECT_TRUE(pool.ClearPoolObjects(&original));
    // The reference is checked after a step, by which time the cleared copies must have ended.
    // Numbering then starts again at 0.
    world.Step();
    EXPECT_FALSE(lent);
    EXPECT_FALSE(pool.ClearPoolObjects(&original));
    EXPECT_EQ(Take(), 0);
}

TEST_F(SceneObjectPoolTest, RefusesWhatItDoesNotKnow) {
    EXPECT_EQ(pool.GetSceneObject(nullptr, taken), -1);
    EXPECT_FALSE(pool.ClaimSceneObject(&original, 0));
    Take();
    // With a single copy only index 0 is valid, so these two lie just outside the range on either
    // side.
    for (const int index : {-1, 1}) {
        EXPECT_FALSE(pool.ClaimSceneObject(&original, index));
        EXPECT_FALSE(pool.GetSceneObjectByID(&original, index));
    }
}

TEST_F(SceneObjectPoolTest, ReplacesWhatEndedWithItsScene) {
    Take();
    Take();
    pool.ClaimSceneObject(&original, 0);
    // One copy waits in the pool and the other is lent when both end. The pool must not lend the
    // dead copy 0, and numbers are not reused, so the new copy is 2.
    for (int i = 0; i < 2; ++i) pool.GetSceneObjectByID(&original, i)->DestroyNow();
    EXPECT_FALSE(pool.ClaimSceneObject(&original, 1));
    EXPECT_EQ(Take(), 2);
    EXPECT_TRUE(taken);
}

TEST(SceneObjectsSpawnerTest, FillsItsAreaWithTheTemplatesInTurn) {
    Engine::TestWorld world;
    SceneObject& host = SceneObject::Create("spawner");
    host.GetTransform().SetPosition({10, 20, 30});
    auto& spawner = host.Add<SceneObjectsSpawner>();
    for (const char* number : {"1", "2", "3", "4"}) {
        SceneObject& original = SceneObject::Create(number);
        Engine::WriteField(spawner, std::string("_template") + number, Engine::ToValue(&original));
    }
    Engine::WriteField(spawner, "_offestHeight2", Engine::Value(5.0));
    Engine::WriteField(spawner, "_scaleRatio2", Engine::Value(3.0));
    Engine::WriteField(spawner, "_buildColumnCount", Engine::Value(5));
    world.Step();
    const auto copies = host.GetTransform().Children();
    ASSERT_EQ(copies.size(), 50u);
    // The area is centred on the spawner at (10, 20, 30) and starts 250 before it on x and z. Five
    // columns lie 100 apart and ten rows 50 apart, so copy 49 in column 4 of row 9 is at x = -240
    // + 400 = 160 and z = -220 + 450 = 230. Its template is the second, as 49 % 4 = 1, which adds
    // 5 to the height.
    EXPECT_EQ(copies[0]->Position(), Vector3(-240, 20, -220));
    EXPECT_EQ(copies[1]->Position(), Vector3(-140, 25, -220));
    EXPECT_EQ(copies[1]->LocalScale(), Vector3(3, 3, 3));
    EXPECT_EQ(copies[49]->Position(), Vector3(160, 25, 230));
    std::string names;
    for (int i = 0; i < 8; ++i) names += copies[std::size_t(i)]->GetObject().Name();
    EXPECT_EQ(names, "12341234");
}

/// Notes when it is switched on.
struct Noting : Engine::Component {
    // The counts are kept in the world, by component, so that the test can look them up for any
    // child.
    void OnEnabled() override { ++Engine::Service<std::map<Noting*, int>>()[this]; }
};
ENGINE_COMPONENT(Noting);

TEST(TakeTurnObjectTest, CopiesBeginAnewInTurn) {
    Engine::TestWorld world;
    auto& turns = SceneObject::Create("turns").Add<TakeTurnObject>();
    // Playing without a target must be harmless and must not use up a turn.
    turns.Play();
    SceneObject& target = SceneObject::Create("target", &turns.GetObject());
    target.Add<Noting>();
    turns.Target = target;
    turns.TurnCount = 3;
    const auto starts = [&] {
        turns.Play();
        std::vector<int> counts;
        for (const Engine::Transform* child : turns.GetTransform().Children())
            counts.push_back(world.Service<std::map<Noting*, int>>()[child->Get<Noting>()]);
        return counts;
    };
    // The target was enabled once when Noting was added, and playing switches it on again, which
    // makes 2.
    EXPECT_THAT(starts(), ElementsAre(2));
    EXPECT_THAT(starts(), ElementsAre(2, 2));
    EXPECT_THAT(starts(), ElementsAre(2, 2, 2));
    // All three turns are used, so the first object is restarted instead of a fourth being made,
    // and its count rises to 3.
    EXPECT_THAT(starts(), ElementsAre(3, 2, 2));
    // The destroyed copy was next in turn. Its replacement starts at 2, whereas restarting the old
    // one would have given 3.
    turns.GetTransform().Child(1)->GetObject().DestroyNow();
    EXPECT_THAT(starts(), ElementsAre(3, 2, 2)) << "a new copy takes the place of one that is gone";
}

}  // namespace
