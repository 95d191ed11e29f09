#include "app/subsystems/SystemManager.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"

namespace Subsystems {
namespace {

TEST(SystemManagerTest, ASceneGetsTheSubsystemsThatHaveAClass) {
    Engine::TestWorld world;
    SystemManager& manager = *SystemManager::Instance();
    manager.OnSceneChangeStartSystem({SubsystemType::TableSystem, SubsystemType::DebugSystem});
    EXPECT_NE(manager.GetSubsystem(SubsystemType::TableSystem), nullptr);
    EXPECT_EQ(manager.TotalSystemCount(), 1);
    manager.OnSceneChangeShutdownSystem({SubsystemType::TableSystem});
    EXPECT_EQ(manager.TotalSystemCount(), 0);
}

}  // namespace
}  // namespace Subsystems
