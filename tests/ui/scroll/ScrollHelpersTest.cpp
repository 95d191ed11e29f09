/*
 * Runs the helpers around a scroll rect in a small UI world: steps of a scroll bar, reports of the
 * ends, a section that closes, clickable items and a group of inputs under one maximum. Effects
 * that wait for a frame are checked after Step or Skip, so moving such a call changes what a test
 * proves. The handlers write what they hear into local variables, which the checks compare with
 * the whole expected sequence.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/template/Template.h"
#include "engine/ui/PointerRelay.h"
#include "engine/ui/UiEvents.h"
#include "ui/lists/ListWorld.h"
#include "ui/scroll/ClickableItemsFiller.h"
#include "ui/scroll/CollapseItem.h"
#include "ui/scroll/RationGroup.h"
#include "ui/scroll/ScrollBarSnapHelper.h"
#include "ui/scroll/ScrollRectListener.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// A view of 100 by 100 units on a content five times as long in both directions.
class ScrollHelpersTest : public testing::Test {
protected:
    // The content is hung from the left and upper edges. With 500 units of content in a view of
    // 100, 400 units remain to scroll, so a horizontal position of 0.25 stands for 100 units.
    ScrollHelpersTest() {
        content.SetPivot({0, 1});
        content.SetEdge(Engine::Edge::Left, 0, 500);
        content.SetEdge(Engine::Edge::Top, 0, 500);
        scroll.content = content;
    }

    // The order of these members matters: scroll is made in world, and content is created below
    // the object of scroll.
    Engine::UiWorld world;
    Engine::ScrollRect& scroll = world.Make<Engine::ScrollRect>("scroll", {{0, 0}, {100, 100}});
    Engine::RectTransform& content =
        Engine::SceneObject::Create("content", &scroll.GetObject()).UseTransform<Engine::RectTransform>();
};

// Five steps lie 0.25 apart, at 0, 0.25, 0.5, 0.75 and 1. The value 0.625 is 2.5 steps, exactly
// between step 2 and step 3, and has to settle at step 2.
TEST_F(ScrollHelpersTest, AScrollBarRestsAtItsSteps) {
    auto& bar = world.Make<Engine::Scrollbar>("bar", {{0, 200}, {100, 10}});
    scroll.SetHorizontalScrollbar(&bar);
    std::vector<int> steps;
    ScrollBarSnapHelper* helper;
    {
        Engine::SceneObject::Assembly assembly("helper");
        helper = &assembly.Root().Add<ScrollBarSnapHelper>();
        helper->scrollRect = scroll;
        helper->scrollBar = bar;
        helper->snapLimit = 2;
        helper->onSnap.Add(helper, [&](int step) { steps.push_back(step); });
    }
    helper->SetSteps(5);
    bar.SetValue(0.625f);
    helper->CheckSnap();
    EXPECT_EQ(bar.Value(), 0.5f) << "a half goes to the even step";

    // A quick list glides on first.
    world.Step();
    // A speed of 1000 is far above the snapLimit of 2, so the end of the drag reports no step yet.
    // The second report comes during the five seconds that follow.
    scroll.SetVelocity({-1000, 0});
    Engine::PointerEvent event;
    scroll.Get<Engine::PointerRelay>()->OnEndDrag(event);
    EXPECT_EQ(steps.size(), 1u);
    world.Skip(5);
    EXPECT_EQ(steps.size(), 2u);
    // Multiples of 0.25 are exact as floats, so the remainder can be compared with 0 without a
    // tolerance.
    EXPECT_EQ(std::fmod(bar.Value(), 0.25f), 0);

    // Step 2 is reported, then AddStep goes back to step 1. The steps 5 and -1 lie outside 0 to 4
    // and neither move the bar nor call the handler, which leaves 0.25.
    steps.clear();
    helper->MoveTo(2);
    const Engine::Value back[] = {Engine::Value(-1)};
    Engine::Operations::Call(*helper, "AddStep", back);  // as an arrow of the layout does
    helper->MoveTo(5);
    helper->MoveTo(-1);
    EXPECT_EQ(bar.Value(), 0.25f);
    // Only the content is put back here, while the bar keeps its 0.25. MoveTo(1) must therefore
    // move the list even though the value of the bar doesn't change, and it reports the step
    // again.
    content.SetAnchoredPosition({0, 0});
    helper->MoveTo(1);
    EXPECT_FLOAT_EQ(scroll.NormalizedPosition(Engine::Axis::Horizontal), 0.25f) << "the bar stood there already";
    EXPECT_THAT(steps, ElementsAre(2, 1, 1));

    scroll.vertical = false;
    // Three halves make 1.5 notches. One whole notch moves the bar from 0.25 to 0.5, and the half
    // left over moves nothing.
    event.notches = {0, -0.5f};
    for (int half = 0; half < 3; ++half)
        Engine::UiEvents::Send(scroll.GetObject(), &Engine::WheelHandler::OnWheel, event);
    world.Skip(1);
    EXPECT_FLOAT_EQ(bar.Value(), 0.5f) << "a step for each whole notch";

    // With a single step there is no distance between steps, and 1 / (count - 1) would divide by
    // zero. The bar has to rest at 0.
    helper->SetSteps(1);
    helper->CheckSnap();
    EXPECT_EQ(bar.Value(), 0);
}

TEST_F(ScrollHelpersTest, ArrowsLearnWhereTheListStands) {
    auto& listener = scroll.GetObject().Add<ScrollRectListener>();
    std::string heard;
    // Each handler writes its word only when it is told true, so the text shows which of the four
    // events carried true.
    const auto note = [&](const char* what) { return [&heard, what](bool is) { heard += is ? what : ""; }; };
    listener.IsTopEvent.Add(&listener, note("top "));
    listener.IsNotTopEvent.Add(&listener, note("below top "));
    listener.IsBottomEvent.Add(&listener, note("bottom "));
    listener.IsNotBottomEvent.Add(&listener, note("above bottom "));
    // OnScrollPos gets an empty position each time, so the answer has to come from the scroll rect
    // itself. Position 1 is the upper end and 0 the lower one.
    const auto at = [&](float position) {
        heard.clear();
        scroll.SetNormalizedPosition(Engine::Axis::Vertical, position);
        listener.OnScrollPos({});
        return heard;
    };
    EXPECT_EQ(at(1), "top above bottom ");
    EXPECT_EQ(at(0.5f), "below top above bottom ");
    EXPECT_EQ(at(0), "below top bottom ");
    // Content of 50 units fits into the view of 100, so the list stands at both ends at once, even
    // at position 0.5.
    content.SetSizeDelta({500, 50});
    EXPECT_EQ(at(0.5f), "top bottom ");
}

TEST_F(ScrollHelpersTest, ASectionClosesWhenTheSelectionLeavesItsItems) {
    const Engine::ComponentClass* const classes[] = {&Engine::ComponentClass::Of<CollapseSection>()};
    auto& section =
        *world.Service<Engine::Templates>().Declare("section", classes)->Instantiate().Get<CollapseSection>();
    section.Expand();
    EXPECT_FALSE(section.IsExpended()) << "there is nothing to show";
    const auto makeItem = [&](const std::string& name) -> CollapseItem& {
        auto& item = world.Make<CollapseItem>(name, {}, section.Content());
        // The owning section is written by the name of its field, as a Ref wrapped in a Value.
        Engine::WriteField(item, "_belongSection", Engine::ToValue(Engine::Ref<CollapseSection>(&section)));
        return item;
    };
    CollapseItem &first = makeItem("first"), &second = makeItem("second");
    section.Expand();
    EXPECT_TRUE(section.Content()->IsActive());
    // The selection passes from one item of the section to another, which must not close it, even
    // after a frame.
    first.Select();
    second.Select();
    world.Step(0.1);
    EXPECT_TRUE(section.IsExpended());
    // Losing the selection doesn't close the section at once. It is still open directly after the
    // call and closed after the next step.
    world.Make<Engine::Button>("elsewhere", {}).Select();
    EXPECT_TRUE(section.IsExpended());
    world.Step(0.1);
    EXPECT_FALSE(section.IsExpended());
    EXPECT_FALSE(section.Content()->IsActive());

    // What takes the selection also hides the whole list for a while.
    section.Expand();
    // The object is switched off and on between the loss of the selection and the step. The
    // section must still close, so the pending decision may not be lost with the deactivation.
    first.Select();
    world.Make<Engine::Button>("cover", {}).Select();
    section.GetObject().SetActive(false);
    section.GetObject().SetActive(true);
    world.Step(0.1);
    EXPECT_FALSE(section.IsExpended());
}

TEST(ClickableItemsFillerTest, AClickSelectsAnItemOfTheList) {
    ListWorld world;
    const Engine::ComponentClass* const classes[] = {&Engine::ComponentClass::Of<ClickableItemsFiller>()};
    auto& filler =
        *world.Service<Engine::Templates>().Declare("filler", classes)->Instantiate().Get<ClickableItemsFiller>();
    filler.listScrollRect = world.list;
    filler.itemCount = 2;
    world.list.contentFillerInterface = filler.GetObject();
    world.list.RebuildContent();
    world.Step();
    // The items are looked up anew on each call, so the checks after the click see the views that
    // exist then.
    const auto items = [&] { return world.list.content->GetObject().GetAllInChildren<ClickableItem>(); };
    ASSERT_EQ(items().size(), 2u);
    items()[1]->OnItemClicked();
    world.Step();
    EXPECT_EQ(items()[1]->uiText->GetText(), "List Index 1");
    // Only the clicked item loses its white background. Which colour it takes is left open.
    EXPECT_EQ(items()[0]->uiBackground->GetColor(), Engine::Color::White());
    EXPECT_NE(items()[1]->uiBackground->GetColor(), Engine::Color::White());
}

// A member of the group that stores the amount it is given without any limit of its own and counts
// in told how often it is notified.
class Ration : public Engine::Component, public IRationObject {
public:
    int Order() const override { return order; }
    int Amount() const override { return amount; }
    void SetAmount(int newAmount) override { amount = newAmount; }
    void OnRationRemainChanged() override { ++told; }

    int order = 0, amount = 0, told = 0;
};
ENGINE_COMPONENT(Ration);

TEST_F(ScrollHelpersTest, InputsShareAMaximum) {
    auto& group = Engine::SceneObject::Create("group").Add<RationGroup>();
    group.SetMaxValue(100);
    auto& low = Engine::SceneObject::Create("low").Add<Ration>();
    auto& high = Engine::SceneObject::Create("high").Add<Ration>();
    high.order = 1;
    // Registering low a second time must not add it twice, hence two items from three calls.
    for (Ration* const ration : {&low, &high, &low}) group.Register(*ration);
    EXPECT_EQ(group.Items().size(), 2u);
    // Of 100, low takes 70, so high gets 30 of the 60 it asks for. Lowering low to 50 leaves 100 -
    // 50 - 30 = 20. The request for -1 answers 0 but leaves low at 50, which the next block relies
    // on.
    EXPECT_EQ(group.Set(low, 70), 70);
    EXPECT_EQ(group.Set(high, 60), 30) << "what is left";
    EXPECT_EQ(group.Set(low, 50), 50);
    EXPECT_EQ(group.RemainValue(), 20);
    EXPECT_EQ(group.Set(low, -1), 0);

    low.told = high.told = 0;
    // The amounts 50 and 30 exceed the new maximum by 40. All of it is taken from low, which falls
    // to 10, while high keeps its 30.
    group.SetMaxValue(40);
    EXPECT_EQ(high.amount, 30);
    EXPECT_EQ(low.amount, 10) << "the lowest order loses first";
    EXPECT_EQ(std::pair(high.told, low.told), std::pair(1, 2));

    // After high is destroyed, the recalculation counts only low: 40 - 10 leaves 30.
    high.GetObject().DestroyNow();
    group.SortAndRecalculate();
    EXPECT_EQ(group.RemainValue(), 30);
    group.Clear();
    EXPECT_EQ(low.amount, 0);
    group.Unregister(low);
    EXPECT_THAT(group.Items(), IsEmpty());
}

}  // namespace
