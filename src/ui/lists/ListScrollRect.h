#pragma once

#include <optional>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/loop/Log.h"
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
    /// A refresh that keeps asking for another one ends after so many.
    static constexpr int MAX_LIMIT = 100000;

    Engine::Field<bool> initializeOnStart{this, "initializeOnStart", true};
    /// The object that carries the content filler. Without one the nearest filler above the list serves; a filler that
    /// code hands over comes before both.
    Engine::Field<Engine::SceneObject> contentFillerInterface{this, "contentFillerInterface",
                                                              Engine::Unset::StaysEmpty};
    Engine::Field<bool> editorShowPadding{this, "editorShowPadding"};  ///< for authors only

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

    void OnStart() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;
    void OnDrag(Engine::PointerEvent& event) override;
    void OnEndDrag(Engine::PointerEvent& event) override;

private:
    using Item = Engine::RectTransform;

    struct ListItemInfo {
        int index = 0;
        int itemType = 0;
        Engine::Ref<Engine::SceneObject> obj;
    };

    /// What the items measured since the last refresh say about all others.
    struct ListInfo {
        float currentTotalSize = 0;
        int currentCount = 0;
        /// What unseen items counted for when the content got its size.
        float savedAvgSize = 0;

        float CurrentAvgSize() const { return currentCount > 0 ? currentTotalSize / float(currentCount) : 0; }
    };

    struct SmoothScroll {
        int scrollToIndex = -1;
        ListAnchor scrollAnchor = ListAnchor::Beginning;
        float scrollOffset = 0;
        double scrollingStart = 0, scrollDelta = 0;  ///< in milliseconds
    };

    struct Start {
        int itemIndex;
        float viewportPosition;
    };

    enum class Side { Before, After };

    /// Ends a drag for as long as the content is moved by code, so that it goes on from there.
    class DragPause;

    // Positions are distances from the start of the content, whichever way the list runs.
    Engine::Axis ScrollAxis() const { return _isVertical ? Engine::Axis::Vertical : Engine::Axis::Horizontal; }
    float StartPadding() const { return _isVertical ? PaddingTop() : PaddingLeft(); }
    float EndPadding() const { return _isVertical ? PaddingBottom() : PaddingRight(); }
    static Item* RectOf(const ListItemInfo& item) { return item.obj ? item.obj->GetTransform().AsRect() : nullptr; }
    float PositionOf(const Item& item) const;
    float SizeOf(const Item& item) const { return Along(item.Size(), ScrollAxis()); }
    void SetPosition(Item& item, float position) const;
    void HangOnStart(Item& item) const;
    float ViewportSize() const { return Along(View().Size(), ScrollAxis()); }
    float ViewportPosition() const { return -PositionOf(*content); }
    void SetViewportPosition(float position) { SetPosition(*content, -position); }
    float ContentSize() const { return Along(content->Size(), ScrollAxis()); }
    void SetContentSize(float size) { content->SetSize(ScrollAxis(), size); }
    /// Moves the content's start away from the items, which keep their places on the screen.
    void ShiftStart(float distance);

    /// Null, with a complaint, when there is none.
    IContentFiller* FindContentFiller() const;
    Engine::Routine InitRoutine();
    void TakeOverLayout();

    void SetRoom(float paddingLeft, float paddingRight, float paddingTop, float paddingBottom, float spacing);
    /// What keeps the first item in sight where it is.
    Start PresentStart() const;
    /// So much of the item is hidden before the start of the viewport.
    Start StartAt(int itemIndex, float hidden) const;
    /// Waits while the list is inactive or being filled.
    void RefreshFrom(Start start);
    /// Brings the items in sight up to date, then runs the refreshes that were asked for before or meanwhile.
    void Fill();
    void Refill(Start start);
    void AddRoomForUnseenItems();
    /// Gives every item in sight a view and takes it from the others.
    void UpdateVisibleItems();
    bool UpdateOneItem();
    /// Places an item next to another one. False when the filler has no view for it.
    bool GenerateItem(int index, float neighbour, Side side);
    void PlaceItem(int index, Item& item, float neighbour, Side side);
    void ReturnToPool(std::size_t place);
    void Scrolled();
    void ResetScroll() { _smoothScroll = {}; }
    void StepSmoothScroll();
    void Complain(Engine::LogLevel level, std::string_view text) const;

    Engine::FieldList<float> _padding{this, "padding", 4};
    Engine::Field<float> _spacing{this, "spacing"};
    Engine::Field<ScrollDirection> _scrollDir{this, "scrollDir"};

    Engine::Ref<IContentFiller> _contentFiller;
    Engine::Ref<Engine::SceneObject> _pooledObjContainer;
    Engine::Ref<ListScrollRectHelper> _listScrollRectHelper;
    std::vector<ListItemInfo> _visibleObjs, _pooledObjs;
    std::unordered_map<int, float> _cachedSizes;  ///< by index, since the last refresh
    int _itemCount = 0;
    bool _isVertical = true;
    ListInfo _listInfo;
    SmoothScroll _smoothScroll;

    std::optional<Engine::PointerEvent> _lastDragEventData;  ///< of the drag under way
    int _endDragTempCount = 0;                               ///< pauses inside each other

    bool _initialized = false;
    Engine::RoutineHandle _initRoutine;
    bool _isInitializeButDisable = false;  ///< waits to be active
    bool _delayedRebuildContent = false;   ///< the same for a rebuild
    bool _markForRefresh = false;
    bool _isFilling = false;
    std::optional<Start> _nextRefresh;  ///< asked for while the list could not be filled
};
