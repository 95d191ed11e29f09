/*
 * Gives tests of activity windows a port in which time can be moved to a wanted phase. Await
 * drives the clock, End and Earn act through the server, and Open shows a window with the row that
 * the list of activities holds at that moment.
 */
#pragma once

#include "base/screens/hud/PortScreen.h"
#include "events_and_quests/activities/ActivityInfoBind.h"
#include "events_and_quests/activities/ActivityListInfo.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "tools/standin/rules/events_and_quests/Scores.h"

/// The home port with the windows of activities, which the stand-in server begins and ends by the clock.
class ActivityScreen : public PortScreen {
protected:
    static constexpr int Nested = 1001, SecondPhase = 1006, Contest = 1003, Daily = 1004, Race = 1007;

    void SetUp() override {
        Enter();
        PlayFor(2);
    }

    // Null as long as the client does not know the activity.
    static std::shared_ptr<ActivityInfoBind> Bind(int id) {
        return Get<ActivitySystem>().ActivityInfo().TryGetActivityInfoBind(id);
    }
    /// Lets hours pass until the activity is there.
    void Await(int id, ActivityStatus phase) {
        // Goes on for at most 40 turns of two hours, that is 80 hours. The phase is checked before
        // each step, so no time passes if it is already there, and a phase shorter than two hours
        // could be stepped over.
        for (int turn = 0; turn < 40 && !(Bind(id) && Bind(id)->Status() == phase); ++turn) {
            world.Step(2 * 3600);
            PlayFor(0.3);
            PlayUntil([] { return Manager().IsGameConnected() && Get<ActivitySystem>().IsReady(); });
        }
        // A failure ends Await but not the test that called it.
        ASSERT_TRUE(Bind(id) && Bind(id)->Status() == phase);
    }
    /// The server ends it before its time.
    void End(int id) {
        Wire::MSG_GS2CL_ACTIVITY_STATUS_CHANGED_NOTIFY end;
        end.info = std::make_shared<Wire::ClientActivityInfo>();
        end.info->id = id;
        end.info->status = Wire::EClientActivityStatus::eCLOSE;
        OnServer().Notify(end);
        PlayFor(0.5);
    }
    void Earn(int points) {
        Standin::ReportDeed(OnServer(), Standin::Deed::Gather, 0, points);
        PlayFor(0.5);
    }
    /// As the list of activities has it now.
    static std::shared_ptr<ActivityListInfo> RowOf(int id) {
        // Built anew for each call, so the row has the present status. The id must be in the list,
        // as the result of the search is used at once.
        ActivityInfos::Rows rows;
        Get<ActivitySystem>().GetActivityList(rows);
        return *std::ranges::find(rows, id, &ActivityListInfo::Id);
    }
    void Open(UIName window, int id) { Open(window, RowOf(id)); }
    void Open(UIName window, std::shared_ptr<ActivityListInfo> row) {
        Windows().Show(window, std::move(row));
        PlayFor(1);
    }
    void Close(UIName window) {
        Windows().DestroyUI(window);
        PlayFor(0.3);
    }
    static std::vector<std::string> Texts(UIName window) { return TextsOf(Window(window)); }
};
