/*
 * Shows the fleet window for its different purposes, and the smaller fleet views on their own. The
 * window samples go through Open, which logs in a player with ships, captains and stored fleets
 * first. The type of the init data then says what the fleet is for, and calls to the click
 * handlers take the place of a user. SomeFleet supplies both the stored fleets and the single
 * views.
 */
#include "app/subsystems/SystemManagerExtension.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/HomeBase.h"
#include "samples/Sample.h"
#include "ships/ShipSetInfo.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/ships/Ships.h"
#include "world/fleets/FleetInitData.h"
#include "world/fleets/FleetSystem.h"
#include "world/screens/fleets/CaptainCrew.h"
#include "world/screens/fleets/FleetDetailUI.h"
#include "world/screens/fleets/FleetEditShipUI.h"
#include "world/screens/fleets/FleetUI.h"
#include "world/screens/fleets/FleetView.h"
#include "world/screens/fleets/GraphicShipValue.h"

namespace {

using namespace Utility::UI;

Fleet SomeFleet() {
    Fleet fleet;
    fleet.CaptainList = {2, 7, 3};
    // The third slot is left empty on purpose of showing a gap. The filled ones, 48 of 203, 120 of
    // 201 and 12 of 401, stay within the ships given at login.
    fleet.ShipList = {FleetShip{203, 48}, {201, 120}, {}, {401, 12}};
    return fleet;
}

/// A player with ships, captains and two stored fleets.
void LogInWithFleets(Samples::Stage& stage) {
    stage.LogIn([](Standin::Player& player) {
        Standin::HireCrew(player, {4, 9, 12, 6, 2, 1, 20});
        Standin::MoveShips(player, {{101, 40}, {201, 1250}, {202, 320}, {203, 48}, {301, 6}, {401, 12}},
                           EArmyState::eDead, EArmyState::eIdle);
        player.Kept<Wire::MSG_GS2CL_TECH_LOAD_RESPONSE>().techLevelId = {10032003};
        // The two stored fleets differ only in their team id.
        for (const int id : {1, 2}) {
            auto& stored = Standin::AddTo(player.Kept<Wire::MSG_GS2CL_LOAD_DEFAULT_ARMY_SETTING_RESPONSE>().settings);
            const Fleet fleet = SomeFleet();
            stored.teamId = id;
            stored.captainIds.assign(fleet.CaptainList.begin(), fleet.CaptainList.end());
            // The empty slot is copied like the others, so the stack after it keeps its place.
            for (const FleetShip& stack : fleet.ShipList) {
                auto& ship = Standin::AddTo(stored.ships);
                ship.id = stack.ShipID;
                ship.count = stack.ShipCount;
            }
        }
    });
}

// Login comes before the window, so that it finds the ships and captains when it opens.
FleetUI& Open(Samples::Stage& stage, std::shared_ptr<FleetInitData> data) {
    LogInWithFleets(stage);
    return stage.Open<FleetUI>(UIName::FleetUI, std::move(data));
}

// Shared by the samples that differ only in what is clicked afterwards.
FleetUI& OpenForAttack(Samples::Stage& stage) {
    return Open(stage, std::make_shared<FleetBattleInitData>(1, 420, 380, 2, false));
}

}  // namespace

WINDOW_SAMPLE(FleetUI, attack) {
    FleetUI& window = OpenForAttack(stage);
    window.OnClickCaptainSetting();
    window.OnClickShipSetting();
}

WINDOW_SAMPLE(FleetUI, captains) {
    FleetUI& window = OpenForAttack(stage);
    window.OnClickCaptainSetting();
    window.OnClickCaptain();
}

WINDOW_SAMPLE(FleetUI, gathering) {
    Open(stage, std::make_shared<FleetGatheringInitData>(1, 420, 380, 1, 5000, false));
}

WINDOW_SAMPLE(FleetUI, joining) {
    Open(stage, std::make_shared<FleetJoinRallyInitData>(1, 420, 380, 4000, 1200)).OnClickShipSetting();
}

WINDOW_SAMPLE(FleetUI, order) {
    Open(stage, std::make_shared<FleetGatheringInitData>(1, 420, 380, 1, 5000, false)).OnClickSelectSetting();
}

WINDOW_SAMPLE(FleetUI, rally) {
    Open(stage, std::make_shared<FleetCreateRallyInitData>(1, 420, 380, 2, 3600, 4000)).OnClickShipSetting();
}

WINDOW_SAMPLE(FleetUI, ships) {
    FleetUI& window = OpenForAttack(stage);
    window.OnClickShipSetting();
    window.OnClickShip();
    // The edit panel is looked up after the click on a ship, so the order of these calls matters.
    window.GetObject().GetInChildren<FleetEditShipUI>()->OnClickEdit();
}

WINDOW_SAMPLE(FleetUI, stored) {
    // Unlike the other kinds of init data here, this one names no place, as the fleet is only
    // being prepared.
    Open(stage, std::make_shared<FleetPreEditInitData>());
}

WINDOW_SAMPLE(FleetView, fleet) {
    LogInWithFleets(stage);
    // Indentation makes the tree: two spaces put the fleet inside the screen. The view is then
    // filled by hand, as no window does it.
    stage.OpenLines("Screen\n  FleetAtSea at=center width=fill").GetInChildren<FleetView>()->SetFleet(SomeFleet());
}

WINDOW_SAMPLE(FleetDetailUI, fleet) {
    LogInWithFleets(stage);
    stage.OpenLines("Screen\n  Column at=center width=dialog height=dialog\n    FleetDetail grow")
        .GetInChildren<FleetDetailUI>()
        ->Init(SomeFleet());
}

WINDOW_SAMPLE(GraphicShipValue, destroyer) {
    // Needs no login, because the ship's info is built right here from an id and a count.
    stage.OpenLines("Screen\n  ShipWorth at=center width=dialog")
        .GetInChildren<GraphicShipValue>()
        ->SetShipInfo(ShipSetInfo(203, 1));
    // Lets some time pass, so that whatever the view animates can move on.
    stage.Step(1);
}
