#pragma once

#include "tutorial/hooks/NewbieBehaviour.h"

namespace Utility::UI {
class UIRootHandler;
}

/// An element of a window that a lesson can point at while the window is shown.
class FocusGuiPlugin : public NewbieBehaviour {
public:
    bool IsRunnable() const override;
    /// Nothing has to happen first.
    Engine::Routine Execute(const TableManager::PerformSetting& setting) override;

private:
    mutable Engine::Ref<Utility::UI::UIRootHandler> _root;  ///< the window, once it was asked for
};
