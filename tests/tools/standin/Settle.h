#pragma once

#include <gtest/gtest.h>

#include "app/subsystems/ISystemManager.h"
#include "engine/TestWorld.h"
#include "net/ConnectionInfo.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "protocol/codec/Schema.h"
#include "protocol/messages/Session.h"
#include "tools/standin/Server.h"

namespace Standin {

/// Until all that the client has sent is answered and all events are delivered, or until it is not connected. `client`
/// is asked anew in each frame, and may answer null.
inline void Settle(Engine::TestWorld& world, Server& server,
                   const std::function<Subsystems::ISystemManager*()>& client) {
    const auto isIn = [&client] { return client() && client()->IsGameConnected(); };
    for (int quietRounds = 0; quietRounds < 2 && isIn();) {
        // Answers come in order, so the time's is the last.
        const auto answered = client()->ConnectionInfo().ServerOperatingTime;
        const std::uint64_t requests = server.RequestCount();
        world.GetClock().Advance(std::chrono::milliseconds(1));
        const auto question = std::make_shared<Wire::MSG_CL2GS_SERVER_TIME_REQUEST>();
        client()->Send(NetSystem::GoogleProtocolBufMessage::Allocate(question->Type().messageId, question));
        ASSERT_TRUE(
            world.PumpUntil([&] { return !isIn() || client()->ConnectionInfo().ServerOperatingTime != answered; }));
        world.Step(0);
        world.Step(0);
        quietRounds = server.RequestCount() == requests + 1 ? quietRounds + 1 : 0;
    }
}

}  // namespace Standin
