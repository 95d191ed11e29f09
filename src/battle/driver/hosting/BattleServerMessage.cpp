/*
 * Gives messages their id and header, passes them to a serializer, and moves the header between
 * memory and stream as raw bytes.
 */
#include "battle/driver/hosting/BattleServerMessage.h"

#include <bit>
#include <cctype>
#include <istream>
#include <ostream>

#include "battle/driver/hosting/BattleServerMessageSerializer.h"
#include "core/log/Debug.h"

namespace BattleRunnerModule {

// HeaderInfo is written and read through its address, so padding or another byte order would
// change the frame: 4 + 4 * 2 = 12 bytes.
static_assert(std::endian::native == std::endian::little &&
                  sizeof(BattleServerMessage::HeaderInfo) == BattleServerMessage::HeaderInfo::SIZE,
              "A header travels as it lies in memory");

void RegisterDevice::MakeTag() {
    // The limit counts the whole tag, so a short device name leaves more room for the system: "A1"
    // gives "A1_" and then up to 17 signs. The cast is needed because std::isalnum is undefined
    // for most negative values.
    const auto appendUpTo = [this](std::size_t length, const std::string& text) {
        for (const char letter : text)
            if (DeviceTag.size() < length && std::isalnum(static_cast<unsigned char>(letter))) DeviceTag += letter;
    };
    DeviceTag.clear();
    appendUpTo(10, DeviceInfo);
    DeviceTag += '_';
    appendUpTo(20, OSInfo);
}

bool BattleServerMessage::HeaderInfo::WriteHeader(std::ostream& writer) const {
    if (writer.write(reinterpret_cast<const char*>(this), SIZE)) return true;
    CommonUtility::Debug::LogError("The header of a frame cannot be written");
    return false;
}

bool BattleServerMessage::HeaderInfo::ReadHeader(std::istream& reader) {
    if (reader.read(reinterpret_cast<char*>(this), SIZE)) return true;
    CommonUtility::Debug::LogError("The stream ends within the header of a frame");
    return false;
}

// Header.Size stays at 12 here; the binary serializer puts the true length into a copy when it
// writes.
BattleServerMessage::BattleServerMessage(MessageID id, Payload payload)
    : Header{.MessageId = std::int16_t(id)}, data(std::move(payload)) {}

int BattleServerMessage::DoSerialize(std::ostream& stream, BattleServerMessageSerializer* serializer) const {
    return serializer ? serializer->DoSerialize(stream, *this) : 0;
}

const std::shared_ptr<const BattleServerMessage> ConstantMessage::KeepAlive =
    std::make_shared<BattleServerMessage>(MessageID::KeepAlive);
const std::shared_ptr<const BattleServerMessage> ConstantMessage::KeepAliveAck =
    std::make_shared<BattleServerMessage>(MessageID::KeepAliveAck);

}  // namespace BattleRunnerModule
