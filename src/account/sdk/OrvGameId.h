#pragma once

#include <cstdint>
#include <string>

namespace OrvSdk {

/// The id under which the SDK knows this installation: it tells the language, the device and the platform.
class OrvGameId {
public:
    /// The default id when the SDK has no key for this language.
    static std::uint64_t GetGameId(int languageId, bool beta);
    /// Empty for an unknown id.
    static std::string GetSecretKey(std::uint64_t gameId);

    // The parts of an id.
    static int Device(bool beta);
    static int Platform();
    static std::uint64_t DefaultGameId(bool beta);
};

}  // namespace OrvSdk
