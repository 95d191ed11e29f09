/*
 * Stages the windows for building and upgrading ships. Most samples take the same path:
 * LogInToShipyard prepares the player and the building, OpenShipyard chooses the window, and
 * SelectRow picks a ship where details are wanted. Samples that need work under way send a request
 * between login and opening, and settle it first.
 */
#include "app/subsystems/SystemManagerExtension.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/HomeBase.h"
#include "samples/Sample.h"
#include "ships/ShipSystem.h"
#include "ships/ShipyardInitInfo.h"
#include "ships/screens/shipyard/ShipListCell.h"
#include "tools/standin/Player.h"
#include "tools/standin/rules/ships/Ships.h"

namespace {

constexpr int ShipyardSpace = 21, DestroyerResearch = 100412;

/// Of somebody with a shipyard of this level and a few ships.
void LogInToShipyard(Samples::Stage& stage, int level) {
    stage.LogIn([](Standin::Player& player) {
        // Each pair is a ship id and an amount, taken from eDead and put into eIdle.
        Standin::MoveShips(player, {{101, 40}, {201, 1250}, {202, 320}, {203, 48}, {301, 6}, {401, 12}},
                           EArmyState::eDead, EArmyState::eIdle);
        // The entry is the research id times 100 plus 2, so 100412 becomes 10041202. The
        // assignment replaces the whole list, leaving this as its only entry.
        player.Kept<Wire::MSG_GS2CL_TECH_LOAD_RESPONSE>().techLevelId = {DestroyerResearch * 100 + 2};
    });
    // Runs once the login is done, unlike the changes in the callback. Level 3 sends "pm
    // setcitybuildinglevel 21 3".
    stage.Command("pm setcitybuildinglevel " + std::to_string(ShipyardSpace) + " " + std::to_string(level));
}

Engine::SceneObject& OpenShipyard(Samples::Stage& stage, ShipManufactureType work, EShipType type) {
    // Any work other than Upgrade leads to the production window. The same value goes into the
    // init data, so window and data agree.
    return stage.Open(work == ShipManufactureType::Upgrade ? UIName::ShipUpgradeUI : UIName::ShipProduceUI,
                      ShipyardInitInfo::Allocate(ShipyardSpace, work, type));
}

// The index counts from zero over the cells found in the window, so a sample depends on how many
// rows its ship type lists.
void SelectRow(const Engine::SceneObject& window, std::size_t index) {
    window.GetAllInChildren<ShipListCell>().at(index)->Select();
}

}  // namespace

WINDOW_SAMPLE(ShipProduceUI, list) {
    LogInToShipyard(stage, 2);
    OpenShipyard(stage, ShipManufactureType::Produce, EShipType::EBattleShip);
}

WINDOW_SAMPLE(ShipProduceUI, detail) {
    LogInToShipyard(stage, 3);
    SelectRow(OpenShipyard(stage, ShipManufactureType::Produce, EShipType::EDestroyer), 0);
}

WINDOW_SAMPLE(ShipProduceUI, locked) {
    LogInToShipyard(stage, 2);
    SelectRow(OpenShipyard(stage, ShipManufactureType::Produce, EShipType::EBattleShip), 4);
}

WINDOW_SAMPLE(ShipProduceUI, working) {
    LogInToShipyard(stage, 3);
    GetSubsystem<ShipSystem>()->RequestProduceShip(ShipyardSpace, 201, 20, false, 0);
    stage.Settle();
    SelectRow(OpenShipyard(stage, ShipManufactureType::Produce, EShipType::EBattleShip), 0);
}

WINDOW_SAMPLE(ShipProduceUI, busy) {
    LogInToShipyard(stage, 3);
    // An upgrade is requested in the same space whose production window opens next, so the window
    // finds the shipyard taken by the other kind of work.
    GetSubsystem<ShipSystem>()->RequestUpgradeShip(ShipyardSpace, 201, 5, false, 0);
    stage.Settle();
    OpenShipyard(stage, ShipManufactureType::Produce, EShipType::ESubmarine);
}

WINDOW_SAMPLE(ShipProduceUI, dismissing) {
    LogInToShipyard(stage, 3);
    SelectRow(OpenShipyard(stage, ShipManufactureType::Produce, EShipType::EDestroyer), 1);
    // The object is switched on directly, without going through a button of the window.
    stage.Object("dismissal").SetActive(true);
}

WINDOW_SAMPLE(ShipUpgradeUI, detail) {
    LogInToShipyard(stage, 3);
    SelectRow(OpenShipyard(stage, ShipManufactureType::Upgrade, EShipType::EDestroyer), 0);
}

WINDOW_SAMPLE(ShipUpgradeUI, nothing) {
    LogInToShipyard(stage, 1);
    OpenShipyard(stage, ShipManufactureType::Upgrade, EShipType::EBattleShip);
}

WINDOW_SAMPLE(ShipDistributedUI, usual) {
    LogInToShipyard(stage, 1);
    stage.Open(UIName::ShipDistributedUI);
}
