/*
 * Fills the alert windows with troops made up on the spot. Approach makes a bare packet, and
 * WithFleet and At add to it and return the same one, so the calls nest. A sample logs in with an
 * information centre of some level, hands its packets to the AlertSystem and then opens the
 * window. Login has to come first, because Approach reads the player's name.
 */
#include <algorithm>
#include <functional>

#include "app/subsystems/SystemManagerExtension.h"
#include "core/config/ConstantDefine.h"
#include "engine/ObjectNamed.h"
#include "engine/ui/Button.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/WorldMap.h"
#include "samples/Sample.h"
#include "tools/standin/rules/base/City.h"
#include "world/alerts/AlertSystem.h"
#include "world/map/MapNotices.h"
#include "world/screens/alerts/AlertCaptainIcon.h"
#include "world/screens/alerts/AlertInitData.h"

namespace Samples {

namespace {

using Packet = std::shared_ptr<Wire::InformationCenterPacket>;

// The given duration is the whole journey and the seconds left are what remains of it.
Packet Approach(ETroopType type, const std::string& sender, int secondsLeft, int duration = 600) {
    const auto packet = std::make_shared<Wire::InformationCenterPacket>();
    packet->troopType = int(type);
    packet->senderName = sender;
    packet->senderGuildName = "GUL";
    packet->senderPosition = {1, 512, 690};
    // The start is worked back from the arrival: with 95 seconds left of 600, the troop set out
    // 505 seconds ago. The rallies with 1,800 left of 3,600 are exactly halfway.
    packet->startTimeOffset = MapNotices::Now() + secondsLeft - duration;
    packet->duration = duration;
    packet->target = std::make_shared<Wire::TroopTargetInfo>();
    // The target carries the player's own name, so the packet reads as aimed at the player.
    packet->target->playerName = GetSubsystem<PlayerSystem>()->PlayerName().Value();
    packet->target->targetPosition = {1, 500, 700};
    return packet;
}

// Adds armies to the packet it is given, not to a copy, as the pointer is shared. Each army has
// five stacks of 1,250 ships, 6,250 in all, so the three of a rally bring 18,750.
Packet WithFleet(Packet packet, int armies = 1) {
    packet->senderPower = 84'300;
    // The limit stays at five whatever the number of armies, so callers should ask for no more
    // than that.
    packet->maxArmyCount = 5;
    for (int army = 0; army < armies; ++army) {
        auto& added = *packet->army.emplace_back(std::make_shared<Wire::Army>());
        for (const int shipId : {405, 201, 102, 303, 204}) {
            auto& fleet = *added.fleets.emplace_back(std::make_shared<Wire::Fleet>());
            fleet.shipId = shipId;
            fleet.fleetSize = 1'250;
        }
        for (int id = 1; id <= 5; ++id) {
            auto& captain = *added.captain.emplace_back(std::make_shared<Wire::CaptainInfo>());
            captain.id = id;
            captain.level = 12;
            // The id doubles as the quality, so the five captains cover qualities 1 to 5.
            captain.quality = id;
        }
        added.armyEquipmentUnits.push_back(std::make_shared<Wire::ArmyEquipmentUnit>());
    }
    return packet;
}

// Needs a packet whose target is already set, as Approach leaves it.
Packet At(Packet packet, EBattleTargetType kind, int tileId) {
    packet->target->type = int(kind);
    packet->target->resourceTileID = tileId;
    return packet;
}

void LogInWithCenter(Stage& stage, int level) {
    stage.LogIn([level](Standin::Player& player) {
        constexpr int Space = 5;
        // Both lines name the same space, so the level goes to the building that has just been
        // given its id.
        Standin::BuildingOn(player, Space)->id = ConstantDefine::InformationCenterId;
        Standin::BuildingOn(player, Space)->level = level;
    });
}

// The samples use tab 0 for attacks, 1 for assistance and 2 for settings.
void OpenCenter(Stage& stage, int tab) {
    stage.Open(UIName::RedAlertUI, Engine::MakeData(AlertInitData{tab}));
}

// The packets are the same at either level, so whatever differs between the attacked and guessing
// samples comes from the level of the centre. Only the attack and the rally bring fleets; the
// scout and the gatherer come without.
void ShowAttacks(Stage& stage, int level) {
    LogInWithCenter(stage, level);
    GetSubsystem<AlertSystem>()->UpdateTroopInfo(
        {WithFleet(Approach(ETroopType::eATTACK_PLAYER, "Wilhelmina", 95)),
         Approach(ETroopType::eSCOUT, "Sailor1042", 140),
         At(Approach(ETroopType::eGATHER_RESOURCE, "Sailor1377", 200), EBattleTargetType::eResourceTileAlert, 2303),
         WithFleet(Approach(ETroopType::eRALLY, "Wilhelmina", 1'800, 3'600), 3)});
    OpenCenter(stage, 0);
}

/// The rows from the top.
void OpenDetails(Stage& stage, std::size_t row) {
    // A frame passes first so that the rows are there and in their places before they are
    // compared.
    stage.Step();
    std::vector<Engine::Button*> buttons;
    for (Engine::Button* const button : stage.Window().GetAllInChildren<Engine::Button>())
        if (button->GetObject().Name() == "_showDetail") buttons.push_back(button);
    // The order in the tree need not be the order on screen. Height grows upwards, so the greatest
    // y is the top row and becomes row 0. A row that isn't there throws at the lookup below.
    std::ranges::sort(buttons, std::greater(), [](const auto* button) { return button->GetTransform().Position().y; });
    buttons.at(row)->Press();
}

// Only the kind of troop varies, so the signs can be compared side by side.
void ShowSign(Stage& stage, ETroopType type) {
    LogInWithCenter(stage, 5);
    GetSubsystem<AlertSystem>()->UpdateTroopInfo({Approach(type, "Wilhelmina", 95)});
    stage.Open(UIName::AlertDisplayUI);
}

}  // namespace

WINDOW_SAMPLE(AlertDisplayUI, attacked) {
    ShowSign(stage, ETroopType::eATTACK_PLAYER);
}

WINDOW_SAMPLE(AlertDisplayUI, scouted) {
    ShowSign(stage, ETroopType::eSCOUT);
}

WINDOW_SAMPLE(AlertDisplayUI, friends) {
    ShowSign(stage, ETroopType::eREINFORCE);
}

WINDOW_SAMPLE(RedAlertUI, attacked) {
    ShowAttacks(stage, 5);
}

WINDOW_SAMPLE(RedAlertUI, guessing) {
    ShowAttacks(stage, 3);
}

WINDOW_SAMPLE(RedAlertUI, fleet) {
    ShowAttacks(stage, 5);
    OpenDetails(stage, 0);
}

WINDOW_SAMPLE(RedAlertUI, rally) {
    LogInWithCenter(stage, 5);
    GetSubsystem<AlertSystem>()->UpdateTroopInfo(
        {WithFleet(Approach(ETroopType::eRALLY, "Wilhelmina", 1'800, 3'600), 3)});
    OpenCenter(stage, 0);
    OpenDetails(stage, 0);
}

WINDOW_SAMPLE(RedAlertUI, peaceful) {
    LogInWithCenter(stage, 5);
    // No packets are handed over here, which gives the empty list.
    OpenCenter(stage, 0);
}

WINDOW_SAMPLE(RedAlertUI, assistance) {
    LogInWithCenter(stage, 5);
    GetSubsystem<AlertSystem>()->UpdateTroopInfo({WithFleet(Approach(ETroopType::eREINFORCE, "Wilhelmina", 95)),
                                                  Approach(ETroopType::eTRANSPORT_RESOURCE, "Sailor1042", 140)});
    OpenCenter(stage, 1);
}

WINDOW_SAMPLE(RedAlertUI, settings) {
    LogInWithCenter(stage, 5);
    OpenCenter(stage, 2);
}

// Nothing in the game shows it yet.
WINDOW_SAMPLE(AlertCaptainIcon, usual) {
    LogInWithCenter(stage, 5);
    // The layout is written just for this sample. Its names, such as _quality and _icon, tie the
    // children to the component, which Refresh then fills.
    stage
        .OpenLines(R"(Screen
  Box at=center size=emblem +AlertCaptainIcon
    QualityGrounds _quality
    Image _icon icon=person margin=hair
    Label "" _name style=stamp at=top allow=overlap
    Text _level style=level at=bottom allow=overlap)")
        .GetInChildren<AlertCaptainIcon>()
        ->Refresh(3, 12, 4);
}

}  // namespace Samples
