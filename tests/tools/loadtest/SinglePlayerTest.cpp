// Robots lack a third of the subsystems, so their modules also play the game's own client.

#include <gmock/gmock.h>

#include "render/grid/MapData.h"
#include "startup/WholeClient.h"
#include "tools/loadtest/Agreement.h"
#include "tools/robots/core/RobotBehavior.h"
#include "tools/robots/panel/RobotSettings.h"
#include "ui/messages/MessageBoxManager.h"
#include "world/sync/WorldMapSystem.h"

namespace {

using SinglePlayerTest = WholeClient;

TEST_F(SinglePlayerTest, PlaysTheWholeClientForTenMinutes) {
    ASSERT_NO_FATAL_FAILURE(Arrive());
    world.complaints.clear();
    RobotConfig config;
#define ROBOT_HIDDEN_SWITCH(key, Property)
#define ROBOT_SWITCH(key, Property, toggle) config.key = true;
#include "tools/robots/core/RobotSwitches.def"
    config.SetTryLeaveGuild(false);
    auto& settings = Engine::SceneObject::Create("Settings").Add<RobotSettings>();
    settings.ImportData(config);
    settings.chatInterval = 30;
    Utility::MessageBoxManager::Instance()->lockShow = true;

    auto player = RobotSinglePlayer::Allocate(Manager(), settings);
    Get<WorldMapSystem>().ReadMapData(Engine::AssetAt<GridMap::MapData>("WorldMap/Kingdom.map"));
    std::set<std::string> states;
    const auto watch = [&] {
        states.insert(player->nowState);
        return false;
    };
    PlayUntil(watch, 10 * 60, 1.0 / 3);
    player = nullptr;
    Settle();

    EXPECT_THAT(states, testing::IsSupersetOf({"Building", "ShipProduce", "TryJoinGuild", "QuestReward"}));
    EXPECT_THAT(LoadTest::Differences(Manager(), OnServer()), testing::IsEmpty());
    EXPECT_EQ(RobotBaseComponent::updateUse().FailedStepCount(), 0);
    // The modules also ask for what the server refuses, such as an attack on an alien that has just died or without an
    // alliance, and for what is not built. What pops up by itself may be asked for again while it loads.
    EXPECT_THAT(
        world.complaints,
        testing::Each(testing::ContainsRegex(
            "UI Template Loading Failed|UI:(StorePopUI|AlertDisplayUI) was showed|the game lacks one of its steps|are "
            "not built|_RESPONSE , .*eEC_(Troop|Item|GuildBuilding)_")));
}

}  // namespace
