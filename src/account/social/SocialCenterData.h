#pragma once

#include <string>

namespace Utility::SocialCenter {

struct SocialCenterData {
    enum class LeaderBoardType { TotalPower = 0, SinkShip = 1 };

    /// Its id at the games service; empty, since no board has one.
    static std::string GetLeaderBoard(LeaderBoardType) { return {}; }
};

}  // namespace Utility::SocialCenter
