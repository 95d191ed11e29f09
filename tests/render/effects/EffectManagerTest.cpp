/*
 * Plays effects through the effect manager in a simulated world and checks their keys, lengths,
 * placement, culling and end callbacks. A test registers effects with Define, plays them, moves
 * time on with Skip or Step and then looks at Shown, which finds the EffectRoot components in the
 * scenes. PlayEffect answers with a key that counts up from 1, or with -1 for a refusal, and
 * RecycleEffect takes that key back. Messages logged on the way gather in complaints, which the
 * fixture wants empty at the end.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/motion/ParticleSystem.h"
#include "engine/view/Camera.h"
#include "render/effects/EffectPlayer.h"
#include "render/effects/EffectWorld.h"
#include "render/effects/OnEffectEndData.h"
#include "services/animation/EffectSource.h"

namespace Utility::Effect {
namespace {

using Engine::SceneObject;
using Engine::Vector3;
using testing::ElementsAre;
using testing::HasSubstr;

class EffectManagerTest : public testing::Test, public EffectWorld {
protected:
    // The world is a base class, so its complaints are still there when this body runs. A test
    // that expects messages has to take them out with std::exchange, or it fails here.
    ~EffectManagerTest() override { EXPECT_THAT(complaints, testing::IsEmpty()); }

    // The callback is given the fixed text "told", not the path of the effect.
    static std::shared_ptr<OnEffectEndData> AtEnd(std::function<void(const std::string&)> call) {
        return std::make_shared<OnEffectEndData>(OnEffectEndData::Callback::Unowned(std::move(call)), "told");
    }
    // Hands the manager the planes of a new camera; the tests about sight and budget need this
    // before they play anything.
    void Watch() { effects.UpdateCameraPlanes(&SceneObject::Create("camera").Add<Engine::Camera>()); }
};

TEST_F(EffectManagerTest, TheFirstPlayWaitsForItsTemplateAndLaterOnesReuseTheInstance) {
    // PlayEffect shortens the path inside the caller's own parameter, so the later plays here pass
    // "Battle/Hit".
    PlayEffectParameter hit{.path = "Assets/PublicAssets/Effects/Battle/Hit.prefab"};
    EXPECT_EQ(effects.PlayEffect(hit), 1);
    EXPECT_EQ(hit.path, "Battle/Hit");
    // This play uses up key 2 although it is taken back while its template still loads, which is
    // why the play further down gets key 3.
    EXPECT_EQ(effects.RecycleEffect(effects.PlayEffect(hit), true), -1);
    EXPECT_TRUE(Shown().empty());
    Skip(0.2);
    ASSERT_EQ(Shown().size(), 1u) << "the one that was recycled while it waited never comes";
    const auto instance = Shown()[0]->GetId();

    EXPECT_GT(effects.RecycleEffect(1, true), 0);
    EXPECT_EQ(effects.RecycleEffect(1, true), 0);
    // The recycled instance needs a frame before it can be used again; the equal id below shows
    // that no second one was made.
    Step();
    EXPECT_EQ(Service<EffectSource>().playEffect(hit), 3);
    ASSERT_EQ(Shown().size(), 1u);
    EXPECT_EQ(Shown()[0]->GetId(), instance);
}

TEST_F(EffectManagerTest, HowLongAPlayLasts) {
    Define("burst", Burst, 2);
    Define("stream", Stream, 2);
    Define("timed", R"({"components": {"EffectRoot": {"effectDuration": 3}, "ParticleSystem": {"loops": true}}})", 2);
    Define("bare", R"({"components": {"EffectRoot": {}}})", 2);
    Define("spin", R"({"components": {"EffectRoot": {}, "Animation": {"clip": {"loops": true}}}})", 2);
    // SecondsUntilOver gives up after 10, so an effect that never ends reads as 10.
    constexpr float Endless = 10;
    struct Case {
        const char* path;
        float duration, timeScale, seconds;
    };
    // The listed 2 seconds are divided by the time scale (2 / 2 = 1), and a scale of 0 leaves them
    // at 2. A duration given in the call or in effectDuration is not divided: stream with 4 at
    // scale 2 lasts 4. For the looping "timed", -0.99995 still counts as -1 and is endless, while
    // -0.9998 ends at once. "bare" has nothing that plays and keeps its listed 2 even when 5 is
    // asked for.
    for (const Case& c :
         {Case{"burst", 0, 2, 1}, Case{"burst", 0.5f, 2, 0.5f}, Case{"burst", -1, 0, 2}, Case{"stream", 0, 1, Endless},
          Case{"stream", 4, 2, 4}, Case{"timed", 0, 2, 3}, Case{"timed", -0.99995f, 1, Endless},
          Case{"timed", -0.9998f, 1, 0}, Case{"bare", 5, 1, 2}, Case{"spin", 0, 2, 1}, Case{"spin", 5, 1, 5}}) {
        const int key = effects.PlayEffect({.duration = c.duration, .path = c.path, .timeScale = c.timeScale});
        EXPECT_NEAR(SecondsUntilOver(), c.seconds, 0.11) << c.path << ' ' << c.duration;
        // The endless cases are still shown at this point and would keep the next measurement from
        // ending.
        effects.RecycleEffect(key, true);
        Step();
    }
}

TEST_F(EffectManagerTest, AReplayLastsItsWholeTimeAndAnEmptyCallbackRepeats) {
    Define("burst", Burst, 1);
    const int key = effects.PlayEffect({.path = "burst"});
    // Without a fresh start only 0.3 seconds would be left after the replay, not 1.
    Skip(0.7);
    effects.ReplayEffect(key);
    EXPECT_NEAR(SecondsUntilOver(), 1, 0.11);

    effects.PlayEffect({.callback = std::make_shared<OnEffectEndData>(nullptr, ""), .path = "burst"});
    // This stops halfway through a fourth round of 1 second, well away from the moments of
    // restart.
    Skip(3.5);
    ASSERT_EQ(Shown().size(), 1u);
    EXPECT_TRUE(Shown()[0]->Get<Engine::ParticleSystem>()->IsPlaying());
}

TEST_F(EffectManagerTest, FollowsItsTargetOrOnlyStartsThere) {
    Define("stream", Stream, 0);
    SceneObject& ship = SceneObject::Create("ship");
    ship.layer = 5;
    ship.GetTransform().SetPosition({10, 0, 0});
    // The half turn flips the offset of an attached effect: 10 - 1 = 9.
    ship.GetTransform().SetEulerAngles({0, 180, 0});
    PlayEffectParameter play{.path = "stream",
                             .position = {1, 0, 0},
                             .scale = {3, 3, 3},
                             .target = ship,
                             .isAttachToParentLayer = true,
                             .isModifyLayer = true,
                             .layer = 7};
    // While needScale is unset the scale of 3 is ignored, and isAttachToParentLayer makes the
    // ship's layer 5 win over the 7 asked for.
    const int attached = effects.PlayEffect(play);
    const EffectRoot& follower = *Shown()[0];
    EXPECT_NEAR(follower.GetTransform().Position().x, 9, 1e-4);
    EXPECT_EQ(follower.GetTransform().LocalScale(), Vector3::One());
    EXPECT_EQ(follower.GetObject().layer, 5);

    // With the position only, the offset is added unturned (10 + 1 = 11), and the requested scale
    // and layer 7 now apply.
    play.useTargetPositionOnly = play.needScale = true;
    effects.PlayEffect(play);
    // The attached effect goes down with the ship, while the one that only started there must
    // stay.
    ship.DestroyNow();
    EXPECT_EQ(effects.RecycleEffect(attached, true), 0) << "its key ended with the ship";
    Step();
    ASSERT_EQ(Shown().size(), 1u);
    EXPECT_EQ(Shown()[0]->GetTransform().Position(), Vector3(11, 0, 0));
    EXPECT_EQ(Shown()[0]->GetTransform().LocalScale().x, 3);
    EXPECT_EQ(Shown()[0]->GetObject().layer, 7);
}

TEST_F(EffectManagerTest, OnAnInactiveTargetItEndsAtOnce) {
    Define("stream", Stream, 0);
    SceneObject& ship = SceneObject::Create("ship");
    ship.SetActive(false);
    std::string told;
    // The callback runs before PlayEffect returns, so the key it hands back is already spent and
    // recycling it yields 0.
    const int key =
        effects.PlayEffect({.callback = AtEnd([&](auto& path) { told = path; }), .path = "stream", .target = ship});
    EXPECT_EQ(told, "told");
    EXPECT_EQ(effects.RecycleEffect(key, true), 0);
}

TEST_F(EffectManagerTest, AnEndMayRecycleTheNextEffectOrThrow) {
    Define("burst", Burst, 1);
    std::vector<int> ended;
    effects.PlayEffect({.callback = AtEnd([&](auto&) { ended.push_back(1); }), .path = "burst"});
    const int next = effects.PlayEffect({.callback = AtEnd([&](auto&) { ended.push_back(2); }), .path = "burst"});
    // All three end at the same moment and the newest is told first. It recycles the second, whose
    // callback then never runs, and its exception is logged without keeping the first from its
    // end: 3, 1.
    effects.PlayEffect({.callback = AtEnd([&](auto&) {
                            ended.push_back(3);
                            effects.RecycleEffect(next, true);
                            throw std::runtime_error("broken");
                        }),
                        .path = "burst"});
    EXPECT_NEAR(SecondsUntilOver(), 1, 0.11);
    EXPECT_THAT(ended, ElementsAre(3, 1));
    EXPECT_THAT(std::exchange(complaints, {}), ElementsAre(HasSubstr("broken")));
}

TEST_F(EffectManagerTest, ASlowRecyclingWaitsForTheLongestLivedNestedParticle) {
    Define("inner", R"({"components": {"EffectRoot": {}, "ParticleSystem": {"loops": true, "lifetime": 3}}})", 0);
    Define("outer", R"({"components": {"ParticleSystem": {"loops": true, "lifetime": 2.5},
        "EffectRoot": {"nestEffectDatas": [{"_id": "more", "_type": "OtherEffect", "_path": "inner"}]}}})",
           0);
    const int key = effects.PlayEffect({.path = "outer"});
    EffectRoot& outer = *Shown()[0];
    // An unknown id and an index past the single entry do nothing, so the count of 2 below is the
    // outer effect and "more".
    outer.PlayNestEffectById("other");
    outer.PlayNestEffectByIndex(1);
    outer.PlayNestEffectById("more");
    EXPECT_EQ(Shown().size(), 2u);
    // The wait is the longer of the outer lifetime 2.5 and the nested 3. Recycling again during
    // it, even at once, returns 0 and does not shorten it.
    EXPECT_EQ(effects.RecycleEffect(key, false), 3);
    EXPECT_EQ(outer.Recycle(true), 0);
    EXPECT_NEAR(SecondsUntilOver(), 3, 0.11);
}

TEST_F(EffectManagerTest, WhatIsOutOfSightIsRefusedAndTakesNoKey) {
    Define("burst", Burst, 1);
    Watch();
    EXPECT_EQ(effects.PlayEffect({.path = "burst", .position = {100, 0, 10}}), -1);
    // The same place is accepted without culling, and the key 1 proves that the refusal before it
    // used none.
    EXPECT_EQ(effects.PlayEffect({.path = "burst", .position = {100, 0, 10}, .withoutCull = true}), 1);
    EXPECT_EQ(effects.PlayEffect({.path = "burst", .position = {0, 0, -10}}), 2) << "the depth is not looked at";
}

TEST_F(EffectManagerTest, ShowsOneMoreThanTheBudgetTheNearestAndNewestFirst) {
    Define("stream", Stream, 0);
    Watch();
    // Keys 1 to 50 are near, and all others in one group further away.
    for (int key = 1; key <= 150; ++key)
        effects.PlayEffect({.path = "stream", .position = {0, 0, key <= 50 ? 3.f : 30.f}});
    // Key 51 is far away and old, so it would be hidden but for _cantCulling. The 50 near ones and
    // the 51 newest far ones, 100 to 150, make 101, and key 51 comes on top.
    for (EffectRoot* root : Shown()) root->_cantCulling = root->Key() == 51;
    Skip(0.3);
    for (const EffectRoot* root : Shown())
        EXPECT_EQ(root->Get<Engine::Renderer>()->IsEnabled(), root->Key() <= 51 || root->Key() >= 100) << root->Key();

    // Key 60 was among the hidden. Its instance goes back to the pool, and a near play must have
    // its renderer on at once, with no further time for culling.
    effects.RecycleEffect(60, true);
    Step();
    const int key = effects.PlayEffect({.path = "stream", .position = {0, 0, 3}});
    const auto shown = Shown();
    EXPECT_TRUE((*std::ranges::find(shown, key, &EffectRoot::Key))->Get<Engine::Renderer>()->IsEnabled());
}

TEST_F(EffectManagerTest, WhatCannotPlayIsLoggedAndLeavesNothing) {
    Define("rootless", R"({"components": {"ParticleSystem": {}}})", 1);
    Define("unlisted", Stream, 1);
    auto& infos = effects.GetEffectInfos()->effectInfos;
    // Define appends its entry, so dropping the last one removes "unlisted" from the list while
    // its template stays loaded.
    infos.Resize(infos.Size() - 1);
    EXPECT_EQ(effects.PlayEffect({}), -1);
    const int rootless = effects.PlayEffect({.path = "rootless"});
    effects.PlayEffect({.path = "unlisted"});
    EXPECT_THAT(std::exchange(complaints, {}),
                ElementsAre(HasSubstr("IsNullOrEmpty"), HasSubstr("EffectRoot Component"),
                            HasSubstr("Path: unlisted doesn't have effect info")));
    // This failure shows only once loading has been tried, hence the Skip. Contains leaves room
    // for further messages about the same load.
    const int missing = effects.PlayEffect({.path = "missing"});
    Skip(0.3);
    EXPECT_THAT(std::exchange(complaints, {}), testing::Contains(HasSubstr("effect loading failed !!! path: missing")));
    for (const int key : {rootless, missing}) EXPECT_EQ(effects.RecycleEffect(key, true), -1);
    const auto left = GetScenes().FindAll<Engine::ParticleSystem>();
    ASSERT_EQ(left.size(), 1u);
    EXPECT_FALSE(left[0]->IsAlive());
}

TEST_F(EffectManagerTest, APlayerScalesItsDurationsButKeepsEndlessOnes) {
    Define("stream", Stream, 0);
    auto& player = *Read(R"({"components": {"EffectPlayer": {"effectDatas": [
        {"_id": "fire", "_path": "stream", "_duration": -1}, {"_id": "fire", "_path": "stream", "_duration": 4}]}}})")
                        ->Instantiate()
                        .Get<EffectPlayer>();
    int ends = 0;
    player.effectDatas[1]->_endCallback.Add(&player, [&](const std::string& path) { ends += path == "stream"; });
    // The scale halves the 4 to 2 seconds but must leave the -1 alone, since half of it would no
    // longer mean endless.
    player.SetTimeScale(2);
    // Two entries share the id. The 2 seconds measured show that the second one plays here,
    // whereas GetEffectParameterById below returns the first with its -1.
    player.PlayEffectById("fire");
    EXPECT_NEAR(SecondsUntilOver(), 2, 0.11);
    player.PlayEffectAllById("fire");
    Skip(3);
    EXPECT_EQ(Shown().size(), 1u);
    // One end comes from the single play and one from playing all; the endless entry has none.
    EXPECT_EQ(ends, 2);

    PlayEffectParameter parameter;
    EXPECT_TRUE(player.GetEffectParameterById("fire", parameter));
    EXPECT_EQ(parameter.duration, -1);
    EXPECT_FALSE(parameter.isModifyLayer);
    EXPECT_FALSE(player.GetEffectParameterById("ice", parameter));
    EXPECT_EQ(player.PlayEffectById("ice"), -1);
    EXPECT_EQ(player.PlayEffectByIndex(2), -1);
}

}  // namespace
}  // namespace Utility::Effect
