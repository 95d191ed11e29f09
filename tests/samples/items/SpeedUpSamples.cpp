/*
 * Starts the upgrade of a farm through BuildingSystem and opens the speed-up window on the
 * schedule that comes of it. OpenSpeedUp does all of this and answers the window, on which some
 * samples then call a click handler.
 */
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "items/screens/speedup/SpeedUpItemUseListContentFiller.h"
#include "items/screens/speedup/SpeedUpItemUseUI.h"
#include "samples/Sample.h"
#include "tables/items/ItemSettings.h"
#include "tools/standin/rules/items/Stock.h"
#include "views/items/SpeedUpRequester.h"

namespace {

/// For the upgrade of a farm of this level.
SpeedUpItemUseUI& OpenSpeedUp(Samples::Stage& stage, int level) {
    // The command below spells out the same 31 in its text, so both must change together.
    constexpr int FarmSpace = 31;
    stage.LogIn([](Standin::Player& player) { Standin::Give(player, {{20101, 12}, {23, 5000}, {24, 5000}}); });
    stage.Command("pm setcitybuildinglevel 1 5");
    stage.Command("pm setcitybuildinglevel 31 " + std::to_string(level));
    BuildingSystem& buildings = *GetSubsystem<BuildingSystem>();
    BuildRequestResult result{};
    buildings.SendUpgradeBuilding(FarmSpace, result);
    // The schedule is dereferenced in the next line, so the request must have been dealt with by
    // then.
    stage.Settle();
    SpeedUpRequester::Open(*buildings.CurrentWorkingInfo().ScheduleInfo);
    // The requester opens the window, not the stage, so it has to be awaited.
    return *stage.Await(UIName::SpeedUpItemUseUI).Get<SpeedUpItemUseUI>();
}

}  // namespace

WINDOW_SAMPLE(SpeedUpItemUseUI, building) {
    OpenSpeedUp(stage, 3);
}

WINDOW_SAMPLE(SpeedUpItemUseUI, free) {
    OpenSpeedUp(stage, 1);
}

WINDOW_SAMPLE(SpeedUpItemUseUI, automatic) {
    OpenSpeedUp(stage, 3).GetObject().GetInChildren<SpeedUpItemUseListContentFiller>()->OnAutoSpeedUpClick();
}

WINDOW_SAMPLE(SpeedUpItemUseUI, amount) {
    OpenSpeedUp(stage, 3).OnUseItem(*TableManager::ItemSettings::Get(20201), 1);
}
