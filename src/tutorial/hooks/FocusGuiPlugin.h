#pragma once

#include "tutorial/hooks/FocusPluginBase.h"
#include "tutorial/hooks/IFocusGUIOffset.h"

namespace Utility::UI {
class UIRootHandler;
}

/// An element of a window that a lesson can point at while the window is shown.
class FocusGuiPlugin : public FocusPluginBase, public IFocusGUIOffset {
public:
    bool IsRunnable() const override;
    bool HasOffset() const override { return _hasOffset; }
    Engine::Vector3 Offset() const override { return _offset; }

private:
    Engine::Field<bool> _hasOffset{this, "_hasOffset"};
    Engine::Field<Engine::Vector3> _offset{this, "_offset"};
    mutable Engine::Ref<Utility::UI::UIRootHandler> _root;  ///< the window, once it was asked for
};
