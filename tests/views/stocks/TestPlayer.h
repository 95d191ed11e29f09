#pragma once

#include "app/subsystems/SystemManager.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Session.h"
#include "tables/ContentTables.h"

/// A player whose possessions are set by the test in place of a server.
struct TestPlayer : PlayerSystem {
    /// Joins the subsystems of the running game.
    static TestPlayer& Attach() {
        auto player = std::make_shared<TestPlayer>();
        Subsystems::SystemManager::Instance()->Attach(player);
        player->InitAttributeDic();
        return *player;
    }

    void SetMetalRes(std::int64_t amount) { Set(&Wire::PlayerBaseAttribute::Metal, amount); }
    void SetTotalPower(std::int64_t power) { Set(&Wire::PlayerBaseAttribute::TotalPower, power); }
    void SetMetalResMax(std::int64_t most) {
        AttrValue().Find<std::int64_t>(AttributeType::MaxMetalAdd)->SetValue(most);
    }

private:
    TableManager::ContentTables _tables;

    void Set(auto field, std::int64_t value) {
        Wire::PlayerBaseAttribute attribute;
        attribute.*field = value;
        UpdatePlayerAttribute(attribute);
    }
};
