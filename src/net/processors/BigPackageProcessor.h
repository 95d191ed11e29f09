#pragma once

#include <functional>
#include <string>

#include "net/connection/IMessagePreprocessor.h"

namespace NetSystem {

/// Splits messages that are too large for one frame into pieces and joins those that arrive. A joined message goes
/// straight to the listener.
class BigPackageProcessor final : public IMessagePreprocessor {
public:
    /// In bytes. A server that sends more for one message is disconnected.
    static constexpr std::size_t LargestMessage = 64 << 20;

    /// Hears of a joined message before the listener does.
    std::function<void(const Message&)> onJoined;

    void OnConnected(INetConnection& connection) override;
    bool PreprocessReceivedMessage(INetConnection& connection, Message& message,
                                   IConnectionListener* listener) override;
    bool PreprocessSendMessage(INetConnection& connection, Message& message) override;

private:
    void CombineMessage(IConnectionListener* listener);

    std::string _received;  ///< the pieces of the message under way, with its header
    int _receivedId = 0;    ///< as its first piece says
    int _bigPacketSerialNumber = 0;
};

}  // namespace NetSystem
