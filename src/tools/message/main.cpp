// Shows captured messages as text and builds them from text.
#include <fmt/format.h>

#include <cstdio>
#include <cstring>
#include <iostream>
#include <iterator>

#include "protocol/codec/Codec.h"
#include "protocol/codec/Registry.h"
#include "protocol/codec/Text.h"

namespace {

constexpr const char* usage = R"(usage:
  message print           frames from standard input, as captured from a connection, become text
  message print <type>    the same for the bare body of one message or record
  message build           text from standard input becomes a frame as the client sends it
  message build body      the same without the frame's header

Captures in hexadecimal: xxd -r -p capture.txt | message print
)";

/// In front of every body on the wire, little-endian.
struct FrameHeader {
    std::int32_t size;  ///< of the whole frame
    std::int16_t id;
    std::int16_t serverType = 1;
    std::int16_t serverId = 1;
    std::int16_t reserved = 0;
};
static_assert(sizeof(FrameHeader) == 12);

void PrintFrames(std::string_view capture) {
    while (!capture.empty()) {
        FrameHeader header{};
        if (capture.size() < sizeof header) throw Protocol::Error("the capture ends inside a frame's header");
        std::memcpy(&header, capture.data(), sizeof header);
        const auto size = static_cast<std::size_t>(header.size);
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
        if (id < 0) throw Protocol::Error(fmt::format("{} has no message id", message->Type().ShortName()));
        bytes.resize(sizeof(FrameHeader));
        Protocol::Encode(*message, bytes);
        const FrameHeader header{static_cast<std::int32_t>(bytes.size()), static_cast<std::int16_t>(id)};
        std::memcpy(bytes.data(), &header, sizeof header);
    } else {
        Protocol::Encode(*message, bytes);
    }
    std::cout << bytes;
}

}  // namespace

int main(int argc, char* argv[]) try {
    const std::string_view command = argc > 1 ? argv[1] : "";
    const std::string_view argument = argc > 2 ? argv[2] : "";
    const bool print = command == "print";
    if (argc > 3 || (!print && command != "build") || (!print && !argument.empty() && argument != "body")) {
        std::cerr << usage;
        return 2;
    }
    const std::string input(std::istreambuf_iterator<char>(std::cin), {});
    if (!print)
        Build(input, argument.empty());
    else if (argument.empty())
        PrintFrames(input);
    else
        PrintBody(argument, input);
    return 0;
} catch (const Protocol::Error& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
