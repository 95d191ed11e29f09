#include "app/subsystems/SystemManagerExtension.h"
#include "events_and_quests/activities/ActivityInfoBind.h"
#include "events_and_quests/activities/ActivityListInfo.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "events_and_quests/screens/boards/ActivityRankInitData.h"
#include "events_and_quests/screens/boards/PeriodicListItem.h"
#include "events_and_quests/screens/scores/NestedMainActivityView.h"
#include "events_and_quests/screens/scores/ScoreSourceButton.h"
#include "samples/alliance/Leader.h"
#include "tables/world/WorldBuildingSettings.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/Buildings.h"
#include "tools/standin/rules/events_and_quests/Scores.h"

namespace {

using Standin::Deed;

constexpr int Nested = 1001, Contest = 1003, Daily = 1004, SecondPhase = 1006, Race = 1007, Wonder = 300001;

const ActivityInfos& Activities() {
    return GetSubsystem<ActivitySystem>()->ActivityInfo();
}

/// Lets hours pass until the activity is there.
void Await(Samples::Stage& stage, int id, ActivityStatus phase) {
    // Tries 40 times in steps of two hours, so it gives up after 80 hours of stage time. The phase
    // is checked before each step, which means one already reached costs no time, but one shorter
    // than two hours can be stepped over.
    for (int turn = 0; turn < 40; ++turn) {
        const auto activity = Activities().TryGetActivityInfoBind(id);
        // The activity may not be known to the client yet, so the pointer is tested before its
        // status is read.
        if (activity && activity->Status() == phase) return;
        stage.Step(2 * 3600);
        stage.Settle();
    }
    throw std::runtime_error("the activity never comes to this phase");
}

std::shared_ptr<ActivityListInfo> RowOf(int id) {
    // The rows are collected afresh on each call, so the result reflects the current phase. The
    // shared pointer keeps the row alive after this local list is gone.
    ActivityInfos::Rows rows;
    Activities().GetActivityList(rows);
    for (const auto& row : rows)
        if (row->Id == id) return row;
    throw std::runtime_error("there is no such activity");
}

void Earn(Samples::Stage& stage, Deed deed, int times) {
    // The deed is reported straight to the server for player 77, whose id lies outside the 101 to
    // 114 used for the other players. Settle then lets the client learn of it.
    Standin::ReportDeed(stage.server->PlayerOf(77), deed, 0, times);
    stage.Settle();
}

void ShowRace(Samples::Stage& stage, ActivityStatus phase) {
    stage.LogIn();
    // The points are earned while the race runs, even when a later phase is to be shown. If that
    // phase is InProgress itself, the second Await returns at once.
    Await(stage, Race, ActivityStatus::InProgress);
    Earn(stage, Deed::Gather, 7400);
    Await(stage, Race, phase);
    stage.Open(UIName::ActivityDetailUI, RowOf(Race));
}

void ShowSecondPhase(Samples::Stage& stage) {
    stage.LogIn();
    Await(stage, Nested, ActivityStatus::InProgress);
    Earn(stage, Deed::Gather, 1200);
    // The second phase has an id of its own, and is awaited and rewarded under it, while the
    // window opens on the row of the outer activity. The reward is claimed before opening, so the
    // window shows it as already taken.
    Await(stage, SecondPhase, ActivityStatus::InProgress);
    Earn(stage, Deed::Gather, 7400);
    GetSubsystem<ActivitySystem>()->RequestGetActivityReward(SecondPhase, 1);
    stage.Settle();
    stage.Open(UIName::NestedActivityUI, RowOf(Nested));
}

/// Others with points of their own, each with less than the one before.
void EarnOthers(Samples::Stage& stage) {
    // Whole-number division gives 24000, 12000, 8000, 6000 and so on down to 1714 for the
    // fourteenth. The 7400 earned in the players sample fall between third and fourth place.
    // Nothing is settled here, so the caller has to do it.
    for (int place = 1; place <= 14; ++place)
        Standin::ReportDeed(stage.server->PlayerOf(std::uint64_t(100 + place)), Deed::Gather, 0, 24'000 / place);
}

void ShowRanking(Samples::Stage& stage, int activity, RankType type) {
    stage.Open(UIName::ActivityRankUI, std::make_shared<ActivityRankInitData>(Activities().Get(activity), type));
    // The window is already open when this waits, so that a ranking it asks for on opening can
    // arrive.
    stage.Settle();
}

/// So many alliances build it, the player's own among them. Without hit points all have only begun.
void BuildWonders(Standin::Alliance& own, int count, int hitPoints) {
    Standin::Server& server = own.GetServer();
    const auto& row = *TableManager::WorldBuildingSettings::Get(Wonder);
    for (int place = 0; place < count; ++place) {
        const std::string letter(1, char('A' + place));
        // The second place goes to the player's own alliance, so count must be at least 2 for it
        // to take part. With a count of 9 the others are led by players 100 and 102 to 108, and
        // the letter B is left out.
        Standin::Alliance& builder = place == 1 ? own
                                                : Standin::FoundAlliance(server.PlayerOf(std::uint64_t(100 + place)),
                                                                         "Seabirds " + letter, "SB" + letter);
        // A free place is sought anew for each wonder after the previous one has been erected, so
        // that they don't overlap.
        const auto at = Standin::Kingdom::Of(server).FreePlaceNear({215, 200, row.Size});
        auto& wonder = Standin::Territory::Erect(builder, row, at.x, at.y);
        // Later builders get a smaller share, which puts them in a clear order: 400000 becomes
        // 400000, 200000, 133333 and so on to 44444 for the ninth. Zero skips the repair
        // altogether.
        if (hitPoints > 0) Standin::Territory::Mend(server, wonder, hitPoints / (place + 1));
    }
}

void ShowWonders(Samples::Stage& stage) {
    Await(stage, Contest, ActivityStatus::InProgress);
    stage.Open(UIName::ActivityWonderUI, RowOf(Contest));
    stage.Settle();
}

}  // namespace

WINDOW_SAMPLE(ActivityRankUI, players) {
    stage.LogIn();
    Await(stage, Race, ActivityStatus::InProgress);
    EarnOthers(stage);
    Earn(stage, Deed::Gather, 7400);
    ShowRanking(stage, Race, RankType::RoutineWithAllPlayer);
}

WINDOW_SAMPLE(ActivityRankUI, members) {
    Samples::LogInAsLeader(stage, [](Standin::Alliance& alliance) {
        // Only 101 to 103 join the alliance, although EarnOthers gives points to players up to
        // 114. The member ranking therefore has outsiders to leave out.
        for (std::uint64_t member = 101; member <= 103; ++member)
            Standin::AdmitToAlliance(alliance, alliance.GetServer().PlayerOf(member));
    });
    Await(stage, Contest, ActivityStatus::InProgress);
    EarnOthers(stage);
    ShowRanking(stage, Contest, RankType::WonderWithMember);
}

WINDOW_SAMPLE(ActivityRankUI, nobody) {
    stage.LogIn();
    // Stopping at the preparing phase means no points have been earned yet, which leaves the
    // ranking empty.
    Await(stage, Race, ActivityStatus::Preparing);
    ShowRanking(stage, Race, RankType::RoutineWithAllPlayer);
}

WINDOW_SAMPLE(ActivityRewardRankUI, running) {
    stage.LogIn();
    Await(stage, Race, ActivityStatus::InProgress);
    // This window takes the activity itself as its data, not a row of the list.
    stage.Open(UIName::ActivityRewardRankUI, Activities().Get(Race));
}

WINDOW_SAMPLE(ActivityWonderUI, free) {
    stage.LogIn();
    ShowWonders(stage);
}

WINDOW_SAMPLE(ActivityWonderUI, begun) {
    Samples::LogInAsLeader(stage, [](Standin::Alliance& own) { BuildWonders(own, 2, 0); });
    ShowWonders(stage);
}

WINDOW_SAMPLE(ActivityWonderUI, taken) {
    // The first builder is given 1000000 hit points and the player's own alliance 500000, so the
    // own wonder comes second.
    Samples::LogInAsLeader(stage, [](Standin::Alliance& own) { BuildWonders(own, 2, 1'000'000); });
    ShowWonders(stage);
}

WINDOW_SAMPLE(ActivityWonderRankingUI, builders) {
    Samples::LogInAsLeader(stage, [](Standin::Alliance& own) { BuildWonders(own, 9, 400'000); });
    Await(stage, Contest, ActivityStatus::InProgress);
    stage.Open(UIName::ActivityWonderRankingUI, Engine::MakeData(Wonder));
    stage.Settle();
}

WINDOW_SAMPLE(ActivityWonderRankingUI, nobody) {
    stage.LogIn();
    stage.Open(UIName::ActivityWonderRankingUI, Engine::MakeData(Wonder));
    stage.Settle();
}

WINDOW_SAMPLE(PeriodicActivityUI, soon) {
    stage.LogIn();
    Await(stage, Daily, ActivityStatus::Preparing);
    stage.Open(UIName::PeriodicActivityUI, RowOf(Daily));
}

WINDOW_SAMPLE(PeriodicActivityUI, quests) {
    stage.LogIn();
    Await(stage, Daily, ActivityStatus::InProgress);
    // Two kinds of deeds in large numbers are meant to complete quests, so that there is a reward
    // to receive below.
    Earn(stage, Deed::DefeatAlien, 50);
    Earn(stage, Deed::Gather, 500'000);
    stage.Open(UIName::PeriodicActivityUI, RowOf(Daily));
    stage.Settle();
    // front() needs a filled list, which is why the window is settled first. The second Settle
    // waits for the answer to the claim.
    stage.Window().GetAllInChildren<PeriodicListItem>().front()->OnClickReceive();
    stage.Settle();
    stage.Skip(5);
}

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
    // Takes the last of the source buttons, so the window must have at least one.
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
