/*
 * Tracks requests that are marked for time-outs and makes up a response for each one that is
 * overdue. Sending opens or renews an entry, Settle closes it when its last response comes, and
 * Update looks for late ones. Connecting and disconnecting both empty the table, so no request
 * outlives its connection.
 */
#include "net/processors/TimeoutMessageMonitor.h"

#include "core/types/Format.h"
#include "net/IConnectionListener.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "net/processors/ErrorReport.h"
#include "protocol/messages/ErrorCodes.h"

namespace NetSystem {

void TimeoutMessageMonitor::OnConnected(INetConnection&) {
    Reset();
}

void TimeoutMessageMonitor::OnDisconnected(INetConnection&, DisconnectReason) {
    Reset();
}

void TimeoutMessageMonitor::Reset() {
    _elapsedCheckingTime = 0;
    _requestTracking.clear();
}

bool TimeoutMessageMonitor::PreprocessSendMessage(INetConnection&, Message& message) {
    const auto* const info = MessageUtility::GetRequestResponseByRequest(message.MessageId);
    if (!info || !info->handleTimeout) return false;
    RequestTracking& tracking = _requestTracking[info->requestId];
    tracking.info = info;
    tracking.timeStamp.Restart();
    // Whoever asks again after a time-out awaits one answer, not two.
    if (std::exchange(tracking.isOverdue, false)) tracking.requestState = 0;
    ++tracking.requestState;
    return false;
}

bool TimeoutMessageMonitor::PreprocessReceivedMessage(INetConnection&, Message& message, IConnectionListener*) {
    Settle(message);
    return false;
}

void TimeoutMessageMonitor::Settle(const Message& response) {
    const auto* const info = MessageUtility::GetRequestResponseByResponse(response.MessageId);
    if (!info) return;
    const auto tracking = _requestTracking.find(info->requestId);
    // Two requests need two responses: the count goes from 2 to 1 and the entry stays, then to 0
    // and it goes.
    if (tracking != _requestTracking.end() && --tracking->second.requestState == 0) _requestTracking.erase(tracking);
}

void TimeoutMessageMonitor::Update(INetConnection& connection, IConnectionListener* listener, float dt) {
    constexpr float CheckInterval = 1;
    if (!connection.IsConnected()) return;
    _elapsedCheckingTime += dt;
    if (_elapsedCheckingTime <= CheckInterval) return;
    _elapsedCheckingTime = 0;

    // Copies are taken because the listener may send or disconnect while it is told, which changes
    // _requestTracking and would break a loop over it.
    std::vector<RequestTracking> overdue;
    for (auto& [id, tracking] : _requestTracking) {
        // Worked out anew at each check, while the entry stays, so a request that is still late is
        // reported again.
        tracking.isOverdue = tracking.timeStamp.Elapsed() > _requestTimeout && tracking.info->responseTimeout;
        if (tracking.isOverdue) overdue.push_back(tracking);
    }
    for (const RequestTracking& tracking : overdue) {
        if (!connection.IsConnected()) return;  // the listener has had enough
        const int responseId = tracking.info->responseId;
        // Measured before the listener runs, so that its own time isn't counted.
        const Core::TimeSpan waited = tracking.timeStamp.Elapsed();
        if (listener) {
            const auto response = GoogleProtocolBufMessage::Allocate(responseId, tracking.info->responseTimeout);
            response->IsTimeout = true;
            // Goes straight to the listener and not through Settle, so the made-up response
            // doesn't close the entry.
            listener->OnReceiveMessage(*response);
        }
        SendErrorReport(
            connection, EErrorCode::eEC_General_TaskTimeOut,
            Core::Format("ResponseTimeOut, MessageID:{0}, WaitTime:{1}", responseId, waited.TotalMilliseconds()));
    }
}

}  // namespace NetSystem
