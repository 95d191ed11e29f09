#pragma once

#include "events/component/BaseComponent.h"
#include "ui/binding/InvokeEvents.h"

class CutsceneShowEvent;
class FullScreenEvent;

/// Hides a part of a scene's interface while a full-screen window or a cut-scene covers the scene.
class FullScreenUiSwitcher : public BaseComponent {
public:
    /// Whether that part is to be seen.
    BoolInvokeEvent doWhenFullScreenUiShow{this, "doWhenFullScreenUiShow"};
    /// Looks at once whether a window covers the screen already.
    Engine::Field<bool> invokeWhenEnable{this, "invokeWhenEnable"};

    void OnFullScreen(bool isFullScreen);
    void OnFullScreen(const FullScreenEvent& evt);
    void OnCutscene(const CutsceneShowEvent& evt);

    void OnEnabled() override;

protected:
    void OnDisableFromBase() override { UnregisterAllEvent(); }
};
