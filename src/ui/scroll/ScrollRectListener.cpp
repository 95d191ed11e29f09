/*
 * Raises two pairs of opposite flags from the vertical position of a scroll view, at the start and
 * whenever a change of position is reported.
 */
#include "ui/scroll/ScrollRectListener.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(ScrollRectListener);

void ScrollRectListener::Refresh() {
    HOTFIX(Refresh);
    if (!scrollRect) scrollRect = Get<Engine::ScrollRect>();
    if (!scrollRect || !scrollRect->content) return;
    const bool scrolls = scrollRect->GetRect().Height() < scrollRect->content->Height();
    const float position = scrollRect->NormalizedPosition(Engine::Axis::Vertical);
    // Position 1 is the top and 0 the bottom. Content that fits the view counts as both at once.
    const bool isTop = !scrolls || position >= 0.99f, isBottom = !scrolls || position <= 0.01f;
    IsTopEvent.Raise(isTop);
    IsNotTopEvent.Raise(!isTop);
    IsBottomEvent.Raise(isBottom);
    IsNotBottomEvent.Raise(CheckSendIsNotBottom(isBottom));
}

void ScrollRectListener::OnScrollPos(Engine::Vector2 position) {
    HOTFIX(OnScrollPos, position);
    Refresh();
}

bool ScrollRectListener::CheckSendIsNotBottom(bool isBottom) {
    HOTFIX(CheckSendIsNotBottom, isBottom);
    return !isBottom;
}
