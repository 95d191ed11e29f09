#include "events_and_quests/screens/quests/AchievementGuidanceItem.h"

#include "engine/template/Template.h"
#include "events_and_quests/screens/quests/QuestScreen.h"
#include "tools/standin/rules/items/Stock.h"

namespace {

constexpr int Food = 21;

class AchievementGuidanceItemTest : public QuestScreen {
protected:
    Engine::SceneObject& Show() {
        Engine::SceneObject& screen = world.Service<Engine::Templates>()
                                          .Read(
                                              "Screen\n"
                                              "  AchievementGuidanceItem at=center to=@store\n"
                                              "  Box name=store size=control at=topRight",
                                              "test")
                                          ->Instantiate();
        PlayFor(0.5);
        return screen;
    }
};

TEST_F(AchievementGuidanceItemTest, ATapLeadsToTheQuest) {
    // The same item is kept through all three states, so it has to follow each notice without
    // being built anew.
    auto& item = *Show().GetInChildren<AchievementGuidanceItem>();
    for (const int state : {0, 1}) {  // a lesson's quest is also rewarded in the window of lessons
        SetChapters(state);
        item.OnClickGuidance();
        EXPECT_TRUE(PlayUntil([] { return IsShown(UIName::NewbieQuestUI); })) << state;
        // The window must be gone before the next pass, or IsShown would be true there without any
        // tap.
        Windows().DestroyUI(UIName::NewbieQuestUI);
        PlayFor(0.5);
    }
    FinishChapters();
    item.OnClickGuidance();
    EXPECT_TRUE(PlayUntil([] { return IsShown(UIName::BuildingFocusUI); })) << ShownWindows();
}

TEST_F(AchievementGuidanceItemTest, AFinishedQuestGivesItsRewardAtATap) {
    FinishChapters();
    Engine::SceneObject& screen = Show();
    const auto isSeen = [&](const char* name) { return Engine::ObjectNamed(screen, name).IsActive(); };
    EXPECT_TRUE(isSeen("GuidanceIcon"));
    EXPECT_EQ(TextOf(screen), "Build the Headquarters up to level\u00A02");

    // Fifty ships are just what the quest asks for, so the gift takes the place of the guidance
    // icon.
    Report(Standin::Deed::BuildShips, 201, 50);
    EXPECT_TRUE(isSeen("GiftIcon"));
    EXPECT_EQ(TextOf(screen), "Build 50 ships of the Tern class");
    const auto food = Standin::StockOf(OnServer(), Food);
    screen.GetInChildren<AchievementGuidanceItem>()->OnClickGuidance();
    PlayFor(1);
    // A lower bound, so that other food coming in during the second of play does no harm.
    EXPECT_GE(Standin::StockOf(OnServer(), Food), food + 500);
    EXPECT_TRUE(isSeen("GuidanceIcon"));
}

// When a reward's answer was lost, each further tap was refused.
TEST_F(AchievementGuidanceItemTest, ANewConnectionBringsTheNextQuest) {
    FinishChapters();
    const Engine::SceneObject& screen = Show();
    // The message goes straight to the client and names quest 3001, while the server's own records
    // stay as they are.
    Wire::MSG_GS2CL_QUEST_INFO_RESPONSE info;
    info.nResult = 1;
    info.outsideQuest = std::make_shared<Wire::OutsideQuest>();
    info.outsideQuest->questId = 3001;
    Hear(info);
    EXPECT_EQ(TextOf(screen), "Research Crop rotation to level\u00A01");
}

}  // namespace
