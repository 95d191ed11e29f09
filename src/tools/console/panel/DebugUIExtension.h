#pragma once

#include <memory>
#include <string>

#include "engine/template/Field.h"
#include "engine/template/Template.h"
#include "events/component/BaseComponent.h"

class DebugLogView;
class DebugUI;

namespace Engine {
class InputField;
}

/// What the controls of the developers' panel do, and their keys: in the demo mode, once the Shift key was held for
/// half a second, P opens and closes the console, H and S hide and show the interface, C frees the camera, and D shows
/// and hides the panel, each as it is let go.
class DebugUIExtension : public BaseComponent {
public:
    /// Null without a panel.
    static DebugUIExtension* Instance();

    /// A screen for recordings, without names and bars. The game reads both in `DemoSwitches`.
    bool DemoMode() const;
    /// In the demo mode keys turn the camera.
    bool FreeCam() const;
    void SetFreeCam(bool isFree);
    void SwitchDemoMode(bool demoMode);
    void ToggoleDemoMode();

    // Windows.
    /// Brings out the button that opens the log, or puts log and button away.
    void SetDebugConsole(bool enable);
    void ToggleDebugConsole();
    void TogglePMControl();
    void SetPMControl(bool enable);
    void ToggleMainUIControl();
    /// The main window and the console.
    void DemoToggoleUI(bool show);
    // Every canvas but that of this panel.
    void DisableUI();
    void EnableUI();

    // Drawing.
    void SetTargetFrameRate(int fps);
    /// At 0 the scene is drawn in the size of the screen, otherwise in a square of 2048 pixels, divided by the level.
    void SetPostRenderQuality(int level);
    /// Lets the settings screen offer its last quality.
    void AllowGLES2Ocean();

    // The application.
    /// From the next connection on.
    void EnableErrorCodeDisplay(bool enable);
    /// Windows then tell the ids of what they list.
    void ShowDebugInfo(bool show);
    void BackLevel0();
    /// First brings the lists of the content up to date.
    void UnloadAssetBundleAndBackLevel0();
    void CheckAssetBundle();

    // The address that was typed, or else a test page.
    void OpenWebURL();
    void OpenWebView();

    // Write what the open window is about to the log.
    void DumpGuildBuildingTapUIInfo();
    void DumpCapitalInfoUIInfo();

    void OnStart() override;
    void OnFrame() override;

private:
    void ShowOrHideAll(bool isVisible);
    Engine::Routine UpdateContentAndBackLevel0();
    std::string WebAddress() const;

    void OnDestroyFromBase() override;

    Engine::Field<Engine::InputField> webviewUrl{this, "webviewUrl"};
    Engine::Field<std::string> testPage{this, "testPage"};
    Engine::Field<std::shared_ptr<Engine::Template>> debugConsoleTemplate{this, "debugConsoleTemplate"};

    Engine::Ref<DebugUI> _debugUI;
    Engine::Ref<DebugLogView> _debugConsole;
    float _scanDeltaTime = 0;  ///< for how long the Shift key has been held, in seconds
};
