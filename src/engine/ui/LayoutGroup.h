#pragma once

#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"

namespace Engine {

struct Padding {
    float left = 0, right = 0, top = 0, bottom = 0;
    friend constexpr bool operator==(const Padding&, const Padding&) = default;
};
template <>
inline constexpr bool HoldsValue<Padding> = true;
template <>
struct Convert<Padding> : ConvertFloats<Padding, 4> {};

/// Places the active children of its rectangle. Those with a LayoutElement that says so are left alone.
class LayoutGroup : public Component, public LayoutPart {
public:
    using Requires = Companions<RectTransform>;

    const Padding& GetPadding() const { return _padding; }
    void SetPadding(const Padding& padding) { Set(_padding, padding); }
    Alignment ChildAlignment() const { return _childAlignment; }
    void SetChildAlignment(Alignment alignment) { Set(_childAlignment, alignment); }

    LayoutWish Wish(Axis axis) const override { return _wishes[int(axis)]; }
    bool ArrangesChildren() const override { return true; }

    void OnEnabled() override { Layout::Join(*GetTransform().AsRect(), *this); }
    void OnDisabled() override { Layout::Leave(*GetTransform().AsRect(), *this); }
    void OnFieldSet(std::string_view) override { Layout::Mark(*GetTransform().AsRect()); }

protected:
    template <class T>
    void Set(Field<T>& field, const std::type_identity_t<T>& value) {
        if (field.Change(value)) Layout::Mark(*GetTransform().AsRect());
    }
    /// Calls with each child that is to be placed, as a RectTransform.
    template <class Visit>
    void ForChildren(const Visit& visit) const {
        const Transform& own = GetTransform();
        for (int i = 0; i < own.ChildCount(); ++i)
            if (RectTransform* child = own.Child(i)->AsRect(); child && TakesPart(*child)) visit(*child);
    }
    float PaddingAlong(Axis axis) const;
    /// Where a block of this size begins, from the left or from the top.
    float StartOf(Axis axis, float size) const;
    static void Place(RectTransform& child, Axis axis, float start, float size);

    LayoutWish _wishes[2];

private:
    static bool TakesPart(const RectTransform& child);

    Field<Padding> _padding{this, "padding"};
    Field<Alignment> _childAlignment{this, "childAlignment"};
};

/// Places its children one after another.
class LineLayoutGroup : public LayoutGroup {
public:
    float Spacing() const { return _spacing; }
    void SetSpacing(float spacing) { Set(_spacing, spacing); }

    /// Whether children get the sizes that they want, or keep their own.
    bool ControlsSize(Axis axis) const { return axis == Axis::Horizontal ? _childControlWidth : _childControlHeight; }
    void SetControlsSize(Axis axis, bool controls) {
        Set(axis == Axis::Horizontal ? _childControlWidth : _childControlHeight, controls);
    }
    /// Whether children share the room that is left over.
    bool Expands(Axis axis) const { return axis == Axis::Horizontal ? _childExpandWidth : _childExpandHeight; }
    void SetExpands(Axis axis, bool expands) {
        Set(axis == Axis::Horizontal ? _childExpandWidth : _childExpandHeight, expands);
    }

    void Measure(Axis axis) override;
    void Arrange(Axis axis) override;

protected:
    explicit LineLayoutGroup(Axis line) : _line(line) {}

private:
    LayoutWish WishOf(const RectTransform& child, Axis axis) const;

    const Axis _line;
    Field<float> _spacing{this, "spacing"};
    Field<bool> _childControlWidth{this, "childControlWidth", true};
    Field<bool> _childControlHeight{this, "childControlHeight", true};
    Field<bool> _childExpandWidth{this, "childExpandWidth", true};
    Field<bool> _childExpandHeight{this, "childExpandHeight", true};
};

/// A row, from left to right.
class HorizontalLayoutGroup final : public LineLayoutGroup {
public:
    HorizontalLayoutGroup() : LineLayoutGroup(Axis::Horizontal) {}
};

/// A column, from top to bottom.
class VerticalLayoutGroup final : public LineLayoutGroup {
public:
    VerticalLayoutGroup() : LineLayoutGroup(Axis::Vertical) {}
};

/// Places its children in cells of one size, line by line.
class GridLayoutGroup final : public LayoutGroup {
public:
    enum class Constraint { Flexible, FixedColumnCount, FixedRowCount };

    Vector2 CellSize() const { return _cellSize; }
    void SetCellSize(Vector2 size) { Set(_cellSize, size); }
    Vector2 Spacing() const { return _spacing; }
    void SetSpacing(Vector2 spacing) { Set(_spacing, spacing); }
    /// Flexible grids take as many columns as fit.
    int ConstraintCount() const { return _constraintCount; }
    void SetConstraint(Constraint constraint, int count = 1);

    void Measure(Axis axis) override;
    void Arrange(Axis axis) override;

private:
    int Count() const;
    int Columns(int count) const;
    float SizeOf(Axis axis, int cells) const;

    Field<Vector2> _cellSize{this, "cellSize", {100, 100}};
    Field<Vector2> _spacing{this, "spacing"};
    Field<Axis> _startAxis{this, "startAxis"};
    Field<Constraint> _constraint{this, "constraint"};
    Field<int> _constraintCount{this, "constraintCount", 2};
};

}  // namespace Engine
