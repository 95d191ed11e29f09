/*
 * Builds the game id for this installation and finds the secret key that goes with it. GetGameId
 * adds language, device and platform to a product base and accepts the sum only if the settings
 * hold a key for it; otherwise it logs an error and gives a default id. GetSecretKey searches the
 * same list, so a sum accepted here also has an entry there.
 */
#include "account/sdk/OrvGameId.h"

#include <algorithm>

#include "account/sdk/OrvGameIdSetting.h"
#include "app/settings/StaticGameSetting.h"
#include "core/log/Debug.h"
#include "core/singleton/LocalConfig.h"
#include "engine/device/Device.h"
#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"

LOCAL_CONFIG(OrvSdk::OrvGameIdSetting);

namespace OrvSdk {
namespace {

using CommonUtility::Debug;
using Utility::Log::LogTagEx;

ENGINE_ASSET(OrvGameIdSetting);

/// All empty when the build brings none.
const OrvGameIdSetting& Setting() {
    // Static, because the reference returned from here must outlive the call.
    static const OrvGameIdSetting none;
    const OrvGameIdSetting* const setting = OrvGameIdSetting::Instance();
    return setting ? *setting : none;
}

/// Null for an unknown id.
const std::string* FindSecretKey(std::uint64_t gameId) {
    const auto& keys = Setting().SecretKeys.Get();
    // A linear search; of two entries with the same id the first wins.
    const auto found = std::ranges::find(keys, gameId, [](const auto& entry) { return entry.first; });
    return found == keys.end() ? nullptr : &found->second;
}

}  // namespace

std::uint64_t OrvGameId::GetGameId(int languageId, bool beta) {
    HOTFIX_STATIC(OrvGameId, GetGameId, languageId, beta);
    const auto* const build = Utility::StaticGameSetting::Instance();
    // This id is chosen before the key check, so a missing key does not replace it with a default.
    if (build && build->ChinaMainLandVersion()) return Setting().ChinaMainLandId;
    // Language 3 on an Android release build adds 30000 + 2 + 200 = 30202 to the base, and its
    // beta build adds 30252. A language id above 99 would spill into the digits of the base.
    const std::uint64_t gameId = Setting().ProductBase + languageId * 10000 + Device(beta) + Platform() * 100;
    if (FindSecretKey(gameId)) return gameId;
    const std::uint64_t defaultId = DefaultGameId(beta);
    Debug::LogErrorFormat("Can't find GameId {0}. Use default GameId {1}.", gameId, defaultId, LogTagEx::OrvSdk);
    return defaultId;
}

std::string OrvGameId::GetSecretKey(std::uint64_t gameId) {
    HOTFIX_STATIC(OrvGameId, GetSecretKey, gameId);
    if (const std::string* const key = FindSecretKey(gameId)) return *key;
    Debug::LogErrorFormat("GameId not Find: {0}", gameId, LogTagEx::OrvSdk);
    return {};
}

int OrvGameId::Device(bool beta) {
    HOTFIX_STATIC(OrvGameId, Device, beta);
    const int device = [] {
        switch (Engine::Service<Engine::Device>().facts.platform) {
            case Engine::Platform::Android:
                return 2;
            case Engine::Platform::IOS:
                return 3;
            case Engine::Platform::Windows:
            case Engine::Platform::WindowsEditor:
                return 7;
            case Engine::Platform::MacEditor:
                return 8;
        }
        return 0;
    }();
    // The largest beta value is 8 + 50 = 58, which stays below the hundreds that hold the
    // platform.
    return beta ? device + 50 : device;
}

int OrvGameId::Platform() {
    HOTFIX_STATIC(OrvGameId, Platform);
    return Engine::Service<Engine::Device>().facts.platform == Engine::Platform::IOS ? 3 : 2;
}

std::uint64_t OrvGameId::DefaultGameId(bool beta) {
    HOTFIX_STATIC(OrvGameId, DefaultGameId, beta);
    return beta ? Setting().DefaultBetaId : Setting().DefaultReleaseId;
}

}  // namespace OrvSdk
