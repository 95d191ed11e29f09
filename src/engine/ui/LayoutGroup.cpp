/*
 * Sizes and places the children of a group in a row, a column or a grid. Measure turns the
 * children's wishes into the group's own wish in _wishes, and Arrange gives each child its start
 * and size through Place. The Arrange of a line reads what Measure stored, so Measure must come
 * first for the same axis. A flexible grid takes its columns from its present width, so the width
 * must be settled before its height is measured.
 */
#include "engine/ui/LayoutGroup.h"

#include <algorithm>

namespace Engine {

ENGINE_COMPONENT(LayoutGroup);
ENGINE_COMPONENT(LineLayoutGroup);
ENGINE_COMPONENT(HorizontalLayoutGroup);
ENGINE_COMPONENT(VerticalLayoutGroup);
ENGINE_COMPONENT(GridLayoutGroup);

bool LayoutGroup::TakesPart(const RectTransform& child) {
    // A child without any layout parts takes part too, as none_of holds for an empty list.
    return child.GetObject().IsActive() &&
           std::ranges::none_of(child.parts.layout, [](const LayoutPart* part) { return part->IsIgnored(); });
}

float LayoutGroup::PaddingAlong(Axis axis) const {
    const Padding& padding = _padding;
    return axis == Axis::Horizontal ? padding.left + padding.right : padding.top + padding.bottom;
}

float LayoutGroup::StartOf(Axis axis, float size) const {
    const Vector2 before = RoomBefore(_childAlignment);
    // Width 200, padding 10 on both sides and a block of 100 leave a room of 80; a share of 0.5
    // starts the block at 10 + 40 = 50. Vertical shares are turned round, because starts count
    // from the top.
    const float room = Along(GetTransform().AsRect()->Size(), axis) - PaddingAlong(axis) - size;
    return axis == Axis::Horizontal ? _padding->left + room * before.x : _padding->top + room * (1 - before.y);
}

void LayoutGroup::Place(RectTransform& child, Axis axis, float start, float size) {
    // SetEdge also moves the child's anchors on this axis to that edge, so a group overrides the
    // anchors that the child had.
    child.SetEdge(axis == Axis::Horizontal ? Edge::Left : Edge::Top, start, size);
}

LayoutWish LineLayoutGroup::WishOf(const RectTransform& child, Axis axis) const {
    const float own = Along(child.Size(), axis);
    // A child that keeps its own size wishes for exactly that size, as least and as preferred.
    LayoutWish wish = ControlsSize(axis) ? Layout::WishOf(child, axis) : LayoutWish{own, own, 0};
    if (Expands(axis)) wish.flexible = std::max(wish.flexible, 1.0f);
    return wish;
}

void LineLayoutGroup::Measure(Axis axis) {
    LayoutWish sum{0, 0, 0};
    int count = 0;
    ForChildren([&](const RectTransform& child) {
        const LayoutWish wish = WishOf(child, axis);
        // Along the line the wishes add up; across it the largest one counts.
        const auto join = [&](float all, float one) { return axis == _line ? all + one : std::max(all, one); };
        sum = {join(sum.least, wish.least), join(sum.preferred, wish.preferred), join(sum.flexible, wish.flexible)};
        ++count;
    });
    // Three children with a spacing of 5 have two gaps, 10 in all. Flexible shares get no gaps
    // added, as they are not lengths.
    const float gaps = PaddingAlong(axis) + (axis == _line && count > 1 ? _spacing * float(count - 1) : 0);
    _wishes[int(axis)] = {sum.least + gaps, sum.preferred + gaps, sum.flexible};
}

void LineLayoutGroup::Arrange(Axis axis) {
    const float room = Along(GetTransform().AsRect()->Size(), axis);
    const LayoutWish& all = _wishes[int(axis)];
    const Vector2 before = RoomBefore(ChildAlignment());
    const float share = axis == Axis::Horizontal ? before.x : 1 - before.y;
    const auto place = [&](RectTransform& child, float start, float cell) {
        const float own = Along(child.Size(), axis);
        // A child that keeps its size is aligned inside its cell instead of filling it.
        if (ControlsSize(axis))
            Place(child, axis, start, cell);
        else
            Place(child, axis, start + (cell - own) * share, own);
    };
    if (axis != _line) {
        ForChildren([&](RectTransform& child) {
            const LayoutWish wish = WishOf(child, axis);
            const float inner = room - PaddingAlong(axis);
            // Across the line a flexible child fills the inner room and others stop at their
            // preferred size. The least size wins over both: with a least size of 100 and an inner
            // room of 80 the cell is 100 and sticks out.
            const float cell = std::max(wish.least, std::min(inner, wish.flexible > 0 ? inner : wish.preferred));
            place(child, StartOf(axis, cell), cell);
        });
        return;
    }
    // From the least sizes over the preferred ones to shares of what is left.
    const float extra = room - all.preferred;
    // With a least sum of 100, a preferred one of 200 and a room of 150, growth is 0.5 and each
    // child gets halfway. Equal sums would divide by zero, hence the 0.
    const float growth =
        all.preferred > all.least ? std::clamp((room - all.least) / (all.preferred - all.least), 0.0f, 1.0f) : 0;
    const float perShare = extra > 0 && all.flexible > 0 ? extra / all.flexible : 0;
    // Alignment matters only when room is left that no child takes. Otherwise the block counts as
    // filling the inner room, and StartOf answers with the padding alone. The stored wish contains
    // the padding, so it is taken off here.
    float start =
        StartOf(axis, extra > 0 && all.flexible <= 0 ? all.preferred - PaddingAlong(axis) : room - PaddingAlong(axis));
    ForChildren([&](RectTransform& child) {
        const LayoutWish wish = WishOf(child, axis);
        const float cell = Mix(wish.least, wish.preferred, growth) + wish.flexible * perShare;
        place(child, start, cell);
        start += cell + _spacing;
    });
}

void GridLayoutGroup::SetConstraint(Constraint constraint, int count) {
    Set(_constraint, constraint);
    Set(_constraintCount, std::max(count, 1));
}

int GridLayoutGroup::Count() const {
    int count = 0;
    ForChildren([&count](const RectTransform&) { ++count; });
    return count;
}

int GridLayoutGroup::Columns(int count) const {
    // Keeps the divisor below at 1 or more, whatever the field holds.
    const int lines = std::max(_constraintCount.Get(), 1);
    if (_constraint == Constraint::FixedColumnCount) return lines;
    // Rounds up: 7 children in 3 rows need 3 columns. No children give 0, so callers that divide
    // by the result raise it to 1.
    if (_constraint == Constraint::FixedRowCount) return (count + lines - 1) / lines;
    const float pitch = CellSize().x + Spacing().x;
    // Without a positive pitch the division below makes no sense, so all cells go into one row.
    if (pitch <= 0) return std::max(count, 1);
    // One spacing is added because the last cell has none after it: cells of 100 with a spacing of
    // 10 fit 3 times into 320, as 330 / 110.
    const float room = GetTransform().AsRect()->Width() - PaddingAlong(Axis::Horizontal) + Spacing().x;
    // The small addition keeps a row that fits exactly from losing its last cell to rounding.
    return std::max(int(room / pitch + 0.001f), 1);
}

float GridLayoutGroup::SizeOf(Axis axis, int cells) const {
    return cells > 0 ? float(cells) * (Along(CellSize(), axis) + Along(Spacing(), axis)) - Along(Spacing(), axis) : 0;
}

void GridLayoutGroup::Measure(Axis axis) {
    const int count = Count();
    int least = 1, preferred = 1;
    if (axis == Axis::Vertical) {
        const int columns = std::max(Columns(count), 1);
        least = preferred = (count + columns - 1) / columns;
    } else if (_constraint != Constraint::Flexible) {
        least = preferred = Columns(count);
    } else {
        // Prefers a shape close to a square: 7 children ask for 3 columns, while one column
        // remains the least.
        preferred = int(std::ceil(std::sqrt(float(count))));
    }
    _wishes[int(axis)] = {SizeOf(axis, least) + PaddingAlong(axis), SizeOf(axis, preferred) + PaddingAlong(axis), -1};
}

void GridLayoutGroup::Arrange(Axis axis) {
    const int count = Count();
    const int columns = std::max(Columns(count), 1);
    const int rows = std::max((count + columns - 1) / columns, 1);
    // Two children in a grid of five columns count as a block of two, so that the alignment works
    // on the cells in use.
    const int used = axis == Axis::Horizontal ? std::min(columns, std::max(count, 1)) : rows;
    const float start = StartOf(axis, SizeOf(axis, used));
    int index = 0;
    ForChildren([&](RectTransform& child) {
        const bool byRows = _startAxis == Axis::Horizontal;
        // With 5 children, 3 columns and so 2 rows, index 4 lands in column 1 of row 1 when
        // filling by rows, and in column 2 of row 0 when filling by columns.
        const int column = byRows ? index % columns : index / rows;
        const int row = byRows ? index / columns : index % rows;
        const int cell = axis == Axis::Horizontal ? column : row;
        Place(child, axis, start + float(cell) * (Along(CellSize(), axis) + Along(Spacing(), axis)),
              Along(CellSize(), axis));
        ++index;
    });
}

}  // namespace Engine
