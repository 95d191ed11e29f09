#pragma once

#include "engine/ui/ScrollRect.h"

/// Lets a drag that begins on a list go on in another one, such as the page that holds the list: when it goes across
/// the list's direction, or the list is at an end. This is decided once, when the drag begins.
class UIDragPasser : public Engine::Component,
                     public Engine::BeginDragHandler,
                     public Engine::DragHandler,
                     public Engine::EndDragHandler {
public:
    Engine::Field<Engine::ScrollRect> m_Scroll{this, "m_Scroll", Engine::Unset::StaysEmpty};  ///< or the one beside it
    Engine::Field<Engine::ScrollRect> m_OtherScroll{this, "m_OtherScroll", Engine::Unset::StaysEmpty};
    // Positions from 0 to 1, beyond which the list is at an end.
    Engine::Field<float> m_MinThrehold{this, "m_MinThrehold"};
    Engine::Field<float> m_MaxThrehold{this, "m_MaxThrehold"};

    /// Whether a drag that begins with this event is passed.
    bool IsAllow(const Engine::PointerEvent& event) const;

    void OnCreated() override { CheckScrolls(); }
    void OnFieldSet(std::string_view name) override;
    void OnBeginDrag(Engine::PointerEvent& event) override;
    void OnDrag(Engine::PointerEvent& event) override;
    void OnEndDrag(Engine::PointerEvent& event) override;

private:
    void CheckScrolls();
    /// To the other list and to all that hears of drags beside it.
    template <class Handler>
    void Pass(void (Handler::*notice)(Engine::PointerEvent&), Engine::PointerEvent& event) const;

    bool m_Allow = false;  ///< the present drag is passed
};
