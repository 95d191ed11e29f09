/*
 * Connects two non-blocking sockets over loopback, sends a word each way and then hangs up at one
 * end. Before each step that could come too early, Wait holds the test until the socket is ready.
 */
#include "core/sockets/TcpSocket.h"

#include <gtest/gtest.h>

#include <system_error>

#include "core/sockets/ListeningPort.h"

namespace NetSystem {
namespace {

constexpr std::chrono::minutes Patience(1);

TEST(TcpSocketTest, CallersAndThoseWhoAreCalledHearEachOther) {
    // Port 0 lets the system choose a free one, which Number then tells.
    ListeningPort port(0, ListeningPort::Reach::AnyAddress);
    // Nobody has called yet, and Accept answers a negative number at once.
    EXPECT_LT(port.Accept(), 0);
    EXPECT_THROW(ListeningPort(port.Number(), ListeningPort::Reach::AnyAddress), std::system_error);

    TcpSocket caller(AddressFamily::IPv4, true);
    caller.BeginConnect(IPAddress(127, 0, 0, 1), port.Number());
    // A connection under way makes the socket writable when it is settled; only then may
    // EndConnect follow.
    ASSERT_TRUE(caller.Wait(true, Patience).write);
    caller.EndConnect();
    auto called = std::make_unique<TcpSocket>(port.Accept());
    for (const auto& [from, to] : {std::pair(&caller, called.get()), {called.get(), &caller}}) {
        EXPECT_EQ(from->Send("ahoy"), 4u);
        ASSERT_TRUE(to->Wait(false, Patience).read);
        char bytes[8];
        EXPECT_EQ(std::string_view(bytes, to->Receive(bytes).value()), "ahoy");
    }
    called.reset();
    ASSERT_TRUE(caller.Wait(false, Patience).read);
    char bytes[8];
    EXPECT_EQ(caller.Receive(bytes), 0u) << "the other end has hung up";
}

}  // namespace
}  // namespace NetSystem
