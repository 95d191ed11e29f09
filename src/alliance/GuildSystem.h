#pragma once

#include <memory>

#include "alliance/GuildRecords.h"
#include "app/subsystems/NetworkSubsystemBase.h"
#include "protocol/messages/Alliance.h"

/// Knows the player's alliance. The class that loads it from the server is still to come.
class GuildSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::GuildSystem;

    bool IsJoinGuild() const { return _guildInfo != nullptr; }
    /// Whether the player's position allows it.
    bool CheckPermission(EGuildAuthority authority) const { return (_authorities & int(authority)) != 0; }

    // Null outside an alliance; help and gifts also until they are loaded.
    const DetailGuildInfo* GuildInfo() const { return _guildInfo.get(); }
    const ::HelpInfo* HelpInfo() const { return _helpInfo.get(); }
    const ::GuildGiftInfo* GuildGiftInfo() const { return _guildGiftInfo.get(); }

    /// Asks the members to help with one of the player's jobs.
    void RequestRegisterGuildHelp(int scheduleId) {
        const auto request = std::make_shared<Wire::MSG_CL2GS_GUILD_REGISTER_HELP_REQUEST>();
        request->scheduleId = scheduleId;
        SendAndShowLoadingMask(request);
    }

protected:
    GuildSystem() : NetworkSubsystemBase(SystemId) {}

    std::shared_ptr<DetailGuildInfo> _guildInfo;
    std::shared_ptr<::HelpInfo> _helpInfo;
    std::shared_ptr<::GuildGiftInfo> _guildGiftInfo;
    int _authorities = 0;  ///< of the player's position
};
