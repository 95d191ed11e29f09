#pragma once

#include "engine/ui/ScrollRect.h"
#include "ui/binding/InvokeEvents.h"

/// Tells whether a scroll view shows the top or the bottom of its content, for arrows that lead there. Data binds
/// OnScrollPos to the changes of the view.
class ScrollRectListener : public Engine::Component {
public:
    /// The one on the same object when it is not set.
    Engine::Field<Engine::ScrollRect> scrollRect{this, "scrollRect", Engine::Unset::StaysEmpty};
    BoolInvokeEvent IsTopEvent{this, "IsTopEvent"};
    BoolInvokeEvent IsNotTopEvent{this, "IsNotTopEvent"};
    BoolInvokeEvent IsBottomEvent{this, "IsBottomEvent"};
    BoolInvokeEvent IsNotBottomEvent{this, "IsNotBottomEvent"};

    void Refresh();
    void OnScrollPos(Engine::Vector2 position);

    void OnStart() override { Refresh(); }

protected:
    /// What IsNotBottomEvent says.
    virtual bool CheckSendIsNotBottom(bool isBottom);
};
