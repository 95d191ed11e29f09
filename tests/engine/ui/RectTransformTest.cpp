/*
 * Checks how anchors, pivot, anchored position and size delta make up a size and a place, mostly
 * for a child inside a panel. Results are read straight after the setters, with no frame in
 * between, so a child has to follow its parent at once. Along an axis the size is the distance
 * between the anchors within the parent plus the size delta.
 */
#include "engine/ui/RectTransform.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "engine/template/Template.h"

namespace Engine {
namespace {

using testing::ElementsAre;

class RectTransformTest : public testing::Test {
protected:
    RectTransform& Make(const char* name, RectTransform* parent = nullptr) {
        return SceneObject::Create(name, parent ? &parent->GetObject() : nullptr).UseTransform<RectTransform>();
    }

    TestWorld world;
    // Members are built in this order, and the child needs the panel as its parent.
    RectTransform& panel = Make("panel");
    RectTransform& child = Make("child", &panel);
};

TEST_F(RectTransformTest, SizeAndPlaceFollowTheParentAtOnce) {
    panel.SetSizeDelta({400, 200});
    struct Case {
        const char* name;
        Vector2 anchorMin, anchorMax, pivot, position, delta;
        Rect inParent;  ///< from the parent's lower left corner
    };
    // In the first case the anchor is the panel's middle (200, 100), the pivot lands 10 to the
    // right at (210, 100), and half the size back gives (160, 75). In the third the anchors span
    // 400 by 200, and a delta of -20 leaves 380 by 180.
    for (const Case& c :
         {Case{"fixed in the middle", {.5f, .5f}, {.5f, .5f}, {.5f, .5f}, {10, 0}, {100, 50}, {{160, 75}, {100, 50}}},
          Case{"at the upper left", {0, 1}, {0, 1}, {0, 1}, {5, -5}, {100, 50}, {{5, 145}, {100, 50}}},
          Case{"stretched with margins", {0, 0}, {1, 1}, {.5f, .5f}, {0, 0}, {-20, -20}, {{10, 10}, {380, 180}}},
          Case{"stretched in width", {0, 0}, {1, 0}, {0, 0}, {0, 30}, {0, 40}, {{0, 30}, {400, 40}}}}) {
        child.SetAnchors(c.anchorMin, c.anchorMax);
        child.SetPivot(c.pivot);
        child.SetAnchoredPosition(c.position);
        child.SetSizeDelta(c.delta);
        const Vector2 corner = Vector2(panel.ToLocal(child.WorldCorners()[0])) - panel.LocalRect().min;
        EXPECT_EQ((Rect{corner, child.Size()}), c.inParent) << c.name;
    }
    panel.SetSizeDelta({600, 200});
    EXPECT_EQ(child.Width(), 600);
}

TEST_F(RectTransformTest, OffsetsAndEdgesMoveOneSideOnly) {
    panel.SetSizeDelta({400, 200});
    child.Stretch();
    child.SetOffsetMin({10, 20});
    child.SetOffsetMax({-30, 0});
    // The width is 400 - 10 - 30 and the height 200 - 20: the second offset must not shift the
    // first.
    EXPECT_EQ(child.Size(), (Vector2{360, 180}));
    EXPECT_EQ(child.OffsetMin(), (Vector2{10, 20}));
    EXPECT_EQ(child.OffsetMax(), (Vector2{-30, 0}));
    child.SetEdge(Edge::Top, 5, 50);
    EXPECT_EQ(child.WorldCorners()[1].y, panel.WorldCorners()[1].y - 5);
    EXPECT_EQ(child.Size(), (Vector2{360, 50}));
}

TEST_F(RectTransformTest, TellsOfANewSizeButNotOfANewPlace) {
    std::vector<Vector2> sizes;
    child.onResized.Add(&panel, [&] { sizes.push_back(child.Size()); });
    child.SetAnchors({0, 0}, {1, 0});
    panel.SetSizeDelta({300, 10});
    panel.SetAnchoredPosition({50, 50});
    child.SetAnchoredPosition({1, 1});
    // Child and panel start 100 wide. Stretching gives 100 + 100 = 200, the wider panel 300 + 100
    // = 400. The two moves add no entry.
    EXPECT_THAT(sizes, ElementsAre(Vector2{200, 100}, Vector2{400, 100}));
}

TEST_F(RectTransformTest, PositionsInTheWorldBecomeAnchoredOnes) {
    panel.SetSizeDelta({400, 200});
    child.SetAnchors({0, 0}, {0, 0});
    child.SetPosition({0, 0, 7});
    // The panel is centred on the world's origin, so the child's anchor lies at (-200, -100).
    EXPECT_EQ(child.AnchoredPosition(), (Vector2{200, 100}));
    RectTransform& other = Make("other");
    other.SetPosition({1000, 0, 0});
    // Without a Keep argument the place in the world stays and the anchored position is worked out
    // anew.
    child.SetParent(&other);
    EXPECT_EQ(child.Position(), (Vector3{0, 0, 7}));
    child.SetParent(&panel, Keep::LocalPlacement);
    EXPECT_EQ(Vector2(child.Position()), (child.AnchoredPosition() - Vector2{200, 100}));
}

TEST_F(RectTransformTest, CopiesHaveTheirSizeBeforeTheyEverAct) {
    const auto row = world.Service<Templates>().Read(
        R"({"name": "row", "active": false, "components": {"RectTransform": {"sizeDelta": [300, 40]}},
            "children": [{"name": "mark", "components": {"RectTransform": {
                "anchorMin": [0, 0], "anchorMax": [0.5, 1], "sizeDelta": [0, 0]}}}]})",
        "row.template");
    // The template is inactive, so neither prototype nor copy has been switched on when its size
    // is asked for. The mark spans half of the 300.
    EXPECT_EQ(row->Prototype().GetTransform().AsRect()->Size(), (Vector2{300, 40}));
    const RectTransform& made = *row->Instantiate().GetTransform().AsRect();
    EXPECT_FALSE(made.GetObject().IsActive());
    EXPECT_EQ(made.Size(), (Vector2{300, 40}));
    EXPECT_EQ(made.Child(0)->AsRect()->Size(), (Vector2{150, 40}));
}

}  // namespace
}  // namespace Engine
