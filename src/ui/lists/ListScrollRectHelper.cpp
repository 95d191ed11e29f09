/*
 * Watches the rect it stands on and marks the list for a refresh when the extent across the scroll
 * direction differs from the last one seen. Setup has to come first: until then a resize is
 * ignored, and a new direction is refused with an error.
 */
#include "ui/lists/ListScrollRectHelper.h"

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(ListScrollRectHelper);

void ListScrollRectHelper::OnCreated() {
    HOTFIX(OnCreated);
    GetTransform().AsRect()->onResized.Add(this, &ListScrollRectHelper::OnResized);
}

void ListScrollRectHelper::Setup(ListScrollRect& list) {
    HOTFIX(Setup, list);
    _listScrollRect = list;
    SetScrollDirection(list.ScrollDir());
}

void ListScrollRectHelper::SetScrollDirection(ListScrollRect::ScrollDirection direction) {
    HOTFIX(SetScrollDirection, direction);
    if (!_listScrollRect) {
        GetRuntime().GetLog().Write(
            Engine::LogLevel::Error,
            "No ListScrollRect set in ListScrollRectHelper when trying to set the scroll direction.");
        return;
    }
    _scrollDirection = direction;
    // Measured anew because the other axis may count now; otherwise the next resize would compare
    // a width with a height.
    _lastSize = GetSize();
}

float ListScrollRectHelper::GetSize() const {
    HOTFIX(GetSize);
    const Engine::RectTransform& content = *GetTransform().AsRect();
    return _scrollDirection == ListScrollRect::ScrollDirection::Vertical ? content.Width() : content.Height();
}

void ListScrollRectHelper::OnResized() {
    HOTFIX(OnResized);
    if (!_listScrollRect || GetSize() == _lastSize) return;
    _lastSize = GetSize();
    _listScrollRect->SetMarkForRefresh(true);
}
