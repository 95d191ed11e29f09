/*
 * Builds the version line and keeps it current. OnEnabled shows the application's version at once
 * and starts a routine that waits for the first content bundle. From then on the content version
 * is part of the text, a listener follows its changes, and taps can switch the build number. All
 * these paths end in UpdateVersion, which composes the whole text anew.
 */
#include "account/screens/startup/GameVersionUI.h"

#include "app/CommonNames.h"
#include "app/settings/StaticGameSetting.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "resources/patch/PatchManager.h"
#include "services/localisation/LocalizationManager.h"

using Utility::Resource::PatchManager;

ENGINE_COMPONENT(GameVersionUI);

void GameVersionUI::OnEnabled() {
    HOTFIX(OnEnabled);
    if (!handler) return;
    UpdateVersion();  // the language may be another one by now
    if (!_knowsContent) StartTask(ShowContentVersion());
}

Engine::Routine GameVersionUI::ShowContentVersion() {
    HOTFIX_ROUTINE(ShowContentVersion);
    PatchManager& patches = *PatchManager::Instance();
    // Until then there is no content version to show, and UpdateVersion leaves out the brackets.
    co_await Engine::Until([&patches] { return patches.IsFirstBundleDownloaded(); });
    // Keeps later calls of OnEnabled from starting the routine and adding a second listener.
    _knowsContent = true;
    UpdateVersion();
    _versionListener =
        patches.AssetBundleVersion().AddValueChangeListener(&GameVersionUI::OnAssetBundleVersionChanged, this);
    // Lets the text receive taps, which it needs for OnTap.
    handler->raycastTarget = true;
}

void GameVersionUI::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    // There is no listener if the first bundle never came. Otherwise it must go, or a version
    // change would call a destroyed component.
    if (_versionListener) _versionListener->Unregister();
}

void GameVersionUI::OnAssetBundleVersionChanged() {
    HOTFIX(OnAssetBundleVersionChanged);
    UpdateVersion();
}

void GameVersionUI::UpdateVersion() {
    HOTFIX(UpdateVersion);
    const ORVUtility::ApplicationVersion version = ORVUtility::GetApplicationVersion();
    std::string text = Core::Format("{0}{1}.{2}.{3}", LocalizationManager::GetTextValue("{MainUI_Version}"),
                                    version.major, version.minor, version.patch);
    const PatchManager& patches = *PatchManager::Instance();
    if (patches.IsFirstBundleDownloaded()) text += Core::Format("({0})", patches.AssetBundleVersion().Value());
    const auto* const setting = Utility::StaticGameSetting::Instance();
    if (showBuildNumber && setting) text += Core::Format(" Build {0}", setting->BuildVersion().BuildNumber());
    handler->SetText(text);
}

void GameVersionUI::ToggleBuildNumber() {
    HOTFIX(ToggleBuildNumber);
    showBuildNumber = !showBuildNumber;
    UpdateVersion();
}

void GameVersionUI::OnTap() {
    HOTFIX(OnTap);
    // The first two taps only count; the third resets the count and toggles. No time limit
    // applies, so slow taps add up as well.
    if (++_tapCount < 3) return;
    _tapCount = 0;
    ToggleBuildNumber();
}
