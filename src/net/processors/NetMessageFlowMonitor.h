#pragma once

#include <map>
#include <vector>

#include "core/types/Stopwatch.h"
#include "net/connection/IMessagePreprocessor.h"
#include "net/messages/MessageUtility.h"

namespace NetSystem {

/// Counts requests and responses, and names in the log the responses that are late. For developers: add it to the chain
/// of a connection.
class NetMessageFlowMonitor final : public IMessagePreprocessor {
public:
    struct MessageStateInfo {
        int responseId = 0;
        int numSent = 0;
        int numReceived = 0;
        int sendState = 0;          ///< requests without a response
        Core::Stopwatch stopwatch;  ///< since the last of them
        int numTotal = 0;           ///< sent and received when the log last named it
    };

    /// Those that wait for a response, in the order in which the first request was sent.
    const std::vector<MessageStateInfo*>& MonitoredNetworkState() const { return _monitorRecords; }
    /// Logs responses that are late by more than this, each once, and none that will hardly come any more.
    void DumpExpectedWaitingResponse(std::int64_t timeoutMilliseconds);

    void OnDisconnected(INetConnection& connection, DisconnectReason reason) override;
    bool PreprocessReceivedMessage(INetConnection& connection, Message& message,
                                   IConnectionListener* listener) override;
    bool PreprocessSendMessage(INetConnection& connection, Message& message) override;
    void Update(INetConnection& connection, IConnectionListener* listener, float dt) override;

private:
    /// Null for a pair that lacks its request or its response.
    MessageStateInfo* Find(const MessageUtility::RequestMetaInfo* info);

    std::map<int, MessageStateInfo> _messageRecords;  ///< by request id
    std::vector<MessageStateInfo*> _monitorRecords;
    float _deltaTime = 0;
};

}  // namespace NetSystem
