/*
 * Reads a configured service time as a moment on the device's clock and picks the download address
 * by platform; the two functions share no state.
 */
#include "app/loading/ServiceConfig.h"

#include "account/sdk/OrvSdkRecords.h"
#include "app/settings/StaticGameSetting.h"
#include "engine/device/Device.h"

Core::DateTime ServiceTimeToLocal(std::string_view text) {
    constexpr double hoursBehindUtc = 5;
    const auto time = Core::DateTime::Parse(text);
    if (!time) throw std::invalid_argument("\"" + std::string(text) + "\" is no date and time");
    // Marking the value as UTC before the shift lets ToLocalTime convert from UTC: a configured
    // 20:00 becomes 01:00 UTC on the next day, then local time.
    return time->WithKind(Core::DateTimeKind::Utc).AddHours(hoursBehindUtc).ToLocalTime();
}

std::string DownloadPage(const OrvSdk::CustomConfig& config) {
    switch (Engine::Service<Engine::Device>().facts.platform) {
        case Engine::Platform::Android:
            return config.Update.googleUrl;
        case Engine::Platform::IOS:
            return config.Update.appleUrl;
        default:
            // Platforms other than Android and iOS take the address from the static game settings,
            // or an empty one while those have no instance.
            const auto* const setting = Utility::StaticGameSetting::Instance();
            return setting ? setting->GetApkUrl() : "";
    }
}
