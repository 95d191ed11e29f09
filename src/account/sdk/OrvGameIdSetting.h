#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "core/singleton/LocalScriptableConfigSingleton.h"
#include "engine/template/Field.h"

namespace OrvSdk {

/// The SDK's game ids and keys; a settings asset that each release brings. The keys in our own content are stand-ins
/// that open nothing.
class OrvGameIdSetting : public LocalScriptableConfigSingleton<OrvGameIdSetting>, public Engine::FieldOwner {
public:
    /// Its last six digits are zero; a game id has its language, device and platform there.
    Engine::Field<std::uint64_t> ProductBase{this, "_productBase"};
    Engine::Field<std::uint64_t> ChinaMainLandId{this, "_chinaMainLandId"};
    Engine::Field<std::uint64_t> DefaultReleaseId{this, "_defaultReleaseId"};
    Engine::Field<std::uint64_t> DefaultBetaId{this, "_defaultBetaId"};
    Engine::Field<std::vector<std::pair<std::uint64_t, std::string>>> SecretKeys{this, "_secretKeys"};
};

}  // namespace OrvSdk
