#pragma once

#include <string>

/// Which protocol definition a program was built with.
struct ProtocolVersion {
    std::string HashCode;        ///< of the client's own part
    std::string CommonHashCode;  ///< of the part that all programs share
    std::string CreatedTime;

    /// Whether both speak the same protocol, whenever the definitions were made.
    bool Match(const ProtocolVersion& other) const {
        return HashCode == other.HashCode && CommonHashCode == other.CommonHashCode;
    }
};
