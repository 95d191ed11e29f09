/*
 * Keeps the size and the local position of a rectangle in line with its anchors, pivot, anchored
 * position and size delta. Setters write the fields and call Apply, which works out both, tells
 * the children and reports a new size to Layout. A local position set directly goes the other way
 * and is turned back into an anchored position.
 */
#include "engine/ui/RectTransform.h"

#include "engine/ui/Layout.h"

namespace Engine {

ENGINE_COMPONENT(RectTransform);

void RectTransform::SetAnchors(Vector2 min, Vector2 max) {
    const bool minChanged = _anchorMin.Change(min);
    // The second Change stands first in the condition, so it runs even when the lower anchor has
    // changed.
    if (_anchorMax.Change(max) || minChanged) Apply();
}

void RectTransform::SetOffsetMin(Vector2 offset) {
    // The upper right corner stays where it is. With pivot 0.5, moving the offset from -50 to -70
    // adds 20 to the size and takes 10 from the position. Growth must be worked out first, since
    // OffsetMin reads both fields.
    const Vector2 growth = OffsetMin() - offset;
    _sizeDelta = SizeDelta() + growth;
    _anchoredPosition = AnchoredPosition() - growth * (Vector2{1, 1} - Pivot());
    Apply();
}

void RectTransform::SetOffsetMax(Vector2 offset) {
    const Vector2 growth = offset - OffsetMax();
    _sizeDelta = SizeDelta() + growth;
    _anchoredPosition = AnchoredPosition() + growth * Pivot();
    Apply();
}

std::array<Vector3, 4> RectTransform::LocalCorners() const {
    const Rect rect = LocalRect();
    const Vector2 max = rect.Max();
    return {rect.min, {rect.min.x, max.y}, max, {max.x, rect.min.y}};
}

std::array<Vector3, 4> RectTransform::WorldCorners() const {
    std::array<Vector3, 4> corners = LocalCorners();
    for (Vector3& corner : corners) corner = ToWorld(corner);
    return corners;
}

void RectTransform::SetSize(Vector2 size) {
    // Adds only the difference, so the part of the size that comes from the anchors stays: at size
    // 280 with delta -20, asking for 200 gives delta -100.
    SetSizeDelta(SizeDelta() + size - _size);
}

void RectTransform::SetSize(Axis axis, float size) {
    Vector2 sizes = _size;
    Along(sizes, axis) = size;
    SetSize(sizes);
}

void RectTransform::SetEdge(Edge edge, float inset, float size) {
    const Axis axis = edge == Edge::Left || edge == Edge::Right ? Axis::Horizontal : Axis::Vertical;
    const bool isFar = edge == Edge::Right || edge == Edge::Top;
    Vector2 min = _anchorMin, max = _anchorMax, delta = _sizeDelta, position = _anchoredPosition;
    // With both anchors on one point the parent adds nothing to the size, so the delta is the
    // whole size.
    Along(min, axis) = Along(max, axis) = isFar ? 1 : 0;
    Along(delta, axis) = size;
    const float pivot = Along(Pivot(), axis);
    // For the top edge, inset 10, size 40 and pivot 0.5 give -10 - 20 = -30.
    Along(position, axis) = isFar ? -inset - size * (1 - pivot) : inset + size * pivot;
    // The array makes all four changes happen before the single Apply; a chain of || would stop at
    // the first.
    const bool changed[] = {_anchorMin.Change(min), _anchorMax.Change(max), _sizeDelta.Change(delta),
                            _anchoredPosition.Change(position)};
    if (std::ranges::count(changed, true)) Apply();
}

void RectTransform::Stretch() {
    _anchoredPosition = _sizeDelta = Vector2{};
    _anchorMin = Vector2{};
    _anchorMax = Vector2{1, 1};
    Apply();
}

Vector2 RectTransform::Anchor() const {
    const RectTransform* parent = ParentRect();
    if (!parent) return {};
    const Rect around = parent->LocalRect();
    return around.min + around.size * (AnchorMin() + (AnchorMax() - AnchorMin()) * Pivot());
}

void RectTransform::Apply() {
    const Vector2 place = Anchor() + AnchoredPosition();
    if (place != Vector2(LocalPosition())) Place({place.x, place.y, LocalPosition().z});
    const RectTransform* parent = ParentRect();
    const Vector2 size = SizeDelta() + (parent ? parent->Size() * (AnchorMax() - AnchorMin()) : Vector2{});
    // A new pivot alone goes on too: it shifts LocalRect, from which the children's anchors are
    // measured.
    if (size == _size && Pivot() == _appliedPivot) return;
    const bool resized = size != _size;
    // Stored before the children are told, because their own Apply reads this size.
    _size = size;
    _appliedPivot = _pivot;
    TellChildrenOfRect();
    if (resized) Layout::OnResized(*this);
}

void RectTransform::OnLocalPositionSet() {
    _anchoredPosition = Vector2(LocalPosition()) - Anchor();
}

void RectTransform::OnParentChanged() {
    Apply();
    Layout::Mark(*this);
}

void RectTransform::OnChildrenChanged() {
    Layout::Mark(*this);
}

void RectTransform::OnEnabled() {
    Layout::Mark(*this);
}

void RectTransform::OnDisabled() {
    Layout::Mark(*this);
}

}  // namespace Engine
