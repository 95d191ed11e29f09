#pragma once

#include "alliance/model/GuildAuthority.h"

enum class AuthorityEditAction { Create = 0, Edit = 1 };

/// Opens the editor of positions.
struct EditAuthorityInfoData : Engine::Data {
    EditAuthorityInfoData(AuthorityEditAction action, GuildAuthority::Position info)
        : Action(action), Info(std::move(info)) {}

    /// What the editor changes: a copy of the position, or a new one of its level.
    std::shared_ptr<GuildAuthorityInfo> Clone() const;

    AuthorityEditAction Action;
    GuildAuthority::Position Info;  ///< for a new one any position of the level
};
