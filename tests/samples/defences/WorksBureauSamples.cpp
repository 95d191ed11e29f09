/*
 * Shows the works bureau with the research policy already in force, then with another toggle
 * pressed or with the details of a single policy opened.
 */
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "defences/screens/works/WorksBureauUI.h"
#include "engine/ui/Toggle.h"
#include "protocol/messages/HomeBase.h"
#include "samples/Sample.h"
#include "tools/standin/Player.h"

namespace {

WorksBureauUI& OpenWorksBureau(Samples::Stage& stage) {
    stage.LogIn([](Standin::Player& player) {
        // The message holds the policy as a plain number, hence the cast.
        player.Kept<Wire::MSG_GS2CL_LOAD_WORKS_BUREAU_RESPONSE>().worksPolicy = int(WorkingPolicy::Research);
    });
    return stage.Open<WorksBureauUI>(UIName::WorksBureauUI);
}

}  // namespace

WINDOW_SAMPLE(WorksBureauUI, usual) {
    OpenWorksBureau(stage);
}

WINDOW_SAMPLE(WorksBureauUI, chosen) {
    // Presses the first toggle found and lets a moment pass before the view is shown.
    OpenWorksBureau(stage).GetObject().GetInChildren<Engine::Toggle>()->Press();
    stage.Step(1);
}

WINDOW_SAMPLE(WorksBureauUI, jobs) {
    OpenWorksBureau(stage).ShowWorksInfoViewer(WorkingPolicy::CityBuilding, "Construction");
    // The call requires a result to write into, but the sample doesn't read it. The upgrade is
    // sent after the viewer opens, which gives the construction page a job.
    BuildRequestResult result{};
    GetSubsystem<BuildingSystem>()->SendUpgradeBuilding(1, result);
}

WINDOW_SAMPLE(WorksBureauUI, noJobs) {
    OpenWorksBureau(stage).ShowWorksInfoViewer(WorkingPolicy::Repair, "Repairs");
}

WINDOW_SAMPLE(WorksBureauUI, revenue) {
    OpenWorksBureau(stage).ShowWorksInfoViewer(WorkingPolicy::Economy, "Economy");
}
