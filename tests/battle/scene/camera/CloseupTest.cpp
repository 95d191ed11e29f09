#include "battle/UnitType.h"
#include "battle/checks/PVPBattleArmyCreater.h"
#include "battle/scene/BattleClient.h"
#include "battle/scene/camera/CutsceneQueueData.h"
#include "engine/assets/Assets.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "protocol/messages/Battles.h"
#include "startup/TakePicture.h"
#include "tables/ContentTables.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/ShipSettings.h"
#include "tables/world/StorySettings.h"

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

TEST(CloseupContent, HasOneForEachWeapon) {
    Engine::TestWorld world;
    const TableManager::ContentTables tables;
    std::set<std::pair<int, int>> shown;
    for (const auto& row : TableManager::CutsceneIndexSettings::GetAll()) {
        const auto* const resource = TableManager::CutsceneResourcesSettings::Get(row.CutsceneResources);
        ASSERT_TRUE(resource) << row.CutsceneResources;
        const auto closeup = world.Service<Engine::Assets>().LoadNow<CutsceneQueueData>(resource->Path);
        ASSERT_TRUE(closeup && !closeup->usedTemplates->empty()) << resource->Path;
        EXPECT_EQ(closeup->cutsceneName.Get(), resource->Path);
        shown.emplace(row.ShipID, row.PartID);
    }
    for (const auto& part : TableManager::PartBaseSettings::GetAll()) {
        if (GameLogic::PartType(part.Type) != GameLogic::PartType::Weapon) continue;
        for (const auto& ship : TableManager::ShipSettings::GetAll())
            EXPECT_TRUE(part.Ship != ship.Type || shown.contains({ship.ShipID, part.PartID}))
                << "ship " << ship.ShipID << " with part " << part.PartID;
    }
}

}  // namespace
