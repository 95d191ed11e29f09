/*
 * Counts sent requests and received responses per request id and warns in the log about responses
 * that stay away too long. The send and receive hooks both go through Find, so either end of a
 * pair leads to the same record. A record is in _monitorRecords exactly while its sendState is
 * above 0. Both hooks return false whatever they count.
 */
#include "net/processors/NetMessageFlowMonitor.h"

#include "core/log/Debug.h"
#include "protocol/messages/MessageIds.h"

using CommonUtility::Debug;
using CommonUtility::LogTag;

namespace NetSystem {

// Makes the record when a pair is first seen, from either side. The pointer stays good because
// std::map doesn't move its nodes, and _monitorRecords relies on that.
NetMessageFlowMonitor::MessageStateInfo* NetMessageFlowMonitor::Find(const MessageUtility::RequestMetaInfo* info) {
    constexpr int None = MessageUtility::RequestMetaInfo::INVALID_ID;
    if (!info || info->requestId == None || info->responseId == None) return nullptr;
    MessageStateInfo& record = _messageRecords[info->requestId];
    record.responseId = info->responseId;
    return &record;
}

bool NetMessageFlowMonitor::PreprocessSendMessage(INetConnection&, Message& message) {
    if (auto* const record = Find(MessageUtility::GetRequestResponseByRequest(message.MessageId))) {
        ++record->numSent;
        // Only the step from 0 to 1 adds the record, so it is never listed twice.
        if (++record->sendState == 1) _monitorRecords.push_back(record);
        record->stopwatch.Restart();
    }
    return false;
}

bool NetMessageFlowMonitor::PreprocessReceivedMessage(INetConnection&, Message& message, IConnectionListener*) {
    if (auto* const record = Find(MessageUtility::GetRequestResponseByResponse(message.MessageId))) {
        ++record->numReceived;
        // A response that nobody awaits is counted, but sendState doesn't fall below 0.
        if (record->sendState > 0 && --record->sendState == 0) std::erase(_monitorRecords, record);
    }
    return false;
}

void NetMessageFlowMonitor::OnDisconnected(INetConnection&, DisconnectReason) {
    for (MessageStateInfo* const record : _monitorRecords) record->sendState = 0;
    _monitorRecords.clear();
}

void NetMessageFlowMonitor::Update(INetConnection&, IConnectionListener*, float dt) {
    constexpr float ReportInterval = 5;
    _deltaTime += dt;
    if (_deltaTime <= ReportInterval) return;
    _deltaTime = 0;
    DumpExpectedWaitingResponse(5000);
}

void NetMessageFlowMonitor::DumpExpectedWaitingResponse(std::int64_t timeoutMilliseconds) {
    constexpr std::int64_t timeoutWarningMax = 60'000;
    for (MessageStateInfo* const record : _monitorRecords) {
        const auto waited = std::chrono::duration_cast<std::chrono::milliseconds>(record->stopwatch.Elapsed()).count();
        const int total = record->numSent + record->numReceived;
        // The total changes with each message, so an unchanged one means this wait was already
        // named. With 1 sent and 0 received, the first pass logs and stores 1, and the next pass
        // skips it.
        if (waited <= timeoutMilliseconds || waited >= timeoutWarningMax || total == record->numTotal) continue;
        record->numTotal = total;
        Debug::LogWarningFormat("Expected Response Message {0}({4}), s/r = {1}/{2}, ack time = {3} ms",
                                Core::EnumText(EMsgType(record->responseId)), record->numSent, record->numReceived,
                                waited, record->responseId, LogTag::Network);
    }
}

}  // namespace NetSystem
