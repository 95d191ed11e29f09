// Feeds the link of the battle runner with broken frames. Whatever it accepts must survive another round.
#include <sstream>

#include "../Fuzzing.h"
#include "battle/driver/hosting/BattleServerMessageSerializer.h"

namespace Link = BattleRunnerModule;

// Writes a message as the bytes that would go over the link. A message that yields no bytes ends
// the run, so every message the reader accepts must also be writable.
static std::string FrameOf(const Link::BattleServerMessage& message) {
    std::ostringstream frame;
    Require(Link::BinaryBattleServerMessageSerializer().DoSerialize(frame, message) > 0);
    return frame.str();
}

extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments) {
    const auto frame = [](Link::MessageID id, Link::BattleServerMessage::Payload payload) {
        return FrameOf(Link::BattleServerMessage(id, std::move(payload)));
    };
    using enum Link::MessageID;
    // One seed for each kind of payload. The first holds two frames in a row, so that reading on
    // after a complete frame is tried from the start.
    const std::string seeds[] = {
        frame(KeepAlive, {}) + frame(MessageAck, Link::MessageAck{1}),
        frame(RegisterClient, Link::RegisterDevice{"address", "device", "system", "tag", 2}),
        frame(ExecuteBundle, Link::ExecuteBundleInput{"army", "input", 3, 4, "sea", 5, "{}", "name", true}),
        frame(ReportResult, Link::ExecuteBundleOutput{"log", "army", "input", "result", 2, 1.5f, "name", true}),
        frame(TableSettingSync, Link::TableSettingSync{{{"Ship.bytes", "rows"}, {"Skill.bytes", "rows"}}})};
    SowCorpus({*arguments, std::size_t(*count)}, seeds);
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    std::istringstream link{std::string(AsText(data, size))};
    Link::BinaryBattleServerMessageSerializer serializer;
    // One input may hold many frames. A refused frame gives no message, and reading goes on until
    // the stream itself fails.
    while (link) {
        const auto message = serializer.DoDeserialize(link);
        if (!message) continue;
        std::istringstream again(FrameOf(*message));
        const auto copy = serializer.DoDeserialize(again);
        // Compares the first writing with the second, not with the input, which may have said the
        // same thing in other bytes.
        Require(copy && FrameOf(*copy) == again.str());
    }
    return 0;
}
