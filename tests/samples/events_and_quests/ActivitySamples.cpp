#include "app/subsystems/SystemManagerExtension.h"
#include "events_and_quests/activities/ActivityInfoBind.h"
#include "events_and_quests/activities/ActivityListInfo.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "events_and_quests/screens/scores/NestedMainActivityView.h"
#include "events_and_quests/screens/scores/ScoreSourceButton.h"
#include "samples/Sample.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/events_and_quests/Scores.h"

namespace {

using Standin::Deed;

constexpr int Nested = 1001, SecondPhase = 1006, Race = 1007;

const ActivityInfos& Activities() {
    return GetSubsystem<ActivitySystem>()->ActivityInfo();
}

/// Lets hours pass until the activity is there.
void Await(Samples::Stage& stage, int id, ActivityStatus phase) {
    for (int turn = 0; turn < 40; ++turn) {
        const auto activity = Activities().TryGetActivityInfoBind(id);
        if (activity && activity->Status() == phase) return;
        stage.Step(2 * 3600);
        stage.Settle();
    }
    throw std::runtime_error("the activity never comes to this phase");
}

std::shared_ptr<ActivityListInfo> RowOf(int id) {
    ActivityInfos::Rows rows;
    Activities().GetActivityList(rows);
    for (const auto& row : rows)
        if (row->Id == id) return row;
    throw std::runtime_error("there is no such activity");
}

void Earn(Samples::Stage& stage, Deed deed, int times) {
    Standin::ReportDeed(stage.server->PlayerOf(77), deed, 0, times);
    stage.Settle();
}

void ShowRace(Samples::Stage& stage, ActivityStatus phase) {
    stage.LogIn();
    Await(stage, Race, ActivityStatus::InProgress);
    Earn(stage, Deed::Gather, 7400);
    Await(stage, Race, phase);
    stage.Open(UIName::ActivityDetailUI, RowOf(Race));
}

void ShowSecondPhase(Samples::Stage& stage) {
    stage.LogIn();
    Await(stage, Nested, ActivityStatus::InProgress);
    Earn(stage, Deed::Gather, 1200);
    Await(stage, SecondPhase, ActivityStatus::InProgress);
    Earn(stage, Deed::Gather, 7400);
    GetSubsystem<ActivitySystem>()->RequestGetActivityReward(SecondPhase, 1);
    stage.Settle();
    stage.Open(UIName::NestedActivityUI, RowOf(Nested));
}

}  // namespace

WINDOW_SAMPLE(ActivityUI, list) {
    stage.LogIn();
    Await(stage, Race, ActivityStatus::InProgress);
    Earn(stage, Deed::Gather, 7400);
    stage.Open(UIName::ActivityUI);
    stage.Settle();
    stage.Skip(1);
}

WINDOW_SAMPLE(ActivityPremotionUI, notice) {
    stage.LogIn();
    Await(stage, Race, ActivityStatus::PromotionUncheck);
    stage.Open(UIName::ActivityPremotionUI, RowOf(Race));
}

WINDOW_SAMPLE(ActivityDetailUI, running) {
    ShowRace(stage, ActivityStatus::InProgress);
}

WINDOW_SAMPLE(ActivityDetailUI, sources) {
    ShowRace(stage, ActivityStatus::InProgress);
    stage.Window().GetAllInChildren<ScoreSourceButton>().back()->OnClick();
}

WINDOW_SAMPLE(ActivityDetailUI, over) {
    ShowRace(stage, ActivityStatus::Finaliztion);
}

WINDOW_SAMPLE(NestedActivityUI, second) {
    ShowSecondPhase(stage);
}

WINDOW_SAMPLE(NestedActivityUI, info) {
    ShowSecondPhase(stage);
    stage.Window().GetInChildren<NestedMainActivityView>()->OnShowActivityInfo();
}
