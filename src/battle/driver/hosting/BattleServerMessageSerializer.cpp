/*
 * Puts messages into frames of a 12-byte header and a body, and takes them out again. Writing
 * builds the body first, because the header needs its length. Reading takes the whole body off the
 * stream before it looks at the id, so a dropped message leaves the stream at the next header. A
 * refused length fails the stream instead, since the unread rest would be taken for a header.
 */
#include "battle/driver/hosting/BattleServerMessageSerializer.h"

#include <algorithm>
#include <istream>
#include <ostream>

#include "battle/driver/hosting/MessageBody.h"
#include "core/log/Debug.h"

namespace BattleRunnerModule {

using CommonUtility::Debug;
using HeaderInfo = BattleServerMessage::HeaderInfo;

namespace {

/// An empty record of the class that travels under the id; none for an id without one.
BattleServerMessage::Payload PayloadOf(MessageID id) {
    switch (id) {
        case MessageID::MessageAck:
        case MessageID::ComparedAck:
            return MessageAck();
        case MessageID::RegisterClient:
            return RegisterDevice();
        case MessageID::ExecuteBundle:
            return ExecuteBundleInput();
        case MessageID::ReportResult:
            return ExecuteBundleOutput();
        case MessageID::TableSettingSync:
            return TableSettingSync();
        default:
            return {};
    }
}

}  // namespace

std::optional<HeaderInfo> BattleServerMessageSerializer::ReadHead(std::istream& stream) {
    HeaderInfo header;
    return header.ReadHeader(stream) ? std::optional(header) : std::nullopt;
}

bool BattleServerMessageSerializer::WriteHead(std::ostream& stream, const HeaderInfo& header) {
    return header.WriteHeader(stream);
}

int BinaryBattleServerMessageSerializer::DoSerialize(std::ostream& stream, const BattleServerMessage& message) {
    WriteMessageBody(message, _written);
    // Checked before anything is written, so a refused message leaves the stream untouched.
    if (_written.size() > MaxFrameSize - HeaderInfo::SIZE) {
        Debug::LogErrorFormat("A body of {0} bytes is too long for a frame", _written.size());
        return 0;
    }
    // A copy, as the message is const and may be shared. A body of 100 bytes gives a Size of 112.
    HeaderInfo header = message.Header;
    header.Size = HeaderInfo::SIZE + int(_written.size());
    if (!WriteHead(stream, header)) return 0;
    if (stream.write(_written.data(), std::ssize(_written))) return header.Size;
    Debug::LogError("The body of a frame cannot be written");
    return 0;
}

std::shared_ptr<const BattleServerMessage> BinaryBattleServerMessageSerializer::DoDeserialize(std::istream& stream) {
    const std::optional<HeaderInfo> header = ReadHead(stream);
    const std::optional<std::string> body = header ? ReadBody(stream, header->Size) : std::nullopt;
    if (!body) return nullptr;

    const auto id = MessageID(header->MessageId);
    // Ahead of the filter below, so these two pass whatever expected holds. Their body is read but
    // not decoded.
    if (id == MessageID::KeepAlive) return ConstantMessage::KeepAlive;
    if (id == MessageID::KeepAliveAck) return ConstantMessage::KeepAliveAck;
    if (!expected.empty() && std::ranges::find(expected, id) == expected.end()) return nullptr;
    // The empty record tells ReadMessageBody which class to decode. An id without one is dropped
    // with no line in the log.
    auto message = std::make_shared<BattleServerMessage>(id, PayloadOf(id));
    if (message->Data<std::monostate>()) return nullptr;
    try {
        ReadMessageBody(*body, *message);
    } catch (const MessageBodyError& error) {
        Debug::LogErrorFormat("The body of message {0} is broken: {1}", header->MessageId, error.what());
        return nullptr;
    }
    // The body carries a header too, which has just been decoded into the message; the frame's own
    // replaces it.
    message->Header = *header;
    return message;
}

std::optional<std::string> BinaryBattleServerMessageSerializer::ReadBody(std::istream& stream, int frameSize) const {
    // The lower bound keeps the subtraction below from going negative and turning into a huge
    // length.
    if (frameSize < HeaderInfo::SIZE || !accepts(frameSize)) {
        Debug::LogErrorFormat("A frame of {0} bytes is refused", frameSize);
        stream.setstate(std::ios::failbit);
        return {};
    }
    // In pieces, so that memory is taken only for bytes that really come.
    constexpr std::size_t piece = 64 << 10;
    const auto length = std::size_t(frameSize - HeaderInfo::SIZE);
    std::string body;
    // For a frame of 100012 bytes the pieces are 65536 and 34464 long. A frame of 12 bytes has an
    // empty body and skips the loop.
    while (body.size() < length) {
        const std::size_t had = body.size();
        body.resize(std::min(had + piece, length));
        if (stream.read(body.data() + had, std::streamsize(body.size() - had))) continue;
        Debug::LogError("The stream ends within the body of a frame");
        return {};
    }
    return body;
}

}  // namespace BattleRunnerModule
