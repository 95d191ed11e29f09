/*
 * Shows the shelter without ships, with a fleet to choose from, and with ships already hidden in
 * it.
 */
#include "app/subsystems/SystemManagerExtension.h"
#include "protocol/messages/Battles.h"
#include "samples/Sample.h"
#include "ships/ShipSystem.h"
#include "tools/standin/rules/ships/Ships.h"

namespace {

constexpr int ShelterSpace = 27;

void LogInWithFleet(Samples::Stage& stage) {
    stage.LogIn([](Standin::Player& player) {
        Standin::MoveShips(player, {{401, 12}, {203, 40}, {201, 130}, {102, 25}, {301, 6}}, EArmyState::eDead,
                           EArmyState::eIdle);
    });
    // Sent after the login, as the command acts on the player's city; it reads "pm
    // setcitybuildinglevel 27 2".
    stage.Command("pm setcitybuildinglevel " + std::to_string(ShelterSpace) + " 2");
}

}  // namespace

WINDOW_SAMPLE(ShelterUI, empty) {
    stage.LogIn();
    stage.Open(UIName::ShelterUI);
}

WINDOW_SAMPLE(ShelterUI, choosing) {
    LogInWithFleet(stage);
    stage.Open(UIName::ShelterUI);
}

WINDOW_SAMPLE(ShelterUI, hidden) {
    LogInWithFleet(stage);
    const auto ships = std::make_shared<Wire::ShipInfo>();
    ships->nShipId = 203;
    // Hides 30 of the 40 ships of type 203 for 4 * 3600 = 14400 seconds, so ten remain outside.
    ships->nCount = 30;
    GetSubsystem<ShipSystem>()->RequestHideShip({ships}, 4 * 3600);
    stage.Settle();
    stage.Open(UIName::ShelterUI);
}
