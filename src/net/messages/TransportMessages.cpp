/*
 * Writes and reads the bodies of three transport messages at fixed little-endian offsets.
 * Serailize appends to the string it is given and returns the number of bytes it added, while
 * Deserialize checks the length first and then picks each value from its offset. The two must
 * change together, along with the size constants.
 */
#include "net/messages/TransportMessages.h"

#include <stdexcept>

#include "net/messages/LittleEndian.h"

using namespace NetSystem::LittleEndian;

namespace ProtocolDefine {

namespace {

constexpr std::size_t KeepAliveSize = 4;
// 2 bytes for msgId, 2 for endFlag and 4 each for totalSize, serial, index and size: 2 + 2 + 16 =
// 20.
constexpr std::size_t BigPackageHeadSize = 20;
// Three values of 4 bytes, then the address.
constexpr std::size_t RegistSize = 12 + SNetAddr::Size;

// Throws when the body is too short. A longer one passes, which MSG_BIG_PACKAGE needs for its
// data.
void Expect(std::string_view name, std::string_view body, std::size_t size) {
    if (body.size() < size)
        throw std::invalid_argument(std::string(name) +
                                    ":Deserialize length not enougth !!! length: " + std::to_string(body.size()));
}

}  // namespace

int MSG_SERVER_KEEP_ALIVE::Serailize(std::string& ms) const {
    Add(ms, sequentialNum);
    return KeepAliveSize;
}

std::shared_ptr<MSG_SERVER_KEEP_ALIVE> MSG_SERVER_KEEP_ALIVE::Deserialize(std::string_view body) {
    Expect("MSG_SERVER_KEEP_ALIVE", body, KeepAliveSize);
    auto message = std::make_shared<MSG_SERVER_KEEP_ALIVE>();
    message->sequentialNum = At<std::uint32_t>(body, 0);
    return message;
}

int MSG_BIG_PACKAGE::Serailize(std::string& ms) const {
    ms.reserve(ms.size() + BigPackageHeadSize + data.size());
    Add(ms, msgId);
    Add<std::uint16_t>(ms, endFlag);
    Add(ms, totalSize);
    Add(ms, serial);
    Add(ms, index);
    Add(ms, size);
    ms += data;
    return int(BigPackageHeadSize + data.size());
}

std::shared_ptr<MSG_BIG_PACKAGE> MSG_BIG_PACKAGE::Deserialize(std::string_view body) {
    Expect("MSG_BIG_PACKAGE", body, BigPackageHeadSize);
    auto message = std::make_shared<MSG_BIG_PACKAGE>();
    message->msgId = At<std::uint16_t>(body, 0);
    // The flag takes two bytes on the wire; its low byte comes first and is enough to tell 0 from
    // 1.
    message->endFlag = body[2] != 0;
    message->totalSize = At<std::int32_t>(body, 4);
    message->serial = At<std::int32_t>(body, 8);
    message->index = At<std::int32_t>(body, 12);
    message->size = At<std::int32_t>(body, 16);
    message->data = body.substr(BigPackageHeadSize);
    return message;
}

void SNetAddr::Serialize(std::string& ms) const {
    // The port is widened to 4 bytes, which puts the IP at offset 4 of the address.
    Add<std::uint32_t>(ms, u16Port);
    Add(ms, u32Ip);
}

int MSG_CL2GS_REGIST::Serailize(std::string& ms) const {
    Add<std::uint32_t>(ms, usServerType);
    Add(ms, uServerId);
    Add(ms, uValidate);
    netAddr.Serialize(ms);
    return RegistSize;
}

std::shared_ptr<MSG_CL2GS_REGIST> MSG_CL2GS_REGIST::Deserialize(std::string_view body) {
    Expect("MSG_CL2GS_REGIST", body, RegistSize);
    auto message = std::make_shared<MSG_CL2GS_REGIST>();
    message->usServerType = At<std::uint16_t>(body, 0);
    message->uServerId = At<std::uint32_t>(body, 4);
    message->uValidate = At<std::uint32_t>(body, 8);
    // The address starts at 12. Only the low half of the widened port is read, so the IP follows
    // at 16, not 14.
    message->netAddr = {.u16Port = At<std::uint16_t>(body, 12), .u32Ip = At<std::uint32_t>(body, 16)};
    return message;
}

}  // namespace ProtocolDefine
