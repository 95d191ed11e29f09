/*
 * Follows the developers' research page from a click on a row to the change it brings about. The
 * first test opens the real page, clicks and lets the client settle before it reads the rows
 * again. The second builds a single row from a template and feeds it tables and notices by hand.
 * Rows are read through the names of their child objects: which are active and what their texts
 * say.
 */
#include "tools/prototypes/research/TestTechUI.h"

#include "research/tech/TechSystem.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/growth/TechSettings.h"
#include "tools/console/ConsoleClient.h"
#include "tools/prototypes/research/TestTechSingleView.h"

namespace Standin {
namespace {

class TestTechUITest : public ConsoleClient {
protected:
    static bool IsOn(const Engine::Component& row, std::string_view name) {
        return Engine::ObjectNamed(row.GetObject(), name).IsActive();
    }
    static std::string Text(const Engine::Component& row, std::string_view name) {
        return Engine::ObjectNamed(row.GetObject(), name).GetInChildren<Engine::Text>()->GetText();
    }
    static int Count(const std::vector<TestTechSingleView*>& rows, std::string_view name) {
        return int(std::ranges::count_if(rows, [name](const auto* row) { return IsOn(*row, name); }));
    }
};

TEST_F(TestTechUITest, BeginsAResearchAndFinishesItAtOnce) {
    // Laboratory and gold must be there before the click, or the research would not begin.
    SetLevel(LaboratorySpace, 3);
    Command("pm addattr gold 100000");
    const Engine::SceneObject& page = OpenPage("Research", "research");
    // Gathers the rows anew at each call, so that no row from before a change is used. Sorting by
    // negated height puts the topmost first, and rows of equal height keep their order.
    const auto rows = [&page] {
        auto found = page.GetAllInChildren<TestTechSingleView>();
        std::ranges::stable_sort(found, {}, [](auto* row) { return -row->GetTransform().Position().y; });
        return found;
    };
    const int all = int(rows().size());
    ASSERT_GT(all, 3);
    EXPECT_EQ(Count(rows(), "begin"), all);
    EXPECT_EQ(Count(rows(), "finish"), 0);
    EXPECT_EQ(Text(*rows()[0], "level"), "NoLevel");
    EXPECT_EQ(Text(*rows()[0], "condition"), "");

    rows()[0]->OnClick();
    Settle();
    // A running research takes the begin button from all rows, not just from its own.
    EXPECT_EQ(Count(rows(), "begin"), 0) << "one at a time";
    EXPECT_EQ(Count(rows(), "finish"), 1);
    ASSERT_TRUE(IsOn(*rows()[0], "finish"));
    rows()[0]->OnInstantClick();
    Settle();
    EXPECT_EQ(Text(*rows()[0], "level"), "10010101");
    EXPECT_EQ(Count(rows(), "finish"), 0);
}

TEST_F(TestTechUITest, TellsWhatFailsAndHasNothingAboveTheTop) {
    TechSystem& techs = Get<TechSystem>();
    auto& row = world.Service<Engine::Templates>()
                    .Read("Screen\n  TechRow +TestTechSingleView", "test")
                    ->Instantiate()
                    .GetInChildren<TestTechSingleView>()[0];
    row.InitView(*TableManager::TechSettings::Get(100101));
    // No laboratory has been raised in this test yet, so a condition fails and the row has to name
    // it.
    EXPECT_THAT(Text(row, "condition"), testing::StartsWith("failID:"));
    int materials = 0;
    // Counts what is switched on: inactive objects are left out unless asked for.
    const auto shown = [&row] { return int(row.GetObject().GetAllInChildren<ItemInfoBindView>().size()); };
    materials = shown();
    EXPECT_GT(materials, 0);

    SetLevel(LaboratorySpace, 30);
    // Each notice lifts the technology by one level until there is no next one. A notice that is
    // not taken in would leave the same next level and the loop would not end.
    while (const auto* const next = techs.GetNextTechLevel(100101)) {
        Wire::MSG_GS2CL_TECH_UPDATE_NOTIFY notice;
        notice.techLevelId = next->TechLevelID;
        Hear(notice);
    }
    // Filled a second time from the same table row, so what changes comes from the level reached.
    row.InitView(*TableManager::TechSettings::Get(100101));
    EXPECT_EQ(shown(), 0);
    EXPECT_FALSE(IsOn(row, "begin"));
    EXPECT_NE(Text(row, "level"), "NoLevel");
    row.OnClick();
    Settle();
    // Zero means that nothing is being researched: the click at the top must not begin anything.
    EXPECT_EQ(techs.UpgradingTechLevelId(), 0);
    // Of three places the last has index 2, so 3 is the first one outside and must end in a
    // complaint.
    row.SetMaterial(3, nullptr, 1);
    EXPECT_THAT(Complaints(), testing::Contains(testing::HasSubstr("SetMaterial over size => index :3 size : 3")));
}

}  // namespace
}  // namespace Standin
