#pragma once

#include "engine/object/Data.h"

/// For the window in which a player founds or joins an alliance.
struct InitJoinGuildData : Engine::Data {
    bool IsOpenGuildUiAfterJoinGuild = false;
};
