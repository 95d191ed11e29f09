#pragma once

#include "app/subsystems/NetworkSubsystemBase.h"

struct DonateCountInfo {
    int count = 0;  ///< donations in this period
};

/// Knows the research of the player's alliance. The class that loads it from the server is still to come.
class GuildTechSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::GuildTechSystem;

    /// Whether the player may donate by now.
    bool EnableDonate() const { return _enableDonate; }
    const DonateCountInfo& DonateResourceInfo() const { return _donateResourceInfo; }

protected:
    GuildTechSystem() : NetworkSubsystemBase(SystemId) {}

    bool _enableDonate = false;
    DonateCountInfo _donateResourceInfo;
};
