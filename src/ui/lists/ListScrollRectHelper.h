#pragma once

#include "ui/lists/ListScrollRect.h"

/// Stands on a list's content and has the list refreshed when the room across its direction changes.
class ListScrollRectHelper : public Engine::Component {
public:
    using Requires = Engine::Companions<Engine::RectTransform>;

    void Setup(ListScrollRect& list);
    void SetScrollDirection(ListScrollRect::ScrollDirection direction);
    /// Of the content, across the direction.
    float GetSize() const;

    void OnCreated() override;

private:
    void OnResized();

    Engine::Ref<ListScrollRect> _listScrollRect;
    ListScrollRect::ScrollDirection _scrollDirection = ListScrollRect::ScrollDirection::Vertical;
    float _lastSize = 0;
};
