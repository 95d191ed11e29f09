#pragma once

#include "engine/loop/Routine.h"
#include "engine/object/Data.h"
#include "ui/UIName.h"

namespace Utility::Newbie {

/// Opens a window for a lesson.
///
///     WindowOpening opening(UIName::SelectRoleUI);
///     co_await opening.Wait();
///     if (opening.HasOpened()) ...
///
/// The window manager refuses windows during a change of scene, so it is asked again afterwards. A window that arrives
/// when its lesson was broken off is closed.
class WindowOpening {
public:
    explicit WindowOpening(UIName name, Engine::DataPtr data = nullptr, bool isShowLoadingMask = false);
    ~WindowOpening();
    WindowOpening(const WindowOpening&) = delete;
    WindowOpening& operator=(const WindowOpening&) = delete;

    /// Ends when the window has opened, or cannot be loaded.
    Engine::Routine Wait();
    /// It may be closed again.
    bool HasOpened() const;

private:
    struct State;
    struct States;

    void Ask();

    const UIName _name;
    const Engine::DataPtr _data;
    const bool _isShowLoadingMask;
    State& _state;
};

}  // namespace Utility::Newbie
