#pragma once

#include <functional>
#include <memory>

#include "net/TestPeer.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "net/messages/TransportMessages.h"
#include "protocol/codec/Schema.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Session.h"

namespace NetSystem {

/// A login server and the game server to which it sends the players, both played by the test.
class TestServers {
public:
    static constexpr std::uint64_t PlayerId = 1001;

    /// Runs the client until the condition holds.
    explicit TestServers(std::function<bool(const std::function<bool()>&)> pump) : _pump(std::move(pump)) {}

    /// Waits for a client, who says first that it is there.
    bool Accept(TestPeer& server) {
        MessagePtr greeting;
        return _pump([&] { return server.Accept(); }) && _pump([&] { return bool(greeting = server.Receive()); }) &&
               EMsgType(greeting->MessageId) == EMsgType::MSG_CL2GS_REGIST;
    }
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
    /// Tells of success, unless `fill` says otherwise.
    template <class T>
    void Answer(
        TestPeer& server, const std::function<void(T&)>& fill = [](T&) {}) {
        const auto body = std::make_shared<T>();
        if constexpr (requires { body->nResult; }) body->nResult = EErrorCode::eEC_Success;
        fill(*body);
        server.Send(GoogleProtocolBufMessage::Allocate(T::Schema.messageId, body));
    }

    // The steps of a login. What the client should have sent is null when it has not.
    std::shared_ptr<Wire::MSG_CL2LG_LOGIN_REQUEST> TakeLogin() {
        return Accept(login) ? Expect<Wire::MSG_CL2LG_LOGIN_REQUEST>(login) : nullptr;
    }
    void RefuseLogin(EErrorCode result) {
        Answer<Wire::MSG_LG2CL_LOGIN_RESPONSE>(login, [result](auto& refusal) { refusal.nResult = result; });
    }
    void SendToGame(EErrorCode result = EErrorCode::eEC_Success) {
        Answer<Wire::MSG_LG2CL_LOGIN_RESPONSE>(login, [&](auto& welcome) {
            welcome.nResult = result;
            welcome.un64PlayerId = PlayerId;
            welcome.strLoginSession = "login token";
            welcome.NetAddress = std::make_shared<Wire::NetAddress>();
            welcome.NetAddress->uIp = 0x0100007f;
            welcome.NetAddress->uPort = std::uint32_t(game.Port());
        });
    }
    std::shared_ptr<Wire::MSG_CL2GS_ENTER_GAME_REQUEST> TakePlayer() {
        return Accept(game) ? Expect<Wire::MSG_CL2GS_ENTER_GAME_REQUEST>(game) : nullptr;
    }
    std::shared_ptr<Wire::MSG_CL2GS_USERINFO_REQUEST> TellPlayer() {
        Answer<Wire::MSG_GS2CL_ENTER_GAME_RESPONSE>(game);
        const auto request = Expect<Wire::MSG_CL2GS_USERINFO_REQUEST>(game);
        Answer<Wire::MSG_GS2CL_USERINFO_RESPONSE>(game, [](auto& player) {
            player.strReconnectToken = "reconnect token";
            player.serverBuildVersion = 12;
        });
        return request;
    }
    /// In milliseconds since 1970 on the clock of this time zone.
    bool TellTime(std::int64_t time, int timeZone) {
        if (!Expect<Wire::MSG_CL2GS_SERVER_TIME_REQUEST>(game)) return false;
        Answer<Wire::MSG_GS2CL_SERVER_TIME_RESPONSE>(game, [&](auto& clock) {
            clock.operatingTime = time;
            clock.operatingTimeZone = timeZone;
        });
        return true;
    }
    /// All that follows a login that was taken.
    bool LetIn(std::int64_t time, int timeZone) {
        SendToGame();
        return TakePlayer() && TellPlayer() && TellTime(time, timeZone);
    }

    TestPeer login, game;

private:
    const std::function<bool(const std::function<bool()>&)> _pump;
};

}  // namespace NetSystem
