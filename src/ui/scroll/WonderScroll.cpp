/*
 * Shows a long list through a small pool of views, placed by one scroll offset. Data sits in
 * _listFillers and its sizes in _dataSize under the same indices, so the two have to change
 * together. Drags, the wheel, forces and highlights change the offset or set a goal for it, and
 * most changes mark the list dirty. OnFrame then moves the list, checks its edges and repaints:
 * views out of sight are parked, missing ones are taken from the pool and filled, and all shown
 * are put in place. Each class of data needs its binding before data is added.
 */
#include "ui/scroll/WonderScroll.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"

using Engine::DataPtr;
using Engine::RectTransform;

ENGINE_COMPONENT(WonderScroll);

namespace {

constexpr Engine::Vector2 TopLeft{0, 1};
/// Far outside any screen. What waits there stays active, so that it need not begin anew.
constexpr Engine::Vector3 Parked{0, 100000, 0};

}  // namespace

void WonderScroll::Initialize() {
    HOTFIX(Initialize);
    if (_dataSize) return;
    View().SetPivot(TopLeft);
    // Has to be set before ResizeViewport, which calls Initialize again and would otherwise
    // recurse without end. The direction is handed over just this once, while Reposition and
    // OnDrag read the field each time, so it should be settled by now.
    _dataSize.emplace(IsHorizontal(), spacing, 0);
    ResizeViewport();
    _isDirty = true;
}

void WonderScroll::ResizeViewport() {
    HOTFIX(ResizeViewport);
    Initialize();
    _dataSize->SetViewSize(_dataSize->GetDirectionValue(View().SizeDelta()));
}

void WonderScroll::Bind(const std::type_info& type, TypeViewObject binding) {
    Initialize();
    if (!_dicTypeViewObj.emplace(type, std::move(binding)).second)
        throw std::logic_error(Engine::ClassName(type) + " has a view already");
}

const WonderScroll::TypeViewObject& WonderScroll::BindingOf(const std::type_info& type) const {
    const auto found = _dicTypeViewObj.find(type);
    if (found == _dicTypeViewObj.end()) throw std::logic_error(Engine::ClassName(type) + " has no view");
    return found->second;
}

void WonderScroll::Append(const std::type_info& type, std::span<const DataPtr> data) {
    if (data.empty()) return;
    Initialize();
    // BindingOf throws for a class without a view before anything is added, so sizes and data stay
    // in step. Each new item starts with the size of its template.
    _dataSize->AddSizeData(BindingOf(type).ViewObject->SizeDelta(), int(data.size()));
    _listFillers.insert(_listFillers.end(), data.begin(), data.end());
}

int WonderScroll::IndexOf(const DataPtr& data) const {
    const auto found = std::ranges::find(_listFillers, data);
    return found == _listFillers.end() ? -1 : int(found - _listFillers.begin());
}

void WonderScroll::CleanData() {
    HOTFIX(CleanData);
    Initialize();
    _listFillers.clear();
    _dataSize->Clear();
    // The views go back to the pool and the bindings stay, so the list can be filled again without
    // new copies.
    for (const auto& [idx, view] : _dicDataIdxViewObj) Park(*view);
    _dicDataIdxViewObj.clear();
    StopMotion();
    _offset = 0;
    _isDirty = true;
}

void WonderScroll::RemoveAt(int idx) {
    HOTFIX(RemoveAt, idx);
    if (!IsInList(idx)) return;
    if (smoothRemove && IsActiveAndEnabled())
        StartRoutine(RemoveSmoothly(_listFillers[std::size_t(idx)]));
    else
        RemoveNow(idx);
}

Engine::Routine WonderScroll::RemoveSmoothly(DataPtr data) {
    HOTFIX_ROUTINE(RemoveSmoothly, data);
    constexpr float step = 0.02f;
    const float size = _dataSize->GetDataSize(IndexOf(data));
    for (float passed = 0; passed < smoothTime;) {
        co_await Engine::Seconds(step);
        passed += step;
        // Others may have been removed in the meantime, this one included.
        const int idx = IndexOf(data);
        if (idx < 0) co_return;
        _dataSize->UpdateSizeData(idx, Engine::Mix(size, 0.0f, std::min(passed / smoothTime, 1.0f)));
        _isDirty = true;
    }
    RemoveNow(IndexOf(data));
}

void WonderScroll::RemoveNow(int idx) {
    HOTFIX(RemoveNow, idx);
    _listFillers.erase(_listFillers.begin() + idx);
    _dataSize->RemoveAt(idx);
    RefreshAllPrevViewObjects();
    _isDirty = true;
}

// Runs after the erase, when indices have moved up but views have not. With 3, 4 and 5 shown and 4
// removed, view 4 is filled with the former item 5 and view 5 with the former 6. A view whose
// template doesn't suit its new item is parked, and the next repaint finds another.
void WonderScroll::RefreshAllPrevViewObjects() {
    HOTFIX(RefreshAllPrevViewObjects);
    std::erase_if(_dicDataIdxViewObj, [this](const auto& shown) {
        const auto [idx, view] = shown;
        if (idx < Count()) {
            Engine::Data& data = *_listFillers[std::size_t(idx)];
            const TypeViewObject& binding = BindingOf(typeid(data));
            if (binding.ViewObject == view->original) {
                binding.UpdateViewObject(*view->rect, data);
                return false;
            }
        }
        Park(*view);
        return true;
    });
}

void WonderScroll::HighLight(int targetIdx, bool anim) {
    HOTFIX(HighLight, targetIdx, anim);
    if (!IsInList(targetIdx)) return;
    const auto& [start, size] = _dataSize->GetLineData(targetIdx);
    // An item of size 100 at 500 in a view of 400 gives 500 + 50 - 200 = 350.
    const float centred = start + size * 0.5f - _dataSize->ViewSize() * 0.5f;
    // TotalSize serves as the furthest offset, as in CheckEdges. Taking the minimum first yields 0
    // even if it is negative, where std::clamp would need ordered bounds.
    const float target = std::max(std::min(centred, _dataSize->TotalSize()), 0.0f);
    StopMotion();
    if (anim) {
        _highlightOffset = target;
    } else {
        _offset = target;
        _isDirty = true;
    }
}

void WonderScroll::UpdateViewObjectSize(const DataPtr& target, float size) {
    HOTFIX(UpdateViewObjectSize, target, size);
    const int idx = IndexOf(target);
    if (idx < 0) return;
    _dataSize->UpdateSizeData(idx, size);
    _isDirty = true;
}

RectTransform* WonderScroll::GetViewObjIfVisible(int dataIdx) const {
    HOTFIX(GetViewObjIfVisible, dataIdx);
    const auto found = _dicDataIdxViewObj.find(dataIdx);
    return found == _dicDataIdxViewObj.end() ? nullptr : found->second->rect;
}

int WonderScroll::GetDataId(float viewPosition) const {
    HOTFIX(GetDataId, viewPosition);
    return _dataSize ? _dataSize->GetDataIndex(_offset + _dataSize->ViewSize() * viewPosition) : -1;
}

void WonderScroll::OnFrame() {
    HOTFIX(OnFrame);
    if (useSpring) Spring();
    if (autoAlign && !_isDragging) Align();
    if (_highlightOffset) Ease();
    // Cleared before painting, so that a change made by a function that fills a view is kept for
    // the next frame.
    if (std::exchange(_isDirty, false)) {
        CheckEdges();
        Repaint();
    }
    if (dynamicSize) UpdateViewObjectsSize();
}

void WonderScroll::StopMotion() {
    HOTFIX(StopMotion);
    _hasLeftForce = false;
    _leftForce = 0;
    _highlightOffset.reset();
}

void WonderScroll::SetForce(float force) {
    HOTFIX(SetForce, force);
    _leftForce = force;
    _hasLeftForce = true;
}

void WonderScroll::Spring() {
    HOTFIX(Spring);
    if (!_hasLeftForce) return;
    if (std::abs(_leftForce) < 0.01f) {
        _hasLeftForce = false;
        _leftForce = 0;
        return;
    }
    _highlightOffset.reset();
    // A force of 20 at the default decay moves the list by 20, 19, 18.05 and so on, some 400 units
    // in all if nothing else steps in.
    _offset += _leftForce;
    _leftForce *= springDecayRate;
    _isDirty = true;
}

void WonderScroll::Align() {
    HOTFIX(Align);
    const float half = _dataSize->ViewSize() * 0.5f;
    // Picks the item under the middle of the view. This runs after Spring, so a force set below
    // moves the list in the next frame at the earliest.
    const int idx = _dataSize->GetDataIndex(_offset + half);
    if (idx < 0) return;
    const auto& [start, size] = _dataSize->GetLineData(idx);
    const float aligned = start + size * 0.5f - half;
    const float way = aligned - _offset;
    if (std::abs(way) < 1) {
        _offset = aligned;
        return;
    }
    // A list that glides faster than that goes on.
    if (std::abs(_leftForce) < std::abs(way)) SetForce(way * alignSpeedRate);
    _isDirty = true;
}

void WonderScroll::Ease() {
    HOTFIX(Ease);
    const float target = *_highlightOffset;
    // Covers 30% of what is left in each frame: from 0 towards 100 it reaches 30, then 51, then
    // 65.7.
    _offset = Engine::Mix(_offset, target, 0.3f);
    // Moves nothing by itself: the alignment takes over where the list is slower than its own way.
    _leftForce = (target - _offset) * 0.3f;
    if (std::abs(target - _offset) < 1) {
        _offset = target;
        _highlightOffset.reset();
    }
    _isDirty = true;
}

void WonderScroll::CheckEdges() {
    HOTFIX(CheckEdges);
    const float end = _dataSize->TotalSize();
    const float inside = end <= 0 ? 0 : std::clamp(_offset, 0.0f, end);
    if (inside == _offset) return;
    if (end > 0 && flexibleBound)
        SetForce((inside - _offset) * adjustForceRate);
    else
        _offset = inside;
}

void WonderScroll::Repaint() {
    HOTFIX(Repaint);
    Initialize();
    SortViewObjects(_offset);
    Reposition(_offset);
}

void WonderScroll::SortViewObjects(float offset) {
    HOTFIX(SortViewObjects, offset);
    const std::vector<int>& visible = _dataSize->GetOverlapsDataId(offset);
    // Parks first, so the loop below can reuse these views at once. The binary search relies on
    // ascending indices.
    std::erase_if(_dicDataIdxViewObj, [&](const auto& shown) {
        if (std::ranges::binary_search(visible, shown.first)) return false;
        Park(*shown.second);
        return true;
    });
    for (const int idx : visible) {
        if (_dicDataIdxViewObj.contains(idx)) continue;
        Engine::Data& data = *_listFillers[std::size_t(idx)];
        const TypeViewObject& binding = BindingOf(typeid(data));
        ItemView& view = FindStandbyViewObject(*binding.ViewObject);
        // Entered before it is filled, so GetViewObjIfVisible already finds it from within the
        // filling function.
        _dicDataIdxViewObj.emplace(idx, &view);
        binding.UpdateViewObject(*view.rect, data);
    }
}

// Views are kept apart by template, and a copy is made only when none of that template is free.
// The map of shown items points into the deque, which is why it may grow only at its ends.
WonderScroll::ItemView& WonderScroll::FindStandbyViewObject(RectTransform& original) {
    HOTFIX(FindStandbyViewObject, original);
    Views& views = _dicStandbyViewObjects[&original];
    auto free = std::ranges::find(views, false, &ItemView::isWorking);
    if (free == views.end()) {
        Engine::SceneObject& copy = original.GetObject().Clone(&GetObject());
        copy.SetActive(true);
        RectTransform* const rect = copy.GetTransform().AsRect();
        rect->SetPivot(TopLeft);
        free = views.insert(views.end(), {rect, &original});
    }
    free->isWorking = true;
    return *free;
}

void WonderScroll::Park(ItemView& view) {
    HOTFIX(Park, view);
    view.isWorking = false;
    view.rect->SetPosition(Parked);
}

void WonderScroll::Reposition(float offset) {
    HOTFIX(Reposition, offset);
    for (const auto& [idx, view] : _dicDataIdxViewObj) {
        const auto& [start, size] = _dataSize->GetLineData(idx);
        view->rect->SetSize(IsHorizontal() ? Engine::Axis::Horizontal : Engine::Axis::Vertical, size);
        // The y axis points up, hence the opposite sign: an item at 300 with an offset of 120
        // stands at x = 180 or at y = -180.
        view->rect->SetLocalPosition(IsHorizontal() ? Engine::Vector3{start - offset, 0}
                                                    : Engine::Vector3{0, offset - start});
    }
}

void WonderScroll::UpdateViewObjectsSize() {
    HOTFIX(UpdateViewObjectsSize);
    for (const auto& [idx, view] : _dicDataIdxViewObj) {
        const float size = _dataSize->GetDirectionValue(view->rect->SizeDelta());
        // Without this check the list would be dirty, and laid out again, in every frame.
        if (size == _dataSize->GetDataSize(idx)) continue;
        _dataSize->UpdateSizeData(idx, size);
        _isDirty = true;
    }
}

void WonderScroll::SetEnableDragging(bool enable) {
    HOTFIX(SetEnableDragging, enable);
    _enableDragging = enable;
    // OnEndDrag is ignored from now on, so the flag would stay set and keep Align from running.
    if (!enable) _isDragging = false;
}

void WonderScroll::OnBeginDrag(Engine::PointerEvent& event) {
    HOTFIX(OnBeginDrag, event);
    if (!_enableDragging) return;
    _isDragging = true;
    _highlightOffset.reset();
}

void WonderScroll::OnDrag(Engine::PointerEvent& event) {
    HOTFIX(OnDrag, event);
    if (!_enableDragging) return;
    // The content follows the finger: 10 to the left or 10 upwards both raise the offset by 10.
    _lastDrag = IsHorizontal() ? -event.delta.x : event.delta.y;
    _lastDragFrame = GetRuntime().Time().frame;
    _offset += _lastDrag;
    if (_lastDrag != 0) _isDirty = true;
}

void WonderScroll::OnEndDrag(Engine::PointerEvent& event) {
    HOTFIX(OnEndDrag, event);
    if (!_enableDragging) return;
    _isDragging = false;
    // A finger that rested before it was lifted stops the list.
    const bool wasMoving = GetRuntime().Time().frame - _lastDragFrame <= 1;
    if (useSpring && wasMoving && _lastDrag != 0) SetForce(_lastDrag);
}

void WonderScroll::OnWheel(Engine::PointerEvent& event) {
    HOTFIX(OnWheel, event);
    const float notches = NotchesOn(event, IsHorizontal());
    if (!_enableDragging || _isDragging || Count() == 0 || notches == 0) return;
    // Starts from the goal of a glide under way, so that quick turns add up.
    const float from = _highlightOffset.value_or(_offset);
    if (autoAlign) {
        const int middle = _dataSize->GetDataIndex(from + _dataSize->ViewSize() * 0.5f);
        // Rounds away from zero, so even 0.3 of a notch moves on by one item and -1.5 goes back by
        // two.
        const int items = int(std::copysign(std::ceil(std::abs(notches)), notches));
        // At once, since the alignment would catch a glide at an item on its way.
        return HighLight(std::clamp(middle + items, 0, Count() - 1), false);
    }
    StopMotion();
    _highlightOffset = std::max(std::min(from + notches * NotchWay, _dataSize->TotalSize()), 0.0f);
}
