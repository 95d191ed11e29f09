/*
 * Tests how layout groups and fitters size and place the rectangles below them. A test builds a
 * group with MakeGroup, hangs elements under it with MakeElement and lets the layout run, either
 * through layout.Update() or within a frame by world.Step(). Until one of these or RebuildNow()
 * runs, new content leaves the old sizes standing. PlaceOf then reads the result. The aspect ratio
 * test needs no such run, since its fitter acts as soon as a mode or size is set.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/text/Fonts.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/SizeFitter.h"
#include "engine/ui/Text.h"

namespace Engine {
namespace {

using testing::ElementsAre;

class LayoutTest : public testing::Test {
protected:
    template <class Group>
    Group& MakeGroup(Vector2 size, SceneObject* parent = nullptr) {
        Group& group = SceneObject::Create("group", parent).Add<Group>();
        group.GetTransform().AsRect()->SetSizeDelta(size);
        return group;
    }
    LayoutElement& MakeElement(Component& group, Vector2 least, Vector2 preferred) {
        LayoutElement& element = SceneObject::Create("element", &group.GetObject()).Add<LayoutElement>();
        element.SetMinSize(least);
        element.SetPreferredSize(preferred);
        return element;
    }
    /// From the upper left corner of the parent.
    static Rect PlaceOf(const Component& component) {
        const RectTransform& rect = *component.GetTransform().AsRect();
        const RectTransform& parent = *rect.ParentRect();
        // Corner 1 is the upper left one. The way through world space makes the result independent
        // of the pivots and anchors of both rectangles.
        const Vector2 corner(parent.ToLocal(rect.WorldCorners()[1]));
        const Vector2 origin(parent.LocalCorners()[1]);
        // The vertical difference is turned round because y grows upwards in the transforms: a
        // corner 45 below the parent's top gives y = 45.
        return {{corner.x - origin.x, origin.y - corner.y}, rect.Size()};
    }

    TestWorld world;
    Layout& layout = world.Service<Layout>();
};

TEST_F(LayoutTest, ARowSharesItsRoom) {
    auto& row = MakeGroup<HorizontalLayoutGroup>({400, 60});
    row.SetPadding({10, 10, 5, 5});
    row.SetSpacing(20);
    // With expansion on, even an element without a flexible size would get spare width, and the
    // first case could not leave 60 units empty. The vertical axis still expands, so heights are
    // 60 - 5 - 5 = 50 and not the preferred 20.
    row.SetExpands(Axis::Horizontal, false);
    LayoutElement& first = MakeElement(row, {50, 10}, {100, 20});
    LayoutElement& second = MakeElement(row, {50, 10}, {200, 20});
    struct Case {
        const char* name;
        float width, flexible;
        Rect first, second;
    };
    // Padding and spacing take 40 of the width. At 400 this leaves 360 for a preferred 300, and
    // the spare 60 goes to the first element once it is flexible. At 240 the remaining 200 lie
    // halfway between the least 100 and the preferred 300, hence 75 and 125. At 50 both keep their
    // least width, and the second runs out of the row.
    for (const Case& c : {Case{"as preferred", 400, 0, {{10, 5}, {100, 50}}, {{130, 5}, {200, 50}}},
                          Case{"the flexible one takes the rest", 400, 1, {{10, 5}, {160, 50}}, {{190, 5}, {200, 50}}},
                          Case{"halfway to the least", 240, 1, {{10, 5}, {75, 50}}, {{105, 5}, {125, 50}}},
                          Case{"never below the least", 50, 1, {{10, 5}, {50, 50}}, {{80, 5}, {50, 50}}}}) {
        row.GetTransform().AsRect()->SetSize({c.width, 60});
        first.SetFlexibleSize({c.flexible, -1});
        layout.Update();
        EXPECT_EQ(PlaceOf(first), c.first) << c.name;
        EXPECT_EQ(PlaceOf(second), c.second) << c.name;
    }
}

TEST_F(LayoutTest, AColumnGrowsWithItsContent) {
    world.Service<Fonts>().UseFixedWidths();
    auto& column = MakeGroup<VerticalLayoutGroup>({100, 0});
    column.SetSpacing(4);
    column.GetObject().Add<ContentSizeFitter>().SetVerticalFit(ContentSizeFitter::Fit::PreferredSize);
    const RectTransform& rect = *column.GetTransform().AsRect();
    Text& text = SceneObject::Create("text", &column.GetObject()).Add<Text>();
    text.SetFontSize(20);
    text.SetText("1234567890");
    LayoutElement& footer = MakeElement(column, {0, 30}, {0, 30});
    world.Step();
    EXPECT_FLOAT_EQ(rect.Height(), 24 + 4 + 30);

    text.SetText("1234 67890 12345");
    EXPECT_FLOAT_EQ(rect.Height(), 58) << "the layout waits for the frame";
    world.Step();
    EXPECT_FLOAT_EQ(rect.Height(), 2 * 24 + 4 + 30) << "a line holds ten characters";
    // An inactive child takes its spacing with it, so 48 remain and not 52.
    footer.GetObject().SetActive(false);
    layout.Update();
    EXPECT_FLOAT_EQ(rect.Height(), 48);
    text.SetText("12345 67890");
    layout.RebuildNow(*column.GetTransform().AsRect());
    EXPECT_FLOAT_EQ(rect.Height(), 48);
}

TEST_F(LayoutTest, ElementsCanStayOutOfTheGroup) {
    auto& column = MakeGroup<VerticalLayoutGroup>({100, 100});
    LayoutElement& inside = MakeElement(column, {0, 0}, {0, 0});
    LayoutElement& outside = MakeElement(column, {0, 0}, {0, 0});
    outside.SetIgnoresLayout(true);
    outside.GetTransform().AsRect()->SetSizeDelta({7, 7});
    layout.Update();
    // The elements ask for no size, so expansion alone gives it. If the ignored one still counted,
    // this one would get half the height.
    EXPECT_EQ(PlaceOf(inside).size, (Vector2{100, 100}));
    EXPECT_EQ(PlaceOf(outside).size, (Vector2{7, 7}));
}

TEST_F(LayoutTest, AGridBreaksItsLines) {
    auto& grid = MakeGroup<GridLayoutGroup>({250, 400});
    grid.SetCellSize({70, 40});
    grid.SetSpacing({10, 5});
    std::vector<LayoutElement*> cells;
    for (int i = 0; i < 5; ++i) cells.push_back(&MakeElement(grid, {}, {}));
    layout.Update();
    // Three cells need 3 * 70 + 2 * 10 = 230 of the 250, four would need 310. The fourth cell
    // therefore opens the second line, at 40 + 5 = 45.
    EXPECT_EQ(PlaceOf(*cells[2]), (Rect{{160, 0}, {70, 40}}));
    EXPECT_EQ(PlaceOf(*cells[3]), (Rect{{0, 45}, {70, 40}}));
    grid.SetConstraint(GridLayoutGroup::Constraint::FixedColumnCount, 2);
    layout.Update();
    EXPECT_EQ(PlaceOf(*cells[4]), (Rect{{0, 90}, {70, 40}}));
}

/// A group inside a plain panel that another group sizes is a layout of its own, and must still follow.
TEST_F(LayoutTest, GroupsInsideAPlainPanelFollowItsSize) {
    auto& outer = MakeGroup<HorizontalLayoutGroup>({300, 50});
    SceneObject& panel = SceneObject::Create("panel", &outer.GetObject());
    panel.UseTransform<RectTransform>();
    auto& inner = MakeGroup<HorizontalLayoutGroup>({}, &panel);
    inner.GetTransform().AsRect()->Stretch();
    LayoutElement& element = MakeElement(inner, {}, {});
    world.Step();
    EXPECT_EQ(PlaceOf(element).size, (Vector2{300, 50}));
    outer.GetTransform().AsRect()->SetSize({500, 50});
    world.Step();
    EXPECT_EQ(PlaceOf(element).size, (Vector2{500, 50}));
}

TEST_F(LayoutTest, SaysWhenItIsAtWork) {
    auto& row = MakeGroup<HorizontalLayoutGroup>({300, 50});
    LayoutElement& element = MakeElement(row, {}, {});
    std::vector<bool> states;
    // The event comes in the midst of the rebuild, so the first state is true. The later SetSize()
    // raises it outside a rebuild.
    element.GetTransform().AsRect()->onResized.Add(&row, [&] { states.push_back(layout.IsRebuilding()); });
    layout.Update();
    element.GetTransform().AsRect()->SetSize({1, 1});
    EXPECT_EQ(states.front(), true);
    EXPECT_EQ(states.back(), false);
}

TEST_F(LayoutTest, AFailingReceiverEndsOnlyItsOwnLayout) {
    auto& first = MakeGroup<HorizontalLayoutGroup>({300, 50});
    LayoutElement& broken = MakeElement(first, {}, {});
    // The exception must turn into a single complaint, must not keep the second root from its
    // layout and must not leave IsRebuilding() at true.
    broken.GetTransform().AsRect()->onResized.Add(&first, [] { throw std::runtime_error("no room"); });
    LayoutElement& healthy = MakeElement(MakeGroup<HorizontalLayoutGroup>({200, 50}), {}, {});
    world.Step();
    EXPECT_EQ(PlaceOf(healthy).size, (Vector2{200, 50}));
    EXPECT_THAT(world.complaints, ElementsAre(testing::HasSubstr("no room")));
    EXPECT_FALSE(layout.IsRebuilding());
}

TEST_F(LayoutTest, KeepsARatio) {
    RectTransform& frame = SceneObject::Create("frame").UseTransform<RectTransform>();
    frame.SetSizeDelta({400, 100});
    auto& fitter = SceneObject::Create("picture", &frame.GetObject()).Add<AspectRatioFitter>();
    const RectTransform& picture = *fitter.GetTransform().AsRect();
    fitter.SetAspectRatio(2);
    fitter.SetMode(AspectRatioFitter::Mode::FitInParent);
    // At a ratio of 2 the height of 100 limits the picture to a width of 200. To cover the frame,
    // the width of 400 decides instead and the height becomes 200.
    EXPECT_EQ(picture.Size(), (Vector2{200, 100}));
    fitter.SetMode(AspectRatioFitter::Mode::EnvelopeParent);
    EXPECT_EQ(picture.Size(), (Vector2{400, 200}));
    frame.SetSizeDelta({100, 100});
    EXPECT_EQ(picture.Size(), (Vector2{200, 100}));
    fitter.SetMode(AspectRatioFitter::Mode::WidthControlsHeight);
    fitter.GetTransform().AsRect()->SetSize(Axis::Horizontal, 60);
    EXPECT_EQ(picture.Size(), (Vector2{60, 30}));
}

}  // namespace
}  // namespace Engine
