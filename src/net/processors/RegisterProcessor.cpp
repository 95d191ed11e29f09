/*
 * Sends a registration with server type 1 and server id 1 as soon as the connection reports that
 * it is open, and keeps no state.
 */
#include "net/processors/RegisterProcessor.h"

#include "net/messages/CustomerClassMessage.h"
#include "net/messages/TransportMessages.h"
#include "protocol/messages/MessageIds.h"

namespace NetSystem {

void RegisterProcessor::OnConnected(INetConnection& connection) {
    auto regist = std::make_shared<Wire::MSG_CL2GS_REGIST>();
    regist->usServerType = 1;
    regist->uServerId = 1;
    connection.Send(CustomerClassMessage::Allocate(int(EMsgType::MSG_CL2GS_REGIST), std::move(regist)));
}

}  // namespace NetSystem
