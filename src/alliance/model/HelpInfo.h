#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/types/OrderedMap.h"
#include "protocol/messages/Forward.h"

enum class EScheduleType : std::int32_t;

/// The open requests for help with a job. The jobs themselves are shortened by the server's notices about them.
/// Adding a request that is there, or changing one that is not, does nothing.
class HelpInfo {
public:
    using Help = std::shared_ptr<Wire::GuildHelpSchedule>;

    /// Replaces all.
    void Load(const Wire::MSG_GS2CL_GUILD_GET_HELP_RESPONSE& response);

    // The player's own.
    void AddSelfHelp(const Help& help);
    void UpdateSelfHelp(const Wire::MSG_GS2CL_GUILD_HELP_OWN_UPDATE_NOTIFY& notify);
    void DeleteSelfHelp(int helpId);
    /// The kind of its job; warns of an unknown one.
    EScheduleType GetSelfHelp(int helpId) const;
    /// The first for such a job, or null.
    Help GetSelfHelp(EScheduleType type) const;

    // Those of other members that he has not helped yet.
    void AddMemberHelp(const Help& help);
    void UpdateMemberHelp(const Wire::MSG_GS2CL_GUILD_HELP_UPDATE_NOTIFY& notify);
    void DeleteMemberHelp(const Wire::MSG_GS2CL_GUILD_HELP_DELETE_NOTIFY& notify);
    void DeleteMemberHelp(int helpId);
    /// All of them.
    void DeleteMemberHelp();
    std::vector<Help> GetMemberHelp() const;
    int GetHelpCount() const { return int(_guildMemberHelpDic.size()); }

private:
    Core::OrderedMap<int, Help> _guildMemberHelpDic, _selfHelpDic;
};
