/*
 * Checks how GuildBuildingInfo turns a packet into a state, hit points and remaining time. The
 * fixture fixes the server's clock at 1000, so a start time in a packet gives a known number of
 * passed seconds, and world.Step moves the clock on from there. The tests cover a first packet,
 * the passed time within one frame, and later packets that are partial or bad.
 */
#include "alliance/buildings/GuildBuildingInfo.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "protocol/messages/Alliance.h"
#include "services/time/TimeManager.h"
#include "services/time/WireTime.h"
#include "social/Records.h"
#include "tables/ContentTables.h"
#include "tables/world/WorldBuildingSettings.h"

namespace {

class GuildBuildingInfoTest : public testing::Test {
protected:
    /// It is 1000 in the messages' time.
    GuildBuildingInfoTest() {
        // Members are constructed before this body runs, so the tables and the world already exist
        // when the clock is set.
        Utility::Time::TimeManager::Instance()->SetServerTime(Utility::Time::WireTimeStart + 1000, 0, false);
    }
    static Wire::GuildBuildingPacket Packet(const std::string& text) {
        return *Social::Parsed<Wire::GuildBuildingPacket>(text);
    }

    TableManager::ContentTables tables;
    Engine::TestWorld world;
};

TEST_F(GuildBuildingInfoTest, HitPointsAndTimesFollowTheState) {
    using enum GuildBuildingState;
    struct Case {
        const char* packet;
        GuildBuildingState state;
        int hp, time;
        bool willBreak = false;
    };
    // With 100 seconds passed, a fire of -2.5 a second leaves 1000 - 250 = 750 points. In the
    // remaining 300 seconds it eats exactly those 750, so the building will break; with 299
    // seconds left it eats 747.5 and the building survives. Repair stops at the maximum, 19900 +
    // 1000 becoming 20000, and 0.009 * 100 = 0.9 is cut to 0.
    for (const Case& c : {Case{"state: 0 durability: 5", Building, 5, 0},
                          Case{"state: 3 durability: 70 hpSpeed: 1 stateDuration: 500", Idle, 70, -1},
                          Case{"state: 3 durability: 70 stateDuration: 500 buildingId: 300001", Protected, 70, 400},
                          Case{"state: 5 durability: 70 stateDuration: 101", Broken, 0, 1},
                          Case{"state: 2 durability: 1000 hpSpeed: -2.5 stateDuration: 400", Burning, 750, 300, true},
                          Case{"state: 2 durability: 1000 hpSpeed: -2.5 stateDuration: 399", Burning, 750, 299},
                          Case{"state: 4 durability: 19900 hpSpeed: 10 stateDuration: 10", Fixing, 20'000, 0},
                          Case{"state: 1 hpSpeed: 0.009", Building, 0, 0}}) {
        SCOPED_TRACE(c.packet);
        Wire::GuildBuildingPacket packet = Packet(c.packet);
        // The clock stands at 1000, so each state began 100 seconds ago.
        packet.stateStartTimeOffset = 900;
        if (packet.buildingId == 0) packet.buildingId = 100002;
        const GuildBuildingInfo building(packet);
        EXPECT_EQ(building.State, c.state);
        EXPECT_EQ(building.RestHp(), c.hp);
        EXPECT_EQ(building.RestTime(), c.time);
        EXPECT_EQ(building.WillBurnToBreak(), c.willBreak);
    }
}

TEST_F(GuildBuildingInfoTest, TheClockIsReadOnceAFrameAndHalvesGoToEven) {
    GuildBuildingInfo building(Packet("buildingId: 100002 state: 1 stateStartTimeOffset: 1000"));
    world.Step(2.5);
    EXPECT_EQ(building.PassedTime(), 2);
    // The new start lies 3.5 seconds back, yet 2 stays, because the passed time was already read
    // in this frame. Even a step of no length begins a new frame, and then 3.5 goes to 4. Rounding
    // halves up would have turned the earlier 2.5 into 3.
    building.Update(Packet("stateStartTimeOffset: 999"));
    EXPECT_EQ(building.PassedTime(), 2);
    world.Step(0);
    EXPECT_EQ(building.PassedTime(), 4);
}

TEST_F(GuildBuildingInfoTest, AnUpdateTakesWhatIsPresentOrNothing) {
    GuildBuildingInfo building(Packet("buildingId: 200001 level: 3 state: 2 kingdomId: 1 positionX: 2 positionY: 3"));
    EXPECT_EQ(building.LevelSetting->Level, building.Level);
    // A state of 0 in an update leaves the old state alone, so the building is still Burning at
    // the end.
    building.Update(Packet("positionY: 9 state: 0"));
    // Every bad text also carries a valid positionY of 1. If an update were applied field by field
    // before the check, the position would no longer be 9.
    for (const char* bad : {"positionY: 1 state: 6", "positionY: 1 state: -1", "positionY: 1 state: 3 buildingId: 7"})
        EXPECT_THROW(building.Update(Packet(bad)), std::out_of_range) << bad;
    EXPECT_EQ(building.Position, WorldMapPosition(1, 2, 9));
    EXPECT_EQ(building.State, GuildBuildingState::Burning);
    EXPECT_EQ(building.BuildingId, 200001);
}

}  // namespace
