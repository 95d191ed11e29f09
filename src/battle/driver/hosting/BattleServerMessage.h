#pragma once

#include <cstdint>
#include <iosfwd>
#include <memory>
#include <string>
#include <variant>
#include <vector>

#include "core/types/EnumNames.h"

/// What a battle runner and the devices that compute its battles tell each other.
namespace BattleRunnerModule {

/// Each with its record: MessageAck for both acknowledgements, ExecuteBundleInput, which goes to every client, and
/// ExecuteBundleOutput for its report. RegisterClient brings a RegisterDevice, first from the server and then from the
/// client, which then gets the TableSettingSync. ComparedAck tells a ComparedResult.
NAMED_ENUM(MessageID, None = 0, MessageAck = 1, RegisterClient = 2, ExecuteBundle = 3, ReportResult = 4,
           ComparedAck = 5, KeepAlive = 6, KeepAliveAck = 7, TableSettingSync = 8);

struct MessageAck {
    int ResultCode = 0;

    bool operator==(const MessageAck&) const = default;
};

struct RegisterDevice {
    std::string IPAddressInfo;  ///< address and port
    std::string DeviceInfo;
    std::string OSInfo;
    std::string DeviceTag;
    int RegisterID = 0;  ///< given by the server

    /// Sets DeviceTag to at most 20 letters and digits of device and system: "Model7Plus_OS121buil".
    void MakeTag();

    bool operator==(const RegisterDevice&) const = default;
};

/// One battle to compute.
struct ExecuteBundleInput {
    std::string allArmy;       ///< an encoded AllArmy
    std::string allUserInput;  ///< an encoded AllUserInputData
    int stageId = 0;
    int point = 0;  ///< tactics points
    std::string navMeshData;
    int maxFleets = 0;
    std::string formationData;  ///< the battlefield's description
    std::string battleName;
    bool isPVE = false;

    bool operator==(const ExecuteBundleInput&) const = default;
};

/// A computed battle, with the input that it was computed from.
struct ExecuteBundleOutput {
    std::string logAllText;
    std::string allArmy;
    std::string allUserInput;
    std::string output;    ///< an encoded BattleResult
    int battleResult = 0;  ///< a BattleUpdateResult
    float elaspedTime = 0;
    std::string battleName;
    bool isPVE = false;

    bool operator==(const ExecuteBundleOutput&) const = default;
};

struct TableFile {
    std::string filename;
    std::string content;

    bool operator==(const TableFile&) const = default;
};

struct TableSettingSync {
    std::vector<TableFile> tableFiles;

    bool operator==(const TableSettingSync&) const = default;
};

class BattleServerMessageSerializer;

class BattleServerMessage {
public:
    static constexpr std::int16_t ClientServerType = 1;
    static constexpr std::int16_t ClientServerId = 1;
    static constexpr std::int16_t ReserveData = 0;

    /// The head of a frame, little-endian.
    struct HeaderInfo {
        static constexpr int SIZE = 12;

        std::int32_t Size = SIZE;  ///< of the whole frame
        std::int16_t MessageId = 0;
        std::int16_t _serverType = ClientServerType;
        std::int16_t _serverId = ClientServerId;
        std::int16_t _reserveBytes = ReserveData;

        // A failure is logged.
        bool WriteHeader(std::ostream& writer) const;
        bool ReadHeader(std::istream& reader);
    };

    using Payload = std::variant<std::monostate, MessageAck, RegisterDevice, ExecuteBundleInput, ExecuteBundleOutput,
                                 TableSettingSync>;

    explicit BattleServerMessage(MessageID id, Payload payload = {});

    MessageID Id() const { return MessageID(Header.MessageId); }
    /// Null unless the message carries a T.
    template <class T>
    const T* Data() const {
        return std::get_if<T>(&data);
    }
    /// Writes one frame and answers its length; 0 without a serializer, and when it fails.
    int DoSerialize(std::ostream& stream, BattleServerMessageSerializer* serializer) const;

    HeaderInfo Header;
    Payload data;
};

/// The messages without a record. Serializers hand out these very objects.
struct ConstantMessage {
    static const std::shared_ptr<const BattleServerMessage> KeepAlive;
    static const std::shared_ptr<const BattleServerMessage> KeepAliveAck;
};

}  // namespace BattleRunnerModule
