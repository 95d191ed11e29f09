// Views that follow one value, and lists and pools of copies.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "ui/binding/ViewContainer.h"
#include "ui/copies/EzPool.h"
#include "ui/copies/ObjectUIList.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Notes each value before it runs onRefresh, so a test can act from inside a refresh and still
// find the value that set it off.
template <class T>
struct NotingView : Engine::Component, IViewShell<T> {
    std::vector<T> shown;
    std::function<void()> onRefresh = [] {};

    void Refresh(const T& value) override {
        shown.push_back(value);
        onRefresh();
    }
};
ENGINE_COMPONENT(NotingView<int>);

TEST(ViewContainer, KeepsItsViewsInStep) {
    Engine::TestWorld world;
    auto& first = Engine::SceneObject::Create("first").Add<NotingView<int>>();
    auto& second = Engine::SceneObject::Create("second").Add<NotingView<int>>();
    ViewContainer<int> container(false);
    container.Register(&first);
    // A second registration adds nothing: the notes of the first view hold a single 0.
    container.Register(&first);
    container.Register(&second);
    // Notes the negated value, so the expected 7, -7 also proves that this call comes after the
    // view's own refresh.
    container.AfterRefresh = {&first, [&](const int& value) { first.shown.push_back(-value); }};
    container.RefreshAll(7);
    EXPECT_THAT(first.shown, ElementsAre(0, 7, -7));
    EXPECT_THAT(second.shown, ElementsAre(0, 7));

    // A view may choose another value.
    first.onRefresh = [&] {
        // The check ends the recursion. The inner call sets the value to 4, so when this view is
        // refreshed again the condition is false.
        if (container.value() == 3) container.RefreshAll(4);
    };
    container.RefreshAll(3);
    EXPECT_EQ(second.shown.back(), 4);
    first.shown = second.shown = {0, 7};

    // A view may leave while others refresh.
    first.onRefresh = [&] { container.Unregister(&first); };
    // The first view notes 8 and leaves, yet AfterRefresh still adds -8. At 9 only AfterRefresh
    // reaches its notes, which gives -9.
    container.RefreshAll(8);
    // Destroyed without a call to Unregister, so the next refresh has to cope with a view that is
    // gone.
    second.GetObject().DestroyNow();
    container.RefreshAll(9);
    EXPECT_EQ(container.value(), 9);
    EXPECT_THAT(first.shown, ElementsAre(0, 7, 8, -8, -9));
}

TEST(ViewContainer, ShowsNothingOnlyWhereItMay) {
    Engine::TestWorld world;
    using Text = std::shared_ptr<std::string>;
    for (const bool isNullable : {false, true}) {
        ENGINE_COMPONENT(NotingView<Text>);
        auto& view = Engine::SceneObject::Create("view").Add<NotingView<Text>>();
        ViewContainer<Text> container(isNullable);
        container.Register(&view);
        // Only a nullable container shows its initial null on registration. The explicit refresh
        // with null then adds one note in both cases.
        EXPECT_EQ(view.shown.size(), isNullable ? 1u : 0u);
        container.RefreshAll(nullptr);
        EXPECT_EQ(view.shown.size(), isNullable ? 2u : 1u);
    }
}

struct Item : Engine::Component {};
ENGINE_COMPONENT(Item);

class CopiesTest : public testing::Test {
protected:
    Item& Make(const char* name) { return Engine::SceneObject::Create(name, &window).Add<Item>(); }
    std::vector<std::string> Active() const {
        std::vector<std::string> names;
        for (const Engine::Transform* child : window.GetTransform().Children())
            if (child->GetObject().IsActive()) names.push_back(child->GetObject().Name());
        return names;
    }

    // Declared before the window because members are built in this order, and the window needs the
    // world.
    Engine::TestWorld world;
    Engine::SceneObject& window = Engine::SceneObject::Create("window");
    // Renames an item to its index, so Active() tells the order as well as the number of items.
    const ObjectUIList<Item>::OnEvent number = [](int index, Item& item) {
        item.GetObject().SetName(std::to_string(index));
    };
};

TEST_F(CopiesTest, AListShowsAsManyAsWanted) {
    Item& row = Make("row");
    ObjectUIList<Item> list;
    list.Refresh(row, 5, number, true);
    EXPECT_THAT(Active(), ElementsAre("0", "1", "2", "3", "4"));
    // Without a callback the items keep their earlier names. The three surplus ones are hidden but
    // stay in the list, which is why index 4 still answers while Count() is 2.
    list.Refresh(row, 2, nullptr, true);
    EXPECT_THAT(Active(), ElementsAre("0", "1"));
    EXPECT_EQ(list.Count(), 2);
    EXPECT_EQ(list[4].GetObject().Name(), "4");
    EXPECT_THROW(list[5], std::out_of_range);
    list.Refresh(row, 0, number, true);
    EXPECT_THAT(Active(), IsEmpty());

    ObjectUIList<Item> copies;
    copies.Refresh(row, 1, number, false);
    EXPECT_NE(&copies[0], &row);
}

TEST_F(CopiesTest, AListBeginsWithTheItemsOfATemplate) {
    const std::vector<Item*> rows{&Make("a"), &Make("b")};
    ObjectUIList<Item> list;
    // With no template there is nothing to copy, so three wanted items change nothing.
    list.Refresh(std::vector<Item*>(), 3, number);
    EXPECT_THAT(Active(), ElementsAre("a", "b"));
    // The two rows become items 0 and 1, and one copy is made for the third.
    list.Refresh(rows, 3, number);
    EXPECT_EQ(&list[1], rows[1]);
    EXPECT_THAT(Active(), ElementsAre("0", "1", "2"));
}

TEST_F(CopiesTest, APoolTakesAllBack) {
    EzPool<Item> pool(Make("offer"));
    EXPECT_THAT(Active(), IsEmpty());
    Item& first = pool.Get();
    Item& second = pool.Get();
    EXPECT_NE(&first, &second);
    pool.GetBack();
    EXPECT_THAT(Active(), IsEmpty());
    EXPECT_EQ(&pool.Get(), &first);
    EXPECT_EQ(&pool.Get(), &second);
    pool.Get();
    // The template stays out of use: it and three copies make four children. Had GetBack() not led
    // to reuse, there would be more.
    EXPECT_EQ(window.GetTransform().ChildCount(), 4);
}

}  // namespace
