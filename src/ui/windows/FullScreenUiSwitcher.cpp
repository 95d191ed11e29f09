/*
 * Passes full-screen and cut-scene events on as one inverted flag: receivers of
 * doWhenFullScreenUiShow get false when a full-screen window is reported and true when none is.
 */
#include "ui/windows/FullScreenUiSwitcher.h"

#include "engine/script/Hotfix.h"
#include "events/catalogue/CutsceneEvents.h"
#include "events/catalogue/WindowEvents.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(FullScreenUiSwitcher);

void FullScreenUiSwitcher::OnEnabled() {
    HOTFIX(OnEnabled);
    RegisterListener<FullScreenEvent>([this](FullScreenEvent& evt) { OnFullScreen(evt); });
    RegisterListener(&FullScreenUiSwitcher::OnCutscene);
    // The listeners above hear only what is sent from now on, so a window that is open already
    // must be asked for here. Without a manager nothing is raised.
    const auto* const windows = Utility::UI::UIManager::Instance();
    if (invokeWhenEnable && windows) OnFullScreen(windows->IsFullScreen());
}

void FullScreenUiSwitcher::OnFullScreen(bool isFullScreen) {
    HOTFIX(OnFullScreen, isFullScreen);
    doWhenFullScreenUiShow.Raise(!isFullScreen);
}

void FullScreenUiSwitcher::OnFullScreen(const FullScreenEvent& evt) {
    HOTFIX(OnFullScreen, evt);
    OnFullScreen(evt.IsFullScreen);
}

void FullScreenUiSwitcher::OnCutscene(const CutsceneShowEvent& evt) {
    HOTFIX(OnCutscene, evt);
    doWhenFullScreenUiShow.Raise(!evt.doClose);
}
