#pragma once

#include "app/subsystems/SystemManager.h"
#include "player/PlayerSystem.h"

/// A player whose possessions are set by the test.
struct TestPlayer : PlayerSystem {
    /// Joins the subsystems of the running game.
    static TestPlayer& Attach() {
        auto player = std::make_shared<TestPlayer>();
        Subsystems::SystemManager::Instance()->Attach(player);
        return *player;
    }
    using PlayerSystem::_metalRes;
    using PlayerSystem::_metalResMax;
    using PlayerSystem::_totalPower;

    void OnAttached() override {}
    void OnDetached() override {}
};
