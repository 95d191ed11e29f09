/*
 * Turns the pointer calls that reach a component into lists of functions, one list for each kind
 * of notice. Add puts a function into the list of its notice, and the On methods raise the list
 * that belongs to them. Hears looks at the same lists, so adding or removing a function also
 * changes which notices stop at this object.
 */
#pragma once

#include <array>

#include "engine/object/Callback.h"
#include "engine/object/Component.h"
#include "engine/ui/PointerEvents.h"

namespace Engine {

/// Passes the pointer's notices on its object to functions that are added at run time. Notices without a function go on
/// upwards as if the relay were not there.
class PointerRelay final : public Component,
                           public PointerDownHandler,
                           public PointerUpHandler,
                           public PointerClickHandler,
                           public DragPossibleHandler,
                           public BeginDragHandler,
                           public DragHandler,
                           public EndDragHandler,
                           public PointerEnterHandler,
                           public PointerExitHandler,
                           public WheelHandler,
                           public SelectHandler,
                           public DeselectHandler {
public:
    using Function = Callback<void(PointerEvent&)>;
    using Id = CallbackList<PointerEvent&>::Id;

    /// Selecting and deselecting come with an empty event.
    Id Add(PointerNotice notice, Function function) { return List(notice).Add(std::move(function)); }
    template <class Owner, class Method>
    Id Add(PointerNotice notice, Owner* owner, Method method) {
        return List(notice).Add(owner, std::move(method));
    }
    // Looks only in the list of this notice, so it must be the notice that was given to Add.
    void Remove(PointerNotice notice, Id id) { List(notice).Remove(id); }

    // A relay with functions for BeginDrag or EndDrag alone answers yes to Drag as well; OnDrag
    // then raises an empty list.
    bool Hears(PointerNotice notice) const override;

    void OnPointerDown(PointerEvent& event) override { List(PointerNotice::Down).Raise(event); }
    void OnPointerUp(PointerEvent& event) override { List(PointerNotice::Up).Raise(event); }
    void OnPointerClick(PointerEvent& event) override { List(PointerNotice::Click).Raise(event); }
    // Functions get the caller's own event, so one that clears useDragThreshold here changes it
    // for the caller too.
    void OnDragPossible(PointerEvent& event) override { List(PointerNotice::DragPossible).Raise(event); }
    void OnBeginDrag(PointerEvent& event) override { List(PointerNotice::BeginDrag).Raise(event); }
    void OnDrag(PointerEvent& event) override { List(PointerNotice::Drag).Raise(event); }
    void OnEndDrag(PointerEvent& event) override { List(PointerNotice::EndDrag).Raise(event); }
    void OnPointerEnter(PointerEvent& event) override { List(PointerNotice::Enter).Raise(event); }
    void OnPointerExit(PointerEvent& event) override { List(PointerNotice::Exit).Raise(event); }
    void OnWheel(PointerEvent& event) override { List(PointerNotice::Wheel).Raise(event); }
    // The interface hands over no event for these two, so they make one to fit the signature that
    // all lists share.
    void OnSelect() override;
    void OnDeselect() override;

private:
    CallbackList<PointerEvent&>& List(PointerNotice notice) { return _lists[std::size_t(notice)]; }

    // The notice is the index, which needs Deselect to remain the last enumerator: its value 11
    // gives 12 lists. A notice added behind it would lie outside the array.
    std::array<CallbackList<PointerEvent&>, std::size_t(PointerNotice::Deselect) + 1> _lists;
};

}  // namespace Engine
