/*
 * Lets the PatchManager judge the versions in the remote configuration and, when an update is due,
 * shows one message box for it. Whether the update is forced decides the text and is passed on to
 * the box. The caller gets the verdict and must itself hold or continue the start-up.
 */
#include "app/loading/AppUpdateBox.h"

#include "account/sdk/OrvSdkRecords.h"
#include "app/CommonNames.h"
#include "app/settings/StaticGameSetting.h"
#include "engine/device/Device.h"
#include "resources/patch/PatchManager.h"
#include "ui/messages/MessageBoxManager.h"

using Utility::Resource::AppUpdate;

namespace {

/// Where the newer application for this device is to be had.
std::string DownloadPage(const OrvSdk::CustomConfig& config) {
    switch (Engine::Service<Engine::Device>().facts.platform) {
        case Engine::Platform::Android:
            return config.Update.googleUrl;
        case Engine::Platform::IOS:
            return config.Update.appleUrl;
        default:
            // Other platforms take the address from the static setting; when that is missing, the
            // address is empty.
            const auto* const setting = Utility::StaticGameSetting::Instance();
            return setting ? setting->GetApkUrl() : "";
    }
}

}  // namespace

AppUpdate ShowAppUpdateBox(const std::string& name, const OrvSdk::CustomConfig& config,
                           MessageBoxRequest::Action onSkip) {
    const AppUpdate update =
        Utility::Resource::PatchManager::CheckForceUpdateApp(config.LoginBox.version, config.LoginBox.forceVersion);
    // No box appears and onSkip is not called, so the caller has to go on by itself.
    if (update == AppUpdate::None) return update;
    const bool isForced = update == AppUpdate::Forced;
    const OrvSdk::MessageContent& texts = config.Messages.content;
    Utility::MessageBoxManager::Instance()->Show(MessageBoxRequest::CreateUpdateApp(
        name, isForced ? texts.forceUpdate : texts.update, DownloadPage(config), isForced, std::move(onSkip)));
    return update;
}
