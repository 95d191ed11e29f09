/*
 * Hands the drag notices of one list on to the handlers on another list's object. OnBeginDrag
 * settles the answer in m_Allow, and OnDrag and OnEndDrag rely on it, so the other list gets
 * either the whole drag or nothing of it.
 */
#include "ui/scroll/UIDragPasser.h"

#include <cmath>

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(UIDragPasser);

void UIDragPasser::CheckScrolls() {
    HOTFIX(CheckScrolls);
    if (!m_Scroll) m_Scroll = Get<Engine::ScrollRect>();
    // With one list in both fields, its notices would be passed back to the object they came from.
    if (m_OtherScroll.Get() == m_Scroll.Get()) m_OtherScroll = nullptr;
}

void UIDragPasser::OnFieldSet(std::string_view name) {
    HOTFIX(OnFieldSet, name);
    CheckScrolls();
}

bool UIDragPasser::IsAllow(const Engine::PointerEvent& event) const {
    HOTFIX(IsAllow, event);
    // A list that cannot move gives every drag away.
    if (!m_Scroll || (!m_Scroll->horizontal && !m_Scroll->vertical)) return true;
    const Engine::Vector2 delta = event.delta;
    // A list that scrolls both ways is judged by its horizontal axis alone.
    if (m_Scroll->horizontal) {
        if (std::abs(delta.y) > std::abs(delta.x)) return true;
        const float position = m_Scroll->NormalizedPosition(Engine::Axis::Horizontal);
        return (delta.x < 0 && position < m_MinThrehold) || (delta.x > 0 && position > m_MaxThrehold);
    }
    if (std::abs(delta.x) > std::abs(delta.y)) return true;
    const float position = m_Scroll->NormalizedPosition(Engine::Axis::Vertical);
    // With a lower bound of 0.02, an upward drag passes at 0.01 but stays with the list at 0.5.
    return (delta.y > 0 && position < m_MinThrehold) || (delta.y < 0 && position > m_MaxThrehold);
}

template <class Handler>
void UIDragPasser::Pass(void (Handler::*notice)(Engine::PointerEvent&), Engine::PointerEvent& event) const {
    if (!m_Allow || !m_OtherScroll) return;
    for (Handler* const handler : m_OtherScroll->GetObject().GetAll<Handler>()) (handler->*notice)(event);
}

void UIDragPasser::OnBeginDrag(Engine::PointerEvent& event) {
    HOTFIX(OnBeginDrag, event);
    m_Allow = IsAllow(event);
    Pass(&Engine::BeginDragHandler::OnBeginDrag, event);
}

void UIDragPasser::OnDrag(Engine::PointerEvent& event) {
    HOTFIX(OnDrag, event);
    Pass(&Engine::DragHandler::OnDrag, event);
}

void UIDragPasser::OnEndDrag(Engine::PointerEvent& event) {
    HOTFIX(OnEndDrag, event);
    Pass(&Engine::EndDragHandler::OnEndDrag, event);
}
