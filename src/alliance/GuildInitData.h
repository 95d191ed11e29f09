#pragma once

#include <memory>

#include "engine/object/Data.h"

class GuildTechInfoBind;

/// The tabs of the alliance's window.
enum class GuildUIType { GuildInfo = 0, Gift = 1, Technology = 2, BattleInfo = 3 };

/// Opens the alliance's window.
struct GuildUIInitData : Engine::Data {
    int GuildId = 0;  ///< 0 for the player's own
    GuildUIType UiType = GuildUIType::GuildInfo;
    std::shared_ptr<GuildTechInfoBind> GuildTechInfo;  ///< the research to show first, if any
};

/// Opens the list of an alliance's members.
struct GuildMemberUIInitData : Engine::Data {
    enum class OpenListType { GuildManage = 0, Reinforcement = 1, Supply = 2 };

    OpenListType listType = OpenListType::GuildManage;
    int guildId = 0;  ///< 0 for the player's own
};
