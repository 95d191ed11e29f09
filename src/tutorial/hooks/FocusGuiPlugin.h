#pragma once

#include "tutorial/hooks/FocusPluginBase.h"

namespace Utility::UI {
class UIRootHandler;
}

/// An element of a window that a lesson can point at while the window is shown.
class FocusGuiPlugin : public FocusPluginBase {
public:
    bool IsRunnable() const override;

private:
    mutable Engine::Ref<Utility::UI::UIRootHandler> _root;  ///< the window, once it was asked for
};
