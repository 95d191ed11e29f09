/*
 * Checks what follows a stage: the result window after a victory or a defeat, the list of a
 * sweep's runs, the survival rate and the halt of the battlefield's time. RewardOf and ResultOf
 * build the data that a window is opened with, and IsSeen and Amounts read back what it shows. As
 * a result starts without a battle record, tests that need one add it before opening the window or
 * asking for the rate. The scene guard tells where a button leads.
 */
#include "battle/screens/stages/PVEBootstrap.h"
#include "battle/screens/stages/PVEResultUI.h"
#include "battle/screens/stages/PVERewardListItem.h"
#include "battle/stage/PVEResultInitData.h"
#include "battle/stage/PVESweepInitData.h"
#include "battle/stage/SceneGuard.h"
#include "core/config/ConstantDefine.h"
#include "events/catalogue/StageEvents.h"
#include "items/ItemWindowClient.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Records.h"
#include "resources/patch/PatchManager.h"
#include "services/time/TimeManager.h"
#include "tables/world/StageSettings.h"
#include "views/items/ItemInfoBindView.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using Utility::Scene::SceneType;

// Keeps the order and any duplicates; an empty list gives a reward without items, not a null
// pointer.
std::shared_ptr<Wire::StageReward> RewardOf(const std::vector<std::pair<int, int>>& items) {
    const auto reward = std::make_shared<Wire::StageReward>();
    for (const auto& [id, amount] : items) {
        // The reference is to the item on the heap, not to the vector's element, so it would hold
        // even if the vector grew.
        Wire::ItemInfo& item = *reward->reward.emplace_back(std::make_shared<Wire::ItemInfo>());
        item.id = id;
        item.amount = amount;
    }
    return reward;
}

class StageResultTest : public ItemWindowClient {
protected:
    void SetUp() override {
        ASSERT_NO_FATAL_FAILURE(ItemWindowClient::SetUp());
        guard.emplace();
    }
    void TearDown() override { guard.reset(); }

    // The stars decide the outcome: one or more make a victory, 0 a defeat. BattleResultInfo stays
    // null.
    static std::shared_ptr<PVEResultInitData> ResultOf(int stageId, int stars) {
        const auto result = std::make_shared<PVEResultInitData>();
        result->Stage = std::make_shared<Wire::StageInfo>();
        result->Stage->id = stageId;
        result->Stars = stars;
        result->BattleResult = stars > 0 ? PVEResultUI::ResultVictory : 0;
        result->Rewards = RewardOf({});
        return result;
    }
    static bool IsSeen(const Engine::SceneObject& root, std::string_view name) {
        return Find<Engine::Transform>(root, name).GetObject().IsActive();
    }
    // One entry for each item icon found under the root, in the order of the icons.
    static std::vector<std::string> Amounts(const Engine::SceneObject& root) {
        std::vector<std::string> amounts;
        for (const auto* const icon : root.GetAllInChildren<ItemInfoBindView>())
            amounts.push_back(Text(icon->GetObject(), "count"));
        return amounts;
    }

    std::optional<SceneGuard> guard;
};

TEST_F(StageResultTest, AVictoryShowsWhatItHasBrought) {
    const auto result = ResultOf(2, 2);
    result->BattleResultInfo = std::make_shared<Wire::BattleResult>();
    result->BattleResultInfo->remainingFleetCount = 1;
    // The second id gets no icon, so three rewards leave two amounts and the others keep their
    // order.
    result->Rewards = RewardOf({{20103, 2}, {99'999'999, 1}, {40201, 7}});
    const Engine::SceneObject& window = Open(UIName::PVEResultUI, result);
    // One fleet is left of the two that stage 2 allows.
    EXPECT_EQ(Text(window, "SurvivalRate"), "Fleets afloat: 50%");
    // Asking the player for the bonus keeps the test independent of what raises the experience.
    EXPECT_EQ(Text(window, "PlayerExpText"), std::to_string(Me().GetExpBonus(100)));
    EXPECT_THAT(Amounts(window), ElementsAre("x2", "x7"));
    EXPECT_TRUE(IsSeen(window, "next"));
    EXPECT_FALSE(IsSeen(window, "LostPanel"));
    EXPECT_FALSE(IsSeen(window, "CaptainGroup")) << "the record names no army";
}

TEST_F(StageResultTest, TheLastStageHasNoNext) {
    // Three stars make it a victory, so a defeat cannot be the reason for the hidden button.
    EXPECT_FALSE(IsSeen(Open(UIName::PVEResultUI, ResultOf(20, 3)), "next"));
}

TEST_F(StageResultTest, AWindowWithoutAResultCanBeLeft) {
    Utility::Resource::PatchManager::Instance()->Initialize();
    Open(UIName::PVEResultUI);
    // The window was opened without data, so leaving it must not rely on a result; it leads back
    // to the stage menu.
    AllWindows().GetUI(UIName::PVEResultUI)->OnEscape();
    Await(UIName::StageMenuUI);
}

TEST_F(StageResultTest, ADefeatLeadsToWhatMakesThePlayerStronger) {
    const Engine::SceneObject& window = Open(UIName::PVEResultUI, ResultOf(2, 0));
    EXPECT_FALSE(IsSeen(window, "VictoryPanel"));
    EXPECT_FALSE(IsSeen(window, "next"));
    EXPECT_FALSE(IsSeen(window, "EquipmentButton")) << "there is no factory yet";
    Tap(window, "OfficerButton");
    EXPECT_EQ(guard->target, SceneType::MainScene);
    EXPECT_EQ(guard->Sent<UIName>("UIName"), UIName::HeadquarterUI);
}

TEST_F(StageResultTest, ARateNeedsFleets) {
    const auto result = ResultOf(3, 1);
    EXPECT_EQ(result->GetSurvivalRate(), 0) << "without a record";
    result->BattleResultInfo = std::make_shared<Wire::BattleResult>();
    result->BattleResultInfo->remainingFleetCount = 2;
    // Two of three fleets are 66.67 %, cut down to a whole number.
    EXPECT_EQ(result->GetSurvivalRate(), 66);
    auto& stage = const_cast<TableManager::PVEStageSetting&>(*TableManager::PVEStageSettings::Get(3));
    // With no fleets allowed the rate would divide by zero; it has to be 0 instead.
    stage.MaxFleetCount = 0;
    EXPECT_EQ(result->GetSurvivalRate(), 0);
}

TEST_F(StageResultTest, TheRunsOfASweepAppearOneByOne) {
    // Item 1 is the experience: its 50 goes to a text of its own, and the six other items become
    // icons.
    const std::vector runs{RewardOf({{1, 50}, {20103, 1}, {40201, 2}, {10101, 3}, {10601, 4}, {10602, 5}, {31101, 6}}),
                           RewardOf({{40201, 1}})};
    const Engine::SceneObject& window = Open(UIName::PVESweepUI, std::make_shared<PVESweepInitData>(runs));
    const auto rows = [&] { return window.GetAllInChildren<PVERewardListItem>(); };
    // Right after opening, one row at most is there; two seconds are then enough for both.
    EXPECT_LT(rows().size(), 2u);
    Pass(2, 0.05);
    ASSERT_EQ(rows().size(), 2u);
    const Engine::SceneObject& first = rows()[0]->GetObject();
    EXPECT_EQ(Text(first, "ExpText"), "50");
    EXPECT_THAT(Amounts(first), ElementsAre("x1", "x2", "x3", "x4", "x5", "x6"));
    // The second run brings no item 1, so it shows 0 rather than an empty text or the first run's
    // 50. Its number counts from 1.
    EXPECT_EQ(Text(rows()[1]->GetObject(), "ExpText"), "0");
    EXPECT_EQ(Text(rows()[1]->GetObject(), "TestText"), "2");
}

TEST_F(StageResultTest, TheBattlefieldStandsStillUntilTheEndIsShown) {
    const auto time =
        Utility::Time::TimeManager::Instance()->GetOrCreateTimeGroup(ConstantDefine::BattleFieldTimeGroup);
    // A scale other than 1 shows that the old value comes back later, and not just a default.
    time->SetTimeScale(2);
    // Adding the component stops the time at once, without a step of the world in between.
    const Engine::SceneObject& holder = Engine::SceneObject::Create("holder").Add<PVEBootstrap>().GetObject();
    EXPECT_EQ(time->TimeScale(), 0);
    Bus().SendEvent(OnShowVictoryEvent::Allocate(), true);
    // The event ends the component's work: it switches its own object off and gives the time group
    // its former scale.
    EXPECT_FALSE(holder.IsActive());
    EXPECT_EQ(time->TimeScale(), 2);
}

}  // namespace
}  // namespace Standin
