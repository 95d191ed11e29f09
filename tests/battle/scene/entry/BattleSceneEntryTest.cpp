#include "battle/scene/entry/BattleSceneEntry.h"

#include "battle/scene/BattleClient.h"
#include "protocol/messages/Battles.h"
#include "startup/TakePicture.h"

namespace {

class BattleSceneEntryTest : public BattleClient {};

TEST_F(BattleSceneEntryTest, AStageIsEnteredAndSeen) {
    world.complaints.clear();
    EnterStage(1);
    PlayFor(2);
    TakePicture(world, "stage");
    EXPECT_GT(Battle().GetBattleModuleElapsedFrame(), 5);
}

TEST_F(BattleSceneEntryTest, ABattleThatCannotBeLoadedLeadsBack) {
    using Engine::MakeData;
    struct Case {
        const char* name;
        Utility::Scene::SceneValues values;
    };
    const auto garbled = std::make_shared<Wire::AllArmy>();
    garbled->attacker.push_back(std::make_shared<Wire::Army>());
    garbled->attacker.front()->u64PlayerId = 7;
    garbled->attacker.front()->campType = 9;
    for (const Case& c : {Case{"no such battlefield", {{"StaticBattleInfo", MakeData("Nowhere.txt")}}},
                          Case{"no such sea", {{"NavMeshData", MakeData("Nowhere.bytes")}}},
                          Case{"no description", {{"StaticBattleInfo", MakeData("Battlefields/Stages.txt")}}},
                          Case{"unreadable armies", {{"AllArmyList", MakeData(BattleSceneEntry::Armies{garbled})}}}}) {
        GoTo(SceneType::BattleScene, Utility::Scene::MakeSceneBundle(c.values));
        ASSERT_TRUE(PlayUntil([] { return Utility::MessageBoxManager::Instance()->IsShowing(); }, 3)) << c.name;
        PlayFor(1);
        Press(Window(UIName::MessageBox), "_positiveButtonGo");
        EXPECT_TRUE(PlayUntil([] { return IsIn(SceneType::MainScene); })) << c.name;
    }
}

}  // namespace
