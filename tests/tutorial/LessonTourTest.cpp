// The content's lessons in the home port.

#include "tutorial/LessonTour.h"

#include "base/scene/areas/AreaController.h"
#include "defences/towers/PowerTowerSystem.h"
#include "engine/ui/Button.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/Store.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/items/Stock.h"
#include "tutorial/NewbieSystem.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/numbers/KeyboardSlider.h"

namespace Standin {
namespace {

using LessonTourTest = LessonTour;

// Both calls of arrive matter. Follow takes the trigger to start the tour and returns the names it
// passed on the way; the bare call at the end asks whether the same moment would still start a
// lesson for this player.
TEST_F(LessonTourTest, ANewPlayerIsWelcomedOnceAndTakesHisFirstReward) {
    constexpr int FirstQuest = 6000101;
    Enter();
    const auto arrive = [] {
        return NewbieManager::Instance()->CheckNewbieTeach(NewbieSourceType::Scene, int(SceneType::MainScene));
    };
    EXPECT_THAT(Follow(arrive), testing::ElementsAre("Main_Chapter", "Quest_Claim"));
    EXPECT_EQ(Get<PlayerSystem>().PlayerName().Value(), "Gulliver");
    EXPECT_EQ(Get<NewbieSystem>().NewbieQuests().GetQuest(FirstQuest)->state, int(ENewbieQuestFinishState::eAwarded));
    LeaveWindows();
    // A set lockShow makes CheckNewbieTeach return false by itself. Unless it is cleared here, the
    // last expectation would hold even if the welcome were still due.
    NewbieManager::Instance()->lockShow = false;
    EXPECT_FALSE(arrive());
}

TEST_F(LessonTourTest, WhoeverCannotPayForANewNameLeavesItsWindowAndIsNotAskedAgain) {
    constexpr int NameCard = 27501;
    Enter();
    // Takes one name card and exactly the gold that is in stock, so neither means of payment is
    // left. Were this refused, he could still pay and the test would not reach its case, hence the
    // assertion.
    ASSERT_EQ(Pay(OnServer(), {{NameCard, 1}, {GoldItem, StockOf(OnServer(), GoldItem)}}), EErrorCode::eEC_Success);
    const auto arrive = [] {
        return NewbieManager::Instance()->CheckNewbieTeach(NewbieSourceType::Scene, int(SceneType::MainScene));
    };
    // Runs ahead of the tour's own answer and does nothing unless the rename window is shown.
    // There it plays for a second and taps the button that GetInChildren yields, so the test
    // depends on the order of the buttons in that window.
    beforeAnswer = [this] {
        if (!IsShown(UIName::PlayerChangeNameUI)) return;
        PlayFor(1);
        Tap(Window(UIName::PlayerChangeNameUI).GetInChildren<Engine::Button>()->GetObject());
    };
    // The same path as for a player who can pay: leaving the window neither adds a step nor stops
    // the lesson short of its reward.
    EXPECT_THAT(Follow(arrive), testing::ElementsAre("Main_Chapter", "Quest_Claim"));
    LeaveWindows();
    NewbieManager::Instance()->lockShow = false;
    EXPECT_FALSE(arrive());
}

TEST_F(LessonTourTest, AConnectionThatIsLostInAnyStepIsBackBeforeTheLessonEnds) {
    const auto reconnect = [this] {
        ASSERT_TRUE(PlayUntil([] { return Manager().IsGameConnected() && Manager().IsAllSystemReady(); }, 60));
        PlayFor(5);  // the client gives up on a server that hangs up at once
    };
    Enter();
    PlayFor(5);
    int cuts = 0;
    // Answers alternate between offline and online. The first call cuts and leaves cuts at 1, so
    // he answers without a connection. The second waits for the connection, because only a live
    // one can be cut, cuts it, and at 2 reconnects before he answers.
    beforeAnswer = [&] {
        if (cuts > 0) reconnect();
        server.Cut(OnServer());
        ASSERT_TRUE(PlayUntil([] { return !Manager().IsGameConnected(); }));
        if (++cuts % 2 == 0) reconnect();  // every other time he answers while there is none
    };
    const auto path = Follow(
        [] { return NewbieManager::Instance()->CheckNewbieTeach(NewbieSourceType::Scene, int(SceneType::MainScene)); });
    // A lesson that was broken off may play again, so the path can hold repeats and further names.
    // Only the presence of these two is certain, not their number or order.
    EXPECT_THAT(path, testing::IsSupersetOf({"Main_Chapter", "Quest_Claim"}));
    // Guards the test itself: ten cuts mean at least five answers given offline and five after a
    // reconnection.
    EXPECT_GE(cuts, 10);
    // After an odd number of cuts the last answer was given offline, so the connection must be
    // back before the results are read.
    reconnect();
    EXPECT_EQ(Get<PlayerSystem>().PlayerName().Value(), "Gulliver");
    EXPECT_TRUE(Get<NewbieSystem>().GetNewbieFlagState(NewbieFlag::HasSelectedRole));
}

TEST_F(LessonTourTest, EachQuestShowsTheWayToWhatItNeeds) {
    // One expectation: the quest's number without the leading 6000000, the first and last name on
    // its path, the commands to run beforehand and, unless it is null, a name that must occur
    // somewhere between. Two empty strings mean that the quest leads nowhere.
    struct Way {
        int quest;
        const char *first, *last;
        std::vector<const char*> before = {};
        const char* through = nullptr;
    };
    const auto follow = [this](std::initializer_list<Way> ways) {
        for (const Way& way : ways) {
            for (const char* const command : way.before) Command(command);
            // A row may end in another scene or within a change of scenes. Waiting, going home and
            // closing the windows gives each row the same starting point, though not the same
            // account state, which carries over.
            PlayUntil([] { return !Utility::Scene::SceneManager::Instance()->IsChangingScene(); });
            if (!IsIn(SceneType::MainScene)) GoTo(SceneType::MainScene);
            LeaveWindows();
            const auto path = Go(6000000 + way.quest);
            EXPECT_EQ(path.empty() ? "" : path.front(), way.first) << way.quest;
            EXPECT_EQ(path.empty() ? "" : path.back(), way.last) << way.quest << testing::PrintToString(path);
            Utility::MessageBoxManager::Instance()->Dismiss();  // that something is missing for it
            if (way.through) {
                EXPECT_THAT(path, testing::Contains(way.through)) << way.quest;
            }
        }
        LeaveWindows();
    };
    Enter();
    LeaveWindows();
    int ships = 0;
    // Keeps the last amount seen on a slider. Where no slider exists the old value stays, so the
    // number outlives the window and can be checked after the tour.
    beforeAnswer = [&] {
        const auto* const amount = world.GetScenes().FindFirst<KeyboardSlider>();
        if (amount) ships = amount->value();
    };
    EXPECT_THAT(Go(6000103), testing::Contains("Ship_Work"));
    EXPECT_EQ(ships, 20) << "the quest needs no more";
    beforeAnswer = [] {};
    // The order of the rows counts, since each builds on what went before. Quest 102 first leads
    // to Space_3; once the command has set building 3 to level 1, the same quest leads to
    // Space_26.
    follow({{101, "Space_1", "Building_Work"},
            {102, "Space_3", "Building_Work"},
            {102, "Space_26", "Building_Work", {"pm setcitybuildinglevel 3 1"}},
            {201, "Space_21", "Building_Work"},
            {202, "Main_Captains", "Captain_01"}});
    // Quest 202 comes again with no command in between: after the walk to Captain_01 it now leads
    // to the fight.
    follow({{202, "Space_3", "Stage_Fight"},
            {301, "Space_31", "Building_Work"},
            {401, "Space_4", "Building_Work"},
            {402, "Space_1", "Building_Work"},
            {403, "Space_4", "Tech_Work", {"pm setcitybuildinglevel 4 1"}},
            {404, "Space_5", "Building_Work"},
            {501, "", ""},
            {601, "Space_8", "Building_Work"},
            {602, "Space_4", "Tech_Work", {"pm setcitybuildinglevel 4 2"}, "Tech_100201"},
            {603, "Space_8", "Gate_Tower"},
            {701, "Space_21", "Ship_Work"},
            {702, "Main_NewArea", "Main_NewArea", {"pm setcitybuildinglevel 1 2"}}});
    // Serves Follow as a trigger, so like CheckNewbieTeach it returns whether a lesson has begun,
    // here by waiting until the controller is busy.
    const auto openArea = [this] {
        TapAt(Entry().AreaController()->areaSettings[0]->unlockAnim->GetTransform().Position());
        return PlayUntil([] { return NewbieManager::Instance()->PerformController().IsBusy(); });
    };
    beforeAnswer = [] { EXPECT_TRUE(Get<BuildingSystem>().IsAreaUnlocked(2)); };
    EXPECT_THAT(Follow(openArea), testing::IsEmpty()) << "it points at nothing";
    beforeAnswer = [] {};
    // Quest 702 led to Main_NewArea until the area was open and now follows the level of building
    // 21. Quest 704 likewise moves on, from building 25 to crafting part 21 and, once he has the
    // part, to the ship's weapon.
    follow({{702, "Space_21", "Building_Work", {"pm setcitybuildinglevel 21 1"}},
            {702, "Space_28", "Building_Work", {"pm setcitybuildinglevel 21 2"}},
            {703, "Space_4", "Tech_Work"},
            {704, "Space_25", "Building_Work"},
            {801, "Main_Alliance", "Main_Alliance"},
            {901, "Space_25", "Building_Work"},
            {704,
             "Space_25",
             "Part_Craft",
             {"pm setcitybuildinglevel 25 1", "pm additem 27911 -40"},
             "CraftOrUpgrade_Part_21"},
            {902, "Space_25", "Part_Craft"},
            {704, "Space_21", "Ship_Weapon", {"pm addpart 21"}},
            {903, "Space_25", "BuildingButton_92"},
            {904, "", ""},
            {1001, "Space_26", "Tower_Build", {"pm setcitybuildinglevel 26 1", "pm additem 28101 5"}}});
    // The path's last name only tells which button was reached. This shows that production really
    // began.
    EXPECT_TRUE(Get<PowerTowerSystem>().ProducingPowerTower()) << "the tower for which he has the stones";
    follow({{1002, "Space_26", "Tower_Stone"}});
    FoundAlliance(OnServer(), "Gulls", "GUL");
    server.Cut(OnServer());
    // The alliance was founded on the server's side, and a new connection lets the client load it.
    // Waiting for the loss first is needed, because the old connection would satisfy the next
    // condition at once.
    ASSERT_TRUE(PlayUntil([] { return !Manager().IsGameConnected(); }));
    ASSERT_TRUE(PlayUntil([] { return Manager().IsGameConnected() && Manager().IsAllSystemReady(); }, 60));
    PlayFor(1);
    follow({{802, "Main_Alliance", "Alliance_HelpAll"}});
}

}  // namespace
}  // namespace Standin
