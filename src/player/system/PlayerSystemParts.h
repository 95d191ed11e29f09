/*
 * Keeps the parts of PlayerSystem that its own sources share: the accumulations, reset when the
 * server sends new stocks, and the waiting lists that match questions about players to their later
 * responses.
 */
#pragma once

// What only the files of PlayerSystem see of it.

#include "net/queries/RequestWaitingObjectList.h"
#include "player/system/PlayerRecords.h"
#include "player/system/PlayerSystem.h"
#include "player/system/RankBoardInfoList.h"

struct PlayerSystem::Accumulations {
    explicit Accumulations(PlayerSystem& player);

    ResourceAccumulation food, metal, oil, uranium;
    StaminaAccumulation stamina;
    EnergyAccumulation energy;
};

struct PlayerSystem::Queries {
    template <class Response>
    using Boards = RequestWaitingObjectList<ENormalRankBoardType, RankBoardInfoList<Response>, Response>;

    RequestWaitingObjectList<std::string, PlayerMiniInfo, Wire::MSG_GS2CL_QUERY_PLAYER_MINI_RESPONSE> profiles{100};
    RequestWaitingObjectList<std::string, PlayerHeadInfo, Wire::PlayerPhoto> portraits{100};
    Boards<Wire::MSG_GS2CL_LOAD_PLAYER_RANK_BOARD_RESPONSE> playerBoards{10};
    Boards<Wire::MSG_GS2CL_LOAD_GUILD_RANK_BOARD_RESPONSE> guildBoards{10};

    // The last question for a profile.
    std::string miniPlayerName;
    // Written by every RequestOtherPlayerInfo, while the name above changes only when this is
    // true.
    bool miniPlayerBlock = false;
    // Names gather here in RequestOtherHeadInfo until RequestPhotos sends them in one request.
    std::vector<std::string> reqPhotoList;
    std::vector<Engine::Callback<void(const MiniInfo&)>> onRecvSelfPlayerInfo;
};
