/*
 * Carries out what the controls and keys of the developers' panel ask for, mostly by handing it on
 * to the service or manager concerned. `OnStart` makes this component the one `Instance` returns
 * and creates the log view from its template; `OnDestroyFromBase` takes both back. Demo mode and
 * free camera live in the shared `DemoSwitches`, not here, and `OnFrame` reads the keys while demo
 * mode is on. Windows are opened by sending `EventUIOpenRequest`, whereas hiding for recordings
 * works directly on window roots and canvases.
 */
#include "tools/console/panel/DebugUIExtension.h"

#include "app/CommonNames.h"
#include "app/GameApp.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SceneManagerUtility.h"
#include "app/subsystems/SystemManager.h"
#include "app/web/WebViewManager.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/template/Template.h"
#include "engine/ui/InputField.h"
#include "player/debug/DebugEvents.h"
#include "render/devtools/DemoSwitches.h"
#include "render/environment/GlobalEnvironment.h"
#include "render/post/PostRenderManager.h"
#include "resources/bundles/AssetBundleManager.h"
#include "resources/patch/PatchManager.h"
#include "tools/console/DeveloperTools.h"
#include "tools/console/panel/DebugLogView.h"
#include "tools/console/panel/DebugUI.h"
#include "tools/console/panel/TileDump.h"
#include "ui/switches/SwitchCenter.h"
#include "ui/windows/UIManager.h"
#include "ui/windows/UISetting.h"

ENGINE_COMPONENT(DebugUIExtension);
ENGINE_OPERATION(DebugUIExtension, SetFreeCam);
ENGINE_OPERATION(DebugUIExtension, SwitchDemoMode);
ENGINE_OPERATION(DebugUIExtension, ToggoleDemoMode);
ENGINE_OPERATION(DebugUIExtension, SetDebugConsole);
ENGINE_OPERATION(DebugUIExtension, ToggleDebugConsole);
ENGINE_OPERATION(DebugUIExtension, TogglePMControl);
ENGINE_OPERATION(DebugUIExtension, SetPMControl);
ENGINE_OPERATION(DebugUIExtension, ToggleMainUIControl);
ENGINE_OPERATION(DebugUIExtension, DemoToggoleUI);
ENGINE_OPERATION(DebugUIExtension, DisableUI);
ENGINE_OPERATION(DebugUIExtension, EnableUI);
ENGINE_OPERATION(DebugUIExtension, SetTargetFrameRate);
ENGINE_OPERATION(DebugUIExtension, SetPostRenderQuality);
ENGINE_OPERATION(DebugUIExtension, AllowGLES2Ocean);
ENGINE_OPERATION(DebugUIExtension, EnableErrorCodeDisplay);
ENGINE_OPERATION(DebugUIExtension, ShowDebugInfo);
ENGINE_OPERATION(DebugUIExtension, BackLevel0);
ENGINE_OPERATION(DebugUIExtension, UnloadAssetBundleAndBackLevel0);
ENGINE_OPERATION(DebugUIExtension, CheckAssetBundle);
ENGINE_OPERATION(DebugUIExtension, OpenWebURL);
ENGINE_OPERATION(DebugUIExtension, OpenWebView);
ENGINE_OPERATION(DebugUIExtension, DumpGuildBuildingTapUIInfo);
ENGINE_OPERATION(DebugUIExtension, DumpCapitalInfoUIInfo);

namespace {

// Holds the component that started last, for `Instance` to find.
struct PresentExtension {
    Engine::Ref<DebugUIExtension> component;
};

// With `Toggle`, a true state flips the window; with `Normal`, the state is the one wanted.
void AskForWindow(UIName name, bool state, EventUIOpenRequest::Mode mode) {
    EventSystem::Instance().SendEvent(EventUIOpenRequest::Alloc(state, mode, name));
}

}  // namespace

// Null until a panel has run `OnStart`, and again once that panel is destroyed.
DebugUIExtension* DebugUIExtension::Instance() {
    return Engine::Service<PresentExtension>().component;
}

void DebugUIExtension::OnStart() {
    GetRuntime().Service<PresentExtension>().component = this;
    _debugUI = Get<DebugUI>();
    // Without a template `_debugConsole` stays null, and the methods for the log do nothing.
    if (!debugConsoleTemplate.Get()) return;
    _debugConsole = debugConsoleTemplate->get()->Instantiate().Get<DebugLogView>();
    // The log view outlives scene changes, which is why `OnDestroyFromBase` has to destroy it
    // explicitly.
    _debugConsole->GetObject().SurviveSceneLoads();
    SetDebugConsole(false);
}

void DebugUIExtension::OnDestroyFromBase() {
    auto& present = GetRuntime().Service<PresentExtension>().component;
    // If another panel has started since, the entry and the switches belong to that one and must
    // be left alone.
    if (present == this) {
        present = nullptr;
        // Back to the defaults, so that demo mode and free camera do not outlast the panel.
        GetRuntime().Service<DemoSwitches>() = {};
    }
    if (_debugConsole) _debugConsole->GetObject().Destroy();
}

// The demo mode.

bool DebugUIExtension::DemoMode() const {
    return GetRuntime().Service<DemoSwitches>().DemoMode;
}

void DebugUIExtension::SwitchDemoMode(bool demoMode) {
    GetRuntime().Service<DemoSwitches>().DemoMode = demoMode;
}

void DebugUIExtension::ToggoleDemoMode() {
    SwitchDemoMode(!DemoMode());
}

bool DebugUIExtension::FreeCam() const {
    return GetRuntime().Service<DemoSwitches>().FreeCam;
}

void DebugUIExtension::SetFreeCam(bool isFree) {
    GetRuntime().Service<DemoSwitches>().FreeCam = isFree;
}

void DebugUIExtension::OnFrame() {
    using Engine::Key;
    constexpr float holdSeconds = 0.5f;
    if (!DemoMode()) return;
    const auto& input = GetRuntime().Service<Engine::Input>();
    if (!input.IsHeld(Key::Shift)) {
        _scanDeltaTime = 0;
        return;
    }
    _scanDeltaTime += GetRuntime().Time().delta;
    if (_scanDeltaTime < holdSeconds) return;
    if (input.WasReleased(Key::P)) TogglePMControl();
    if (input.WasReleased(Key::H)) DemoToggoleUI(false);
    if (input.WasReleased(Key::S)) DemoToggoleUI(true);
    if (input.WasReleased(Key::C)) SetFreeCam(!FreeCam());
    if (input.WasReleased(Key::D) && _debugUI) {
        // Flips the same object as the hide trigger of `DebugUI`, but at once and without touching
        // its count.
        Engine::SceneObject& panel = _debugUI->RootCanvas()->GetObject();
        panel.SetActive(!panel.IsActiveSelf());
    }
}

// Windows.

void DebugUIExtension::SetDebugConsole(bool enable) {
    if (!_debugConsole) return;
    // The log closes in both cases; `enable` decides about the popup alone.
    _debugConsole->ShowLogWindow(false);
    _debugConsole->ShowPopup(enable);
}

void DebugUIExtension::ToggleDebugConsole() {
    // Goes by the log window, not the popup: an open log is put away together with the popup, and
    // otherwise the popup is brought out or stays.
    if (_debugConsole) SetDebugConsole(!_debugConsole->IsLogWindowVisible());
}

void DebugUIExtension::TogglePMControl() {
    AskForWindow(UIName::PMUI, true, EventUIOpenRequest::Mode::Toggle);
}

void DebugUIExtension::SetPMControl(bool enable) {
    AskForWindow(UIName::PMUI, enable, EventUIOpenRequest::Mode::Normal);
}

void DebugUIExtension::ToggleMainUIControl() {
    AskForWindow(UIName::MainUI, true, EventUIOpenRequest::Mode::Toggle);
}

void DebugUIExtension::DemoToggoleUI(bool show) {
    const UIManager& windows = *UIManager::Instance();
    // A window that has no setting or is not alive is passed over, not loaded.
    if (const auto* const port = windows.GetSetting(UIName::MainUI); port && port->IsAlive())
        port->RootHandle()->GetObject().SetActive(show);
    if (auto* const console = windows.GetSetting(UIName::PMUI); console && console->IsAlive()) {
        console->ShowUI(show);
        if (show) console->RootHandle()->SetEnabled(true);  // a window that is off cannot be closed
    }
}

// Switches the canvases under every active root, except roots that carry `DebugUI` or
// `DeveloperTools`. The objects themselves stay active: a root made inactive here would be skipped
// by the check below, and `EnableUI` could not bring it back.
void DebugUIExtension::ShowOrHideAll(bool isVisible) {
    constexpr auto Include = Engine::Inactive::Include;
    for (const auto& scene : GetRuntime().GetScenes().All())
        for (const Engine::Transform* const root : scene->Roots()) {
            const Engine::SceneObject& object = root->GetObject();
            // The originals of all windows are inactive, and somebody has to bring the others back.
            if (!object.IsActive() || object.Get<DebugUI>() || object.Get<DeveloperTools>()) continue;
            // Inactive children are included, so a part that is activated later already has its
            // canvas in the chosen state.
            for (Engine::Canvas* const canvas : object.GetAllInChildren<Engine::Canvas>(Include))
                canvas->SetEnabled(isVisible);
        }
}

void DebugUIExtension::DisableUI() {
    ShowOrHideAll(false);
}

void DebugUIExtension::EnableUI() {
    ShowOrHideAll(true);
}

// Drawing.

void DebugUIExtension::SetTargetFrameRate(int fps) {
    GetRuntime().SetTargetFrameRate(fps);
}

// Level 1 gives 2048 by 2048, level 2 gives 1024, and level 3 gives 682, as the division drops the
// remainder. Level 0 is handled first because it cannot be a divisor.
void DebugUIExtension::SetPostRenderQuality(int level) {
    const Engine::Screen& screen = GetRuntime().Service<Engine::Device>().screen;
    PostRenderManager& rendering = *PostRenderManager::Instance();
    if (level == 0)
        rendering.ReInitialize(screen.width, screen.height);
    else
        rendering.ReInitialize(2048 / level, 2048 / level);
}

void DebugUIExtension::AllowGLES2Ocean() {
    // Before the environment is set up this does nothing, and the request is not remembered.
    if (GlobalEnvironment::IsInitialized()) GlobalEnvironment::Instance()->allowTestGLES2Ocean = true;
}

// The application.

void DebugUIExtension::EnableErrorCodeDisplay(bool enable) {
    GameApp::SetEnableErroCodeDisplay(enable);
}

void DebugUIExtension::ShowDebugInfo(bool show) {
    // Needs a `SwitchCenter` that `Get` can find from this component.
    Get<SwitchCenter>()->PropertyValueChange(PropertyObserve::PropertyKey::DebugInfoSwitch, show);
}

void DebugUIExtension::BackLevel0() {
    Utility::Scene::SceneManagerUtility::ForceGoToLevel0(*SceneManager::Instance());
}

void DebugUIExtension::UnloadAssetBundleAndBackLevel0() {
    // Returns before the work is done; the rest goes on in the started task.
    StartTask(UpdateContentAndBackLevel0());
}

// Each update is awaited in turn, so the way back to level 0 begins after both the first bundle
// and the manifest have been dealt with.
Engine::Routine DebugUIExtension::UpdateContentAndBackLevel0() {
    co_await Utility::Resource::PatchManager::Instance()->UpdateFirstBundle();
    co_await Utility::Resource::AssetBundleManager::Instance()->UpdateManifest();
    BackLevel0();
}

void DebugUIExtension::CheckAssetBundle() {
    SystemManager::Instance()->CheckNewAssetbundle();
}

// An unset input field counts like an empty one: both give `testPage`.
std::string DebugUIExtension::WebAddress() const {
    return webviewUrl && !webviewUrl->GetText().empty() ? webviewUrl->GetText() : testPage.Get();
}

void DebugUIExtension::OpenWebURL() {
    GetRuntime().Service<Engine::Device>().OpenPage(WebAddress());
}

void DebugUIExtension::OpenWebView() {
    WebViewManager::Instance()->OpenURL(WebAddress());
}

void DebugUIExtension::DumpGuildBuildingTapUIInfo() {
    // The window's name tells the dump which open window to look at.
    DumpGuildBuilding(UIName::WorldBuildingTapUI);
}

void DebugUIExtension::DumpCapitalInfoUIInfo() {
    DumpCapital(UIName::CapitalProfileUI);
}
