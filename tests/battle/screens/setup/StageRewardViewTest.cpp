/*
 * Counts the rows a stage's reward list shows, for a stage that is already won and for one that is
 * not, against the reward tables.
 */
#include "battle/screens/setup/StageRewardView.h"

#include "items/ItemWindowClient.h"
#include "protocol/messages/Battles.h"
#include "tables/items/RewardSettings.h"
#include "tables/world/StageSettings.h"
#include "tools/standin/Rules.h"
#include "ui/TestWidget.h"
#include "ui/lists/ListScrollRect.h"

namespace Standin {
namespace {

struct StageRewards : ItemWindowClient {
    void SetUp() override {
        // Stage 1 enters the server's load response with one star before the base set-up runs;
        // stage 2 gets no record.
        auto& won = AddTo(OnServer().Kept<Wire::MSG_GS2CL_STAGE_LOAD_RESPONSE>().stageInfo);
        won.id = won.chapter = won.unit = won.stars = 1;
        ItemWindowClient::SetUp();
    }
};

TEST_F(StageRewards, ThoseOfTheFirstVictoryEndWithIt) {
    using namespace TableManager;
    auto& view = MakeWidget<StageRewardView>();
    const auto rewardsOf = [&](int stageId) {
        view.Refresh(PVEStageSettings::Get(stageId));
        return view.GetObject().GetInChildren<ListScrollRect>()->ContentFillerInterface()->GetItemCount();
    };
    const auto count = [](int reward) { return int(RewardSettings::GetItems(reward).size()); };
    const auto& second = *PVEStageSettings::Get(2);
    EXPECT_EQ(rewardsOf(1), count(PVEStageSettings::Get(1)->RewardID));
    // Without a victory yet, the items of RewardID2 come on top of those of RewardID.
    EXPECT_EQ(rewardsOf(2), count(second.RewardID2) + count(second.RewardID));
}

}  // namespace
}  // namespace Standin
