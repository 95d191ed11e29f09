#pragma once

#include <map>

#include "core/types/Stopwatch.h"
#include "net/connection/IMessagePreprocessor.h"
#include "net/messages/MessageUtility.h"

namespace NetSystem {

/// Gives the listener a response with the result eEC_General_TaskTimeOut in place of one that does not come, about once
/// a second until it does, so that nobody waits for ever. Only some requests are watched; see MessageUtility.
class TimeoutMessageMonitor final : public IMessagePreprocessor {
public:
    explicit TimeoutMessageMonitor(std::int64_t requestTimeoutMS) : _requestTimeout(requestTimeoutMS) {}

    /// The response has come.
    void Settle(const Message& response);

    void OnConnected(INetConnection& connection) override;
    void OnDisconnected(INetConnection& connection, DisconnectReason reason) override;
    bool PreprocessReceivedMessage(INetConnection& connection, Message& message,
                                   IConnectionListener* listener) override;
    bool PreprocessSendMessage(INetConnection& connection, Message& message) override;
    void Update(INetConnection& connection, IConnectionListener* listener, float dt) override;

private:
    struct RequestTracking {
        const MessageUtility::RequestMetaInfo* info = nullptr;
        int requestState = 0;       ///< requests without a response
        bool isOverdue = false;     ///< the listener has been told
        Core::Stopwatch timeStamp;  ///< since the last of them was sent
    };

    void Reset();

    const std::chrono::milliseconds _requestTimeout;
    float _elapsedCheckingTime = 0;
    std::map<int, RequestTracking> _requestTracking;  ///< by request id
};

}  // namespace NetSystem
