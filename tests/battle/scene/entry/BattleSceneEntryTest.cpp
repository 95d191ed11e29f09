#include "battle/scene/entry/BattleSceneEntry.h"

#include "battle/scene/BattleClient.h"
#include "protocol/messages/Battles.h"
#include "startup/TakePicture.h"

namespace {

class BattleSceneEntryTest : public BattleClient {};

TEST_F(BattleSceneEntryTest, AStageIsPlayedAndItsVictoryCounts) {
    EnterStage(1);
    PlayFor(1);
    TakePicture(world, "stage-aerial");
    PrepareStage();
    // Two orders within one frame of the simulation both count.
    for (const int fleet : {0, 1, 2}) PlaceFleet(fleet, {float(fleet * 5 - 5), 0, -28});
    PlayFor(15);
    TakePicture(world, "stage-fight");
    EXPECT_TRUE(PlayUntil([] { return Get<BattleSystem>().IsStageCompleted(1); }, 300))
        << testing::PrintToString(world.complaints);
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
