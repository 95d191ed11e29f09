#include "battle/checks/PVPBattleArmyCreater.h"
#include "battle/scene/BattleClient.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "protocol/messages/Battles.h"
#include "startup/TakePicture.h"

namespace {

class CloseupTest : public BattleClient {};

// With the content's own cutscenes and the models of the ships that fight.
TEST_F(CloseupTest, AKillingShotIsSeenFromNearby) {
    world.Service<Utility::BattleField::GraphicsQuality>().getNowQualityLevel = [] { return 4; };
    PVPBattleArmyCreater creator(3, false);
    GoTo(SceneType::BattleScene,
         Utility::Scene::MakeSceneBundle(
             {{"AllArmyList", Engine::MakeData(BattleSceneEntry::Armies{creator.CreateFakeAllArmy(12, 12)})}}));
    ASSERT_TRUE(PlayUntil([this] { return Battle().IsBattling(); }));
    TakePicture(world, "pvp-start");
    int closeups = 0, ends = 0;
    auto& bus = CommonUtility::EventSystem::EventSystem::Instance();
    bus.RegisterListener<PlayCutsceneEvent>([&](PlayCutsceneEvent& event) { ++(event.nowPlaying ? closeups : ends); });
    world.complaints.clear();
    FightUntil([&] { return closeups > 0; }, 300, 0.05);
    ASSERT_EQ(closeups, 1) << testing::PrintToString(world.complaints);
    for (int i = 0; i < 8; ++i) {
        FightFor(0.7);
        TakePicture(world, "closeup-" + std::to_string(i));
    }
    FightFor(2);
    EXPECT_EQ(ends, 1);
    TakePicture(world, "pvp-after");
    EXPECT_TRUE(Battle().IsBattling());
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

}  // namespace
