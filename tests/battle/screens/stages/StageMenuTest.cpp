/*
 * Drives the window with the map of stages, from choosing a stage to fighting, sweeping and
 * collecting chests. Tests set the player's progress by a command, open the window with a stage id
 * and let some time pass before they read selection, markers and texts. The scene guard lives as
 * long as a test and tells which scene was asked for and with what data. Limits and costs are
 * changed directly in the table rows, which the menu then works with.
 */
#include "battle/screens/stages/ChapterRewardView.h"
#include "battle/screens/stages/StageController.h"
#include "battle/screens/stages/StageHintView.h"
#include "battle/stage/BattleSceneEvent.h"
#include "battle/stage/BattleSystem.h"
#include "battle/stage/SceneGuard.h"
#include "battle/stage/StageUtility.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "items/ItemWindowClient.h"
#include "protocol/messages/Battles.h"
#include "resources/patch/PatchManager.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/world/StageSettings.h"
#include "views/items/ItemUseOrBuyView.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::Pair;
using Utility::Scene::SceneType;

class StageMenuTest : public ItemWindowClient {
protected:
    void SetUp() override {
        // A fatal failure only leaves the function it happens in, so without this check the set-up
        // would go on after a broken base. TearDown copes with that, as resetting an empty
        // optional does nothing.
        ASSERT_NO_FATAL_FAILURE(ItemWindowClient::SetUp());
        guard.emplace();
    }
    void TearDown() override { guard.reset(); }

    static BattleSystem& Stages() { return Get<BattleSystem>(); }
    // Gives write access to the table's own row, not to a copy, so a change reaches whoever reads
    // the table. The id must exist, as the result is not checked.
    static TableManager::PVEStageSetting& Row(int stageId) {
        return const_cast<TableManager::PVEStageSetting&>(*TableManager::PVEStageSettings::Get(stageId));
    }
    Engine::SceneObject& OpenMenu(int stageId) {
        Engine::SceneObject& window = Open(UIName::StageMenuUI, Engine::MakeData(stageId));
        // Half a second in steps of 0.05 lets the window settle before a test looks at it.
        PlayFor(0.5);
        return window;
    }
    void PlayFor(double seconds) { Pass(seconds, 0.05); }
    static StageController& Controller(const Engine::SceneObject& window) {
        return *window.GetInChildren<StageController>();
    }
    /// The stages on the map with their stars.
    static std::vector<std::pair<int, int>> Markers(const Engine::SceneObject& window) {
        std::vector<std::pair<int, int>> stages;
        // The stars come from the battle system, not from the marker; the order is that in which
        // the markers are found.
        for (const auto* const marker : window.GetAllInChildren<StageHintView>())
            stages.emplace_back(marker->CurStageSetting()->StageId,
                                Stages().GetStageProgress(marker->CurStageSetting()->StageId));
        return stages;
    }
    static StageHintView& Marker(const Engine::SceneObject& window, int stageId) {
        for (auto* const marker : window.GetAllInChildren<StageHintView>())
            if (marker->CurStageSetting()->StageId == stageId) return *marker;
        // Throwing makes a missing marker fail the test with its number instead of handing on a
        // null reference.
        throw std::out_of_range("there is no marker of stage " + std::to_string(stageId));
    }
    static int Selected(const Engine::SceneObject& window) {
        return Controller(window).StageViewContainer().value()->StageId;
    }

    std::optional<SceneGuard> guard;
};

TEST_F(StageMenuTest, TheMapShowsTheWayToTheLatestStage) {
    Command("pm passpvestage 3");
    const Engine::SceneObject& window = OpenMenu(9);  // still locked
    EXPECT_EQ(Selected(window), 4);
    // Passing up to stage 3 gives three stars each and opens stage 4 without any. That makes 9
    // stars of the 30 that ten stages can give, and the request for stage 9 falls back to 4.
    EXPECT_THAT(Markers(window), ElementsAre(Pair(1, 3), Pair(2, 3), Pair(3, 3), Pair(4, 0)));
    EXPECT_EQ(Text(window, "progress"), "9/30");
    EXPECT_EQ(Text(window, "stage"), "Fog Bank");

    Marker(window, 2).Get<Engine::Toggle>()->Press();
    EXPECT_EQ(Selected(window), 2);
    EXPECT_FALSE(Marker(window, 4).Get<Engine::Toggle>()->IsOn());
    // The choice is written back into the window's own opening data, which held 9 until now.
    EXPECT_EQ(Engine::TakeData<int>(AllWindows().GetUI(UIName::StageMenuUI)->InitData()), 2)
        << "the window comes back with it";
}

TEST_F(StageMenuTest, TheArrowsTurnTheChapters) {
    Command("pm passpvestage 10");
    // Ten passed stages lead into the second chapter, but its first stage also asks for a player
    // level, so it can be selected and not fought.
    const Engine::SceneObject& window = OpenMenu(11);
    EXPECT_EQ(Text(window, "chapter"), "The Ice");
    EXPECT_EQ(Text(Marker(window, 11).GetObject(), "_lockedReason"), "Opens at level 6");
    EXPECT_FALSE(Find<Engine::Button>(window, "fight").GetObject().IsActive());

    // The choice that was made last holds.
    Controller(window).ChangeChapter(-1);
    Controller(window).SetStage(11);
    PlayFor(0.5);
    EXPECT_EQ(Selected(window), 11);
    Tap(window, "previous");
    PlayFor(0.5);
    EXPECT_EQ(Selected(window), 1);
    EXPECT_EQ(Markers(window).size(), 10u);
}

TEST_F(StageMenuTest, AChapterWhosePictureIsMissingShowsTheOpenSea) {
    Command("pm passpvestage 10");
    const int picture = TableManager::ChapterSettings::Get(2)->Background;
    auto& icon = const_cast<TableManager::IconResourcesSetting&>(*TableManager::IconResourcesSettings::Get(picture));
    // The path has to be broken before the window opens on this chapter and looks for the picture.
    icon.Path = "Assets/Nowhere.png";
    const Engine::SceneObject& window = OpenMenu(11);
    EXPECT_EQ(Selected(window), 11);
    EXPECT_FALSE(Find<Engine::Image>(window, "_background").IsEnabled());
    Tap(window, "previous");
    PlayFor(0.5);
    // The image was switched off for the missing picture, so going to a chapter that has one must
    // switch it on again.
    EXPECT_TRUE(Find<Engine::Image>(window, "_background").IsEnabled());
}

TEST_F(StageMenuTest, AStageIsPlayedOrSweptAsFarAsPlaysAndStaminaGo) {
    Command("pm passpvestage 1");
    const Engine::SceneObject& window = OpenMenu(1);
    StageController& menu = Controller(window);
    // Read before anything is spent, as the sum below starts from it.
    const int stamina = Me().Stamina().Value();

    Tap(window, "fight");
    EXPECT_EQ(guard->target, SceneType::BattleScene);
    EXPECT_EQ(guard->Sent<int>("StageId"), 1);
    menu.Sweep(true);
    Settle();
    // A run costs 6 and at most 11 are made; with less stamina only the remainder stays. From 100
    // this leaves 34; from 40 it leaves 4, since 40 - 66 is below 40 % 6.
    EXPECT_EQ(Me().Stamina().Value(), std::max(stamina - 11 * 6, stamina % 6));

    Row(1).Limit = 12;
    // The response is sent by hand, so that the text has only this event to renew itself by.
    Bus().SendEvent(BattleSceneEvent::Alloc(BattleSceneEvent::BattleEventType::OnSweepResponse));
    PlayFor(0.1);
    EXPECT_EQ(Text(window, "plays"), "2/12") << "it may be all that the server tells of a sweep";

    Command("pm addattr vipexp 100000");
    EXPECT_NE(Text(window, "plays"), "2/12") << "a VIP may play more often";

    // Taking the bonus off makes limit and bonus add up to 3 whatever the VIP level grants. The
    // stage costs nothing here, so stamina cannot be what stops the player.
    Row(1).Limit = 3 - Me().StageLimitBonus().Value();
    Row(1).Stamina = 0;
    menu.Scount();
    EXPECT_NE(Question(), "") << "the plays are used up";
    // Now the other way round: plays are plentiful and only the price of 1000 stands in the way.
    Row(1).Limit = 255;
    Row(1).Stamina = 1000;
    menu.Scount();
    EXPECT_TRUE(window.GetInChildren<ItemUseOrBuyView>()) << "the player is tired";
}

TEST_F(StageMenuTest, StarsEarnTheChestsOfAChapter) {
    Command("pm passpvestage 4");
    const Engine::SceneObject& window = OpenMenu(4);
    const auto chests = window.GetAllInChildren<ChapterRewardView>();
    ASSERT_EQ(chests.size(), 3u);
    // Joins the names of all the states that are visible, so a chest showing two at once would
    // fail as well.
    const auto shown = [&](std::size_t index) {
        std::string names;
        for (const char* const name : {"_notEnoughGo", "_requestReward", "_gotAlreadyGo"})
            if (Find<Engine::Transform>(*chests[index], name).GetObject().IsActive()) names += name;
        return names;
    };
    EXPECT_EQ(shown(0), "_requestReward");
    EXPECT_EQ(shown(1), "_notEnoughGo");
    EXPECT_EQ(Text(window, "rewardCount"), "1");
    const int chestItem = 20103;
    // The test compares with the stock before the tap, so it does not depend on what the account
    // starts with.
    const auto before = StockOf(OnServer(), chestItem);
    Tap(chests[0]->GetObject(), "_requestReward");
    EXPECT_EQ(shown(0), "_gotAlreadyGo");
    EXPECT_EQ(StockOf(OnServer(), chestItem), before + 1);
    // The only chest that was waiting is taken, so the sign that counts them goes.
    EXPECT_FALSE(Find<Engine::Transform>(window, "rewards").GetObject().IsActive());
}

TEST_F(StageMenuTest, OthersOpenItHereOrInThePort) {
    Command("pm passpvestage 3");
    // With true the request leaves for the main scene, and the window's name and the stage travel
    // along as scene data.
    StageUtility::SelectStage(2, true);
    EXPECT_EQ(guard->target, SceneType::MainScene);
    EXPECT_EQ(guard->Sent<UIName>("UIName"), UIName::StageMenuUI);
    EXPECT_EQ(guard->Sent<int>("InitData"), 2);

    Utility::Resource::PatchManager::Instance()->Initialize();
    StageUtility::SelectLastestStage();
    const Engine::SceneObject& window = Await(UIName::StageMenuUI);
    PlayFor(0.5);
    EXPECT_EQ(Selected(window), 4);
    StageUtility::SelectStage(1, false);
    // Read through the same window without waiting: an open menu changes its selection at once.
    EXPECT_EQ(Selected(window), 1);
}

}  // namespace
}  // namespace Standin
