// Shows captured messages as text and builds them from text.
#include <fmt/format.h>

#include <cstring>
#include <iostream>
#include <iterator>

#include "core/program/CommandLine.h"
#include "protocol/codec/Codec.h"
#include "protocol/codec/Registry.h"
#include "protocol/codec/Text.h"

namespace {

/// In front of every body on the wire, little-endian.
struct FrameHeader {
    // Includes these 12 bytes: a body of 8 bytes makes it 20.
    std::int32_t size;  ///< of the whole frame
    std::int16_t id;
    std::int16_t serverType = 1;
    std::int16_t serverId = 1;
    std::int16_t reserved = 0;
};
// Headers are copied to and from the wire as raw memory, so padding would shift the fields: 4
// bytes and four times 2 make 12.
static_assert(sizeof(FrameHeader) == 12);

// Walks the capture frame by frame, each size leading to the next header. An unknown id is noted
// and stepped over, but a broken size throws, since the next frame could not be found. Frames
// before it are already printed by then.
void PrintFrames(std::string_view capture) {
    while (!capture.empty()) {
        FrameHeader header{};
        if (capture.size() < sizeof header) throw Protocol::Error("the capture ends inside a frame's header");
        std::memcpy(&header, capture.data(), sizeof header);
        const auto size = static_cast<std::size_t>(header.size);
        // The signed comparison comes first and catches zero and negative sizes. It also keeps the
        // subtraction below from wrapping around and makes every pass of the loop consume at least
        // a header.
        if (header.size < static_cast<int>(sizeof header) || size > capture.size())
            throw Protocol::Error(
                fmt::format("a frame claims {} bytes, the capture holds {}", header.size, capture.size()));

        const std::string_view body = capture.substr(sizeof header, size - sizeof header);
        fmt::print("# id {}, {} bytes\n", header.id, body.size());
        if (const auto* type = Protocol::FindMessage(header.id))
            fmt::print("{}", Protocol::ToText(*Protocol::Decode(*type, body)));
        else
            fmt::print("# not a message of the schema\n");
        capture.remove_prefix(size);
    }
}

// A bare body carries no id, so the caller names its type. This also reaches records that are not
// messages.
void PrintBody(std::string_view name, std::string_view body) {
    const auto* type = Protocol::FindRecord(name);
    if (!type) throw Protocol::Error(fmt::format("there is no message {}", name));
    fmt::print("{}", Protocol::ToText(*Protocol::Decode(*type, body)));
}

void Build(std::string_view text, bool withHeader) {
    const auto message = Protocol::FromText(text);
    std::string bytes;
    if (withHeader) {
        const int id = message->Type().messageId;
        // A negative id marks a record that cannot travel as a frame of its own; it can still be
        // built as a body.
        if (id < 0) throw Protocol::Error(fmt::format("{} has no message id", message->Type().ShortName()));
        // Leaves room for the header, which is filled in last because the size is known only after
        // encoding.
        bytes.resize(sizeof(FrameHeader));
        Protocol::Encode(*message, bytes);
        // The fields not given here keep the defaults of the struct.
        const FrameHeader header{static_cast<std::int32_t>(bytes.size()), static_cast<std::int16_t>(id)};
        std::memcpy(bytes.data(), &header, sizeof header);
    } else {
        Protocol::Encode(*message, bytes);
    }
    // Raw bytes without a line break, so that the output can be piped on as it is.
    std::cout << bytes;
}

}  // namespace

int main(int count, char** words) {
    std::string command, type;
    Core::CommandLine line("Shows captured messages as text and builds them from text.",
                           "Captures in hexadecimal: xxd -r -p capture.txt | message print");
    line.Add("<print|build>", &command,
             "makes text of frames as captured from a connection, or a frame as the client sends it of text");
    line.Add("[type|body]", &type,
             "prints the bare body of one message or record of this type; builds one without the frame's header");
    return line.Run(count, words, [&] {
        const bool builds = command == "build";
        if (!builds && command != "print") throw std::invalid_argument("it can print or build, not " + command);
        // When building, the second word may only be "body"; when printing, the same word is the
        // name of a type.
        if (builds && !type.empty() && type != "body")
            throw std::invalid_argument("it builds a frame or a body, no " + type);
        // Stream buffer iterators skip no whitespace, which matters for binary captures.
        const std::string input(std::istreambuf_iterator<char>(std::cin), {});
        if (builds)
            Build(input, type.empty());
        else if (type.empty())
            PrintFrames(input);
        else
            PrintBody(type, input);
        return 0;
    });
}
