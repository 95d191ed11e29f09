/*
 * Supplies the report tests with one battle in protobuf's text form and turns such text into the
 * data that the report panel takes. The text and its parsing are separate, so a test can append
 * fields, replace a name or parse the message itself before it goes to a window or the server.
 */
#pragma once

#include "battle/CampType.h"
#include "protocol/messages/Mail.h"
#include "social/Records.h"
#include "social/mail/MailExtraData.h"

namespace Social {

/// The report of a battle as "Tern" reads it.
inline std::shared_ptr<MailExtraData::BattleReportData> ReportOf(const std::string& fields) {
    // Fields that the text leaves out keep their defaults, so a test may pass as little as the two
    // camps and gets a report without players.
    return std::make_shared<MailExtraData::BattleReportData>("Tern", true, Parsed<Wire::BattleReport>(fields).get());
}

/// Tern and an ally have attacked the port of a third.
inline std::string AttackOnPort(GameLogic::CampType winner) {
    // The winner is the one thing that varies. The reader's campType is fixed at 0, so a win of
    // the attackers is his victory and one of the defenders his defeat. Repeated fields form lists
    // in the order written: battlePosition becomes 1, 250, 410. The tests compare against sums of
    // these numbers, so a changed number changes their expectations too.
    return "winCamp: " + std::to_string(int(winner)) + R"(
    n64BattleId: 456 campType: 0 battlePosition: 1 battlePosition: 250 battlePosition: 410
    battleOffsetTime: 316000000 burningOffsetTime: 5400 castleDefence: 12000 castleDefence: 48000
    resourceAmount: 120500 resourceAmount: 98000 resourceAmount: 40200 resourceAmount: 0
    resourceAmount: 241000 resourceAmount: 196000 resourceAmount: 80400 resourceAmount: 1200
    ammoCount: 5000 ammoCount: 1250 towerDamage: 86400
    attackerGuildName: "Northern Lights" attackerGuildFlag { flagShape: 201 flagPattern: 301 flagColor: 55 }
    defenderGuildName: "Iron Tide" defenderGuildShortName: "[IRN]"
    battleReportDetail { playerName: "Tern" guildName: "[NOR]" campType: 0 playerPhoto { nHeadId: 1 level: 12 }
        playerPosition: 1 playerPosition: 244 playerPosition: 402
        captain { id: 1 level: 12 quality: 3 exp: 250 } captain { id: 3 level: 8 quality: 2 exp: 310 }
        fleetDetail { shipId: 403 survivalFleet: 800 damagedFleet: 150 lossFleet: 50 destroyFleet: 900 }
        fleetDetail { shipId: 202 survivalFleet: 400 damagedFleet: 20 lossFleet: 4 destroyFleet: 130 }
        armyEquipmentUnits { shipType: 4 equipmentLists { id: 41 quality: 3 enhancementLevel: 5 }
            equipmentLists { id: 0 } equipmentLists { id: 43 quality: 2 enhancementLevel: 0 } }
        armyEquipmentUnits { shipType: 2 equipmentLists { id: 21 quality: 5 enhancementLevel: 12 } } }
    battleReportDetail { playerName: "Petrel" guildName: "[NOR]" campType: 0 playerPhoto { nHeadId: 2 level: 9 }
        playerPosition: 1 playerPosition: 260 playerPosition: 399
        captain { id: 2 level: 5 quality: 1 exp: 120 }
        fleetDetail { shipId: 301 survivalFleet: 300 damagedFleet: 60 lossFleet: 10 destroyFleet: 80 } }
    battleReportDetail { playerName: "Gannet" guildName: "[IRN]" campType: 1 playerPhoto { nHeadId: 3 level: 14 }
        playerPosition: 1 playerPosition: 250 playerPosition: 410
        captain { id: 4 level: 15 quality: 4 exp: 90 }
        fleetDetail { shipId: 104 survivalFleet: 10 damagedFleet: 700 lossFleet: 410 destroyFleet: 294 } })";
}

}  // namespace Social
