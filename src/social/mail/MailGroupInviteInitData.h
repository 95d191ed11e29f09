#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/object/Data.h"

/// Opens the choice of those who are invited to a group thread.
struct MailGroupInviteInitData : Engine::Data {
    MailGroupInviteInitData(std::string groupID, std::vector<std::string> inGroupNameList, bool createGroup)
        : GroupID(std::move(groupID)), InGroupNameList(std::move(inGroupNameList)), CreateGroup(createGroup) {}

    std::string GroupID;  ///< empty for a new thread
    std::vector<std::string> InGroupNameList;
    bool CreateGroup;
};
