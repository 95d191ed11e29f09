/*
 * Packs an error code and its text into a notification and sends it over the connection passed in.
 * The caller gets nothing back, so it cannot tell whether the report arrived.
 */
#include "net/processors/ErrorReport.h"

#include "net/messages/GoogleProtocolBufMessage.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Session.h"

namespace NetSystem {

void SendErrorReport(INetConnection& connection, EErrorCode errorCode, const std::string& errorInfo) {
    auto notify = std::make_shared<Wire::MSG_CL2GS_ERROR_LOG_NOTIFY>();
    notify->error_code = errorCode;
    notify->error_info = errorInfo;
    connection.Send(GoogleProtocolBufMessage::Allocate(int(EMsgType::MSG_CL2GS_ERROR_LOG_NOTIFY), std::move(notify)));
}

}  // namespace NetSystem
