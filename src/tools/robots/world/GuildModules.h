#pragma once

#include <functional>
#include <optional>

#include "tools/robots/core/RobotModule.h"
#include "world/WorldTypes.h"

class RandomGuildResponseEvent;
class SearchGuildEvent;

/// Joins the alliance that the panel names, or else any open one of the kingdom, or else founds one.
///
/// It is the one module that waits for an answer. Its listener holds it until then, or until the robot's bus ends.
class GuildJoinModule final : public RobotModule<GuildJoinModule> {
public:
    GuildJoinModule() : RobotModule("TryJoinGuild", 4) {}

private:
    bool Act(const RobotModuleConfig& config) override;
    template <class Event>
    void Await(void (GuildJoinModule::*handler)(const Event&));
    void OnRecvSearchGuildResponseEvent(const SearchGuildEvent& event);
    void OnRecvRandomGuildResponseEvent(const RandomGuildResponseEvent& event);
    void TryCreateGuild();

    std::string _targetGuildName;
};

/// Leaves the alliance, unless the robot leads others.
class GuildLeaveModule final : public RobotModule<GuildLeaveModule> {
public:
    GuildLeaveModule() : RobotModule("GuildLeave", 2) {}

private:
    bool Act(const RobotModuleConfig& config) override;
};

/// Moves the capital to the free place nearest to the leader, when he is 50 tiles away or more and no troop is out.
class GuildFlyToLeaderModule final : public RobotModule<GuildFlyToLeaderModule> {
public:
    GuildFlyToLeaderModule() : RobotModule("FlyToLeader", 2) {}

    /// The first cell other than `home` that is free: in rings 4 tiles wide around the leader, each row by row.
    static std::optional<WorldMapPosition> GetAvilableTarget(WorldMapPosition leader, WorldMapPosition home,
                                                             int mapLength,
                                                             const std::function<bool(int x, int y)>& isFree);

private:
    bool Act(const RobotModuleConfig& config) override;
};

/// Asks for help with the research or the builders' job; otherwise helps everybody.
class GuildHelpModule final : public RobotModule<GuildHelpModule> {
public:
    GuildHelpModule() : RobotModule("", 1) {}

private:
    bool Act(const RobotModuleConfig& config) override;
};

/// Of the two gifts that expire first, opens those that are closed and clears those that are open.
class GuildGiftModule final : public RobotModule<GuildGiftModule> {
public:
    GuildGiftModule() : RobotModule("GuildGift", 1) {}

private:
    bool Act(const RobotModuleConfig& config) override;
};

/// Ships 100 of each resource to some member. A robot that is alone in its alliance leaves it.
class GuildTransportModule final : public RobotModule<GuildTransportModule> {
public:
    GuildTransportModule() : RobotModule("GuildTransport", 1) {}

private:
    bool Act(const RobotModuleConfig& config) override;
};
