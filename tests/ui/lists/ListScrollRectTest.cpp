/*
 * Checks a scrolling list that makes views only for the items in sight and asks a filler for their
 * number, sizes and views. The tests change the filler's sizes, then refresh, rebuild, scroll or
 * drag the list, and compare what is in the viewport of 200 by 250. Views are written as
 * index@place, with the place counted from the viewport's start, so a negative one is partly
 * hidden. Sizes of items not yet measured are estimated, and many of the expected numbers follow
 * from that. Messages that the list logs are gathered and compared as well.
 */
#include "ui/lists/ListScrollRect.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <map>
#include <random>

#include "engine/ui/LayoutGroup.h"
#include "ui/lists/ListWorld.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

std::vector<float> Items(int count, float size = 100) {
    return std::vector<float>(std::size_t(count), size);
}

class ListScrollRectTest : public testing::Test {
protected:
    ListWorld world;
    // References into the world, which therefore has to be declared before them.
    ListScrollRect& list = world.list;
    TestFiller& filler = world.filler;
};

TEST_F(ListScrollRectTest, HasViewsOnlyForItemsInSight) {
    world.Show(Items(1000));
    EXPECT_EQ(world.Seen(), "0@0 1@100 2@200");
    // Only a few items have been measured; the other heights are taken to be the same, 1000 * 100.
    EXPECT_EQ(list.content->Height(), 100000);
    world.ScrollTo(130);
    EXPECT_EQ(world.Seen(), "1@-30 2@70 3@170");
    world.ScrollTo(50050);
    EXPECT_EQ(world.Seen(), "500@0 501@100 502@200") << "far away it begins with a whole item";
    world.ScrollTo(20);
    EXPECT_EQ(world.Seen(), "0@0 1@100 2@200");
    // Views that leave the viewport are used again, even after jumps over hundreds of items.
    EXPECT_LE(filler.made, 5);
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(ListScrollRectTest, LeavesRoomAroundAndBetweenItemsOfAnySize) {
    filler.sizes = {50, 80, 100, 300, 20};
    // The numbers are the room at the left, right, top and bottom, then the gap between items.
    // Item 1 is at 10 + 50 + 5 = 65 and item 2 at 65 + 80 + 5 = 150; item 3 would be at 255, just
    // out of sight.
    list.RebuildContent(0, 0, 10, 30, 5);
    world.Step();
    EXPECT_EQ(world.Seen(), "0@10 1@65 2@150");
    // All are measured on the way, so the end is exact.
    for (float position = 0; position <= 400; position += 40) world.ScrollTo(position);
    EXPECT_FLOAT_EQ(list.content->Height(), 10 + 550 + 4 * 5 + 30);
    // Item 3 begins at 255 in the content, and 255 - 400 = -145. Item 4 follows at -145 + 300 + 5
    // = 160.
    EXPECT_EQ(world.Seen(), "3@-145 4@160");
    list.GoToListItem(4);
    while (world.Scrolled() > 0) world.ScrollTo(std::max(world.Scrolled() - 40, 0.0f));
    EXPECT_FLOAT_EQ(list.content->Height(), 10 + 550 + 4 * 5 + 30) << "also from the other end";

    filler.sizes.clear();
    list.RefreshContent();
    EXPECT_EQ(world.Seen(), "");
    // Without items only the room at the top and bottom is left, 10 + 30.
    EXPECT_EQ(list.content->Height(), 40);
}

TEST_F(ListScrollRectTest, RunsFromLeftToRightToo) {
    filler.axis = Engine::Axis::Horizontal;
    filler.sizes = Items(20);
    list.RebuildContent(ListScrollRect::ScrollDirection::Horizontal, 10, 0, 0, 0, 5);
    world.Step();
    EXPECT_TRUE(list.horizontal);
    // The viewport is 200 wide: item 1 is at 10 + 100 + 5 = 115, and item 2 would be at 220.
    EXPECT_EQ(world.Seen(), "0@10 1@115");
    list.GoToListItem(7);
    EXPECT_EQ(world.Seen(), "7@0 8@105");
    world.ScrollTo(world.Scrolled() - 30);
    EXPECT_EQ(world.Seen(), "6@-75 7@30 8@135");

    list.horizontal = true;
    list.vertical = false;
    filler.axis = Engine::Axis::Vertical;
    // Only the direction is given, so the gap of 5 stays. The room of 10 at the left now lies
    // across the list and no longer moves the first item.
    list.RebuildContent(ListScrollRect::ScrollDirection::Vertical);
    EXPECT_EQ(world.Seen(), "0@0 1@105 2@210");
    EXPECT_TRUE(list.vertical);
    EXPECT_FALSE(list.horizontal) << "it did not move across before";
}

TEST_F(ListScrollRectTest, KeepsTheFirstItemInItsPlaceWhenRefreshed) {
    world.Show(Items(30));
    world.ScrollTo(1230);
    ASSERT_EQ(world.Seen(), "12@0 13@100 14@200");
    world.ScrollTo(world.Scrolled() + 30);
    ASSERT_EQ(world.Seen(), "12@-30 13@70 14@170");
    filler.sizes[13] = 60;
    list.RefreshContent();
    // Item 12 keeps its place, and what follows moves up: 70 + 60 = 130 for item 14, which lets
    // item 15 in at 230.
    EXPECT_EQ(world.Seen(), "12@-30 13@70 14@130 15@230");
    // Items were added and removed above and below.
    filler.sizes = Items(14);
    list.SetMarkForRefresh(true);
    world.Step();
    // Item 12 can't stay at -30, since item 13 is now the last one and would end at 170. The end
    // is moved to 250 instead.
    EXPECT_EQ(world.Seen(), "11@-50 12@50 13@150") << "the end stays at the end of the viewport";
    // The item that was in sight has shrunk to less than what was hidden of it.
    filler.sizes = Items(14);
    filler.sizes[11] = 20;
    list.RefreshContent();
    EXPECT_EQ(world.Seen(), "10@-70 11@30 12@50 13@150");
    // The measured items 10 to 13 take 100 + 20 + 100 + 100 = 320, on average 80.
    EXPECT_FLOAT_EQ(list.content->Height(), 320 + 10 * 80) << "room for the ten others once, at the average of 80";
}

TEST_F(ListScrollRectTest, JumpsToItems) {
    world.Show(Items(10));
    struct Case {
        int index;
        const char* seen;
    };
    // Item 9 can't go to the top, because nothing follows it. The list stops where its end meets
    // the viewport's, 150 + 100 = 250.
    for (const Case& c : {Case{4, "4@0 5@100 6@200"}, Case{9, "7@-50 8@50 9@150"}, Case{0, "0@0 1@100 2@200"}}) {
        list.GoToListItem(c.index);
        EXPECT_EQ(world.Seen(), c.seen) << c.index;
    }
    // A wrong index is logged and leaves the list where it was.
    list.GoToListItem(-1);
    list.GoToListItem(10);
    EXPECT_EQ(world.Seen(), "0@0 1@100 2@200");
    EXPECT_THAT(world.complaints,
                ElementsAre("[ListScrollRect] GoToListItem: itemIndex (-1) must be greater than of equal to 0.",
                            "[ListScrollRect] GoToListItem: itemIndex (10) must be less than the item count (10)."));

    // Item 25 was to be placed at 70. It becomes item 9, and at 70 that would leave a gap below,
    // so it goes to 150.
    list.RefreshContent(25, 70);
    EXPECT_EQ(world.Seen(), "7@-50 8@50 9@150") << "the last item stands for those beyond the end";
    filler.sizes = Items(2);
    list.RefreshContent(1, 0);
    EXPECT_EQ(world.Seen(), "0@0 1@100") << "a short list stays at its start";
}

TEST_F(ListScrollRectTest, UsesViewsAgainForItemsOfTheirType) {
    // Two types of views: one for every third item, the other for the rest. A view may only be
    // used again for its own type, so the list needs a few of both, but not one for each of the
    // many items passed.
    filler.typeOf = [](int index) { return index % 3 == 0; };
    world.Show(Items(60));
    for (float position = 0; position < 5000; position += 90) world.ScrollTo(position);
    EXPECT_LE(filler.made, 6);
    list.RebuildContent();
    EXPECT_GT(filler.made, 6) << "a rebuild makes all anew";
}

TEST_F(ListScrollRectTest, StartsOnceItIsActiveAndHasASize) {
    filler.sizes = Items(3);
    // Without a height it is unknown how many items are in sight, so the list waits instead of
    // starting with none.
    list.GetRect().SetSize({200, 0});
    world.Skip(1);
    EXPECT_FALSE(list.Initialized());
    list.GetObject().SetActive(false);
    EXPECT_FALSE(list.Initialize());
    list.GetRect().SetSize({200, 250});
    // Switching the list on starts it at once, without a step in between.
    list.GetObject().SetActive(true);
    EXPECT_TRUE(list.Initialized());
    EXPECT_EQ(world.Seen(), "0@0 1@100 2@200");

    list.GetObject().SetActive(false);
    filler.sizes = Items(1);
    list.RebuildContent();
    // A rebuild while the list is off is only noted: the three old views are still there, and the
    // work is done after it is switched on.
    EXPECT_THAT(list.content->ChildCount(), 3);
    list.GetObject().SetActive(true);
    world.Step();
    EXPECT_EQ(world.Seen(), "0@0");
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(ListScrollRectTest, StaysAtTheTopWhenItsFirstItemGetsItsSizeLate) {
    // Item 0 has no height yet, so item 1 begins at 5.
    filler.sizes = {0, 100, 100, 100};
    list.RebuildContent(0, 0, 0, 0, 5);
    world.Step();
    filler.sizes[0] = 40;
    // If the list held on to item 1 at 5, the new height of 40 would push item 0 up to -40, out of
    // sight at the top.
    list.RefreshContent();
    EXPECT_EQ(world.Seen(), "0@0 1@45 2@150");
}

TEST_F(ListScrollRectTest, IsWholeAfterARefreshWhileItWasSwitchedOff) {
    world.Show(Items(30));
    world.ScrollTo(130);
    ASSERT_EQ(world.Seen(), "1@-30 2@70 3@170");
    list.GetObject().SetActive(false);
    // Refreshing while it is off must not lose the place, here 30 into item 1.
    list.RefreshContent();
    list.GetObject().SetActive(true);
    world.Step();
    EXPECT_EQ(world.Seen(), "1@-30 2@70 3@170");

    list.GetObject().SetActive(false);
    filler.sizes = Items(50);
    list.RefreshContent();
    list.GoToListItem(40);
    // The jump to item 40 is remembered while the list is off, and this later refresh must not put
    // the old place back.
    list.RefreshContent();
    list.GetObject().SetActive(true);
    world.Step();
    EXPECT_EQ(world.Seen(), "40@0 41@100 42@200");
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(ListScrollRectTest, FindsItsFiller) {
    Engine::SceneObject& other = Engine::SceneObject::Create("other");
    list.contentFillerInterface = other;
    // The object has no component that can fill the list, so the start fails, and trying again in
    // later frames has to fail too.
    EXPECT_FALSE(list.Initialize());
    world.Skip(1);
    EXPECT_THAT(world.complaints, testing::Each(HasSubstr("could not find a component on the Content Filler")));
    EXPECT_FALSE(list.Initialized());

    other.Add<TestFiller>().sizes = Items(1);
    filler.sizes = Items(2);
    // The other object now has a filler with one item, but the filler handed over has two and goes
    // first.
    list.RebuildContent(&filler);
    EXPECT_EQ(world.Seen(), "0@0 1@100") << "the one that was handed over";

    world.complaints.clear();
    world.Make<ListScrollRect>("alone", {{0, 0}, {200, 250}}).Initialize();
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("does not have an Content Filler Interface object")));
}

TEST_F(ListScrollRectTest, TakesOverTheLayoutOfItsContent) {
    auto& group = list.content->GetObject().Add<Engine::VerticalLayoutGroup>();
    world.Show(Items(3));
    // A layout group would place the views itself and work against the list, so it is switched off
    // and this is logged.
    EXPECT_FALSE(group.IsEnabled());
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("Disabling LayoutGroup")));
    // A change across the list's direction may change the items.
    filler.sizes = Items(1);
    list.content->SetSize(Engine::Axis::Horizontal, 150);
    world.Step();
    EXPECT_EQ(world.Seen(), "0@0");
}

TEST_F(ListScrollRectTest, TriesItemsWithoutAViewAgain) {
    filler.missing = 1;
    world.Show(Items(5));
    // The list stops at the first item without a view, since it can't tell where the next ones
    // belong.
    EXPECT_EQ(world.Seen(), "0@0");
    EXPECT_THAT(world.complaints, testing::Each("GetListItem returned a null object for item at index 1"));
    filler.missing = -1;
    // The smallest move is enough to ask for the missing view again.
    world.ScrollTo(1);
    EXPECT_EQ(world.Seen(), "0@-1 1@99 2@199");
}

TEST_F(ListScrollRectTest, RefreshesAfterAFillerThatAsksForItMeanwhile) {
    int wishes = 1;
    // Asks for a refresh from within a running one, and only once. The list must not start over in
    // the middle but has to end up with the two new items.
    filler.onItem = [&](int index) {
        if (index == 1 && wishes-- > 0) {
            filler.sizes = Items(2);
            list.RefreshContent();
        }
    };
    world.Show(Items(5));
    EXPECT_EQ(world.Seen(), "0@0 1@100");
    EXPECT_EQ(list.content->Height(), 200);
    EXPECT_THAT(world.complaints, IsEmpty());

    // Now each item asks for a refresh, which would never end. The list gives up after some rounds
    // and logs it once.
    filler.onItem = [&](int) { list.RefreshContent(); };
    list.RefreshContent();
    EXPECT_THAT(world.complaints, ElementsAre("List Scroll Rect => RefreshContent Too Much!!!!"));
}

TEST_F(ListScrollRectTest, GoesOnWithADragAfterARefresh) {
    world.Show(Items(50));
    world.Press({100, 50});
    world.Move({100, 70});
    world.Move({100, 170});
    const float before = world.Scrolled();
    // The first move only turns the press into a drag; the list then follows the pointer from 70
    // to 170.
    EXPECT_NEAR(before, 100, 1);
    list.GoToListItem(20);
    EXPECT_EQ(world.Seen(), "20@0 21@100 22@200");
    // The drag counts on from the new place: 30 further on the pointer is 30 further in the list,
    // not back near item 1.
    world.Move({100, 200});
    EXPECT_EQ(world.Seen(), "20@-30 21@70 22@170");
    // An empty list in between does no harm.
    filler.sizes.clear();
    list.RefreshContent();
    filler.sizes = Items(50);
    list.RefreshContent();
    world.Move({100, 210});
    EXPECT_EQ(world.Seen(), "0@-10 1@90 2@190");
    world.Lift({100, 210});
    EXPECT_FALSE(list.IsDragging());
    // After the pointer was lifted, a refresh must not bring the drag back.
    list.RefreshContent();
    EXPECT_FALSE(list.IsDragging());
}

TEST_F(ListScrollRectTest, ForgetsADragWhenItIsSwitchedOff) {
    world.Show(Items(50));
    world.Press({100, 50});
    world.Move({100, 70});
    world.Move({100, 170});
    // The list is off when the pointer is lifted, so it has to end the drag by itself.
    list.GetObject().SetActive(false);
    world.Lift({100, 170});
    list.GetObject().SetActive(true);
    list.RefreshContent();
    EXPECT_FALSE(list.IsDragging());
}

TEST_F(ListScrollRectTest, FillsTheViewportWithoutGapsWhateverHappenedBefore) {
    constexpr float Spacing = 7, Top = 10, Bottom = 30;
    std::mt19937 random(1);
    // The seed is fixed, so a failing step can be repeated. The remainder also gives the same
    // numbers with every standard library, which the standard distributions do not promise.
    const auto below = [&](int limit) { return int(random() % unsigned(limit)); };
    list.RebuildContent(0, 0, Top, Bottom, Spacing);
    for (int step = 0; step < 1000; ++step) {
        SCOPED_TRACE(step);
        // One step in five sets new items of 20 to 169, one jumps to an item, and the others
        // scroll by up to 300 either way within the content.
        const int wish = below(5);
        if (wish == 0) {
            filler.sizes = Items(1 + below(40));
            for (float& size : filler.sizes) size = float(20 + below(150));
            list.RefreshContent();
        } else if (wish == 1 && !filler.sizes.empty()) {
            list.GoToListItem(below(int(filler.sizes.size())));
        } else {
            const float end = std::max(list.content->Height() - 250, 0.0f);
            world.ScrollTo(std::clamp(world.Scrolled() + float(below(600) - 300), 0.0f, end));
        }
        // Until items are set for the first time there is nothing to compare.
        if (filler.sizes.empty()) continue;

        // Sorted by index, so that the first and the last one in sight are at the ends.
        std::map<int, const Engine::RectTransform*> seen;
        for (Engine::Transform* child : list.content->Children())
            if (child->GetObject().IsActive()) seen[std::stoi(child->GetObject().Name())] = child->AsRect();
        ASSERT_FALSE(seen.empty());
        const int first = seen.begin()->first, last = seen.rbegin()->first;
        // No index between the first and the last may be missing.
        ASSERT_EQ(last - first + 1, int(seen.size()));
        // Item 0 has to be exactly below the top room. For a later one the heights above are
        // partly estimates, so its own place is taken as the start, and the rest is measured from
        // it.
        float place = first == 0 ? Top : -seen[first]->AnchoredPosition().y;
        // The first view has to reach the top of the viewport; at most the gap before it may show
        // there.
        EXPECT_TRUE(first == 0 || place - Spacing <= world.Scrolled() + 0.1f);
        for (const auto& [index, view] : seen) {
            EXPECT_NEAR(-view->AnchoredPosition().y, place, 0.1f) << index;
            // After the loop this is where the item behind the last view would begin. It has to
            // lie beyond the viewport's end, unless the list ends here.
            place += filler.sizes[std::size_t(index)] + Spacing;
        }
        if (last == int(filler.sizes.size()) - 1)
            EXPECT_NEAR(list.content->Height(), place - Spacing + Bottom, 0.1f);
        else
            EXPECT_GE(place, world.Scrolled() + 250 - 0.1f);
    }
    EXPECT_THAT(world.complaints, IsEmpty());
}

using Anchor = ListScrollRect::ListAnchor;

TEST(SmoothScroll, PutsItemsWhereTheyAreWanted) {
    struct Case {
        Engine::Axis axis;
        int index;
        Anchor anchor;
        float offset;
        float place;  ///< of the item in the viewport, which is 200 wide and 250 high
    };
    // Items of 60 and 140 in turn.
    for (const Case& c :
         {Case{Engine::Axis::Vertical, 40, Anchor::Beginning, 0, 0},
          Case{Engine::Axis::Vertical, 40, Anchor::Middle, 0, 95},
          Case{Engine::Axis::Vertical, 40, Anchor::End, 10, 180}, Case{Engine::Axis::Vertical, 41, Anchor::End, 0, 110},
          Case{Engine::Axis::Vertical, 99, Anchor::Beginning, 0, 110},
          Case{Engine::Axis::Horizontal, 40, Anchor::Middle, 0, 70},
          Case{Engine::Axis::Horizontal, 40, Anchor::End, 0, 140}}) {
        SCOPED_TRACE(testing::Message() << c.index << " at " << c.place);
        ListWorld world;
        world.filler.axis = c.axis;
        // Items with an even index are 60 long and the others 140. The expected places follow: in
        // the middle (250 - 60) / 2 = 95, at the end 250 - 60 - 10 = 180 with the offset. Item 99
        // is the last one and can't go higher than 250 - 140 = 110.
        for (int i = 0; i < 100; ++i) world.filler.sizes.push_back(i % 2 ? 140 : 60);
        world.list.RebuildContent(ListScrollRect::ScrollDirection(c.axis == Engine::Axis::Horizontal));
        world.Step();
        world.list.ScrollToListItem(c.index, c.anchor, c.offset, 500);
        world.Step();
        EXPECT_LT(world.Scrolled(), 1000) << "not at once";
        world.Skip(2);
        float size = 0;
        // The position is counted in the content, so what was scrolled is taken off. The call also
        // fills in the size.
        EXPECT_NEAR(world.list.GetItemPosition(c.index, size) - world.Scrolled(), c.place, 0.5);
        EXPECT_EQ(size, c.index % 2 ? 140 : 60) << "it is in sight";
        EXPECT_THAT(world.complaints, IsEmpty());
    }
}

TEST_F(ListScrollRectTest, StopsASmoothScroll) {
    EXPECT_THROW(list.ScrollToListItem(0, Anchor::Beginning, 0, 500), std::out_of_range) << "nothing is there yet";
    world.Show(Items(3, 50));
    list.ScrollToListItem(2, Anchor::Beginning, 0, 500);
    world.Skip(1);
    // Three items of 50 take 150 of the 250, so nothing moves, and this is no error.
    EXPECT_EQ(world.Seen(), "0@0 1@50 2@100") << "a short list has nowhere to go";

    world.Show(Items(50));
    // Unlike GoToListItem, which logs a wrong index, the smooth scroll throws.
    EXPECT_THROW(list.ScrollToListItem(50, Anchor::Beginning, 0, 500), std::out_of_range);
    EXPECT_THROW(list.ScrollToListItem(-1, Anchor::Beginning, 0, 500), std::out_of_range);
    list.ScrollToListItem(40, Anchor::Beginning, 0, 10000);
    world.Press({100, 50});
    world.Move({100, 70});
    // The drag takes over from the smooth scroll, which must not go on once the pointer is lifted.
    const float dragged = world.Scrolled();
    world.Lift({100, 70});
    world.Skip(2);
    EXPECT_EQ(world.Scrolled(), dragged);
}

}  // namespace
