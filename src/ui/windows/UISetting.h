#pragma once

#include "engine/ui/Canvas.h"
#include "ui/UIName.h"
#include "ui/windows/UISortingLayer.h"

/// How a window came to be where it is.
enum class UIState {
    Normal = 0,
    Backtrack = 1,  ///< it came back after a window that had taken its place
};

namespace Utility::UI {

class UIRootHandler;

/// What the window manager knows of a loaded window.
class UISetting {
public:
    /// Takes its choices from the fields of the window. Full-screen windows are always exclusive and come back.
    explicit UISetting(UIRootHandler& window);

    const UIName Name;
    const UISortingLayer SortingLayer;
    const bool DontDestroy;
    const bool Backtrack;
    const bool Exclusive;
    const bool ShowVFX;
    UIState State = UIState::Normal;
    const Engine::Ref<Engine::Canvas> Canvas;

    /// Null, and an error in the log, once the window was destroyed.
    UIRootHandler* RootHandle() const;
    bool IsAlive() const { return bool(_rootHandler); }

    /// Moves the window before the camera of all windows or out of its sight.
    void ShowUI(bool visible);
    bool IsShow() const;

private:
    const Engine::Ref<UIRootHandler> _rootHandler;
};

}  // namespace Utility::UI
