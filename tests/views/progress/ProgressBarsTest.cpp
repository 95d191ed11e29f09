/*
 * Tests the bars and lists that show running jobs: the troop list, two views of a production, a
 * simple bar and a bar for scores. Jobs enter the schedule system as wire records with a fixed
 * start, so that the time left can be worked out by hand. The views learn of changes through
 * schedule events or a direct refresh, and the world's clock is moved on with Skip. Messages from
 * the fleet system end in an outbox, where the tests read which troops were recalled.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/subsystems/SystemManager.h"
#include "app/subsystems/TestSubsystems.h"
#include "events/bus/EventSystemEntry.h"
#include "events_and_quests/activities/ActiviyScoreInfo.h"
#include "items/SpeedUpItemUiInitData.h"
#include "jobs/schedules/ScheduleListEvents.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "net/messages/Message.h"
#include "protocol/messages/HomeBase.h"
#include "services/time/TimeManager.h"
#include "services/time/WireTime.h"
#include "ui/TestWidget.h"
#include "views/items/SpeedUpRequester.h"
#include "views/progress/ProductProcessBar.h"
#include "views/progress/ProductProgressView.h"
#include "views/progress/ProgressBar.h"
#include "views/progress/ProgressBarController.h"
#include "views/progress/SimpleLevelProgressBar.h"
#include "world/fleets/FleetSystem.h"

namespace {

using testing::ElementsAre;

constexpr std::int64_t Now = 1'600'000'000;

/// Notes which troops are recalled.
struct Outbox : Subsystems::TestManager {
    void Send(const NetSystem::MessagePtr& message) override {
        recalled.push_back(message->GetData<Wire::MSG_CL2GS_RECALL_TROOP_REQUEST>()->troopId);
    }

    std::vector<int> recalled;
};

// Its schedule id is 5, so the production views show the job that a test adds with AddJob(5).
struct Production : IProductInfo {
    int Level() const override { return 4; }
    int Amount() const override { return 1200; }
    std::string State() const override { return "Producing"; }
    int TypeIconResourceId() const override { return 0; }
    int ScheduleId() const override { return 5; }
};

struct ProgressBars : testing::Test {
    ProgressBars() {
        EventSystemEntry::Instance();
        // The server time must be set before any job is added or shown, as the time left is
        // counted from it.
        Utility::Time::TimeManager::Instance()->SetServerTime(Now, 0, false);
        Subsystems::SystemManager::Instance()->Attach(schedules);
        Subsystems::SystemManager::Instance()->Attach(fleets);
        fleets->SetUsedSystem(&outbox);
    }

    /// A job that began 30 s ago and lasts 120 s.
    std::shared_ptr<ScheduleInfoBind> AddJob(int uid, EScheduleType type = EScheduleType::eProduce_Ship,
                                             std::vector<int> state = {}) {
        const auto info = std::make_shared<Wire::ScheduleInfo>();
        info->uId = uid;
        info->type = int(type);
        // The wire record counts its start from WireTimeStart, not from the epoch. Beginning 30 s
        // before Now, a job has 90 of its 120 s left and is a quarter done.
        info->startTimeOffset = int(Now - 30 - Utility::Time::WireTimeStart);
        info->duration = 120;
        info->state = std::move(state);
        schedules->AddOrUpdateSchedule(info);
        return schedules->TryGetScheduleByUId(uid);
    }
    void AddTroop(int id, ETroopType type, ETroopStatus status, int ships = 0) {
        Wire::TroopInfo troop;
        troop.id = id;
        troop.type = type;
        troop.status = status;
        // The troop has to exist in the group before its first ship slot can be filled.
        fleets->TroopGroupInst().UpdateTroop(id, troop);
        fleets->TroopGroupInst().GetTroop(id)->FleetInst.ShipList[0] = {301, ships};
    }

    Outbox outbox;
    Engine::UiWorld world;
    std::shared_ptr<ScheduleSystem> schedules = std::make_shared<ScheduleSystem>();
    std::shared_ptr<FleetSystem> fleets = std::make_shared<FleetSystem>();
};

struct TroopList : ProgressBars {
    std::vector<ProgressBarItem*> Rows(const ProgressBarController& list) {
        return list.GetObject().GetAllInChildren<ProgressBarItem>();
    }
    std::vector<std::string> Times(const ProgressBarController& list) {
        std::vector<std::string> times;
        for (const ProgressBarItem* const row : Rows(list))
            times.push_back(Part<Engine::Text>(*row, "timeText").GetText());
        return times;
    }
    /// With texts that show what a row tells.
    ProgressBarController& MakeList() {
        return MakeWidget<ProgressBarController>("", R"({"name": "scheduleItemTemplate", "components": {
            "RectTransform": {}, "ProgressBarItem": {}}, "children": [
                {"name": "timeText", "components": {"Text": {}, "TimeText": {}}},
                {"name": "nameLanguageSwitcher", "components": {"Text": {}, "LanguageSwitcher": {}}}]})");
    }
};

TEST_F(TroopList, ThereIsARowForEachTroopTheLatestFirst) {
    auto& list = MakeList();
    world.Step();
    EXPECT_FALSE(Part(list, "newIconRoot").IsActive());
    // Each job gets as many extra seconds as its number: 90 + 9 s is 00:01:39, then 97 s and 95 s.
    // The order of adding differs from the expected one, so the list must have sorted by the end.
    for (const int uid : {5, 9, 7}) AddJob(uid, EScheduleType::eTroop, {uid})->Duration += uid;
    CommonUtility::EventSystem::EventSystem::Instance().SendEvent(ScheduleListInitializeEvent::Allocate());
    world.Step();
    world.Step();
    EXPECT_THAT(Times(list), ElementsAre("00:01:39", "00:01:37", "00:01:35"));
    EXPECT_TRUE(Part(list, "newIconRoot").IsActive());
    EXPECT_EQ(Part<Engine::Text>(list, "newText").GetText(), "03");
    for (const int uid : {9, 7}) schedules->RemoveSchedule(uid);
    // No event is sent for the removals, so the list is told to refresh directly.
    list.RefreshSchedule();
    EXPECT_THAT(Times(list), ElementsAre("00:01:35"));
}

TEST_F(TroopList, TheButtonFitsWhatTheTroopIsDoing) {
    // The rows come in the order in which the jobs are added below. The first number in a job's
    // state is the id of its troop.
    AddTroop(1, ETroopType::eGATHER_RESOURCE, ETroopStatus::eARRIVED, 40);
    AddTroop(2, ETroopType::eRALLY_ATTACK_PLAYER, ETroopStatus::eAPPROACHING);
    AddTroop(3, ETroopType::eREINFORCE, ETroopStatus::eARRIVED);
    AddJob(9, EScheduleType::eTroop, {1});
    AddJob(8, EScheduleType::eRally, {2, 60});
    AddJob(7, EScheduleType::eTroop, {3});
    auto& list = MakeList();
    world.Step();
    const auto rows = Rows(list);
    ASSERT_EQ(rows.size(), 3u);
    EXPECT_EQ(Part<LanguageSwitcher>(*rows[0], "nameLanguageSwitcher").Text(), "Gathering");
    EXPECT_EQ(Part<AmountText>(*rows[0], "ShipCountText").Amount(), 40);
    EXPECT_FALSE(Part(*rows[1], "ActionButton").IsActive()) << "only the leader of a rally may speed it up";
    // The hidden button of the rally is pressed too and must have no effect, so just troops 1 and
    // 3 are recalled.
    for (ProgressBarItem* const row : rows) Part<Engine::Button>(*row, "ActionButton").Press();
    EXPECT_THAT(outbox.recalled, ElementsAre(1, 3));
}

TEST_F(TroopList, ItFoldsUp) {
    auto& list = MakeList();
    // As the buttons of the layout do.
    Engine::Operations::Call(list, "OnClickHide");
    EXPECT_FALSE(Part(list, "scrollRect").IsActive() || Part(list, "showObj").IsActive());
    Engine::Operations::Call(list, "OnClickShow");
    EXPECT_TRUE(Part(list, "scrollRect").IsActive());
    EXPECT_FALSE(Part(list, "hideObj").IsActive());
    // The enumeration has no state for 2, and the lookup throws instead of leaving the list half
    // folded.
    EXPECT_THROW(list.ShowState(ProgressBarController::PrgressBarState(2)), std::out_of_range);
}

TEST_F(ProgressBars, AProductionSlidesInAndRunsToItsEnd) {
    const auto job = AddJob(5);
    auto& bar = MakeWidget<ProductProcessBar>(R"("_pointShow": [0, 50, 0], "_pointHide": [0, -50, 0])");
    auto& requester = bar.GetObject().Add<SpeedUpRequester>();
    const Engine::RectTransform& rect = *bar.GetTransform().AsRect();
    // The bar hands its job to the requester through this field, so it has to be set before
    // RefreshView.
    Engine::SetField(bar, "_speedUpRequester", Engine::ToValue(Engine::Ref<SpeedUpRequester>(&requester)));
    bar.RefreshView(std::make_shared<Production>());
    EXPECT_EQ(requester.ScheduleInfo(), job);
    // One second is enough for the slide to reach _pointShow. It also counts for the job: 89 s are
    // left and 31 of 120 have passed.
    world.Skip(1);
    EXPECT_FLOAT_EQ(rect.AnchoredPosition().y, 50);
    EXPECT_EQ(Part<Engine::Text>(bar, "_amount").GetText(), "x 1,200");
    EXPECT_EQ(Part<Engine::Text>(bar, "_leftTime").GetText(), "00:01:29");
    EXPECT_NEAR(Part<Engine::Image>(bar, "_processBar").FillAmount(), 31 / 120.0, 0.01);

    // Cutting shortens the job by 80 s. After one more second 120 - 32 - 80 = 8 s are left. The
    // event tells the bar that the job's data has changed.
    job->Cutting = 80;
    CommonUtility::EventSystem::EventSystem::Instance().SendEvent(
        ScheduleListChangeEvent::Allocate(5, 0, ScheduleListChangeEvent::ActionType::DataUpdate));
    world.Skip(1);
    EXPECT_EQ(Part<Engine::Text>(bar, "_leftTime").GetText(), "00:00:08");
    // Ten seconds are more than the 8 left, so the job ends and the bar switches itself off.
    world.Skip(10);
    EXPECT_FALSE(bar.IsEnabled());
    // Without a product the requester loses its job and the bar slides back to _pointHide.
    bar.RefreshView(nullptr);
    EXPECT_FALSE(requester.ScheduleInfo());
    world.Skip(1);
    EXPECT_FLOAT_EQ(rect.AnchoredPosition().y, -50);
}

TEST_F(ProgressBars, AProductionTellsDataWhatToShow) {
    // The view knows no widgets. It calls the operations that the layout lists under each field,
    // here SetText and SetFillAmount on three child objects.
    auto& view = MakeWidget<ProductProgressView>(
        R"("_level": [{"target": "@level:Text", "operation": "SetText"}],
           "_remainTime": [{"target": "@time:Text", "operation": "SetText"}],
           "_elapsedRate": [{"target": "@rate:Image", "operation": "SetFillAmount"}])",
        R"({"name": "level", "components": {"Text": {}}}, {"name": "time", "components": {"Text": {}}},
           {"name": "rate", "components": {"Image": {}}})");
    view.RefreshView(std::make_shared<Production>());
    EXPECT_EQ(Part<Engine::Text>(view, "level").GetText(), "4");
    // The level comes from the product and shows at once, but without job 5 there is no time to
    // follow. The Add event switches the view on again.
    EXPECT_FALSE(view.IsEnabled());
    AddJob(5);
    CommonUtility::EventSystem::EventSystem::Instance().SendEvent(
        ScheduleListChangeEvent::Allocate(5, 0, ScheduleListChangeEvent::ActionType::Add));
    // After 60 s, 30 of the 90 s are left and 90 of 120 have passed, hence 0.75. The next 31 s go
    // past the end, where the time must stop at zero.
    world.Skip(60, 0.5);
    EXPECT_EQ(Part<Engine::Text>(view, "time").GetText(), "00:00:30");
    EXPECT_NEAR(Part<Engine::Image>(view, "rate").FillAmount(), 0.75, 0.01);
    world.Skip(31, 0.5);
    EXPECT_EQ(Part<Engine::Text>(view, "time").GetText(), "00:00:00");
    EXPECT_FALSE(view.IsEnabled());
}

TEST_F(ProgressBars, ASimpleBarFollowsOneJob) {
    auto& bar = MakeWidget<ProgressBar>();
    world.Step();
    bar.Initialize(nullptr);
    EXPECT_FALSE(bar.IsEnabled());
    bar.Initialize(AddJob(5));
    // Initialize fills the bar itself, without waiting for a frame: 30 of 120 s are 0.25.
    EXPECT_FLOAT_EQ(Part<Engine::Image>(bar, "_processRate").FillAmount(), 0.25f);
    EXPECT_EQ(Part<TimeText>(bar, "_remainingTime").Seconds(), 90);
    world.Skip(91, 0.5);
    EXPECT_FLOAT_EQ(Part<Engine::Image>(bar, "_processRate").FillAmount(), 1);
    EXPECT_FALSE(bar.IsEnabled());
}

TEST_F(ProgressBars, AScoreFillsItsLevel) {
    auto& bar = MakeWidget<SimpleLevelProgressBar>();
    const std::vector levels{10, 30, 60, 100, 150, 2100};
    struct Case {
        const char* score;
        ActiviyScoreInfo info;
        std::string level;
        float fill;
        std::string front, last;
    };
    // The level is the number of thresholds reached, and the fill is the way from the last one to
    // the next. For 45 these are 10 and 30, so the level is 2 and the fill (45 - 30) / (60 - 30) =
    // 0.5. At the top and beyond, the last stretch from 150 to 2,100 stays shown as full.
    for (const auto& c : {Case{"5", {5, levels}, "0", 0.5f, "0", "10"}, Case{"45", {45, levels}, "2", 0.5f, "30", "60"},
                          Case{"just at the top", {2100, levels}, "6", 1, "150", "2,100"},
                          Case{"beyond the top", {2190, levels}, "6", 1, "150", "2,100"}}) {
        SCOPED_TRACE(c.score);
        bar.Set(c.info);
        const auto& fill = Part<Engine::Image>(bar, "NormalFillImage");
        EXPECT_EQ(Part<Engine::Text>(bar, "LevelText").GetText(), c.level);
        EXPECT_FLOAT_EQ(fill.FillAmount(), c.fill);
        // The score's marker sits at the end of the filled part, so its x is the fill times the
        // width of the image.
        EXPECT_FLOAT_EQ(Part(bar, "ScoreRectTransform").GetTransform().AsRect()->AnchoredPosition().x,
                        c.fill * fill.GetRect().Width());
        EXPECT_EQ(Part<Engine::Text>(bar, "FrontScore").GetText(), c.front);
        EXPECT_EQ(Part<Engine::Text>(bar, "LastScore").GetText(), c.last);
    }
    // With a score of 0 and five thresholds instead of six the whole bar is hidden.
    bar.Set({0, {10, 30, 60, 100, 150}});
    EXPECT_FALSE(bar.GetObject().IsActive());
}

}  // namespace
