#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/object/Data.h"

/// Invites members of the player's alliance to a group thread, or begins a new one with them. The window is not built
/// yet; this is what it is opened with.
struct MailGroupInviteUI {
    using Names = std::vector<std::string>;
    struct MailGroupInviteInitData : Engine::Data {
        MailGroupInviteInitData(std::string groupID, std::optional<Names> inGroupNameList, bool createGroup)
            : GroupID(std::move(groupID)), InGroupNameList(std::move(inGroupNameList)), CreateGroup(createGroup) {}

        std::string GroupID;                   ///< empty for a new thread
        std::optional<Names> InGroupNameList;  ///< who is in it
        bool CreateGroup;
    };

    /// Opens the window, or tells a player without an alliance that he needs one.
    static void Open(const MailGroupInviteInitData& data);
};
