/*
 * Tests a paged view that keeps three slots and fills them with the current page and its
 * neighbours. Album plays the source of pages and counts how many objects it had to create. Open()
 * builds a fresh view over the shared scroll rectangle and bar; Next(), Previous() and Release()
 * then move it and let a second pass. Their answer is a string such as 1[2]3, read from the actual
 * positions of the slots, so a wrong page and a wrong scroll position both show up.
 */
#include "ui/scroll/PageViewController.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/LayoutGroup.h"
#include "engine/ui/UiWorld.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// Names its pages by their numbers.
class Album : public Engine::Component, public IPageContentFiller {
public:
    int GetPageCount() override { return count; }
    int GetPageType(int) override { return 0; }
    Engine::SceneObject* GetPage(int index, Engine::SceneObject* obj) override {
        // A page offered for reuse is renamed and returned, unless reuses is off; then a new one
        // is made and counted.
        if (!obj || !reuses) {
            ++made;
            obj = &Engine::SceneObject::Create("");
            obj->UseTransform<Engine::RectTransform>();
        }
        obj->SetName(std::to_string(index));
        return obj;
    }

    int count = 5;
    int made = 0;
    bool reuses = true;
};
ENGINE_COMPONENT(Album);

/// A view 100 units wide.
class PageViewControllerTest : public testing::Test {
protected:
    PageViewControllerTest() {
        auto& content = Engine::SceneObject::Create("content", &scroll.GetObject());
        auto& layout = content.Add<Engine::HorizontalLayoutGroup>();
        // The layout neither sizes nor stretches the slots, so they keep their own width.
        layout.SetControlsSize(Engine::Axis::Horizontal, false);
        layout.SetExpands(Engine::Axis::Horizontal, false);
        rect = content.GetTransform().AsRect();
        rect->SetPivot({0, 0.5f});
        scroll.content = rect;
        scroll.SetHorizontalScrollbar(&bar);
    }

    /// Opens a view and answers what it shows.
    std::string Open(int count, bool loops, int page) {
        // The old view goes first and then its slots, so that the next view finds an empty content
        // object.
        if (view) view->GetObject().DestroyNow();
        while (rect->ChildCount()) rect->Child(0)->GetObject().DestroyNow();
        album.count = count;
        album.made = 0;
        changes.clear();
        {
            Engine::SceneObject::Assembly assembly("view", &world.canvas);
            view = &assembly.Root().Add<PageViewController>();
            view->loop = loops;
            view->scrollbar = bar;
            view->scrollRect = scroll;
            view->pages.Resize(0);
            for (int i = 0; i < 3; ++i)
                view->pages.Add() =
                    Engine::SceneObject::Create("slot", &rect->GetObject()).UseTransform<Engine::RectTransform>();
            view->contentFiller = album.GetObject();
        }
        // Listening starts before the first Refresh, so a change wrongly told while opening would
        // be noticed.
        view->OnPageChange.Add(view, [this](int index) { changes.push_back(index); });
        view->Refresh(page);
        world.Step();
        return Pages();
    }
    std::string Next() {
        view->GotoNextPage();
        // One second is enough for the move to end; the positions are read after it.
        world.Skip(1);
        return Pages();
    }
    std::string Previous() {
        view->GotoPreviousPage();
        world.Skip(1);
        return Pages();
    }
    /// The finger leaves the scroll bar there.
    std::string Release(float value) {
        // The value has to change between down and up, because the release is what picks the page.
        view->OnPointerDown();
        bar.SetValue(value);
        view->OnPointerUp();
        world.Skip(1);
        return Pages();
    }

    /// The pages from left to right, the one in sight in brackets.
    std::string Pages() const {
        std::string pages;
        for (const Engine::Transform* const slot : rect->Children()) {
            if (!slot->GetObject().IsActiveSelf()) continue;
            // An active slot without a page appears as a question mark and so fails the
            // comparison.
            const std::string page = slot->ChildCount() ? slot->Child(0)->GetObject().Name() : "?";
            // The page in sight is the one whose slot lies within one unit of the scroll
            // rectangle's position.
            const float fromMiddle = slot->Position().x - scroll.GetRect().Position().x;
            pages += std::abs(fromMiddle) < 1 ? "[" + page + "]" : page;
        }
        return pages;
    }

    Engine::UiWorld world;
    Engine::ScrollRect& scroll = world.Make<Engine::ScrollRect>("scroll", {{0, 0}, {100, 100}});
    Engine::Scrollbar& bar = world.Make<Engine::Scrollbar>("bar", {{0, 200}, {100, 10}});
    Album& album = Engine::SceneObject::Create("album").Add<Album>();
    Engine::RectTransform* rect;
    PageViewController* view = nullptr;
    std::vector<int> changes;
};

TEST_F(PageViewControllerTest, APageStandsBetweenItsNeighbours) {
    struct Case {
        int count;
        bool loops;
        int page;
        const char* shown;
    };
    // With two looping pages the same neighbour stands on both sides. Without looping, the first
    // and last page have one neighbour, and page 5 of 5 is out of range and falls back to 0.
    for (const Case& sample : {Case{0, true, 0, ""},
                               {1, true, 0, "[0]"},
                               {2, true, 0, "1[0]1"},
                               {5, true, 0, "4[0]1"},
                               {2, false, 0, "[0]1"},
                               {2, false, 1, "0[1]"},
                               {5, false, 0, "[0]1"},
                               {5, false, 2, "1[2]3"},
                               {5, false, 4, "3[4]"},
                               {5, false, 5, "[0]1"}}) {
        EXPECT_EQ(Open(sample.count, sample.loops, sample.page), sample.shown);
        EXPECT_EQ(Release(bar.Value()), sample.shown) << "a touch leaves everything as it is";
        EXPECT_THAT(changes, IsEmpty());
    }
}

TEST_F(PageViewControllerTest, GoesFromPageToPage) {
    EXPECT_EQ(Open(4, false, 0), "[0]1");
    // Going back from the first page does nothing and, like the extra Next() at the last page,
    // tells no change.
    EXPECT_EQ(Previous(), "[0]1");
    for (const char* const shown : {"0[1]2", "1[2]3", "2[3]", "2[3]"}) EXPECT_EQ(Next(), shown);
    for (const char* const shown : {"1[2]3", "0[1]2", "[0]1"}) EXPECT_EQ(Previous(), shown);
    EXPECT_THAT(changes, ElementsAre(1, 2, 3, 2, 1, 0));
    EXPECT_LE(album.made, 4) << "pages are used again";

    EXPECT_EQ(Open(3, true, 1), "0[1]2");
    for (const char* const shown : {"1[2]0", "2[0]1"}) EXPECT_EQ(Next(), shown);
    EXPECT_EQ(Previous(), "1[2]0");
    EXPECT_EQ(Open(2, true, 0), "1[0]1");
    EXPECT_EQ(Next(), "0[1]0");
    EXPECT_EQ(Open(2, false, 0), "[0]1");
    EXPECT_EQ(Next(), "0[1]");
    EXPECT_EQ(Previous(), "[0]1");
}

TEST_F(PageViewControllerTest, AReleasedViewGoesToTheNearestPage) {
    Open(5, false, 2);
    // Three slots put the resting points at 0, 0.5 and 1. 0.75 lies halfway between two of them,
    // and a tie goes to the left one, here the page already in sight. 0.25 is a tie as well and
    // leads to page 1, while 0.76 is past the middle and goes right.
    EXPECT_EQ(Release(0.75f), "1[2]3");
    EXPECT_EQ(Release(0.25f), "0[1]2");
    EXPECT_EQ(Release(0.76f), "1[2]3");
    Open(5, false, 4);
    // The last page has two slots in use, so the resting points are 0 and 1 and the tie is at 0.5.
    EXPECT_EQ(Release(0.5f), "2[3]4") << "the left one of two";
}

TEST_F(PageViewControllerTest, FewFreePagesAreKept) {
    std::vector<std::string> left;
    Open(5, true, 2);
    view->OnPageRecycle.Add(view, [&](Engine::SceneObject* page) { left.push_back(page->Name()); });
    album.reuses = false;
    // Each Refresh hands back three pages and, with reuse off, creates three more: 15 returned,
    // and 3 + 15 = 18 made.
    for (int i = 0; i < 5; ++i) view->Refresh(0);
    world.Step();
    EXPECT_EQ(left.size(), 15u);
    // Of the 15 returned pages the pool keeps three at most.
    EXPECT_LE(view->GetTransform().Find("pool")->ChildCount(), 3);
    EXPECT_EQ(album.made, 18);
    // Rebuild empties the pool and starts again around page 1, without reporting any page as
    // recycled.
    view->Rebuild(1);
    world.Step();
    EXPECT_EQ(left.size(), 15u);
    EXPECT_EQ(view->GetTransform().Find("pool")->ChildCount(), 0);
    EXPECT_EQ(Pages(), "0[1]2");

    // A move under way does not outlast the pages that it was for.
    view->GotoNextPage();
    album.count = 1;
    view->Refresh(0);
    world.Skip(1);
    EXPECT_EQ(Pages(), "[0]");
    // The interrupted move must not report its page either.
    EXPECT_THAT(changes, IsEmpty());
}

}  // namespace
