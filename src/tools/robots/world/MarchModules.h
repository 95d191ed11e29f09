#pragma once

#include <vector>

#include "tools/robots/core/RobotModule.h"

class TileInfo;

// These search only while the view of the map is on the capital, and send a fleet once in three seconds of all robots.

/// Attacks what an enemy holds near the capital, or opens a rally against it, or joins one.
class WorldMapAttackModule final : public RobotModule<WorldMapAttackModule> {
public:
    WorldMapAttackModule() : RobotModule("", 2) {}

    // For the next attempt alone.
    bool CreateRally = false;
    int JoinRallyID = 0;

private:
    bool Act(const RobotModuleConfig& config) override;
    bool HandleJoinRally(int rallyId);
    std::vector<const TileInfo*> FindAttackTarget() const;
    void SendToTarget(const TileInfo& target, bool asRally);

    RobotGate _timer;
};

/// Attacks an alien of a level that the player's research allows, and asks the game master for the energy it lacks.
class WorldMapAttackAliens final : public RobotModule<WorldMapAttackAliens> {
public:
    static constexpr int TECH_LIMIT_TYPE = 409, CRUISECOSTBONUS = 1408;

    WorldMapAttackAliens() : RobotModule("", 2) {}

private:
    bool Act(const RobotModuleConfig& config) override;
    std::vector<const TileInfo*> FindAttackTarget() const;

    RobotGate _timer;
};

/// Sends a fleet to gather where none of the robot's goes yet; a large field only if it is the alliance's own.
class WorldMapGatherResModule final : public RobotModule<WorldMapGatherResModule> {
public:
    WorldMapGatherResModule() : RobotModule("GatherRes", 2) {}

private:
    bool Act(const RobotModuleConfig& config) override;
    std::vector<const TileInfo*> FindResourceTarget() const;

    RobotGate _timer;
};
