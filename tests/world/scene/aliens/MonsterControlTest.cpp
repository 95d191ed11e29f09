/*
 * Drives the monster of one model prefab through idling, fighting and death, and reads back its
 * place and its animator's state. The tests take a model from Make and call Init with the alien's
 * state. For a fight they then call Play with the attack type, the seconds already gone and
 * whether it ends in death. Time passes only as they step the fixture's world.
 */
#include "world/scene/aliens/MonsterControl.h"

#include <gmock/gmock.h>

#include "engine/TestWorld.h"
#include "engine/assets/Assets.h"
#include "engine/template/Template.h"
#include "protocol/messages/WorldMap.h"

namespace {

using Engine::Vector3;

class MonsterControlTest : public testing::Test {
protected:
    MonsterControl& Make() {
        const auto model = world.Service<Engine::Assets>().LoadNow<Engine::Template>(
            "Assets/PublicAssets/Models/Alien/HullCrab.prefab");
        return *model->Instantiate().GetInChildren<MonsterControl>();
    }

    Engine::TestWorld world;
};

TEST_F(MonsterControlTest, AnIdleOneSwimsAheadAndStaysAboutItsPlace) {
    MonsterControl& monster = Make();
    monster.Init(EAlienState::eALIEN_IDLE);
    constexpr float Frame = 0.05f;
    float farthest = 0;
    int restingFrames = 0, frames = 0;
    // As last begins at the origin, the first round also checks that the monster starts there.
    // 4000 frames of 0.05 seconds make 200 seconds, more than five rounds of 35, so the share of
    // rest settles near 27 / 35 = 0.77.
    for (Vector3 last; frames < 4000; ++frames) {
        world.Step(Frame);
        const Vector3 now = monster.NowMonsterPosition();
        farthest = std::max({farthest, std::abs(now.x), std::abs(now.z)});
        EXPECT_LT(Distance(now, last), 0.15f) << "it never jumps";
        if (now == last) ++restingFrames;
        last = now;
    }
    EXPECT_GT(farthest, 0.6f);
    EXPECT_LT(farthest, 1.5f);
    // It swims for 8 of 35 seconds.
    EXPECT_NEAR(float(restingFrames) / float(frames), 1 - 8 / 35.f, 0.05f);
}

TEST_F(MonsterControlTest, AnAttackBeginsWhereItIsByNow) {
    struct Case {
        int type;
        float seconds;
        const char* state;
        float progress;
    };
    // The times fit stages of 1.6, 3.6 and 2.8 seconds, 8 together: 3.4 is 1.6 + 1.8, half of the
    // second stage, and 6.6 is 5.2 + 1.4, half of the third. Past the end the last stage stays at
    // 1.
    for (const Case& c : {Case{1, 0, "1_1", 0}, Case{2, 0.8f, "2_1", 0.5f}, Case{3, 3.4f, "3_2", 0.5f},
                          Case{1, 6.6f, "1_3", 0.5f}, Case{2, 8, "2_3", 1}, Case{3, 100, "3_3", 1}}) {
        MonsterControl& monster = Make();
        monster.Init(EAlienState::eALIEN_BATTLE);
        monster.Play(c.type, c.seconds, false);
        if (c.seconds == 0) world.Step(0);
        const auto current = monster.cachedAnimator->GetCurrent();
        EXPECT_EQ(current.state.Text(), c.state) << c.seconds;
        EXPECT_NEAR(current.progress, c.progress, 0.01f) << c.seconds;
        EXPECT_LT(monster.GetTransform().Forward().x, -0.9f) << "towards the ships";
    }
}

TEST_F(MonsterControlTest, TheFightGoesOnWhileNobodyLooks) {
    MonsterControl& monster = Make();
    Engine::SceneObject& model = monster.GetTransform().Parent()->GetObject();
    monster.Init(EAlienState::eALIEN_BATTLE);
    monster.Play(1, 0, true);
    world.Skip(1, 0.05);
    model.SetActive(false);
    world.Skip(3, 0.05);
    model.SetActive(true);
    world.Step(0.05);
    // 4.05 seconds have gone by, which lies in the second stage. Had time stood still while the
    // model was inactive, it would be at 1.05 and still in 1_1.
    EXPECT_TRUE(monster.cachedAnimator->IsIn("1_2"));
    world.Skip(5, 0.05);
    EXPECT_TRUE(monster.cachedAnimator->IsIn("Die"));
}

TEST_F(MonsterControlTest, AFinalHitEndsInDeath) {
    MonsterControl& monster = Make();
    monster.Init(EAlienState::eALIEN_DEAD);
    monster.Play(1, 8, true);
    monster.Play(2, 0, false);  // it hears of no more
    world.Skip(1, 0.05);
    EXPECT_TRUE(monster.cachedAnimator->IsIn("Die"));
    world.Skip(6, 0.05);
    EXPECT_FALSE(monster.IsEnabled());
    EXPECT_FALSE(monster.cachedAnimator->IsEnabled());
    // Another Init with the dead state does not wake it; StartAnew and then Init make the model
    // usable again.
    monster.Init(EAlienState::eALIEN_DEAD);
    EXPECT_FALSE(monster.cachedAnimator->IsEnabled());

    monster.StartAnew();
    monster.Init(EAlienState::eALIEN_IDLE);
    world.Skip(1, 0.05);
    EXPECT_TRUE(monster.cachedAnimator->IsIn("Rest"));
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

}  // namespace
