/*
 * Checks how rows made from a template show a series of records, both inside a scrolling list and
 * loose beside the template. Rows are named after their records, so a test reads the result from
 * ListWorld's Seen or from Beside. The tests either hand records over with Show in one call, or
 * gather them with Add and finish with a Show without arguments. Several of them press a simulated
 * hand on a row while the records change, to pin down when the change may reach the screen.
 */
#include "ui/lists/RecordRows.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/input/Hand.h"
#include "engine/ui/Button.h"
#include "ui/lists/ListWorld.h"

/// Each row is named after its record.
class TestRow : public Engine::Component {
public:
    using Requires = Engine::Companions<Engine::RectTransform>;

    void SetRecord(const std::string& record) { GetObject().SetName(record); }

    // Names the function that first filled this row, and is empty until then.
    std::string kind;
};
ENGINE_COMPONENT(TestRow);

class TestRowsWindow : public Engine::Component {
public:
    using Requires = Engine::Companions<Engine::RectTransform>;

    Engine::Field<ListScrollRect> list{this, "list"};
    Engine::Field<TestRow> mailTemplate{this, "mailTemplate"}, headingTemplate{this, "headingTemplate"};
    // listed is built from the list field and so must follow it, while loose has no list and puts
    // its rows beside the template.
    RecordRows listed{list}, loose;
};
ENGINE_COMPONENT(TestRowsWindow);

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class RowsTest : public testing::Test {
protected:
    RowsTest() {
        // The window's list field is assigned only here, after listed was built from it.
        window.list = world.list;
        window.mailTemplate = MakeTemplate();
        window.headingTemplate = MakeTemplate();
    }
    TestRow& MakeTemplate() { return world.Make<TestRow>("template", {{0, 0}, {200, 100}}, &window.GetObject()); }
    // Inactive children are left out, which covers the templates and the rows kept for later use.
    std::vector<std::string> Beside() const {
        std::vector<std::string> names;
        for (const Engine::Transform* const child : window.GetTransform().Children())
            if (child->GetObject().IsActive()) names.push_back(child->GetObject().Name());
        return names;
    }

    ListWorld world;
    TestRowsWindow& window = world.Make<TestRowsWindow>("window", {{500, 0}, {200, 400}});
    std::vector<std::string> mails{"a", "b", "c", "d", "e", "f"};
};

TEST_F(RowsTest, AListShowsTheRecordsInSight) {
    window.listed.Show(*window.mailTemplate, mails, &TestRow::SetRecord);
    world.Step();
    // With rows 100 high and 250 in sight, the third row is cut off at the bottom and the fourth
    // would begin at 300.
    EXPECT_EQ(world.Seen(), "a@0 b@100 c@200");
    world.ScrollTo(150);
    EXPECT_EQ(world.Seen(), "b@-50 c@50 d@150");

    mails[2] = "changed";
    // Update keeps the scroll position of 150, whereas the later Show goes back to the top. Both
    // take effect inside the call, as no Step follows them.
    window.listed.Update(*window.mailTemplate, mails, &TestRow::SetRecord);
    EXPECT_EQ(world.Seen(), "b@-50 changed@50 d@150");
    window.listed.Show(*window.mailTemplate, mails, &TestRow::SetRecord);
    EXPECT_EQ(world.Seen(), "a@0 b@100 changed@200");
    // Shown counts the rows that exist on the screen, Count the records behind them.
    EXPECT_EQ(window.listed.Shown<TestRow>().size(), 3u);
    EXPECT_EQ(window.listed.Count(), 6);
    EXPECT_FALSE(window.mailTemplate->GetObject().IsActive());
    // Nothing was added since the last Show, so this one empties the list.
    window.listed.Show();
    EXPECT_EQ(world.Seen(), "");
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(RowsTest, ARowIsFilledByOneFunctionAllItsLife) {
    const auto fillAs = [](const std::string& kind) {
        return [kind](TestRow& row, int record) {
            EXPECT_TRUE(row.kind.empty() || row.kind == kind);
            row.kind = kind;
            row.SetRecord(kind + std::to_string(record));
        };
    };
    const auto mail = fillAs("mail");
    // Two results of fillAs would share one closure type, as they come from the same lambda
    // expression. The wrapper gives report a type of its own, though both use the same template.
    const auto report = [fill = fillAs("report")](TestRow& row, int record) { fill(row, record); };
    for (int record = 0; record < 10; ++record) {
        window.listed.Add(*window.mailTemplate, std::views::single(record), mail);
        window.listed.Add(*window.mailTemplate, std::views::single(record), report);
    }
    window.listed.Show();
    world.Step();
    EXPECT_EQ(world.Seen(), "mail0@0 report0@100 mail1@200");
    // Long jumps in both directions make views leave and return, so a row reused for the other
    // function would fail the check in fillAs. At 200 the third row, mail1, is on top.
    for (const int place : {700, 100, 1500, 200}) world.ScrollTo(float(place));
    EXPECT_EQ(world.Seen(), "mail1@0 report1@100 mail2@200");
}

TEST_F(RowsTest, ARowKeepsItsRecordWhileItIsPressed) {
    window.mailTemplate->GetObject().Add<Engine::Image>();
    window.mailTemplate->GetObject().Add<Engine::Button>();
    for (const auto kind : {Engine::Hand::Mouse, Engine::Hand::Finger}) {
        Engine::Hand hand{.kind = kind};
        const std::vector<std::string> before{"a", "b", "c"}, after{"new", "a", "b", "c"};
        window.listed.Show(*window.mailTemplate, before, &TestRow::SetRecord);
        world.Step();
        std::string clicked, next;
        for (TestRow* const row : window.listed.Shown<TestRow>())
            row->Get<Engine::Button>()->onClick.Add(row, [&clicked, row] { clicked = row->GetObject().Name(); });
        // Places of the hand count upwards from the bottom, so 200 lies 50 below the top of the
        // list at 250, on row a.
        hand.Press({100, 200});
        world.Step();
        window.listed.Update(*window.mailTemplate, after, &TestRow::SetRecord);
        // The pressed row holds the new records back: Count already says 4, but the rows stay as
        // they were and this callback waits with them.
        window.listed.WhenShown([&] { next = world.Seen(); });
        for (int frame = 0; frame < 3; ++frame) world.Step();
        EXPECT_EQ(world.Seen(), "a@0 b@100 c@200");
        EXPECT_EQ(window.listed.Count(), 4);
        EXPECT_EQ(next, "");
        hand.Lift({100, 200});
        for (int frame = 0; frame < 3; ++frame) world.Step();
        EXPECT_EQ(clicked, "a");
        EXPECT_EQ(world.Seen(), "new@0 a@100 b@200");
        // The callback ran once the new rows stood in place, so it saw the same picture as the
        // test does now.
        EXPECT_EQ(next, world.Seen());
    }
}

TEST_F(RowsTest, ARowStaysUnderTheMouseWhenItsRecordsAreShownAnew) {
    window.mailTemplate->GetObject().Add<Engine::Image>();
    window.mailTemplate->GetObject().Add<Engine::Button>();
    window.listed.Show(*window.mailTemplate, mails, &TestRow::SetRecord);
    // Scrolling to and fro has views reused, so their order among the children need not match that
    // of the records when Refresh assigns them again.
    for (const int place : {0, 150, 350, 120, 0, 100}) world.ScrollTo(float(place));
    ASSERT_EQ(world.Seen(), "b@0 c@100 d@200");
    std::string clicked;
    for (TestRow* const row : window.listed.Shown<TestRow>())
        row->Get<Engine::Button>()->onClick.Add(row, [&clicked, row] { clicked += row->GetObject().Name(); });
    Engine::Hand hand;
    // These heights lie 20, 110 and 220 below the top, on b, c and d. A click needs press and lift
    // on the same row, so a Refresh that swapped the views in between would lose it or report
    // another name.
    for (const float y : {230.0f, 140.0f, 30.0f}) {
        hand.Press({100, y});
        world.Step();
        window.listed.Refresh();
        world.Step();
        hand.Lift({100, y});
        world.Step();
    }
    EXPECT_EQ(clicked, "bcd");
}

TEST_F(RowsTest, WhatAPlayerChangesOrDragsHimselfWaitsForNothing) {
    window.mailTemplate->GetObject().Add<Engine::Image>();
    window.mailTemplate->GetObject().Add<Engine::Button>();
    window.listed.Show(*window.mailTemplate, mails, &TestRow::SetRecord);
    world.Step();
    const auto turn = [this](const char* to) {
        window.listed.Show(*window.mailTemplate, std::vector<std::string>{to}, &TestRow::SetRecord);
    };
    // The records change from inside the click itself, when the hand has already let go, so they
    // need not wait.
    for (TestRow* const row : window.listed.Shown<TestRow>())
        row->Get<Engine::Button>()->onClick.Add(row, [&] { turn("clicked"); });
    Engine::Hand hand;
    hand.Press({100, 200});
    world.Step();
    hand.Lift({100, 200});
    world.Step();
    EXPECT_EQ(world.Seen(), "clicked@0");

    hand.Press({100, 200});
    world.Step();
    hand.Move({100, 150});
    world.Step();
    turn("dragged");
    // Moving the hand by 50 turned the press into a drag, so the new record appears without a
    // Step. Its place is left open because the drag may have moved the content.
    EXPECT_THAT(world.Seen(), testing::StartsWith("dragged@")) << "no row is pressed any more";
    hand.Lift({100, 150});
    world.Step();
}

TEST_F(RowsTest, WithoutAListAllStandBesideTheTemplateInTheirOrder) {
    const auto show = [this](const std::vector<std::pair<std::string, std::vector<std::string>>>& groups) {
        for (const auto& [name, members] : groups) {
            // A function that takes just the row adds a single row without a record. The name is
            // copied into it, so it does not depend on the loop variable.
            window.loose.Add(*window.headingTemplate, [name = name](TestRow& row) { row.SetRecord(name); });
            window.loose.Add(*window.mailTemplate, members, &TestRow::SetRecord);
        }
        window.loose.Show();
        return Beside();
    };
    EXPECT_THAT(show({{"A", {"1", "2"}}, {"B", {"3"}}}), ElementsAre("A", "1", "2", "B", "3"));
    const int made = window.GetTransform().ChildCount();
    // Again two headings and three mails, but now the mail rows that stood before B must move
    // behind it. A group without members still shows its heading.
    EXPECT_THAT(show({{"A", {}}, {"B", {"3", "4", "5"}}}), ElementsAre("A", "B", "3", "4", "5"));
    EXPECT_THAT(show({}), IsEmpty());
    // Rows no longer needed stay as inactive children, so the number of children is the same even
    // after an empty Show.
    EXPECT_EQ(window.GetTransform().ChildCount(), made);
}

}  // namespace
