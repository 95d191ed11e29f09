#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>

struct sockaddr;

namespace NetSystem {

enum class AddressFamily { IPv4, IPv6 };

/// The address of a machine.
class IPAddress {
public:
    static constexpr std::size_t MostBytes = 16;
    using Bytes = std::array<std::uint8_t, MostBytes>;

    /// An IPv4 address; `a` is the number that stands first.
    IPAddress(std::uint8_t a, std::uint8_t b, std::uint8_t c, std::uint8_t d) : _bytes{a, b, c, d} {}
    /// In network order; an IPv4 address takes the first four.
    IPAddress(AddressFamily family, const Bytes& bytes) : _family(family), _bytes(bytes) {}
    /// Reads "203.0.113.7" or "2001:db8::7".
    static std::optional<IPAddress> Parse(const std::string& text);
    static IPAddress Of(const sockaddr& address);
    /// Asks the system's name resolver, which may take seconds. Nothing, with an error in the log, for an unknown host.
    static std::optional<IPAddress> OfHost(const std::string& hostName, AddressFamily family);

    AddressFamily Family() const { return _family; }
    const Bytes& GetBytes() const { return _bytes; }
    std::string ToString() const;
    /// Whether it lies on the internet, and not on this machine or in the network around it.
    bool IsPublic() const;

    friend bool operator==(const IPAddress&, const IPAddress&) = default;

private:
    AddressFamily _family = AddressFamily::IPv4;
    Bytes _bytes{};
};

}  // namespace NetSystem
