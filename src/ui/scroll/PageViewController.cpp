/*
 * Keeps up to three neighbouring pages alive and slides the scroll bar between them. OnFrame first
 * waits for the view to have a size; from then on Refresh and Rebuild lead through Begin to Show,
 * which fills the slots. A released pointer or a Goto call picks a target slot, and Move eases
 * towards it frame by frame. On arrival the slots turn until the page stands in its proper place,
 * and Show replaces only what differs. Pages that leave go to a limited pool for CreatePage to
 * offer again.
 */
#include "ui/scroll/PageViewController.h"

#include <algorithm>
#include <cmath>

#include "engine/loop/Runtime.h"
#include "engine/maths/SmoothDamp.h"
#include "engine/script/Hotfix.h"

using Engine::SceneObject;

ENGINE_COMPONENT(PageViewController);

void PageViewController::OnCreated() {
    HOTFIX(OnCreated);
    if (contentFiller) _contentFiller = contentFiller->Get<IPageContentFiller>();
    for (std::size_t i = 0; i < SlotCount; ++i) {
        _slots[i].place = pages[i].Get();
        pages[i]->GetObject().SetActive(false);
    }
    // Free pages hang under this inactive object, which keeps them out of sight.
    _pool = &SceneObject::Create("pool", &GetObject());
    _pool->SetActive(false);
}

void PageViewController::OnFrame() {
    HOTFIX(OnFrame);
    if (!_sizeDetected) DetectSize();
    if (_isMoving) Move();
}

void PageViewController::DetectSize() {
    HOTFIX(DetectSize);
    _viewPortSize = scrollRect->View().Size();
    // Slots get their width from this size, so detection is tried again on the next frame while it
    // is zero.
    if (_viewPortSize == Engine::Vector2{}) return;
    _sizeDetected = true;
    if (initializeOnStart || _rebuildAfterDetectedSize) Rebuild(_curPageIndex);
}

void PageViewController::Refresh(int startPageIndex) {
    HOTFIX(Refresh, startPageIndex);
    if (_sizeDetected)
        for (Slot& slot : _slots) RecyclePage(slot);
    Begin(startPageIndex);
}

void PageViewController::Rebuild(int startPageIndex) {
    HOTFIX(Rebuild, startPageIndex);
    for (Slot& slot : _slots)
        if (SceneObject* const page = std::exchange(slot.record, {}).pageObj) page->Destroy();
    for (const auto& [type, pool] : std::exchange(_typeToObjectDic, {}))
        for (const auto& page : pool)
            if (page) page->Destroy();
    Begin(startPageIndex);
}

void PageViewController::Begin(int startPageIndex) {
    HOTFIX(Begin, startPageIndex);
    _isMoving = false;
    _curPageIndex = startPageIndex;
    // Until the size is known only the index is kept, and DetectSize rebuilds with it later.
    _rebuildAfterDetectedSize = !_sizeDetected;
    if (!_sizeDetected) return;
    _totalPageCount = _contentFiller ? _contentFiller->GetPageCount() : 0;
    if (startPageIndex < 0 || startPageIndex >= _totalPageCount) _curPageIndex = 0;
    if (_totalPageCount > 0) {
        Show(_curPageIndex);
        return;
    }
    for (std::size_t i = 0; i < SlotCount; ++i) {
        _slots[i].place->SetSiblingIndex(int(i));
        _slots[i].place->GetObject().SetActive(false);
    }
}

// Without loop, 5 pages give 0, 1 and an empty slot for page 0, then 1, 2, 3 for page 2, and 3, 4
// and an empty slot for page 4. Used slots must stay side by side, as FirstUsed and ValueOf count
// on it.
PageViewController::Pages PageViewController::PagesAround(int page) const {
    HOTFIX(PagesAround, page);
    const int count = _totalPageCount;
    if (count == 1) return {page, NoPage, NoPage};
    if (loop) return {(page + count - 1) % count, page, (page + 1) % count};
    if (page == 0) return {0, 1, NoPage};
    if (page < count - 1) return {page - 1, page, page + 1};
    return count == 2 ? Pages{NoPage, 0, 1} : Pages{page - 1, page, NoPage};
}

std::size_t PageViewController::PlaceOf(int page) const {
    HOTFIX(PlaceOf, page);
    const Pages pages = PagesAround(page);
    return std::size_t(std::ranges::find(pages, page) - pages.begin());
}

void PageViewController::Show(int page) {
    HOTFIX(Show, page);
    const Pages shown = PagesAround(page);
    // All outdated slots are emptied before any is filled, so that CreatePage can take their
    // objects from the pool.
    for (std::size_t i = 0; i < SlotCount; ++i)
        if (_slots[i].record.pageIndex != shown[i]) RecyclePage(_slots[i]);
    const auto used = std::ranges::count_if(shown, [](int index) { return index != NoPage; });
    scrollRect->content->SetSizeDelta({float(used) * _viewPortSize.x, _viewPortSize.y});
    for (std::size_t i = 0; i < SlotCount; ++i) {
        _slots[i].place->GetObject().SetActive(shown[i] != NoPage);
        if (shown[i] != NoPage && !_slots[i].IsUsed()) CreatePage(_slots[i], shown[i]);
    }
    SetValue(ValueOf(PlaceOf(page)));
}

void PageViewController::CreatePage(Slot& slot, int page) {
    HOTFIX(CreatePage, slot, page);
    const int type = _contentFiller->GetPageType(page);
    Pool& pool = _typeToObjectDic[type];
    Engine::Ref<SceneObject> offered;
    if (!pool.empty()) {
        offered = pool.front();
        pool.pop_front();
    }
    SceneObject* const filled = _contentFiller->GetPage(page, offered);
    // The filler may answer another object. The one it passed over goes back unless two or more
    // free pages of the type remain.
    if (offered && offered != filled) {
        if (pool.size() <= 1)
            pool.push_back(offered);
        else
            offered->Destroy();
    }
    // Recorded even when the filler gave null, so that the slot counts as used and the next Show
    // does not ask for the page again.
    slot.record = {type, page, filled};
    if (!filled) return;
    filled->GetTransform().SetParent(slot.place);
    if (Engine::RectTransform* const rect = filled->GetTransform().AsRect()) rect->SetAnchoredPosition({});
}

void PageViewController::RecyclePage(Slot& slot) {
    HOTFIX(RecyclePage, slot);
    // Emptied first, so the slot already counts as free while the listeners run. They get the page
    // before it is destroyed or pooled.
    const PageRecord record = std::exchange(slot.record, {});
    SceneObject* const page = record.pageObj;
    if (!page) return;
    OnPageRecycle.Raise(page);
    Pool& pool = _typeToObjectDic[record.pageType];
    if (pool.size() >= MostPooled) {
        page->Destroy();
        return;
    }
    pool.push_back(page);
    page->GetTransform().SetParent(&_pool->GetTransform());
}

float PageViewController::ValueOf(std::size_t slot) const {
    HOTFIX(ValueOf, slot);
    // Three used slots stand at 0, 0.5 and 1. A single one stands at 0, which also avoids a
    // division by zero.
    return UsedCount() > 1 ? float(slot - FirstUsed()) / float(UsedCount() - 1) : 0;
}

void PageViewController::SetValue(float value) {
    HOTFIX(SetValue, value);
    scrollRect->StopMovement();
    scrollbar->SetValue(value);
    // The content may have changed under a bar that stays where it is.
    scrollRect->SetNormalizedPosition(Engine::Axis::Horizontal, value);
}

void PageViewController::OnPointerDown() {
    HOTFIX(OnPointerDown);
    // Move would otherwise overwrite the drag on each frame.
    _isMoving = false;
}

void PageViewController::OnPointerUp() {
    HOTFIX(OnPointerUp);
    if (UsedCount() == 0) return;
    // Just between two pages the left one counts.
    const auto last = float(UsedCount() - 1);
    // With three slots a value of 0.3 gives ceil(0.6 - 0.5) = 1, the middle one, while 0.25 gives
    // 0. The clamp catches values beyond the ends.
    MoveTo(FirstUsed() + std::size_t(std::clamp(std::ceil(scrollbar->Value() * last - 0.5f), 0.0f, last)));
}

void PageViewController::GotoNextPage() {
    HOTFIX(GotoNextPage);
    if (_isMoving || _totalPageCount < 2 || (!loop && _curPageIndex == _totalPageCount - 1)) return;
    MoveTo(FirstUsed() + UsedCount() - 1);
}

void PageViewController::GotoPreviousPage() {
    HOTFIX(GotoPreviousPage);
    if (_isMoving || _totalPageCount < 2 || (!loop && _curPageIndex == 0)) return;
    MoveTo(FirstUsed());
}

void PageViewController::MoveTo(std::size_t slot) {
    HOTFIX(MoveTo, slot);
    _targetSlot = slot;
    _moveSpeed = 0;
    _isMoving = true;
}

void PageViewController::Move() {
    HOTFIX(Move);
    const float value = scrollbar->Value(), target = ValueOf(_targetSlot);
    if (std::abs(value - target) >= 0.01f) {
        SetValue(Engine::SmoothDamp(value, target, _moveSpeed, SmoothTime, GetRuntime().Time().delta));
        return;
    }
    _isMoving = false;
    const int page = _slots[_targetSlot].record.pageIndex;
    // Going from page 2 to page 3 of 5, the slots hold 1, 2, 3 and the target is slot 2, while
    // page 3 belongs in slot 1. One step to the left gives 2, 3, 1, and Show then swaps only page
    // 1 for page 4.
    TurnSlots(std::ptrdiff_t(PlaceOf(page)) - std::ptrdiff_t(_targetSlot));
    Show(page);
    if (std::exchange(_curPageIndex, page) != page) OnPageChange.Raise(page);
}

void PageViewController::TurnSlots(std::ptrdiff_t steps) {
    HOTFIX(TurnSlots, steps);
    for (; steps > 0; --steps) {
        std::ranges::rotate(_slots, _slots.end() - 1);
        // The sibling order has to follow the array, which lists the slots from left to right.
        _slots.front().place->SetAsFirstSibling();
    }
    for (; steps < 0; ++steps) {
        std::ranges::rotate(_slots, _slots.begin() + 1);
        _slots.back().place->SetAsLastSibling();
    }
}
