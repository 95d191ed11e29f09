#include "battle/stage/PVEResultInitData.h"
#include "battle/stage/PVESweepInitData.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Records.h"
#include "samples/Sample.h"
#include "tools/standin/Player.h"

namespace Samples {

namespace {

/// A player with these stars in the first stages.
void LogInWithStars(Stage& stage, const std::vector<int>& stars) {
    stage.LogIn([&](Standin::Player& player) {
        auto& stages = player.Kept<Wire::MSG_GS2CL_STAGE_LOAD_RESPONSE>().stageInfo;
        for (int id = 1; const int count : stars) {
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

std::shared_ptr<Wire::StageReward> Reward(std::initializer_list<std::pair<int, int>> items) {
    const auto reward = std::make_shared<Wire::StageReward>();
    for (const auto& [id, amount] : items) {
        auto& item = *reward->reward.emplace_back(std::make_shared<Wire::ItemInfo>());
        item.id = id;
        item.amount = amount;
    }
    return reward;
}

std::shared_ptr<PVEResultInitData> Result(int stageId) {
    const auto result = std::make_shared<PVEResultInitData>();
    result->Stage = std::make_shared<Wire::StageInfo>();
    result->Stage->id = stageId;
    result->Rewards = Reward({});
    return result;
}

}  // namespace

WINDOW_SAMPLE(StageMenuUI, first) {
    OpenStage(stage, {}, 1);
}

WINDOW_SAMPLE(StageMenuUI, limited) {
    OpenStage(stage, {3, 3, 2, 3, 3, 1, 2}, 5);
}

WINDOW_SAMPLE(StageMenuUI, locked) {
    OpenStage(stage, {3, 3, 3, 3, 3, 3, 3, 3, 3, 3}, 11);
}

WINDOW_SAMPLE(PVEResultUI, won) {
    LogInWithStars(stage, {3, 2});
    const auto result = Result(2);
    result->Stars = 2;
    result->BattleResult = 2;
    result->BattleResultInfo = std::make_shared<Wire::BattleResult>();
    result->BattleResultInfo->remainingFleetCount = 1;
    result->BattleResultInfo->armies.push_back(std::make_shared<Wire::Army>());
    result->Rewards = Reward({{1, 100}, {20103, 2}, {40201, 1}, {10101, 5}});
    for (const int id : {1, 2, 3}) {
        auto& captain = *result->Captains.emplace_back(std::make_shared<Wire::CaptainInfo>());
        captain.id = id;
        captain.quality = id;
        captain.rank = 2;
        captain.level = 4;
        captain.exp = 1500;
    }
    result->CaptainExp = 600;
    stage.Open(UIName::PVEResultUI, result);
    stage.Step(3);
}

WINDOW_SAMPLE(PVEResultUI, lost) {
    LogInWithStars(stage, {3, 2});
    stage.Open(UIName::PVEResultUI, Result(3));
    stage.Step(3);
}

WINDOW_SAMPLE(PVESweepUI, runs) {
    LogInWithStars(stage, {3});
    stage.Open(UIName::PVESweepUI,
               std::make_shared<PVESweepInitData>(std::vector{Reward({{1, 100}, {20103, 2}, {40201, 1}}),
                                                              Reward({{1, 100}, {20103, 1}}), Reward({{1, 100}})}));
    stage.Step(3);
}

}  // namespace Samples
