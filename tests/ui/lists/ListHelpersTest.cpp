// What works beside the list: grids and resizers.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "ui/lists/GridViewContentFiller.h"
#include "ui/lists/ListScrollRectAutoResize.h"
#include "ui/lists/ListScrollRectResizer.h"
#include "ui/lists/ListWorld.h"

/// Cells of 40 by 30, named after their index.
class TestCells : public Engine::Component, public GridViewContentFiller::IGridViewContentFiller {
public:
    int count = 0;
    // Read again through GetMinWidthAndHeight, so a test can change it between two refreshes.
    Engine::Vector2 size{40, 30};

    int GetItemCount() override { return count; }
    Engine::Vector2 GetMinWidthAndHeight(int) override { return size; }
    Engine::RectTransform* GetListItem(int index, Engine::RectTransform* obj) override {
        // A cell that is handed in is used again. Only without one is a new one made, and in both
        // cases the name is set to the present index, by which the tests find it.
        if (!obj) obj = &Engine::SceneObject::Create("cell").UseTransform<Engine::RectTransform>();
        obj->GetObject().SetName(std::to_string(index));
        return obj;
    }
};
ENGINE_COMPONENT(TestCells);

namespace {

using testing::ElementsAre;

/// Names of the active objects at this depth below an object.
std::vector<std::string> ActiveNames(const Engine::Transform& place, int depth) {
    std::vector<std::string> names;
    for (const Engine::Transform* child : place.Children()) {
        // Views that are not in use stay below their parent but inactive, so they must not be
        // counted.
        if (!child->GetObject().IsActive()) continue;
        if (depth == 1) {
            names.push_back(child->GetObject().Name());
        } else {
            for (std::string& name : ActiveNames(*child, depth - 1)) names.push_back(std::move(name));
        }
    }
    return names;
}

class GridTest : public testing::Test {
protected:
    GridTest() {
        // The list takes its rows from the grid, and the grid takes the cells of a row from the
        // test's component on the same object.
        world.list.contentFillerInterface = grid.GetObject();
        grid.gridViewContentFillerSceneObject = cells.GetObject();
        grid.listView = world.list;
        grid.numPerRow = 3;
        grid.padding->top = 5;
        grid.padding->left = 10;
        grid.padding->gap = 4;
    }

    ListWorld world;
    GridViewContentFiller& grid = Engine::SceneObject::Create("grid").Add<GridViewContentFiller>();
    TestCells& cells = grid.GetObject().Add<TestCells>();
};

TEST_F(GridTest, ShowsCellsInRows) {
    cells.count = 7;
    grid.Refresh();
    // Three levels down: the rows, a place for each cell within a row, and the cell itself. Seven
    // cells need three rows, the last with one cell.
    EXPECT_THAT(ActiveNames(*world.list.content, 3), ElementsAre("0", "1", "2", "3", "4", "5", "6"));
    const Engine::RectTransform& second = *world.list.content->Child(1)->AsRect();
    // The width is 10 + 120 + 8 = 138 and the height 5 + 30 = 35, so the top padding belongs to
    // each row.
    EXPECT_EQ(second.Size(), (Engine::Vector2{10 + 3 * 40 + 2 * 4, 35}));
    EXPECT_EQ(second.AnchoredPosition().y, -35);
    // The second cell begins after the left padding, one cell and one gap: 10 + 40 + 4 = 54.
    EXPECT_EQ(second.Child(1)->AsRect()->OffsetMin().x, 54);

    cells.count = 5;
    cells.size = {80, 80};
    grid.Refresh();
    EXPECT_THAT(ActiveNames(*world.list.content, 3), ElementsAre("0", "1", "2", "3", "4"));
    // Five cells take two rows of 35. With the new size the rows would be 85 high.
    EXPECT_EQ(world.list.content->Height(), 70) << "cells keep the size that they were made with";

    cells.size = {40, 30};
    GridViewContentFiller::Padding padding;
    padding.gap = 10;
    // The padding handed over replaces the former one as a whole: top and left are 0 again, which
    // leaves 140 by 30.
    grid.Refresh(padding);
    EXPECT_EQ(world.list.content->Child(0)->AsRect()->Size(), (Engine::Vector2{3 * 40 + 2 * 10, 30}));
}

TEST_F(GridTest, ShowsCellsInColumns) {
    grid.direction = GridViewContentFiller::Direction::Horizontal;
    cells.count = 6;
    grid.Rebuild();
    const Engine::RectTransform& second = *world.list.content->Child(1)->AsRect();
    // A column holds numPerRow cells, one below the other: 10 + 40 = 50 wide and 5 + 90 + 8 = 103
    // high.
    EXPECT_EQ(second.Size(), (Engine::Vector2{50, 5 + 3 * 30 + 2 * 4}));
    EXPECT_EQ(second.AnchoredPosition().x, 50);
    EXPECT_TRUE(world.list.horizontal);
    EXPECT_FALSE(world.list.vertical);

    // With no cells in a row there is no number of rows to work out. The list has to become empty
    // without a complaint.
    grid.numPerRow = 0;
    grid.Refresh();
    EXPECT_THAT(ActiveNames(*world.list.content, 1), testing::IsEmpty());
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

TEST(ListResizers, StretchAListToItsParentsEnd) {
    ListWorld world;
    Engine::RectTransform& rect = world.list.GetRect();
    // With the pivot at the upper left corner the list grows downwards, and its top stays 120
    // below the parent's.
    rect.SetPivot({0, 1});
    rect.SetEdge(Engine::Edge::Top, 120, 250);
    auto& resizer = world.list.GetObject().Add<ListScrollRectAutoResize>();
    int ends = 0;
    resizer.OnEnd.Add(&resizer, [&] { ++ends; });
    // Data lets the list fill its new room.
    const Engine::Value::Map refresh{{"target", Engine::Refer(world.list)},
                                     {"operation", Engine::Value("RefreshContent")}};
    // Writing the field from data leaves the receiver added above in place, as the count at the
    // end shows.
    Engine::WriteField(resizer, "OnEnd", Engine::Value(Engine::Value::List{Engine::Value(refresh)}));
    world.Show(std::vector<float>(20, 100));
    resizer.Resize(30);
    EXPECT_EQ(rect.Size(), (Engine::Vector2{200, 500 - 120 - 30}));
    // The list is now 350 high, so a fourth item comes into sight. It is there because the refresh
    // ran after the new size was set.
    EXPECT_EQ(world.Seen(), "0@0 1@100 2@200 3@300");
    EXPECT_THAT(world.complaints, testing::IsEmpty());
    // One call of Resize raises OnEnd twice, so receivers must bear being called again.
    EXPECT_EQ(ends, 2);
}

TEST(ListResizers, MoveAListBetweenTwoPlaces) {
    ListWorld world;
    world.Show(std::vector<float>(20, 100));
    Engine::RectTransform& rect = world.list.GetRect();
    auto& resizer = Engine::SceneObject::Create("resizer").Add<ListScrollRectResizer>();
    Engine::SetField(resizer, "_scrollRect", Engine::Refer(world.list));
    const Engine::Vector2 from = rect.AnchoredPosition(), to = from + Engine::Vector2{0, 50};
    // Each of the two settings is a record of where the list is at that moment, so the list has to
    // be moved between the calls.
    resizer.SetFromSetting();
    rect.SetAnchoredPosition(to);
    rect.SetSizeDelta({200, 400});
    resizer.SetToSetting();

    // False leads to the first setting and true to the second. The list stands at the second one
    // now, so its height falls from 400 to 250.
    resizer.Resize(false);
    world.Skip(0.3);
    EXPECT_GT(rect.Height(), 250);
    EXPECT_LT(rect.Height(), 400);
    world.Skip(0.4);
    EXPECT_EQ(rect.AnchoredPosition(), from);
    EXPECT_EQ(rect.Height(), 250);
    resizer.Resize(true);
    world.Skip(0.7);
    EXPECT_EQ(rect.AnchoredPosition(), to);
    EXPECT_EQ(rect.Height(), 400);
}

}  // namespace
