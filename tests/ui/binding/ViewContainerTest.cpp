/*
 * Registers views with a ViewContainer and records the values they are shown. A view gets the
 * current value on registration and later ones through RefreshAll, after which the AfterRefresh
 * callback runs. Views may change the value, leave or be destroyed between or during refreshes
 * without upsetting the others.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "ui/binding/ViewContainer.h"

namespace {

using testing::ElementsAre;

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
    // Registering twice counts once: "first" sees the initial 0 and then 7 a single time each.
    container.Register(&first);
    container.Register(&second);
    container.AfterRefresh = {&first, [&](const int& value) { first.shown.push_back(-value); }};
    container.RefreshAll(7);
    EXPECT_THAT(first.shown, ElementsAre(0, 7, -7));
    EXPECT_THAT(second.shown, ElementsAre(0, 7));

    // A view may choose another value.
    first.onRefresh = [&] {
        // The condition ends the recursion, as the inner call brings 4. The second view must end
        // on 4 and not on the outdated 3.
        if (container.value() == 3) container.RefreshAll(4);
    };
    container.RefreshAll(3);
    EXPECT_EQ(second.shown.back(), 4);
    first.shown = second.shown = {0, 7};

    // A view may leave while others refresh.
    first.onRefresh = [&] { container.Unregister(&first); };
    container.RefreshAll(8);
    // This view ends without being unregistered, so the next refresh has to skip it. The callback
    // still runs, which gives the final -9.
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
        // Only a nullable container shows its null on registration. An explicit
        // RefreshAll(nullptr) reaches the view in both cases.
        EXPECT_EQ(view.shown.size(), isNullable ? 1u : 0u);
        container.RefreshAll(nullptr);
        EXPECT_EQ(view.shown.size(), isNullable ? 2u : 1u);
    }
}

}  // namespace
