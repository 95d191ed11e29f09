#pragma once

#include <functional>
#include <memory>

#include "net/TestPeer.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "net/messages/TransportMessages.h"
#include "protocol/codec/Schema.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/Session.h"

namespace NetSystem {

/// A login server and the game server to which it sends the players, both played by the test.
class TestServers {
public:
    /// Runs the client until the condition holds.
    explicit TestServers(std::function<bool(const std::function<bool()>&)> pump) : _pump(std::move(pump)) {}

    /// Waits for the client's next message of this type, whatever else comes before. Null when none comes.
    template <class T>
    std::shared_ptr<T> Expect(TestPeer& server) {
        std::shared_ptr<T> body;
        _pump([&] {
            while (const MessagePtr message = server.Receive())
                if (message->MessageId == T::Schema.messageId)
                    return bool(body = message->Data ? message->GetData<T>() : std::make_shared<T>());
            return false;
        });
        return body;
    }
    template <class T>
    void Answer(TestPeer& server, std::shared_ptr<T> body) {
        server.Send(GoogleProtocolBufMessage::Allocate(T::Schema.messageId, std::move(body)));
    }

    /// Takes the client's login, or null when there is none.
    std::shared_ptr<ProtocolDefine::MSG_CL2LG_LOGIN_REQUEST> TakeLogin() {
        if (!_pump([this] { return login.Accept(); })) return nullptr;
        return Expect<ProtocolDefine::MSG_CL2LG_LOGIN_REQUEST>(login);
    }
    void RefuseLogin(EErrorCode result) {
        const auto response = std::make_shared<ProtocolDefine::MSG_LG2CL_LOGIN_RESPONSE>();
        response->nResult = result;
        Answer(login, response);
    }
    /// Leads the client into the game, whose clock shows these milliseconds in this time zone.
    bool LetIn(std::int64_t time, int timeZone) {
        using namespace ProtocolDefine;
        const auto welcome = std::make_shared<MSG_LG2CL_LOGIN_RESPONSE>();
        welcome->nResult = EErrorCode::eEC_Success;
        welcome->un64PlayerId = 1001;
        welcome->NetAddress = std::make_shared<NetAddress>();
        welcome->NetAddress->uIp = 0x0100007f;
        welcome->NetAddress->uPort = std::uint32_t(game.Port());
        Answer(login, welcome);

        if (!_pump([this] { return game.Accept(); }) || !Expect<MSG_CL2GS_ENTER_GAME_REQUEST>(game)) return false;
        const auto entered = std::make_shared<MSG_GS2CL_ENTER_GAME_RESPONSE>();
        entered->nResult = EErrorCode::eEC_Success;
        Answer(game, entered);
        if (!Expect<MSG_CL2GS_USERINFO_REQUEST>(game)) return false;
        const auto player = std::make_shared<MSG_GS2CL_USERINFO_RESPONSE>();
        player->strReconnectToken = "reconnect token";
        player->serverBuildVersion = 12;
        Answer(game, player);
        if (!Expect<MSG_CL2GS_SERVER_TIME_REQUEST>(game)) return false;
        const auto clock = std::make_shared<MSG_GS2CL_SERVER_TIME_RESPONSE>();
        clock->nResult = EErrorCode::eEC_Success;
        clock->operatingTime = time;
        clock->operatingTimeZone = timeZone;
        Answer(game, clock);
        return true;
    }

    TestPeer login, game;

private:
    const std::function<bool(const std::function<bool()>&)> _pump;
};

}  // namespace NetSystem
