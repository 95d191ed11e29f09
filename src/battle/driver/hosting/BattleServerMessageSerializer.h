#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "battle/driver/hosting/BattleServerMessage.h"

namespace BattleRunnerModule {

/// Turns messages into frames and back. One thread may write while another reads.
class BattleServerMessageSerializer {
public:
    /// The longest frame that is written or read.
    static constexpr int MaxFrameSize = 256 << 20;

    /// Says before the rest of a frame is read whether it may be so long.
    std::function<bool(int size)> accepts = [](int size) { return size <= MaxFrameSize; };
    /// Records under other ids are dropped undecoded, as they may take far more memory than their frame. Empty for all.
    std::vector<MessageID> expected;

    virtual ~BattleServerMessageSerializer() = default;

    static std::optional<BattleServerMessage::HeaderInfo> ReadHead(std::istream& stream);
    static bool WriteHead(std::ostream& stream, const BattleServerMessage::HeaderInfo& header);

    /// Reads one frame. Null for one that is dropped: an unknown id or, with an error in the log, a broken body. The
    /// next frame can still be read then; after a cut frame or an impossible size the stream has failed.
    virtual std::shared_ptr<const BattleServerMessage> DoDeserialize(std::istream& stream) = 0;
    /// Writes one frame and answers its length. A failure is logged and answers 0.
    virtual int DoSerialize(std::ostream& stream, const BattleServerMessage& message) = 0;
};

/// Bodies in MS-NRBF, the published format for graphs of objects.
class BinaryBattleServerMessageSerializer : public BattleServerMessageSerializer {
public:
    BinaryBattleServerMessageSerializer() { _written.reserve(1024); }

    std::shared_ptr<const BattleServerMessage> DoDeserialize(std::istream& stream) override;
    int DoSerialize(std::ostream& stream, const BattleServerMessage& message) override;

private:
    std::optional<std::string> ReadBody(std::istream& stream, int frameSize) const;

    std::string _written;  ///< the last body
};

}  // namespace BattleRunnerModule
