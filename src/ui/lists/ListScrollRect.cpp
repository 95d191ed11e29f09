/*
 * Keeps views around the viewport while the content is dragged, scrolled or refreshed. InitRoutine
 * waits for a size and does the first rebuild. Requests to refresh meet in RefreshFrom, which
 * leaves a single Start in _nextRefresh; Fill first updates the items in sight and then calls
 * Refill until no Start is left. Items are added one at a time by GenerateItem and PlaceItem,
 * which also corrects the content's size by what it measures. Views move between _visibleObjs and
 * _pooledObjs, and nothing is filled before _initialized is set or while the list is inactive.
 */
#include "ui/lists/ListScrollRect.h"

#include <cmath>
#include <limits>
#include <ranges>
#include <stdexcept>

#include "core/types/Format.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/SizeFitter.h"
#include "ui/lists/ListScrollRectHelper.h"

using Engine::LogLevel;

ENGINE_COMPONENT(ListScrollRect);

namespace {

/// A smooth scroll has arrived when it is so close.
constexpr float Arrived = 0.5f;

double SystemTimeInMilliseconds() {
    return std::chrono::duration<double, std::milli>(Engine::Runtime::Current().GetClock().SinceStart()).count();
}

}  // namespace

class ListScrollRect::DragPause {
public:
    explicit DragPause(ListScrollRect& list) : _list(list) {
        // The base class is called directly, because the list's own OnEndDrag would drop the event
        // that the destructor needs. When pauses are nested, only the outermost one ends and
        // resumes the drag.
        if (_list._lastDragEventData && _list._endDragTempCount++ == 0)
            _list.ScrollRect::OnEndDrag(*_list._lastDragEventData);
    }
    ~DragPause() {
        if (_list._lastDragEventData && --_list._endDragTempCount == 0)
            _list.ScrollRect::OnBeginDrag(*_list._lastDragEventData);
    }
    DragPause(const DragPause&) = delete;
    DragPause& operator=(const DragPause&) = delete;

private:
    ListScrollRect& _list;
};

ListScrollRect::ListScrollRect() {
    _padding.Resize(4);
}

void ListScrollRect::Complain(LogLevel level, std::string_view text) const {
    GetRuntime().GetLog().Write(level, text);
}

// The start.

bool ListScrollRect::Initialize() {
    // The answer is false even when this call starts the routine, so callers leave their request
    // at that; the routine does a full rebuild itself. An inactive list only notes the wish, and
    // OnEnabled comes back to it.
    HOTFIX(Initialize);
    if (_initialized) return true;
    _isInitializeButDisable = !IsActiveAndEnabled();
    if (!_isInitializeButDisable && !_initRoutine.IsRunning()) _initRoutine = StartRoutine(InitRoutine());
    return false;
}

IContentFiller* ListScrollRect::FindContentFiller() const {
    HOTFIX(FindContentFiller);
    IContentFiller* const filler = contentFillerInterface
                                       ? contentFillerInterface->Get<IContentFiller>()
                                       : GetObject().GetInParents<IContentFiller>(Engine::Inactive::Include);
    if (!filler)
        Complain(LogLevel::Error,
                 contentFillerInterface
                     ? "ListScrollRect could not find a component on the Content Filler Interface object that "
                       "implements the IContentFiller."
                     : "ListScrollRect does not have an Content Filler Interface object attached to it.");
    return filler;
}

Engine::Routine ListScrollRect::InitRoutine() {
    HOTFIX_ROUTINE(InitRoutine);
    if (!_contentFiller) _contentFiller = FindContentFiller();
    // _initialized stays false here, so a later Initialize searches for a filler again.
    if (!_contentFiller) co_return;
    _isVertical = _scrollDir == ScrollDirection::Vertical;
    while (ViewportSize() == 0) co_await Engine::NextFrame();

    // This must come before RebuildContent, which would otherwise only call Initialize and return.
    _initialized = true;
    onValueChanged.Add(this, &ListScrollRect::Scrolled);
    _pooledObjContainer = Engine::SceneObject::Create("PooledObjs", &GetObject());
    _pooledObjContainer->SetActive(false);
    TakeOverLayout();
    RebuildContent();
    if (!content) co_return;
    // While the list wakes up its content is not active yet, and views that size themselves have no size.
    if (!content->GetObject().IsActive()) _markForRefresh = true;
    // The helper is added after the first rebuild, which is why RebuildContent checks for it.
    _listScrollRectHelper = content->GetObject().Add<ListScrollRectHelper>();
    _listScrollRectHelper->Setup(*this);
}

// A layout group or size fitter on the content would overwrite the positions and the size that the
// list sets itself.
void ListScrollRect::TakeOverLayout() {
    HOTFIX(TakeOverLayout);
    if (!content) return;
    if (auto* const group = content->Get<Engine::LayoutGroup>()) {
        Complain(LogLevel::Warning,
                 "ListScrollRect: Found a LayoutGroup component on the ScrollRect content. ListScrollRect controls the "
                 "layout of the content. Disabling LayoutGroup.");
        group->SetEnabled(false);
    }
    if (auto* const fitter = content->Get<Engine::ContentSizeFitter>()) {
        Complain(LogLevel::Warning,
                 "ListScrollRect: Found a ContentSizeFitter component on the ScrollRect content. ListScrollRect "
                 "controls the size of the content. Disabling ContentSizeFitter.");
        fitter->SetEnabled(false);
    }
}

void ListScrollRect::OnStart() {
    HOTFIX(OnStart);
    if (initializeOnStart) Initialize();
}

void ListScrollRect::OnEnabled() {
    HOTFIX(OnEnabled);
    ScrollRect::OnEnabled();
    if (_isInitializeButDisable) Initialize();
}

void ListScrollRect::OnDisabled() {
    HOTFIX(OnDisabled);
    ScrollRect::OnDisabled();
    // Nobody tells a list that is switched off how the drag ends.
    _lastDragEventData.reset();
    // The count must start from 0 for the next drag, since a pause that outlives the reset event
    // no longer counts down.
    _endDragTempCount = 0;
    // A start that was still waiting for a size is asked for again in OnEnabled.
    if (_initRoutine.IsRunning()) _isInitializeButDisable = true;
}

void ListScrollRect::OnFrame() {
    HOTFIX(OnFrame);
    if (!_initialized) return;
    // The flag is cleared before the call, because RebuildContent sets it again if the list still
    // has to wait. A rebuild includes a refresh, so it settles the mark as well.
    if (std::exchange(_delayedRebuildContent, false)) {
        RebuildContent();
        _markForRefresh = false;
    } else if (_markForRefresh) {
        RefreshContent();
        _markForRefresh = false;
    } else if (_nextRefresh) {
        // A Start is left over here when the refresh was asked for while the list was inactive.
        Fill();
    }
    // The scroll comes last, so that it aims by the positions of the refreshed items.
    StepSmoothScroll();
}

// Rebuilds.

void ListScrollRect::RebuildContent() {
    HOTFIX(RebuildContent);
    if (!_initialized) {
        Initialize();
        return;
    }
    if (!_contentFiller)
        return Complain(LogLevel::Error, "ListScrollRect does not have an IContentFiller script attached to it.");
    if (!GetObject().IsActive()) {
        _delayedRebuildContent = true;
        return;
    }
    // Pooled views go too, since GenerateItem would otherwise offer the old ones to the filler
    // again.
    for (auto* const items : {&_visibleObjs, &_pooledObjs}) {
        for (const ListItemInfo& item : *items)
            if (item.obj) item.obj->Destroy();
        items->clear();
    }
    // All positions are read through _isVertical, so it changes only here and in InitRoutine,
    // where no old view is left to be placed by the new direction.
    _isVertical = _scrollDir == ScrollDirection::Vertical;
    (_isVertical ? vertical : horizontal) = true;
    if (_listScrollRectHelper) _listScrollRectHelper->SetScrollDirection(_scrollDir);
    if (content) HangOnStart(*content);
    RefreshContent(0, 0);
    ResetScroll();
}

void ListScrollRect::RebuildContent(IContentFiller* contentFiller) {
    HOTFIX(RebuildContent, contentFiller);
    _contentFiller = contentFiller;
    RebuildContent();
}

void ListScrollRect::RebuildContent(ScrollDirection direction) {
    HOTFIX(RebuildContent, direction);
    // Whether the list also moves across its direction stays as it is.
    const bool movesAcross = _scrollDir == ScrollDirection::Vertical ? horizontal : vertical;
    // movesAcross had to be read by the old direction. A vertical list with horizontal off that
    // turns horizontal gets horizontal switched on by the rebuild and vertical switched off after
    // it.
    _scrollDir = direction;
    RebuildContent();
    (direction == ScrollDirection::Vertical ? horizontal : vertical) = movesAcross;
}

void ListScrollRect::RebuildContent(float paddingLeft, float paddingRight, float paddingTop, float paddingBottom,
                                    float spacing) {
    HOTFIX(RebuildContent, paddingLeft, paddingRight, paddingTop, paddingBottom, spacing);
    SetRoom(paddingLeft, paddingRight, paddingTop, paddingBottom, spacing);
    RebuildContent();
}

void ListScrollRect::RebuildContent(ScrollDirection direction, float paddingLeft, float paddingRight, float paddingTop,
                                    float paddingBottom, float spacing) {
    HOTFIX(RebuildContent, direction, paddingLeft, paddingRight, paddingTop, paddingBottom, spacing);
    _scrollDir = direction;
    RebuildContent(paddingLeft, paddingRight, paddingTop, paddingBottom, spacing);
}

void ListScrollRect::RebuildContent(IContentFiller* contentFiller, ScrollDirection direction, float paddingLeft,
                                    float paddingRight, float paddingTop, float paddingBottom, float spacing) {
    HOTFIX(RebuildContent, contentFiller, direction, paddingLeft, paddingRight, paddingTop, paddingBottom, spacing);
    _contentFiller = contentFiller;
    RebuildContent(direction, paddingLeft, paddingRight, paddingTop, paddingBottom, spacing);
}

void ListScrollRect::SetRoom(float paddingLeft, float paddingRight, float paddingTop, float paddingBottom,
                             float spacing) {
    // The order is the one that PaddingLeft to PaddingBottom read. Items already placed do not
    // move until the next refresh.
    HOTFIX(SetRoom, paddingLeft, paddingRight, paddingTop, paddingBottom, spacing);
    _padding[0] = paddingLeft;
    _padding[1] = paddingRight;
    _padding[2] = paddingTop;
    _padding[3] = paddingBottom;
    _spacing = spacing;
}

// Places.

float ListScrollRect::PositionOf(const Item& item) const {
    HOTFIX(PositionOf, item);
    const Engine::Vector2 place = item.AnchoredPosition();
    // The y axis points up, so an item 120 below the start has y = -120 and the position 120. This
    // holds only for anchors and pivots set by HangOnStart.
    return _isVertical ? -place.y : place.x;
}

void ListScrollRect::SetPosition(Item& item, float position) const {
    HOTFIX(SetPosition, item, position);
    Engine::Vector2 place = item.AnchoredPosition();
    (_isVertical ? place.y : place.x) = _isVertical ? -position : position;
    item.SetAnchoredPosition(place);
}

void ListScrollRect::HangOnStart(Item& item) const {
    HOTFIX(HangOnStart, item);
    // The start is the top edge, 1, in a vertical list and the left edge, 0, in a horizontal one.
    // With the pivot there too, a change of size moves only the far edge. The other axis keeps its
    // anchors.
    const float start = _isVertical ? 1 : 0;
    Engine::Vector2 min = item.AnchorMin(), max = item.AnchorMax(), pivot = item.Pivot();
    for (Engine::Vector2* const point : {&min, &max, &pivot}) Along(*point, ScrollAxis()) = start;
    item.SetAnchors(min, max);
    item.SetPivot(pivot);
}

void ListScrollRect::ShiftStart(float distance) {
    HOTFIX(ShiftStart, distance);
    const DragPause pause(*this);
    // Viewport and items move by the same distance: an item at 200 seen from 150 stands at 300
    // seen from 250 after a shift of 100, still 50 into the view.
    SetViewportPosition(ViewportPosition() + distance);
    for (const ListItemInfo& item : _visibleObjs)
        if (Item* const rect = RectOf(item)) SetPosition(*rect, PositionOf(*rect) + distance);
}

// Refreshes.

void ListScrollRect::RefreshContent() {
    HOTFIX(RefreshContent);
    if (!_initialized) {
        Initialize();
        return;
    }
    // A Start that is still waiting goes before the present view, which it was meant to replace.
    RefreshFrom(_nextRefresh ? *_nextRefresh : PresentStart());
    ResetScroll();
}

ListScrollRect::Start ListScrollRect::PresentStart() const {
    HOTFIX(PresentStart);
    // The views are stored in the order in which they were made, so the first item has to be
    // searched for.
    const auto first = std::ranges::min_element(_visibleObjs, {}, &ListItemInfo::index);
    const Item* const item = first != _visibleObjs.end() ? RectOf(*first) : nullptr;
    const float position = content ? ViewportPosition() : 0;
    return item ? StartAt(first->index, position - PositionOf(*item)) : StartAt(0, position);
}

ListScrollRect::Start ListScrollRect::StartAt(int itemIndex, float hidden) const {
    HOTFIX(StartAt, itemIndex, hidden);
    // Refill places its first item behind the padding and, unless it is item 0, one spacing. With
    // padding 10, spacing 5 and 20 hidden, item 7 lands at 15 and the viewport at 35, so 20 are
    // hidden again.
    return {itemIndex, hidden + StartPadding() + (itemIndex != 0 ? Spacing() : 0)};
}

void ListScrollRect::RefreshContent(float paddingLeft, float paddingRight, float paddingTop, float paddingBottom,
                                    float spacing) {
    HOTFIX(RefreshContent, paddingLeft, paddingRight, paddingTop, paddingBottom, spacing);
    SetRoom(paddingLeft, paddingRight, paddingTop, paddingBottom, spacing);
    RefreshContent();
}

void ListScrollRect::GoToListItem(int itemIndex) {
    HOTFIX(GoToListItem, itemIndex);
    if (!_initialized) {
        Initialize();
        return;
    }
    if (itemIndex < 0)
        return Complain(
            LogLevel::Warning,
            Core::Format("[ListScrollRect] GoToListItem: itemIndex ({0}) must be greater than of equal to 0.",
                         itemIndex));
    if (_itemCount == 0) return;
    if (itemIndex >= _itemCount)
        return Complain(
            LogLevel::Warning,
            Core::Format("[ListScrollRect] GoToListItem: itemIndex ({0}) must be less than the item count ({1}).",
                         itemIndex, _itemCount));
    // The item begins where the viewport begins, unless too little follows it; then Refill moves
    // the view back to the end of the list.
    RefreshFrom(StartAt(itemIndex, 0));
}

void ListScrollRect::RefreshContent(int itemIndex, float contentOffset) {
    HOTFIX(RefreshContent, itemIndex, contentOffset);
    // The offset is measured as the content's own coordinate, which runs against the viewport's
    // position in a horizontal list: 50 in a vertical list and -50 in a horizontal one both hide
    // the first 50. If the list was not ready, the request is dropped.
    if (Initialize()) RefreshFrom({std::max(itemIndex, 0), _isVertical ? contentOffset : -contentOffset});
}

void ListScrollRect::RefreshFrom(Start start) {
    HOTFIX(RefreshFrom, start);
    if (!content || !_contentFiller) return;
    // A newer request replaces one that still waits. During a fill it is only stored, and the loop
    // in Fill takes it up, so a filler may ask for a refresh from within GetListItem.
    _nextRefresh = start;
    // The count is still brought up to date, because GoToListItem and ScrollToListItem check their
    // index against it.
    if (!GetObject().IsActive())
        _itemCount = _contentFiller->GetItemCount();  // views are not laid out before the list is active
    else if (!_isFilling)
        Fill();
}

void ListScrollRect::Fill() {
    HOTFIX(Fill);
    // The destructor clears the flag on each way out, also when the filler throws; otherwise
    // RefreshFrom would never fill again.
    struct Flag {
        bool& isSet;
        explicit Flag(bool& flag) : isSet(flag) { isSet = true; }
        ~Flag() { isSet = false; }
    } const filling(_isFilling);
    UpdateVisibleItems();
    for (int refreshes = 1; _nextRefresh; ++refreshes) {
        // The request is taken out before it is run, so one that is set during Refill is seen as
        // new.
        const Start start = *std::exchange(_nextRefresh, std::nullopt);
        if (refreshes > MAX_LIMIT)
            return Complain(LogLevel::Warning, "List Scroll Rect => RefreshContent Too Much!!!!");
        Refill(start);
    }
}

void ListScrollRect::Refill(Start start) {
    HOTFIX(Refill, start);
    // This pause spans all moves below, so those inside ShiftStart do not resume the drag in
    // between.
    const DragPause pause(*this);
    while (!_visibleObjs.empty()) ReturnToPool(0);
    _cachedSizes.clear();
    // The saved average is 0 from here to AddRoomForUnseenItems, so each new item adds its full
    // size to a content that starts with the paddings alone.
    _listInfo = {};
    SetContentSize(StartPadding() + EndPadding());
    SetViewportPosition(0);
    _itemCount = _contentFiller->GetItemCount();
    if (_itemCount <= 0) return;
    // The wanted item is gone, and the offset with it. The view starts from the last item, and the
    // gap below pulls it back as far as needed.
    if (start.itemIndex >= _itemCount)
        start.itemIndex = _itemCount - 1;
    else
        SetViewportPosition(start.viewportPosition);

    if (GenerateItem(start.itemIndex, StartPadding(), Side::After)) UpdateVisibleItems();
    // PlaceItem adds a spacing for each new item except the outermost on its side. With 5 items
    // and a start at 2, items 2 and 3 bring two and item 1 brings one; this is the fourth.
    if (start.itemIndex != 0) SetContentSize(ContentSize() + Spacing());
    // This is the empty room behind the last item. With a viewport of 400, a content of 1000 and a
    // position of 700 it is 100, and the view moves back to 600.
    const float gap = ViewportSize() - (ContentSize() - ViewportPosition());
    if (gap > 0) {
        SetViewportPosition(ViewportPosition() - gap);
        UpdateVisibleItems();
        // Still below 0 after the update means that there are too few items to fill the viewport,
        // so they stand at its start.
        if (ViewportPosition() < 0) SetViewportPosition(0);
    }
    // The estimate comes after the gap is closed, since the added room would hide the gap.
    AddRoomForUnseenItems();
}

void ListScrollRect::AddRoomForUnseenItems() {
    HOTFIX(AddRoomForUnseenItems);
    _listInfo.savedAvgSize = _listInfo.CurrentAvgSize();
    if (_visibleObjs.empty()) return;
    const auto [first, last] = std::ranges::minmax(_visibleObjs | std::views::transform(&ListItemInfo::index));
    // Items that were placed in this refill and have left the view again are already in the
    // content's size. If 6 is the first in sight and 4 and 5 were measured, only the 4 items 0 to
    // 3 are estimated.
    int unseenBefore = first;
    while (unseenBefore > 0 && _cachedSizes.contains(unseenBefore - 1)) --unseenBefore;
    const float before = _listInfo.savedAvgSize * float(unseenBefore);
    const float after = _listInfo.savedAvgSize * float(_itemCount - 1 - last);
    SetContentSize(ContentSize() + before + after);
    // The room was added at the far end; the shift brings the part for earlier items to the front.
    ShiftStart(before);
}

// Items.

void ListScrollRect::UpdateVisibleItems() {
    HOTFIX(UpdateVisibleItems);
    // Each step places one item at most and measures anew, because a placed item may change the
    // content's size and shift the others. A waiting Start ends the loop, as Refill will replace
    // these views anyway.
    while (!_nextRefresh && UpdateOneItem()) {
    }
}

bool ListScrollRect::UpdateOneItem() {
    HOTFIX(UpdateOneItem);
    if (!GetObject().IsActive() || !_contentFiller) return false;
    // Views may have been destroyed from outside; they have no place to measure.
    std::erase_if(_visibleObjs, [](const ListItemInfo& item) { return !RectOf(item); });
    if (_visibleObjs.empty()) return false;

    const float viewStart = ViewportPosition(), viewEnd = viewStart + ViewportSize();
    constexpr float Far = std::numeric_limits<float>::infinity();
    std::pair<float, int> first(Far, 0), last(-Far, 0);  // where the items begin and end, with their indices
    // Going backwards keeps the places still to be visited valid when ReturnToPool erases one.
    for (std::size_t i = _visibleObjs.size(); i-- > 0;) {
        const Item& item = *RectOf(_visibleObjs[i]);
        const float start = PositionOf(item), end = start + SizeOf(item);
        // Items about to leave count too, so that after a long move it is still known how far away
        // the last ones were. Where positions are equal, as with items of size 0, the index
        // decides.
        first = std::min(first, std::pair(start, _visibleObjs[i].index));
        last = std::max(last, std::pair(end, _visibleObjs[i].index));
        // One without a size yet may still get it where the view begins.
        if (start >= viewEnd || end < viewStart || (end == viewStart && end > start)) ReturnToPool(i);
    }

    const float average = _listInfo.CurrentAvgSize();
    const auto itemsWithin = [&](float distance) {
        // The limit is applied before the conversion, since a very long distance would not fit
        // into an int.
        return int(std::min(std::ceil(distance / average), float(_itemCount)));
    };
    // The view has jumped ahead of all items. If item 40 begins at 4000, the view at 1000 and the
    // average is 100, the list goes 30 items back to item 10 instead of making all those between.
    // During a fill this only leaves a Start.
    if (first.first >= viewEnd && average > 0) {
        GoToListItem(std::max(first.second - itemsWithin(first.first - viewStart), 0));
        return false;
    }
    if (first.second >= 1 && first.first - Spacing() > viewStart)
        return GenerateItem(first.second - 1, first.first, Side::Before);
    // The same the other way: if item 5 ends at 600 and the view begins at 2600, it goes 20 items
    // on to item 25, or to the last one.
    if (last.first <= viewStart && average > 0) {
        GoToListItem(std::min(last.second + itemsWithin(viewStart - last.first), _itemCount - 1));
        return false;
    }
    if (last.first + Spacing() < viewEnd && last.second < _itemCount - 1)
        return GenerateItem(last.second + 1, last.first, Side::After);
    return false;
}

bool ListScrollRect::GenerateItem(int index, float neighbour, Side side) {
    HOTFIX(GenerateItem, index, neighbour, side);
    ListItemInfo item{index, _contentFiller->GetItemType(index), nullptr};
    // An item gets its own view back, on which the player may have a finger.
    auto pooled = std::ranges::find_if(_pooledObjs, [&item](const ListItemInfo& free) {
        return free.index == item.index && free.itemType == item.itemType;
    });
    // Otherwise any free view of the type will do, and the filler overwrites it.
    if (pooled == _pooledObjs.end()) pooled = std::ranges::find(_pooledObjs, item.itemType, &ListItemInfo::itemType);
    if (pooled != _pooledObjs.end()) {
        item.obj = pooled->obj;
        _pooledObjs.erase(pooled);
    }
    // If the filler answers null, the view it was offered goes back to the pool. The false answer
    // then ends the loop in UpdateVisibleItems, which would otherwise ask for the same item
    // endlessly.
    const ListItemInfo offered = item;
    item.obj = _contentFiller->GetListItem(index, item.itemType, item.obj);
    Item* const rect = RectOf(item);
    if (!rect) {
        if (offered.obj) _pooledObjs.push_back(offered);
        Complain(LogLevel::Error, Core::Format("GetListItem returned a null object for item at index {0}", index));
        return false;
    }
    item.obj->SetActive(true);
    rect->SetParent(content, Engine::Keep::LocalPlacement);
    HangOnStart(*rect);
    // The item must be among the visible ones before PlaceItem, whose ShiftStart has to move it
    // with the others.
    _visibleObjs.push_back(item);
    // The view's size must be final before it is placed.
    if (auto& layout = Engine::Service<Engine::Layout>(); !layout.IsRebuilding()) layout.Update();
    PlaceItem(index, *rect, neighbour, side);
    return true;
}

void ListScrollRect::PlaceItem(int index, Item& item, float neighbour, Side side) {
    HOTFIX(PlaceItem, index, item, neighbour, side);
    const float size = SizeOf(item);
    SetPosition(item, side == Side::Before ? neighbour - Spacing() - size : neighbour + (index != 0 ? Spacing() : 0));
    const auto [known, isNew] = _cachedSizes.try_emplace(index, size);
    // The content already counts this item at this size.
    if (!isNew && known->second == size) return;

    // The content holds the saved average for an item not measured before, and the old size for a
    // known one. With an average of 50, a spacing of 5 and a size of 80 a new item adds 35; a
    // known one that shrinks from 80 to 60 takes away 20.
    const float counted = isNew ? _listInfo.savedAvgSize : known->second;
    const int outermost = side == Side::Before ? 0 : _itemCount - 1;
    const float growth = size - counted + (isNew && index != outermost ? Spacing() : 0);
    SetContentSize(ContentSize() + growth);
    // What grows before the items in sight would push them along, so the viewport moves with them.
    if (side == Side::Before) ShiftStart(growth);
    // A known item corrects the sum without being counted twice. The old size is needed here, so
    // it is overwritten last.
    _listInfo.currentTotalSize += isNew ? size : size - known->second;
    _listInfo.currentCount += isNew;
    known->second = size;
}

void ListScrollRect::ReturnToPool(std::size_t place) {
    HOTFIX(ReturnToPool, place);
    // The copy keeps the index, by which GenerateItem finds an item's own view again.
    const ListItemInfo item = _visibleObjs[place];
    _visibleObjs.erase(_visibleObjs.begin() + std::ptrdiff_t(place));
    if (!item.obj) return;
    item.obj->SetActive(false);
    item.obj->GetTransform().SetParent(&_pooledObjContainer->GetTransform(), Engine::Keep::LocalPlacement);
    _pooledObjs.push_back(item);
}

void ListScrollRect::Scrolled() {
    HOTFIX(Scrolled);
    // A smooth scroll calls Fill itself after each step.
    if (!content || !_contentFiller || _smoothScroll.scrollToIndex != -1) return;
    if (_visibleObjs.empty() && _itemCount >= 1) {
        if (_markForRefresh) return;
        Complain(LogLevel::Warning,
                 "Something bad happened and now there are no visible items in the list. Since we have no idea what "
                 "items need to be generate we are going to rebuild the list from the beginning.");
        RebuildContent();
    } else {
        Fill();
    }
}

// Smooth scrolls and drags.

void ListScrollRect::ScrollToListItem(int itemIndex, ListAnchor anchor, float offset, float scrollDelta) {
    HOTFIX(ScrollToListItem, itemIndex, anchor, offset, scrollDelta);
    // This only starts the list; until the first rebuild has run, the count is 0 and each index is
    // refused below.
    Initialize();
    if (itemIndex < 0)
        throw std::out_of_range(Core::Format(
            "[ListScrollRect] ScrollToListItem: itemIndex ({0}) must be greater than of equal to 0.", itemIndex));
    if (itemIndex >= _itemCount)
        throw std::out_of_range(
            Core::Format("[ListScrollRect] ScrollToListItem: itemIndex ({0}) must be less than the item count ({1}).",
                         itemIndex, _itemCount));
    _smoothScroll = {itemIndex, anchor, offset, SystemTimeInMilliseconds(), scrollDelta};
}

float ListScrollRect::GetItemPosition(int itemIndex, float& size) const {
    HOTFIX(GetItemPosition, itemIndex, size);
    size = 0;
    if (_visibleObjs.empty()) return 0;
    const auto [first, last] = std::ranges::minmax_element(_visibleObjs, {}, &ListItemInfo::index);
    const auto visible = std::ranges::find(_visibleObjs, itemIndex, &ListItemInfo::index);
    const auto nearest = visible != _visibleObjs.end() ? visible : itemIndex < first->index ? first : last;
    const Item* const item = RectOf(*nearest);
    if (!item) return 0;
    if (nearest == visible) size = SizeOf(*item);
    // If 12 is the last item in sight and stands at 1200, item 20 is expected at 2000 with an
    // average of 100. For a visible item the added part is 0.
    return PositionOf(*item) + float(itemIndex - nearest->index) * _listInfo.CurrentAvgSize();
}

void ListScrollRect::StepSmoothScroll() {
    HOTFIX(StepSmoothScroll);
    if (_smoothScroll.scrollToIndex == -1 || !content) return;
    const int index = _smoothScroll.scrollToIndex;
    float size = 0;
    float scrollTo = GetItemPosition(index, size) + _smoothScroll.scrollOffset;
    const bool isInSight = size > 0;
    // This is the free room beside the item. For an item of 100 at 1000 in a viewport of 400 the
    // target is 1000 for Beginning, 850 for Middle and 700 for End.
    const float room = ViewportSize() - (isInSight ? size : _listInfo.CurrentAvgSize());
    if (_smoothScroll.scrollAnchor == ListAnchor::Middle) scrollTo -= room / 2;
    if (_smoothScroll.scrollAnchor == ListAnchor::End) scrollTo -= room;

    const float way = scrollTo - ViewportPosition();
    if (std::abs(way) <= Arrived) {
        if (!isInSight) {
            // It is not where the estimate had it. From its true place the scroll ends in the next frames.
            GoToListItem(index);
            GetItemPosition(index, size);
        }
        // An item that has no size even after the jump would be jumped to in each frame, so the
        // scroll ends for it too.
        if (isInSight || size == 0) ResetScroll();
        return;
    }
    const double elapsed = SystemTimeInMilliseconds() - _smoothScroll.scrollingStart;
    // The share applies to the way still left, which is estimated anew in each frame: 100 of 400
    // milliseconds cover a quarter of it, and from 400 on all of it. A scrollDelta of 0 or less
    // arrives at once.
    const double done = _smoothScroll.scrollDelta > 0 ? std::clamp(elapsed / _smoothScroll.scrollDelta, 0.0, 1.0) : 1;
    SetViewportPosition(ViewportPosition() + way * float(done));
    Fill();

    // The measured sizes may have changed the content in Fill, so the limit is taken after it. A
    // content shorter than the viewport has its end at 0.
    const float end = std::max(ContentSize() - ViewportSize(), 0.0f);
    const float within = std::clamp(ViewportPosition(), 0.0f, end);
    if (within == ViewportPosition()) return;
    SetViewportPosition(within);
    // The target lies beyond an end of the list, and the scroll would strive for it forever.
    ResetScroll();
    Fill();
}

void ListScrollRect::OnDrag(Engine::PointerEvent& event) {
    HOTFIX(OnDrag, event);
    ScrollRect::OnDrag(event);
    // DragPause needs the latest event to end the drag and take it up again.
    _lastDragEventData = event;
    // The player's finger takes over from a smooth scroll.
    if (_initialized) ResetScroll();
}

void ListScrollRect::OnEndDrag(Engine::PointerEvent& event) {
    HOTFIX(OnEndDrag, event);
    ScrollRect::OnEndDrag(event);
    _lastDragEventData.reset();
}
