#pragma once

#include <optional>
#include <unordered_map>
#include <vector>

#include "engine/loop/Routine.h"
#include "engine/ui/ScrollRect.h"
#include "ui/lists/IContentFiller.h"

class ListScrollRectHelper;

/// A list of any length that has views only for the items in sight.
///
/// A content filler knows the items and fills their views. Items may differ in size: each is measured when its view is
/// placed, and those never seen count as large as the average. The filler's owner calls RefreshContent when the items
/// have changed, or RebuildContent when their views must be made anew.
///
/// The list starts by itself, as soon as it is active and has a size. Whatever is asked of it before that starts it.
class ListScrollRect : public Engine::ScrollRect {
public:
    enum class ScrollDirection { Vertical, Horizontal };
    /// Where in the viewport an item is to stand.
    enum class ListAnchor { Beginning, Middle, End };

    Engine::Field<bool> initializeOnStart{this, "initializeOnStart", true};
    /// The object that carries the content filler, unless code names one.
    Engine::Field<Engine::SceneObject> contentFillerInterface{this, "contentFillerInterface",
                                                              Engine::Unset::StaysEmpty};

    /// Starts the list and tells whether it was ready before.
    bool Initialize();
    bool Initialized() const { return _initialized; }

    /// Makes all views anew and begins at the start.
    void RebuildContent();
    void RebuildContent(IContentFiller* contentFiller);
    void RebuildContent(ScrollDirection direction);
    void RebuildContent(float paddingLeft, float paddingRight, float paddingTop, float paddingBottom, float spacing);
    void RebuildContent(ScrollDirection direction, float paddingLeft, float paddingRight, float paddingTop,
                        float paddingBottom, float spacing);
    void RebuildContent(IContentFiller* contentFiller, ScrollDirection direction, float paddingLeft, float paddingRight,
                        float paddingTop, float paddingBottom, float spacing);

    /// Asks the filler anew for all items in sight. The first of them keeps its place on the screen.
    void RefreshContent();
    /// The same from this item on, with the content moved by the offset.
    void RefreshContent(int itemIndex, float contentOffset);
    void RefreshContent(float paddingLeft, float paddingRight, float paddingTop, float paddingBottom, float spacing);
    /// RefreshContent in the next frame.
    void SetMarkForRefresh(bool mark) { _markForRefresh = mark; }
    bool MarkForRefresh() const { return _markForRefresh; }

    /// Jumps to an item.
    void GoToListItem(int itemIndex);
    /// Moves to an item within so many milliseconds, and so far beyond it. Throws std::out_of_range for an item that
    /// does not exist; before the list is ready there are none.
    void ScrollToListItem(int itemIndex, ListAnchor anchor, float offset, float scrollDelta);
    /// From the start of the content; estimated for an item out of sight, whose size reads as 0.
    float GetItemPosition(int itemIndex, float& size) const;

    IContentFiller* ContentFillerInterface() const { return _contentFiller; }
    void SetContentFillerInterface(IContentFiller* contentFiller) { _contentFiller = contentFiller; }
    Engine::SceneObject* ContentFillerSceneObject() const { return contentFillerInterface; }
    ScrollDirection ScrollDir() const { return _scrollDir; }
    float PaddingLeft() const { return _padding[0]; }
    float PaddingRight() const { return _padding[1]; }
    float PaddingTop() const { return _padding[2]; }
    float PaddingBottom() const { return _padding[3]; }
    float Spacing() const { return _spacing; }

    ListScrollRect();

private:
    Engine::FieldList<float> _padding{this, "padding", 4};
    Engine::Field<float> _spacing{this, "spacing"};
    Engine::Field<ScrollDirection> _scrollDir{this, "scrollDir"};
    Engine::Ref<IContentFiller> _contentFiller;
    bool _initialized = false;
    bool _markForRefresh = false;
};
