#pragma once

#include "net/messages/Message.h"
#include "protocol/codec/Object.h"

namespace NetSystem {

/// A request, response or notification of the game.
///
///     auto message = GoogleProtocolBufMessage::Allocate(int(EMsgType::MSG_CL2GS_SERVER_TIME_REQUEST), request);
class GoogleProtocolBufMessage : public PooledMessage<GoogleProtocolBufMessage, Protocol::Object> {
private:
    Engine::DataPtr DoDeserialize(std::string_view data) const override;
    std::string DoSerialize() const override;
};

}  // namespace NetSystem
