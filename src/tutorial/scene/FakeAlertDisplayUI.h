#pragma once

#include "tutorial/hooks/INewbieWindow.h"
#include "ui/windows/UIRootHandler.h"

class FiniteStateChanger;

/// An alert of the tutorial, which no detector has raised.
class FakeAlertDisplayUI : public Utility::UI::UIRootHandler, public INewbieWindow {
public:
    /// 0 shows the green alert, 1 the yellow and 2 the red one. Anything else closes the window.
    void InvokeByPerform(int subValue) override;

private:
    Engine::Field<FiniteStateChanger> _stateChanger{this, "_stateChanger"};
};
