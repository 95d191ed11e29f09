#pragma once

#include <array>
#include <vector>

#include "engine/object/Transform.h"
#include "engine/template/Field.h"
#include "engine/ui/Alignment.h"

namespace Engine {

class Canvas;
class CanvasGroup;
class Graphic;
class GraphicRaycaster;
class LayoutPart;
class Mask;

enum class Edge { Left, Right, Top, Bottom };

/// The transform of everything in the interface: a rectangle that hangs on its parent's rectangle.
///
/// Anchors are two points of the parent's rectangle, from (0, 0), lower left, to (1, 1). The size is the distance
/// between the anchors plus the size delta; the pivot, a point of this rectangle, stands at the anchored position,
/// measured from the same point between the anchors. Sizes and positions are up to date at any time, without waiting
/// for a frame.
class RectTransform final : public Transform {
public:
    Vector2 AnchorMin() const { return _anchorMin; }
    Vector2 AnchorMax() const { return _anchorMax; }
    Vector2 Pivot() const { return _pivot; }
    Vector2 AnchoredPosition() const { return _anchoredPosition; }
    Vector2 SizeDelta() const { return _sizeDelta; }
    void SetAnchorMax(Vector2 anchor) { Set(_anchorMax, anchor); }
    void SetAnchors(Vector2 min, Vector2 max);
    void SetPivot(Vector2 pivot) { Set(_pivot, pivot); }
    void SetAnchoredPosition(Vector2 position) { Set(_anchoredPosition, position); }
    void SetSizeDelta(Vector2 delta) { Set(_sizeDelta, delta); }

    /// From the lower anchor to the lower left corner, and from the upper anchor to the upper right corner.
    Vector2 OffsetMin() const { return AnchoredPosition() - SizeDelta() * Pivot(); }
    Vector2 OffsetMax() const { return OffsetMin() + SizeDelta(); }
    void SetOffsetMin(Vector2 offset);
    void SetOffsetMax(Vector2 offset);

    Vector2 Size() const { return _size; }
    float Width() const { return _size.x; }
    float Height() const { return _size.y; }
    /// In the own space, whose origin is the pivot.
    Rect LocalRect() const { return {-(_size * Pivot()), _size}; }
    /// Lower left, upper left, upper right, lower right.
    std::array<Vector3, 4> LocalCorners() const;
    std::array<Vector3, 4> WorldCorners() const;

    /// Gives it a size whatever the anchors are.
    void SetSize(Vector2 size);
    void SetSize(Axis axis, float size);
    /// Hangs it on an edge of the parent, so far inside, with this size.
    void SetEdge(Edge edge, float inset, float size);
    /// Fills the parent's rectangle.
    void Stretch();

    /// Raised inside the call that changed the size.
    CallbackList<> onResized;

    /// The parent as a rectangle, or null.
    RectTransform* ParentRect() const { return Parent() ? Parent()->AsRect() : nullptr; }
    RectTransform* AsRect() override { return this; }

    /// Acting components of this object that others look for on their way up. They enter and remove themselves.
    struct Parts {
        Canvas* canvas = nullptr;
        GraphicRaycaster* raycaster = nullptr;
        CanvasGroup* group = nullptr;
        Mask* mask = nullptr;
        std::vector<Graphic*> graphics;  ///< in the order in which they were attached
        std::vector<LayoutPart*> layout;
        bool isMarked = false;  ///< waits for Layout
    };
    Parts parts;

    void OnFieldsLoaded() override { Apply(); }
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFieldSet(std::string_view) override { Apply(); }

protected:
    void OnLocalPositionSet() override;
    void OnParentChanged() override;
    void OnParentRectChanged() override { Apply(); }
    void OnChildrenChanged() override;

private:
    void Set(Field<Vector2>& field, Vector2 value) {
        if (field.Change(value)) Apply();
    }
    /// What the anchored position is measured from, in the parent's space.
    Vector2 Anchor() const;
    /// Brings size and place in line with the fields.
    void Apply();

    Field<Vector2> _anchorMin{this, "anchorMin", {0.5f, 0.5f}};
    Field<Vector2> _anchorMax{this, "anchorMax", {0.5f, 0.5f}};
    Field<Vector2> _pivot{this, "pivot", {0.5f, 0.5f}};
    Field<Vector2> _anchoredPosition{this, "anchoredPosition"};
    Field<Vector2> _sizeDelta{this, "sizeDelta", {100, 100}};
    Vector2 _size{100, 100};
    Vector2 _appliedPivot{0.5f, 0.5f};
};

}  // namespace Engine
