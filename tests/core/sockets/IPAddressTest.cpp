/*
 * Checks that IsPublic tells addresses of the open internet from private, loopback, link-local,
 * multicast and unspecified ones.
 */
#include "core/sockets/IPAddress.h"

#include <gtest/gtest.h>

namespace NetSystem {
namespace {

TEST(IPAddressTest, TellsTheInternetFromTheNetworkAround) {
    // Several lie just outside a private or shared range; the last two are IPv6 forms that carry a
    // public IPv4 address.
    for (const char* number : {"8.8.8.8", "172.15.0.1", "172.32.0.1", "100.128.0.1", "192.167.0.1", "2606:4700::1",
                               "::ffff:8.8.8.8", "64:ff9b::808:808"})
        EXPECT_TRUE(IPAddress::Parse(number).value().IsPublic()) << number;
    // Here too the IPv4 address carried inside decides.
    for (const char* number : {"0.0.0.0", "10.1.2.3", "127.0.0.1", "100.64.0.1", "169.254.169.254", "172.16.0.1",
                               "172.31.255.255", "192.168.1.1", "224.0.0.1", "255.255.255.255", "::", "::1", "fe80::1",
                               "fd00::1", "ff02::1", "::ffff:127.0.0.1", "64:ff9b::a00:1"})
        EXPECT_FALSE(IPAddress::Parse(number).value().IsPublic()) << number;
}

}  // namespace
}  // namespace NetSystem
