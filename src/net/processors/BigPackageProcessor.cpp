/*
 * Cuts an outgoing message that exceeds the connection's buffer into MSG_BIG_PACKAGE pieces, and
 * collects incoming pieces until one carries endFlag. What is cut up is the header plus the body,
 * so the joined bytes begin with a header that CombineMessage skips before it creates the message.
 * _received holds the bytes so far, and its being empty means that the next piece starts a new
 * message.
 */
#include "net/processors/BigPackageProcessor.h"

#include <algorithm>

#include "core/log/Debug.h"
#include "net/IConnectionListener.h"
#include "net/messages/CustomerClassMessage.h"
#include "net/messages/MessageFactory.h"
#include "net/messages/TransportMessages.h"
#include "protocol/messages/MessageIds.h"

using CommonUtility::Debug;
using CommonUtility::LogTag;
using Wire::MSG_BIG_PACKAGE;

namespace NetSystem {

namespace {

constexpr int PackageId = int(EMsgType::MSG_BIG_PACKAGE);

}  // namespace

void BigPackageProcessor::OnConnected(INetConnection&) {
    _received.clear();  // the rest of it was lost with the last connection
}

bool BigPackageProcessor::PreprocessSendMessage(INetConnection& connection, Message& message) {
    const int bufferSize = connection.Settings().BufferSize;
    // Pieces are themselves sent through the connection, so they are let through here rather than
    // split again.
    if (message.MessageId == PackageId || message.Header().TotalSize() <= bufferSize) return false;

    std::string whole;
    message.Header().Serialize(whole);
    whole += message.Serialize();

    // An empty package measures the room that both heads take. BufferSize has to be larger than
    // this, since the loop below advances by what is left.
    const int headSize = Header::HeaderSize + int(MSG_BIG_PACKAGE().Serialize().size());
    const auto pieceSize = std::size_t(std::min(MSG_BIG_PACKAGE::MaxDataSize, bufferSize - headSize));
    ++_bigPacketSerialNumber;
    // With 250 bytes and a pieceSize of 100, the pieces start at 0, 100 and 200 and hold 100, 100
    // and 50 bytes; the third has endFlag, as 200 + 100 >= 250. With 200 bytes the second is the
    // last, and no empty piece follows.
    for (std::size_t sent = 0, index = 0; sent < whole.size(); sent += pieceSize, ++index) {
        auto package = std::make_shared<MSG_BIG_PACKAGE>();
        package->msgId = std::uint16_t(message.MessageId);
        package->endFlag = sent + pieceSize >= whole.size();
        package->totalSize = std::int32_t(whole.size());
        package->serial = _bigPacketSerialNumber;
        package->index = std::int32_t(index);
        package->data = whole.substr(sent, pieceSize);
        package->size = std::int32_t(package->data.size());
        connection.Send(CustomerClassMessage::Allocate(PackageId, std::move(package)));
    }
    return true;
}

bool BigPackageProcessor::PreprocessReceivedMessage(INetConnection& connection, Message& message,
                                                    IConnectionListener* listener) {
    if (message.MessageId != PackageId) return false;
    if (const auto package = message.GetData<MSG_BIG_PACKAGE>()) {
        if (_received.empty()) _receivedId = package->msgId;
        // Pieces are joined in order of arrival, without a look at index or serial. append stops
        // at the end of data if size says more.
        _received.append(package->data, 0, std::size_t(package->size));
        if (_received.size() > LargestMessage) {
            Debug::LogErrorFormat("Big package of more than {0} bytes !!!! msgId: {1}", LargestMessage, _receivedId,
                                  LogTag::Network);
            // Swapping gives the memory back, whereas clear() may keep the capacity.
            std::string().swap(_received);
            connection.Disconnect(DisconnectReason::Network);
        } else if (package->endFlag) {
            CombineMessage(listener);
        }
    }
    return true;
}

void BigPackageProcessor::CombineMessage(IConnectionListener* listener) {
    // Emptied before anything else runs, so the next piece starts afresh even if creation fails or
    // the listener causes new traffic.
    const std::string whole = std::exchange(_received, {});
    MessagePtr message;
    try {
        // substr throws when the bytes are fewer than a header, and the handler below catches that
        // as well.
        message = MessageFactory::CreateMessage(_receivedId, std::string_view(whole).substr(Header::HeaderSize));
    } catch (const std::exception& error) {
        Debug::LogErrorFormat("Big package CreateMessage failed !!!! msgId: {0}, e: {1}", _receivedId, error.what(),
                              LogTag::Network);
    }
    if (!message) return;
    if (onJoined) onJoined(*message);
    if (listener) listener->OnReceiveMessage(*message);
}

}  // namespace NetSystem
