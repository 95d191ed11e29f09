#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "net/messages/IStructMessage.h"
#include "protocol/messages/Forward.h"

/// The bodies of the transport's own messages. They have a fixed layout instead of numbered fields.
namespace ProtocolDefine {

/// Asks the other side for a sign of life; the answer is another one.
class MSG_SERVER_KEEP_ALIVE final : public NetSystem::IStructMessage {
public:
    std::uint32_t sequentialNum = 0;

    int Serailize(std::string& ms) const override;
    static std::shared_ptr<MSG_SERVER_KEEP_ALIVE> Deserialize(std::string_view body);
};

/// A piece of a message that is too large for one frame.
class MSG_BIG_PACKAGE final : public NetSystem::IStructMessage {
public:
    static constexpr int MaxDataSize = 1'048'510;

    std::uint16_t msgId = 0;  ///< of the whole message, like totalSize
    bool endFlag = false;     ///< on the last piece
    std::int32_t totalSize = 0;
    std::int32_t serial = 0;  ///< the same on all pieces of a message
    std::int32_t index = 0;
    std::int32_t size = 0;  ///< of the data
    std::string data;       ///< the first piece begins with the header of the whole message

    int Serailize(std::string& ms) const override;
    static std::shared_ptr<MSG_BIG_PACKAGE> Deserialize(std::string_view body);
};

struct SNetAddr {
    static constexpr std::size_t Size = 8;

    std::uint16_t u16Port = 0;
    std::uint32_t u32Ip = 0;

    void Serialize(std::string& ms) const;
};

/// Says who is calling; the first message on every connection.
class MSG_CL2GS_REGIST final : public NetSystem::IStructMessage {
public:
    std::uint16_t usServerType = 0;
    std::uint32_t uServerId = 0;
    std::uint32_t uValidate = 0;
    SNetAddr netAddr;

    int Serailize(std::string& ms) const override;
    static std::shared_ptr<MSG_CL2GS_REGIST> Deserialize(std::string_view body);
};

}  // namespace ProtocolDefine
