/*
 * Shows the stage menu, the result of a stage and the sweep. LogInWithStars gives the player a
 * record of finished stages, while the results are put together by hand: Reward makes a list of
 * items, Result an empty outcome, and Victory adds stars, an army and captains to that. The stage
 * numbers passed to the windows are chosen to fit the stars given at login. The samples then step
 * for a few seconds so that the windows can play their openings.
 */
#include "battle/stage/PVEResultInitData.h"
#include "battle/stage/PVESweepInitData.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Records.h"
#include "samples/Sample.h"
#include "tables/ItemInfoBind.h"
#include "tables/items/RewardSettings.h"
#include "tables/world/StageSettings.h"
#include "tools/standin/Player.h"

namespace Samples {

namespace {

/// A player with these stars in the first stages.
void LogInWithStars(Stage& stage, const std::vector<int>& stars) {
    stage.LogIn([&](Standin::Player& player) {
        auto& stages = player.Kept<Wire::MSG_GS2CL_STAGE_LOAD_RESPONSE>().stageInfo;
        for (int id = 1; const int count : stars) {
            // The stars belong to stages 1, 2, 3 and so on in the order given, with ten stages to
            // a chapter. Stage 10 becomes chapter 1, unit 10, and stage 11 becomes chapter 2, unit
            // 1.
            auto& info = *stages.emplace_back(std::make_shared<Wire::StageInfo>());
            info.id = id;
            info.chapter = (id - 1) / 10 + 1;
            info.unit = (id - 1) % 10 + 1;
            info.stars = count;
            info.limit = 2;
            ++id;
        }
    });
    stage.BeInPort();
}

void OpenStage(Stage& stage, const std::vector<int>& stars, int stageId) {
    LogInWithStars(stage, stars);
    stage.Open(UIName::StageMenuUI, Engine::MakeData(stageId));
    stage.Step(5);
}

// Keeps the order given and doesn't merge entries with the same id.
std::shared_ptr<Wire::StageReward> Reward(std::initializer_list<std::pair<int, int>> items) {
    const auto reward = std::make_shared<Wire::StageReward>();
    for (const auto& [id, amount] : items) {
        auto& item = *reward->reward.emplace_back(std::make_shared<Wire::ItemInfo>());
        item.id = id;
        item.amount = amount;
    }
    return reward;
}

std::shared_ptr<Wire::StageReward> RewardOfStage(const TableManager::PVEStageSetting& row,
                                                 const std::vector<int>& rewards) {
    // The experience comes first, as item 1, followed by the items of each reward id in turn. A
    // reward of a single item is made for each of them just to take its one entry.
    const auto all = Reward({{1, row.EXP}});
    for (const int reward : rewards)
        for (const auto& item : TableManager::RewardSettings::GetItems(reward))
            all->reward.push_back(Reward({{item->Id, item->Amount}})->reward.front());
    return all;
}

// Stars and battle result keep their defaults, and the lost sample uses this as it is. The rewards
// are an empty list and not null.
std::shared_ptr<PVEResultInitData> Result(int stageId) {
    const auto result = std::make_shared<PVEResultInitData>();
    result->Stage = std::make_shared<Wire::StageInfo>();
    result->Stage->id = stageId;
    result->Rewards = Reward({});
    return result;
}

/// With a captain on board for each of these ids.
std::shared_ptr<PVEResultInitData> Victory(int stageId, const std::vector<int>& captains) {
    const auto result = Result(stageId);
    result->Stars = 2;
    result->BattleResult = 2;
    result->BattleResultInfo = std::make_shared<Wire::BattleResult>();
    result->BattleResultInfo->remainingFleetCount = 1;
    result->BattleResultInfo->armies.push_back(std::make_shared<Wire::Army>());
    for (const int id : captains) {
        auto& captain = *result->Captains.emplace_back(std::make_shared<Wire::CaptainInfo>());
        captain.id = id;
        // The id serves as quality too, so captains 1, 2 and 3 each show a different one; an id
        // must therefore also be a valid quality.
        captain.quality = id;
        captain.rank = 2;
        captain.level = 4;
        captain.exp = 1500;
    }
    result->CaptainExp = 600;
    return result;
}

}  // namespace

WINDOW_SAMPLE(StageMenuUI, first) {
    OpenStage(stage, {}, 1);
}

WINDOW_SAMPLE(StageMenuUI, limited) {
    // Stage 5 is among the seven finished ones and already has three stars.
    OpenStage(stage, {3, 3, 2, 3, 3, 1, 2}, 5);
}

WINDOW_SAMPLE(StageMenuUI, locked) {
    // The ten stages of chapter 1 have three stars each, and stage 11 is the first one without a
    // record.
    OpenStage(stage, {3, 3, 3, 3, 3, 3, 3, 3, 3, 3}, 11);
}

WINDOW_SAMPLE(PVEResultUI, won) {
    LogInWithStars(stage, {3, 2});
    // Stage 2 has two stars in the login above, the same number that Victory enters.
    const auto result = Victory(2, {1, 2, 3});
    result->Rewards = Reward({{1, 100}, {20103, 2}, {40201, 1}, {10101, 5}});
    stage.Open(UIName::PVEResultUI, result);
    stage.Step(3);
}

/// The first victory over the last of the pirates brings more than any other.
WINDOW_SAMPLE(PVEResultUI, wonMuch) {
    // The parentheses matter: they give twenty stages with three stars each, whereas braces would
    // give two stages with 20 and 3.
    LogInWithStars(stage, std::vector<int>(20, 3));
    const auto result = Victory(20, {1, 2, 3, 4});
    const auto& row = *TableManager::PVEStageSettings::Get(20);
    result->Rewards = RewardOfStage(row, {row.RewardID, row.RewardID2});
    stage.Open(UIName::PVEResultUI, result);
    stage.Step(3);
}

WINDOW_SAMPLE(PVEResultUI, lost) {
    LogInWithStars(stage, {3, 2});
    // Two stages are finished, so the defeat is in the next one, stage 3.
    stage.Open(UIName::PVEResultUI, Result(3));
    stage.Step(3);
}

WINDOW_SAMPLE(PVESweepUI, runs) {
    LogInWithStars(stage, {3});
    const auto& row = *TableManager::PVEStageSettings::Get(20);
    // The ten runs share one reward object, since the vector copies the pointer; a change to one
    // would show in all of them.
    const std::vector runs(10, RewardOfStage(row, {row.RaidsReward}));
    stage.Open(UIName::PVESweepUI, std::make_shared<PVESweepInitData>(runs));
    // A hundred steps of 0.05 make five seconds, in steps fine enough for the runs to appear one
    // after another.
    for (int frame = 0; frame < 100; ++frame) stage.Step(0.05);
}

}  // namespace Samples
