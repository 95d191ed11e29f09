/*
 * Cuts a stream of frames into pieces of various sizes, feeds them to a ReceiveBuffer and compares
 * what comes out. Read plays the socket: it fills the segment the buffer offers, reports the size
 * and takes out each frame that is complete.
 */
#include "net/connection/ReceiveBuffer.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <string>

namespace NetSystem {
namespace {

std::string Frame(int id, const std::string& body) {
    std::string frame;
    Header(id, int(body.size())).Serialize(frame);
    return frame + body;
}

/// The frames that come out when the bytes arrive in pieces.
std::vector<std::string> Read(std::string_view bytes, std::size_t pieceSize, int bufferSize) {
    ReceiveBuffer buffer(bufferSize);
    std::vector<std::string> frames;
    while (!bytes.empty()) {
        const auto segment = buffer.GetReceiveSegment();
        const auto size = std::min({pieceSize, bytes.size(), segment.size()});
        // A full buffer would otherwise keep this loop running for ever.
        if (size == 0) throw std::logic_error("There is no room left");
        std::copy_n(bytes.begin(), size, segment.begin());
        bytes.remove_prefix(size);
        buffer.IncreaseReceivedSize(size);
        // One piece can complete several frames, so they are taken until none is left.
        while (const auto frame = buffer.TakeFrame())
            frames.push_back(std::to_string(frame->Header.MessageId()) + ":" +
                             std::string(frame->body.value_or("nothing")));
    }
    return frames;
}

TEST(ReceiveBuffer, PutsFramesTogetherHoweverTheyArrive) {
    const std::string longest(100, 'x');
    const std::string bytes = Frame(1, "one") + Frame(2, "") + Frame(3, longest) + Frame(4, "four");
    // The header has 12 bytes: 12 ends a piece right behind the first one, 13 takes a body byte
    // along, and 112 is the longest frame allowed here.
    for (const std::size_t pieceSize : {1, 5, 12, 13, 112, 1000})
        EXPECT_THAT(Read(bytes, pieceSize, 100), testing::ElementsAre("1:one", "2:nothing", "3:" + longest, "4:four"))
            << pieceSize;
}

TEST(ReceiveBuffer, RefusesImpossibleSizes) {
    // -12 gives a total size of zero, 101 is one more than the buffer allows, and the last is the
    // largest whose total still fits an int.
    for (const int contentSize : {-1, -12, -13, 101, 0x7fffffff - 12}) {
        std::string header;
        Header(1, contentSize).Serialize(header);
        EXPECT_THROW(Read(header, 100, 100), std::length_error) << contentSize;
    }
}

}  // namespace
}  // namespace NetSystem
