/*
 * Fills the panel's text fields and decides when the panel or its window is seen. Frame rate,
 * account id and screen size are polled in `OnFrame` about once a second, while version, game id
 * and checksum are written when the window is shown or an event arrives. Two kinds of visibility
 * are kept apart: open requests go through `UIManager` to the whole window, and the hide trigger
 * flips the object of `rootCanvas` inside it.
 */
#include "tools/console/panel/DebugUI.h"

#include <cmath>

#include "account/sdk/OrvGameId.h"
#include "account/sdk/OrvSdkCross.h"
#include "app/CommonNames.h"
#include "app/settings/StaticGameSetting.h"
#include "app/tables/TableEvents.h"
#include "core/text/ORVUtility.h"
#include "engine/device/Device.h"
#include "engine/ui/Text.h"
#include "player/debug/DebugEvents.h"
#include "resources/patch/PatchManager.h"
#include "services/localisation/LocalizationManager.h"
#include "ui/text/UITextHandler.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(DebugUI);
ENGINE_OPERATION(DebugUI, TriggerHideCheck);

using Utility::StaticGameSetting;

namespace {

// The rate is derived from the frame time, so one number keys the whole text: 16.8 ms gives 1000 /
// 16.8 = 59.5, written as 60.
void WriteFrameTime(std::string& text, const float& milliseconds) {
    text += "FPS: ";
    text += ORVUtility::QueryDigiTableString(std::lround(1000 / milliseconds));
    text += " (";
    ORVUtility::RoundDigits(text, milliseconds, 2);
    text += " ms)";
}

}  // namespace

DebugUI::DebugUI() : _fpsTextCache(50, &WriteFrameTime) {}

void DebugUI::OnCreated() {
    // The event type is named here because the handler takes no argument that would tell it.
    RegisterListener<InitLanguageEvent>(&DebugUI::OnLanguageInit);
    RegisterListener(&DebugUI::OnDataChecksumUpdate);
    RegisterListener(&DebugUI::OnDebugModeRequest);
    RegisterListener(&DebugUI::OnReceivedOpenRequest);
    UIRootHandler::OnCreated();
}

void DebugUI::OnStart() {
    DestroyUI();
}

void DebugUI::OnShow() {
    UIRootHandler::OnShow();
    // The hide trigger may have left the panel inactive, and showing the window has to undo that.
    rootCanvas->GetObject().SetActive(true);
    RefreshVersion();
    if (LocalizationManager::CurrentLanguageId() != 0) OnLanguageInit();  // the tables may have come before this window
}

void DebugUI::TriggerHideCheck(int value) {
    _hideModeTriggerCount += value;
    CheckHideTrigger();
}

// Four steps of 1 leave the count at 4 and change nothing; the fifth flips the panel and starts
// again from 0. Negative steps take the count back, but not below 0, so they cannot make a later
// flip harder to reach.
void DebugUI::CheckHideTrigger() {
    if (_hideModeTriggerCount > 4) {
        _hideModeTriggerCount = 0;
        Engine::SceneObject& panel = rootCanvas->GetObject();
        panel.SetActive(!panel.IsActiveSelf());
    } else {
        _hideModeTriggerCount = std::max(_hideModeTriggerCount, 0);
    }
}

void DebugUI::OnFrame() {
    _updateInterval += GetRuntime().Time().delta;
    // Counted before the division below, so the divisor is at least 1.
    ++_updateFrameCount;
    const auto* const sdk = OrvSdk::OrvSdkCross::Instance();
    // Without the SDK both counters run on, and the first figure shown is then the average over
    // the whole wait.
    if (_updateInterval <= 1 || !sdk) return;
    orvidField->SetText(sdk->OrvId());
    // To hundredths, so that the text changes only when it shows.
    _fpsTextCache.SetValue(std::round(_updateInterval * 100'000 / float(_updateFrameCount)) / 100);
    _fpsTextCache.UpdateTextHandler(fpsText.Get(), ORVUtility::Rewrite::WhenChanged);
    _updateFrameCount = 0;
    _updateInterval = 0;
    RefreshResolution();
}

void DebugUI::RefreshResolution() {
    const Engine::Screen& screen = Engine::Service<Engine::Device>().screen;
    std::string resolution = Core::Format("{0} x {1}", screen.width, screen.height);
    // Width and height alone decide whether the text is written again.
    if (resolution == _resolution) return;
    _resolution = std::move(resolution);
    resolutionText->SetText(
        Core::Format("{0}(DPI {1}) ({2}x{3})", _resolution, int(screen.dotsPerInch), screen.width, screen.height));
}

void DebugUI::RefreshVersion() {
    const auto* const patches = Utility::Resource::PatchManager::Instance();
    if (!patches) return;
    const BuildVersion& build = StaticGameSetting::InstanceOrDefault().BuildVersion();
    const ORVUtility::ApplicationVersion version = ORVUtility::GetApplicationVersion();
    const std::string number = Core::Format("{0}.{1}.{2}", version.major, version.minor, build.BuildNumber());
    const bool isCompiled = build.Scriptbackend() == BuildVersion::ScriptBackend::Compiled;
    // The compile mark, argument 4, stands before the build time, argument 3: a compiled build
    // ends in "I2C- " and the time, another in "- " and the time.
    versionField->SetText("Version: " + Core::Format("{0} {1} ({2}) {4}- {3}", number, build.ServerType(),
                                                     patches->AssetBundleVersion().Value(), build.BuildTime(),
                                                     isCompiled ? "I2C" : ""));
}

void DebugUI::OnLanguageInit() {
    const bool isBeta = StaticGameSetting::InstanceOrDefault().IsBeta();
    gameidField->SetText(
        Core::Format("GameID: {0}", OrvSdk::OrvGameId::GetGameId(LocalizationManager::CurrentLanguageId(), isBeta)));
}

void DebugUI::OnDataChecksumUpdate(const EventDataChecksumUpdate& event) {
    constexpr Engine::Color green{0, 1, 0, 1}, red{1, 0, 0, 1};
    dataMD5Check->SetText(Core::Format("Data MD5: ({0}):{1}", event.CheckPass ? "OK" : "FAIL", event.CheckSum));
    dataMD5Check->SetColor(event.CheckPass ? green : red);
}

void DebugUI::OnDebugModeRequest(const EventDebugModeRequest& event) {
    // One request counts as one step, so it takes five to flip the panel.
    if (event.Name == uiName()) TriggerHideCheck(1);
}

void DebugUI::OnReceivedOpenRequest(const EventUIOpenRequest& event) {
    if (event.Name != UIName::DebugUI && event.Name != UIName::PMUI) return;
    UIManager& windows = *UIManager::Instance();
    const bool isShown = windows.IsShow(event.Name);
    const bool isToggle = event.StateMode == EventUIOpenRequest::Mode::Toggle;
    // A toggle request with `State` true asks for the opposite of what is shown; with `State`
    // false it asks for what is already there and ends at the next check. Other requests name the
    // wanted state itself.
    const bool isWanted = isToggle ? event.State != isShown : event.State;
    if (isWanted == isShown) return;
    if (isWanted)
        windows.Show(event.Name, false);
    else
        windows.Hide(event.Name);
}
