/*
 * Checks that IPv4 and IPv6 literals and a host name become addresses, while an empty name gives
 * no address and a complaint.
 */
#include "net/connection/HostAddressHelper.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"

namespace NetSystem {
namespace {

TEST(HostAddressHelper, FindsServers) {
    const Engine::TestWorld world;
    EXPECT_EQ(HostAddressHelper::GetServerIP("203.0.113.7"), IPAddress(203, 0, 113, 7));
    EXPECT_EQ(HostAddressHelper::GetServerIP("2001:db8::7", AddressFamily::IPv6)->ToString(), "2001:db8::7");
    EXPECT_EQ(HostAddressHelper::GetServerIP("localhost"), IPAddress(127, 0, 0, 1));
    // Looked at before the empty name is tried, so the complaint below can come from that alone.
    EXPECT_THAT(world.complaints, testing::IsEmpty());

    EXPECT_EQ(HostAddressHelper::GetServerIP(""), std::nullopt);
    EXPECT_THAT(world.complaints, testing::ElementsAre(testing::HasSubstr("Can't get IP address")));
}

}  // namespace
}  // namespace NetSystem
