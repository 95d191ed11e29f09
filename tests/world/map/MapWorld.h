#pragma once

#include <gmock/gmock.h>

#include "engine/TestWorld.h"
#include "tables/ContentTables.h"
#include "world/map/MapNotices.h"

/// The game's tables, and a server's clock that stands at a whole second.
class MapWorld : public testing::Test {
protected:
    MapWorld() { Utility::Time::TimeManager::Instance()->SetServerTime(1'800'000'000, 0, false); }

    std::vector<std::string> Complaints() { return std::exchange(world.complaints, {}); }

    TableManager::ContentTables tables;
    Engine::TestWorld world;
};
