// From an account to a connection that may play. The login server sends the client back to this same port.

#include <random>

#include "core/text/ParseInteger.h"
#include "core/types/Format.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/Session.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"

namespace Standin {

namespace {

// A login takes two requests. CheckAccount hands out a login token for an account, and Enter
// trades it for the player's place on a connection. Enter also makes the token for a quick login,
// which can later bring the player back without CheckAccount. The tokens are kept in the Player,
// while the connection holds no more than the pointer that Enter sets and Leave clears.
constexpr std::uint32_t LoopbackAddress = 0x0100007f;  ///< the first number in the lowest byte

// The dashes alone keep it from being empty, which Enter would refuse.
std::string NewToken() {
    std::random_device source;
    return Core::Format("{0}-{1}-{2}-{3}", source(), source(), source(), source());
}

}  // namespace

std::shared_ptr<Protocol::Object> Server::LogIn(Connection& connection, const Protocol::Object& request) {
    if (const auto* const login = dynamic_cast<const Wire::MSG_CL2LG_LOGIN_REQUEST*>(&request))
        return CheckAccount(*login);
    if (const auto* const entry = dynamic_cast<const Wire::MSG_CL2GS_ENTER_GAME_REQUEST*>(&request)) {
        auto response = std::make_shared<Wire::MSG_GS2CL_ENTER_GAME_RESPONSE>();
        const bool isIn = Enter(connection, entry->un64PlayerId, entry->strToken, &Player::_loginToken);
        response->nResult = isIn ? EErrorCode::eEC_Success : EErrorCode::eEC_Login_InvalidLoginToken;
        return response;
    }
    if (const auto* const entry = dynamic_cast<const Wire::MSG_CL2GS_QUICK_LOGIN_REQUEST*>(&request)) {
        auto response = std::make_shared<Wire::MSG_GS2CL_QUICK_LOGIN_RESPONSE>();
        const bool isIn = Enter(connection, entry->un64PlayerId, entry->strReconnectToken, &Player::_reconnectToken);
        response->nResult = isIn ? EErrorCode::eEC_Success : EErrorCode::eEC_Login_InvalidReconnectToken;
        // Enter has just replaced the token that the client sent, so without the new one it could
        // not come back again.
        if (isIn) response->strReconnectToken = connection.player->_reconnectToken;
        return response;
    }
    // The answer to entering the game carries no reconnect token, so the client gets its first one
    // here.
    if (connection.player && &request.Type() == &Wire::MSG_CL2GS_USERINFO_REQUEST::Schema) {
        auto response = std::make_shared<Wire::MSG_GS2CL_USERINFO_RESPONSE>();
        response->strReconnectToken = connection.player->_reconnectToken;
        return response;
    }
    return nullptr;
}

std::shared_ptr<Protocol::Object> Server::CheckAccount(const Wire::MSG_CL2LG_LOGIN_REQUEST& request) {
    auto response = std::make_shared<Wire::MSG_LG2CL_LOGIN_RESPONSE>();
    const auto account = Core::ParseInteger<std::uint64_t>(request.strAccount);
    // 0 is refused too, because in the state file it marks what belongs to no player.
    if (!account || *account == 0) {
        response->nResult = EErrorCode::eEC_Login_OrvIdIllegal;
    } else if (!request.loginForDev &&
               !(_options.isAccessKey && _options.isAccessKey(*account, request.strLoginSession))) {
        // Without isAccessKey this is the end for whoever is no developer.
        response->nResult = EErrorCode::eEC_Login_AccessTokenIllegal;
    } else {
        Player& player = PlayerOf(*account);
        // This voids a token from an earlier login that was not used yet. A connection that the
        // player has already stays until Enter.
        player._loginToken = NewToken();
        response->nResult = EErrorCode::eEC_Success;
        response->un64PlayerId = player.Id();
        response->strLoginSession = player._loginToken;
        response->NetAddress = std::make_shared<Wire::NetAddress>();
        response->NetAddress->uIp = LoopbackAddress;
        response->NetAddress->uPort = std::uint32_t(PortNumber());
    }
    return response;
}

bool Server::Enter(Connection& connection, std::uint64_t playerId, const std::string& token,
                   std::string Player::*expected) {
    Player* const player = FindPlayer(playerId);
    // The login token is empty once used, so an empty one must not count as equal.
    if (!player || token.empty() || token != player->*expected) return false;
    // Comes before the loop, or a connection that enters again as the same player would find and
    // close itself.
    Leave(connection);
    for (Connection& other : _connections) {
        if (other.player != player) continue;
        Wire::MSG_GS2CL_DISCONNECT_NOTIFY kick;
        kick.type = EDisconnectType::eOTHER_LOGIN;
        other.link->Send(kick);
        other.link->Close();
        // Must be done before the new link is set, since Leave takes the link from the player.
        Leave(other);
    }
    PassTime(*player);
    player->_loginToken.clear();
    player->_reconnectToken = NewToken();
    player->_link = connection.link.get();
    connection.player = player;
    return true;
}

void Server::Leave(Connection& connection) {
    // The connection forgets its player first, so a second call does nothing.
    Player* const player = std::exchange(connection.player, nullptr);
    if (!player) return;
    player->_link = nullptr;
    player->_answered.clear();
    player->_afterAnswer.clear();
    for (const Rules::Step step : Rules::All().disconnected) step(*player);
}

}  // namespace Standin
