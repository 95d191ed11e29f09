/*
 * Turns the words of one element into layout data on its object. For each axis, the words are
 * first read into an extent, which then becomes the least, preferred and flexible wishes. What no
 * group places gets anchors, pivot, position and size from its parent's rectangle; the rest is
 * left to the group around it. A row, column or cells element finally gets its own layout group.
 * Lengths are looked up in the theme, and words that cannot be read fail at their own source.
 */
#include "engine/kit/Placing.h"

#include "engine/kit/Element.h"
#include "engine/kit/Faults.h"
#include "engine/kit/Placement.h"
#include "engine/kit/Theme.h"
#include "engine/ui/LayoutGroup.h"

namespace Engine::Kit {

namespace {

/// What `width=` or `height=` says.
struct Extent {
    enum class Kind { Unsaid, Fixed, Fill, Fit };
    Kind kind = Kind::Unsaid;
    float size = -1;
};

Extent ExtentOf(const Element& element, Axis axis, const Theme& theme) {
    const Word* const own = element.Setting(axis == Axis::Horizontal ? "width" : "height");
    const Word* const both = element.Setting("size");
    // With both words present, std::max compares the pointers, so among words stored in one array
    // the later one wins. With one present, that one counts.
    const Word* const word = own && both ? std::max(own, both) : own ? own : both;
    if (!word) return {};
    if (word->value == "fill") return {Extent::Kind::Fill};
    if (word->value == "fit") return {Extent::Kind::Fit};
    return {Extent::Kind::Fixed, theme.SizeOf(*word)};
}

/// One gap for all sides; or one for left and right and one for top and bottom; or left, right, top and bottom.
Padding SidesOf(const Word* word, const Theme& theme) {
    if (!word) return {};
    std::vector<float> gaps;
    for (const Word& item : word->Items()) gaps.push_back(theme.GapOf(item));
    // A single gap is both front and back, so it serves all sides. Two gaps of 8 and 4 give 8 left
    // and right, 4 top and bottom.
    if (gaps.size() <= 2) return {gaps.front(), gaps.front(), gaps.back(), gaps.back()};
    if (gaps.size() != 4) word->source.Fail(word->key + "= takes one, two or four gaps");
    return {gaps[0], gaps[1], gaps[2], gaps[3]};
}

Axis LineOf(const Element& element) {
    return element.kind == Element::Kind::Row ? Axis::Horizontal : Axis::Vertical;
}

void SayWishes(const Element& element, Axis axis, const Extent& extent, Placement& placement, const Theme& theme) {
    using enum Extent::Kind;
    // Only a fixed extent has a size; the others carry -1, which leaves the wish to the content. A
    // minimum of 40 then gives least 40 and preferred -1.
    float least = extent.size, preferred = extent.size;
    if (const Word* const word = element.Setting(axis == Axis::Horizontal ? "minWidth" : "minHeight"))
        least = std::max(least, theme.SizeOf(*word));
    // Along the parent's line an element grows only when told to. Across it, or outside a line, it
    // grows whenever its extent is unsaid.
    const bool isAlong = element.parent && element.parent->IsLine() && LineOf(*element.parent) == axis;
    bool grows = extent.kind == Fill || (isAlong ? element.Has("grow") : extent.kind == Unsaid);
    // A paragraph takes the width that it gets, however long it would be in one line.
    if (element.Has("wrap") && axis == Axis::Horizontal && extent.kind == Unsaid) {
        preferred = 0;
        grows = true;
    }
    // Starting all such children from 0 leaves only the growing to decide their share, whatever
    // their content. This also drops a minimum size set above; a fixed extent keeps its own.
    if (isAlong && element.parent->Has("even") && extent.kind != Fixed) {
        least = preferred = 0;
        grows = true;
    }
    Along(placement.least.Get(), axis) = least;
    Along(placement.preferred.Get(), axis) = preferred;
    Along(placement.flexible.Get(), axis) = grows;
}

/// Hangs what no group places on its parent's rectangle.
void Hang(const Element& element, Axis axis, const Extent& extent, Placement& placement, const Theme& theme) {
    using enum Extent::Kind;
    const Word* const at = element.Setting("at");
    const Padding margin = SidesOf(element.Setting("margin"), theme);
    const float before = axis == Axis::Horizontal ? margin.left : margin.bottom;
    const float after = axis == Axis::Horizontal ? margin.right : margin.top;
    // The point runs from 0 at the left or bottom to 1 at the right or top. It serves as anchor
    // and pivot alike, so the element's edge or middle meets the same place in its parent.
    const float point = Along(RoomBefore(at ? AlignmentOf(*at) : Alignment::MiddleCenter), axis);
    const bool fills = extent.kind == Fill || (extent.kind == Unsaid && !at);

    RectTransform& rect = *placement.GetTransform().AsRect();
    const auto with = [axis](Vector2 vector, float value) {
        Along(vector, axis) = value;
        return vector;
    };
    rect.SetAnchors(with(rect.AnchorMin(), fills ? 0 : point), with(rect.AnchorMax(), fills ? 1 : point));
    rect.SetPivot(with(rect.Pivot(), point));
    // The pivot's offset blends the two margins. Filling a parent 200 wide with margins 10 and 30
    // around point 0.5 gives position 5 - 15 = -10 and size delta -40, so the element reaches from
    // 10 to 170. At point 0 only the margin before counts, at point 1 only the one after.
    rect.SetAnchoredPosition(with(rect.AnchoredPosition(), before * (1 - point) - after * point));
    // An extent without a size carries -1, hence the floor of 0. Such an element then takes its
    // size from its content if it is marked as fitting, which happens for "fit", or for an unsaid
    // extent with "at" but without "free".
    rect.SetSizeDelta(with(rect.SizeDelta(), fills ? -before - after : std::max(extent.size, 0.0f)));
    (axis == Axis::Horizontal ? placement.fitsWidth : placement.fitsHeight) =
        extent.kind == Fit || (extent.kind == Unsaid && at && !element.Has("free"));
}

LayoutGroup& AddLine(const Element& element, float gap) {
    SceneObject& object = *element.object;
    LineLayoutGroup& group = element.kind == Element::Kind::Row
                                 ? static_cast<LineLayoutGroup&>(object.Add<HorizontalLayoutGroup>())
                                 : object.Add<VerticalLayoutGroup>();
    group.SetSpacing(gap);
    for (const Axis axis : BothAxes) group.SetExpands(axis, false);
    // A default only: AddGroup applies "align" after this call and so overrides it.
    if (element.kind == Element::Kind::Row) group.SetChildAlignment(Alignment::MiddleLeft);
    return group;
}

LayoutGroup& AddCells(const Element& element, float gap, const Theme& theme) {
    const Word* const cell = element.Setting("cell");
    if (!cell) element.source.Fail("Cells need their size: cell=width,height");
    auto& group = element.object->Add<GridLayoutGroup>();
    const std::vector<Word> sizes = cell->Items();
    // A single size is both front and back and gives square cells.
    group.SetCellSize({theme.SizeOf(sizes.front()), theme.SizeOf(sizes.back())});
    group.SetSpacing({gap, gap});
    if (const Word* const columns = element.Setting("columns")) {
        if (!columns->Number()) columns->source.Fail("columns= takes a number");
        // The cast cuts off fractions, so 2.5 becomes 2 columns. Without the setting, the group
        // keeps its own constraint.
        group.SetConstraint(GridLayoutGroup::Constraint::FixedColumnCount, int(*columns->Number()));
    }
    return group;
}

void AddGroup(const Element& element, const Theme& theme) {
    const Word* const said = element.Setting("gap");
    const float gap = theme.GapOf(said ? *said : Word{.value = "normal", .source = element.source});
    LayoutGroup& group = element.IsLine() ? AddLine(element, gap) : AddCells(element, gap, theme);
    group.SetPadding(SidesOf(element.Setting("pad"), theme));
    if (const Word* const align = element.Setting("align")) group.SetChildAlignment(AlignmentOf(*align));
}

Placement::Content ContentOf(const Element& element) {
    // The order counts: an element that grows keeps its room even if it is a text or image whose
    // graphic is disabled. A skin does the same for the kinds that reach the last line, since they
    // have something to show without children.
    if (element.Has("grow") || element.kind == Element::Kind::Box) return Placement::Content::Itself;
    if (element.kind == Element::Kind::Text || element.kind == Element::Kind::Image) return Placement::Content::Graphic;
    return element.Setting("skin") ? Placement::Content::Itself : Placement::Content::Children;
}

int AllowedFaults(const Element& element) {
    int allowed = 0;
    for (const Word& word : element.words) {
        if (!word.Sets("allow")) continue;
        for (const Word& item : word.Items()) {
            const auto found = std::ranges::find(FaultNames, item.value);
            if (found == FaultNames.end())
                item.source.FailUnknown("there is no check", item.value, {FaultNames.begin(), FaultNames.end()});
            // The position in FaultNames is cast to Fault, so both must keep the same order.
            // Several words and items add up, one bit each.
            allowed |= BitOf(Fault(found - FaultNames.begin()));
        }
    }
    return allowed;
}

}  // namespace

Alignment AlignmentOf(const Word& word) {
    // The position in this list is cast to Alignment, so the order must match that enum: "center"
    // is 4 and "bottomRight" is 8.
    static const std::vector<std::string> names{"topLeft", "top",        "topRight", "left",       "center",
                                                "right",   "bottomLeft", "bottom",   "bottomRight"};
    const auto found = std::ranges::find(names, word.value);
    if (found == names.end()) word.source.FailUnknown("there is no place", word.value, names);
    return Alignment(found - names.begin());
}

void Place(const Element& element, const Theme& theme) {
    auto& placement = element.object->Add<Placement>();
    // The root has no parent to be free from, so it is never marked, yet it is still hung below
    // because no group holds it. This must be set before isInGroup, which reads it.
    placement.isFree = element.parent && (element.Has("free") || element.Setting("at"));
    placement.content = ContentOf(element);
    placement.allowed = AllowedFaults(element);
    if (element.authors.back() == TheTemplate) placement.source = element.source.Text();
    const bool isInGroup = element.parent &&
                           (element.parent->IsLine() || element.parent->kind == Element::Kind::Cells) &&
                           !placement.isFree;
    if (const Word* const margin = element.Setting("margin"); margin && isInGroup)
        margin->source.Fail("only what is free has a margin; give the row or column pad= or gap=");
    for (const Axis axis : BothAxes) {
        const Extent extent = ExtentOf(element, axis, theme);
        SayWishes(element, axis, extent, placement, theme);
        if (!isInGroup)
            Hang(element, axis, extent, placement, theme);
        else if (extent.kind == Extent::Kind::Fixed)
            element.object->GetTransform().AsRect()->SetSize(axis, extent.size);  // for code that asks before a layout
    }
    if (element.IsLine() || element.kind == Element::Kind::Cells) AddGroup(element, theme);
}

}  // namespace Engine::Kit
