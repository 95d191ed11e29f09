#pragma once

#include <cstdint>
#include <string>

enum class EErrorCode : std::int32_t;

namespace NetSystem {

/// Result codes as texts for logs and developers.
class ErrorCodeConverter {
public:
    /// "Reconnect token not match(60)", "5000(5000)".
    static std::string Convert(EErrorCode errorCode);

    /// What the code means, or its name where nobody has described it; empty for an unknown code.
    static std::string_view Describe(EErrorCode errorCode);
};

}  // namespace NetSystem
