#include "base/screens/buildings/ScreenClient.h"
#include "engine/ui/ScrollRect.h"
#include "research/screens/tech/TechGroupItemUI.h"
#include "research/screens/tech/TechItemUI.h"
#include "research/tech/TechInitData.h"
#include "research/tech/TechSystem.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/growth/TechSettings.h"
#include "tables/player/TutorialSettings.h"
#include "tutorial/hooks/PluginManager.h"
#include "views/abilities/AbilityListItem.h"
#include "views/requirements/RequirementListItem.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Goes from the laboratory's groups to a research, and back.
class TechWindowsTest : public ScreenClient {
protected:
    // A level's id is that of its research followed by two digits, so level 2 of Farming is
    // 10010102.
    static constexpr int Economy = 1, Farming = 100101, Furnaces = 100102, LaboratorySpace = 4;

    void SetUp() override {
        ScreenClient::SetUp();
        SetLevel(LaboratorySpace, 3);
        SetStock({{Food, 90000}, {Metal, 90000}, {Oil, 90000}, {Gold, 5000}});
    }
    static TechSystem& Laboratory() { return Get<TechSystem>(); }
    // Null when no research is running.
    static std::shared_ptr<ScheduleInfoBind> Job() {
        return Get<ScheduleSystem>().TryGetScheduleByType(EScheduleType::eResearch);
    }
    static Engine::SceneObject& Screen() { return Window(UIName::TechUpgradeUI); }

    void Tap(Engine::SceneObject& tile) {
        tile.Get<Engine::Button>()->Press();
        PlayFor(0.3);
    }
    void Open(int techId, bool closesAll = false) {
        Windows().Show(UIName::TechUpgradeUI,
                       std::make_shared<TechUpgradeInitData>(TableManager::TechSettings::Get(techId), closesAll));
        Await(UIName::TechUpgradeUI);
    }
    // Takes a level without going through a window. Levels are reached one after another, so a
    // test that needs the second calls this for the first before it.
    void Reach(int techLevelId) {
        Laboratory().UpgradeTechAtOnce(techLevelId, false, 0);
        PlayFor(0.3);
    }
    static std::vector<UIName> OpenWindows() {
        std::vector<UIName> names;
        // The answer keeps the order of this list, whichever window was opened first.
        for (const UIName name : {UIName::TechUI, UIName::TechTreeUI, UIName::TechUpgradeUI})
            if (Windows().IsShow(name)) names.push_back(name);
        return names;
    }
    static std::vector<std::string> UsableButtons() {
        std::vector<std::string> names;
        // Buttons that can be used are listed in this order, which the expected lists follow.
        for (const char* name : {"instant", "cancel", "start", "startFree", "speedUp", "help", "finish"})
            if (IsUsable(Screen(), name)) names.emplace_back(name);
        return names;
    }
};

TEST_F(TechWindowsTest, LeadFromTheGroupsToAResearchAndBackOnceItHasBegun) {
    // The first level is short enough to be free, so the test takes it beforehand to meet the
    // ordinary buttons at the second.
    Reach(10010101);
    Windows().Show(UIName::TechUI);
    const auto groups = RowsOf<TechGroupItemUI>(Await(UIName::TechUI));
    ASSERT_EQ(groups.size(), 4u);
    EXPECT_FALSE(IsSeen(Window(UIName::TechUI), "ScheduleUI"));
    Tap(*groups.front());
    const auto techs = RowsOf<TechItemUI>(Await(UIName::TechTreeUI));
    EXPECT_EQ(TextsOf(techs, "LevelText"), (std::vector<std::string>{"1/3", "0/3", "0/3", "0/3", "0/3", "0/3"}));
    Tap(*techs.front());
    // The groups and the tree are hidden while the research is shown.
    EXPECT_THAT(OpenWindows(), ElementsAre(UIName::TechUpgradeUI));
    EXPECT_THAT(UsableButtons(), ElementsAre("instant", "start"));

    Press(Screen(), "start");
    EXPECT_EQ(Laboratory().UpgradingTechLevelId(), 10010102);
    // Starting leads past the tree straight to the groups, where the running work is now seen.
    EXPECT_THAT(OpenWindows(), ElementsAre(UIName::TechUI));
    EXPECT_TRUE(IsSeen(Window(UIName::TechUI), "ScheduleUI"));
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(TechWindowsTest, ShortWorkIsFreeAndTheWindowGoesOnToTheNextLevel) {
    Open(Farming);
    // For work this short the free start replaces both the paid and the ordinary one.
    EXPECT_THAT(UsableButtons(), ElementsAre("startFree"));
    Press(Screen(), "startFree");
    EXPECT_EQ(Laboratory().GetNowTechLevel(Farming)->Level, 1);
    EXPECT_EQ(TextOf(Screen(), "LevelText"), "1/3");
    // The window stays open and offers level 2, which takes too long to be free.
    EXPECT_THAT(UsableButtons(), ElementsAre("instant", "start"));
}

TEST_F(TechWindowsTest, FollowsItsOwnResearchToTheFreeEnd) {
    Reach(10010101);
    Laboratory().UpgradeTech(Farming);
    Open(Farming);
    EXPECT_THAT(UsableButtons(), ElementsAre("cancel", "speedUp"));
    EXPECT_EQ(RowsOf<RequirementListItem>(Screen()).size(), 1) << "of what it took, only the line is still busy";
    // Shortens the job to the time that is free, whereupon the finish button takes the place of
    // the one for speeding up.
    LeaveOf(*Job(), FreeTime());
    PlayFor(0.6);
    EXPECT_THAT(UsableButtons(), ElementsAre("cancel", "finish"));
    Press(Screen(), "finish");
    EXPECT_EQ(Laboratory().GetNowTechLevel(Farming)->Level, 2);

    // Level 3 is begun only to be cancelled, which has to be confirmed first.
    Laboratory().UpgradeTech(Farming);
    PlayFor(0.3);
    Press(Screen(), "cancel");
    Agree();
    EXPECT_EQ(Job(), nullptr);
    EXPECT_THAT(UsableButtons(), ElementsAre("instant", "start"));
}

TEST_F(TechWindowsTest, GoldPaysForMaterialsAndTimeAlsoWhileAnotherResearchRuns) {
    Reach(10010101);
    Reach(10010201);
    Laboratory().UpgradeTech(Farming);
    Open(Furnaces);
    // The button can be pressed although Farming occupies the laboratory, but it only yields a
    // hint.
    Press(Screen(), "start");
    EXPECT_EQ(LastHint(), "Another research is under way. Wait for it, or speed it up.");
    // Without food the ordinary start is ruled out, while gold can still replace what is missing.
    SetStock({{Food, 0}});
    EXPECT_THAT(UsableButtons(), ElementsAre("instant"));

    const std::int64_t gold = Standin::StockOf(OnServer(), Gold);
    // The price is read after the food is gone, since missing materials are part of it.
    const int price = std::stoi(TextOf(Screen(), "GoldAmountText"));
    Press(Screen(), "instant");
    Agree();
    EXPECT_EQ(Laboratory().GetNowTechLevel(Furnaces)->Level, 2);
    EXPECT_EQ(Standin::StockOf(OnServer(), Gold), gold - price);
}

TEST_F(TechWindowsTest, APriceThatRisesUnderTheQuestionIsAskedAnew) {
    Reach(10010101);
    // Sets the gold after the first level has been taken, so that the sums below start from
    // exactly 5000.
    SetStock({{Gold, 5000}});
    Open(Farming);
    Press(Screen(), "instant");
    // The question is already open at this moment and still names the lower price.
    SetStock({{Food, 0}});  // spent on another device
    const int price = std::stoi(TextOf(Screen(), "GoldAmountText"));
    // This agrees to the old price, so nothing is spent and the question comes again with the new
    // one. Only the second agreement pays.
    Agree();
    EXPECT_EQ(Standin::StockOf(OnServer(), Gold), 5000);
    Agree();
    EXPECT_EQ(Standin::StockOf(OnServer(), Gold), 5000 - price);
    EXPECT_EQ(Laboratory().GetNowTechLevel(Farming)->Level, 2);
}

TEST_F(TechWindowsTest, ARefusedResearchLeavesAllAsItWas) {
    // The free start also goes through the request for research at once. The fault hits it a
    // single time, so the second press works.
    server.Spoil(Wire::MSG_CL2GS_TECH_AT_ONCE_REQUEST::Schema.messageId, Standin::Fault::Refuse);
    Open(Farming);
    Press(Screen(), "startFree");
    EXPECT_EQ(TextOf(Screen(), "LevelText"), "0/3");
    Press(Screen(), "startFree");
    EXPECT_EQ(TextOf(Screen(), "LevelText"), "1/3");
}

TEST_F(TechWindowsTest, WhoeverCameFromElsewhereEndsAtTheGroups) {
    Reach(10010101);
    // A tree that is opened for a certain research goes on to that research by itself.
    Windows().Show(UIName::TechTreeUI,
                   std::make_shared<TechTreeInitData>(Economy, TableManager::TechSettings::Get(Farming)));
    Await(UIName::TechUpgradeUI);
    Press(Screen(), "start");
    // The groups were never opened on the way here, yet starting ends at them.
    EXPECT_THAT(OpenWindows(), ElementsAre(UIName::TechUI));
    Windows().DestroyUI(UIName::TechUI);
    PlayFor(0.3);
    // Nothing that was passed on the way comes up again behind the groups.
    EXPECT_THAT(OpenWindows(), IsEmpty());
}

TEST_F(TechWindowsTest, ALessonFindsAResearchThatIsOutOfSight) {
    constexpr int Prefabrication = 100105;
    Windows().Show(UIName::TechTreeUI, std::make_shared<TechTreeInitData>(Economy, nullptr));
    const Engine::SceneObject& window = Await(UIName::TechTreeUI);
    Engine::RectTransform& view = *window.GetInChildren<Engine::ScrollRect>()->viewport;
    // The view is made too low to hold the whole tree, so that tiles can be out of sight at all.
    view.SetSize(Engine::Axis::Vertical, 160);
    // In this order each research is out of sight when its turn comes, because the view has moved
    // to the one before.
    for (const int techId : {Prefabrication, Furnaces, Farming}) {
        auto* const hook = world.Service<Utility::Newbie::PluginManager>().GetPlugin("Tech_" + std::to_string(techId));
        ASSERT_TRUE(hook);
        const auto isInSight = [&] {
            // Corner 0 gives the lower edge and corner 1 the upper, so a tile counts only if its
            // whole height lies within the view.
            const auto place = hook->transform().AsRect()->WorldCorners(), seen = view.WorldCorners();
            return place[0].y >= seen[0].y && place[1].y <= seen[1].y;
        };
        EXPECT_FALSE(isInSight()) << techId;
        world.StartRoutine(hook->Execute(TableManager::PerformSetting()));
        // No time is played in between, so the hook has to scroll as soon as its routine starts.
        EXPECT_TRUE(isInSight()) << techId;
    }
}

TEST_F(TechWindowsTest, TellsWhatAllLevelsGiveTogether) {
    Reach(10010101);
    Reach(10010102);
    Open(Farming);
    // The last row holds the sum of all levels. Two levels give 10 % together, and the third would
    // make it 15 %.
    EXPECT_EQ(TextOf(*RowsOf<AbilityListItem>(Screen()).back(), "leftAmountText"), "10 %");
    EXPECT_EQ(TextOf(*RowsOf<AbilityListItem>(Screen()).back(), "rightAmountText"), "15 %");
    Reach(10010103);
    // At the highest level the sum reached stands on the left.
    EXPECT_EQ(TextOf(*RowsOf<AbilityListItem>(Screen()).back(), "leftAmountText"), "15 %");
    EXPECT_TRUE(IsSeen(Screen(), "MaxLevelText"));
    EXPECT_THAT(UsableButtons(), IsEmpty());
}

}  // namespace
