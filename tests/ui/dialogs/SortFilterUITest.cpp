/*
 * Opens the sort and filter window with a given number of toggles, presses some of them and checks
 * what the two callbacks report on confirmation. Open() passes the texts, the defaults and the
 * callbacks to the window, and the callbacks write into the fixture's fields. The window is opened
 * three times in one test, so toggles left from an earlier opening must not count in a later one.
 */
#include "ui/dialogs/SortFilterUI.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/Button.h"
#include "ui/TestWidget.h"
#include "ui/windows/WindowWorld.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class SortFilterUITest : public testing::Test {
protected:
    using Filters = std::optional<std::vector<int>>;

    /// Opens the window with so many toggles.
    SortFilterUI& Open(int sorts, int sortDefault, int filters, Filters filterDefaults) {
        // Cleared so that an order reported earlier can't pass for a new one. The filters keep
        // their old value, so an empty result later proves that their callback ran.
        sorted.reset();
        world.windows.Show(UIName::SortFilterUI,
                           std::make_shared<SortFilterUI::SortFilterInitData>(
                               std::vector<std::string>(std::size_t(sorts), "UI_Set_On"), sortDefault,
                               SortFilterUI::SortCallback::Unowned([this](int index) { sorted = index; }),
                               std::vector<std::string>(std::size_t(filters), "UI_Set_Off"), std::move(filterDefaults),
                               SortFilterUI::FilterCallback::Unowned(
                                   [this](const std::vector<int>& indices) { filtered = indices; })));
        EXPECT_TRUE(world.PumpUntil([this] { return world.windows.IsShow(UIName::SortFilterUI); }));
        return dynamic_cast<SortFilterUI&>(*world.windows.GetUI(UIName::SortFilterUI));
    }
    static void Confirm(const SortFilterUI& window) { Find<Engine::Button>(window, "Button").Press(); }
    // Goes through the parent, since the toggles of a group are siblings of the given one.
    static std::vector<Engine::Toggle*> Toggles(const Engine::Toggle& first) {
        return first.GetObject().Parent()->GetAllInChildren<Engine::Toggle>();
    }

    Utility::UI::WindowWorld world;
    std::optional<int> sorted;
    std::vector<int> filtered;
};

TEST_F(SortFilterUITest, ReportsOneOrderAndAnyFilters) {
    const SortFilterUI& window = Open(5, 4, 3, Filters({0, 2}));
    EXPECT_EQ(Toggles(*window.SortItem).size(), 5u);
    Confirm(window);
    EXPECT_EQ(sorted, 4);
    EXPECT_THAT(filtered, ElementsAre(0, 2));
    EXPECT_FALSE(window.IsVisible());

    // Fewer orders than before, so two of the five earlier toggles must no longer be found.
    // Without filter defaults the first filter alone is on: pressing index 1 then gives 0 and 1.
    Open(3, 1, 3, std::nullopt);
    EXPECT_EQ(Toggles(*window.SortItem).size(), 3u);
    Toggles(*window.SortItem)[2]->Press();
    Toggles(*window.FilterItem)[1]->Press();
    Confirm(window);
    EXPECT_EQ(sorted, 2);
    EXPECT_THAT(filtered, ElementsAre(0, 1));

    // Index 4 lies outside the three orders, so none is chosen and the sort callback stays silent.
    // An empty list of defaults, unlike a missing one, turns no filter on.
    Open(3, 4, 3, Filters(std::in_place));
    Confirm(window);
    EXPECT_EQ(sorted, std::nullopt) << "there is no such order, not even a hidden one";
    EXPECT_THAT(filtered, IsEmpty());
}

}  // namespace
