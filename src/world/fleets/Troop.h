#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "research/lines/ScheduleButtonType.h"

NAMED_ENUM(ETroopType, eUNKNOWN = 0, eATTACK_PLAYER = 1, eATTACK_ALIEN = 2, eGATHER_RESOURCE = 3, eRALLY = 4,
           eTRANSPORT_RESOURCE = 5, eREINFORCE = 6, eRALLY_ATTACK_PLAYER = 7, eSCOUT = 8, eATTACK_GUILD_BUILDING = 9,
           eMAX = 10);

NAMED_ENUM(ETroopStatus, eUNKNOWN = 0, eINITIAL = 1, eWAITING_FOR_CANCELING_SHIELD = 2, eWAITING_FOR_TASK_RESPONSE = 3,
           eAPPROACHING = 4, eRETURNING = 5, eARRIVED = 6, eBATTLE = 7, eWAITING_FOR_BATTLE = 8, eMAX = 9);

/// A stack of ships in a fleet.
struct FleetShip {
    std::int32_t ShipID = 0;  ///< 0 for an empty slot
    std::int32_t ShipCount = 0;
};

struct Fleet {
    std::vector<FleetShip> ShipList;

    int GetShipCount() const {
        int count = 0;
        for (const FleetShip& ship : ShipList)
            if (ship.ShipID != 0) count += ship.ShipCount;
        return count;
    }
};

/// One of the player's troops out on the world map.
struct Troop {
    std::int32_t TroopID = 0;
    ETroopType Type = ETroopType::eUNKNOWN;
    ETroopStatus Status = ETroopStatus::eUNKNOWN;
    Fleet FleetInst;
    bool Recalling = false;  ///< out of a battle

    bool IsRecallButtonActive() const {
        return !(Type == ETroopType::eREINFORCE && Status == ETroopStatus::eBATTLE && Recalling);
    }
};

struct TroopGroup {
    std::map<std::int32_t, std::shared_ptr<Troop>> TroopDict;  ///< by id
};

/// How a troop is shown in lists.
struct TroopContent {
    std::string StringKey;  ///< of the text that says what it is doing
    int IconType = 0;
    ScheduleButtonType ButtonType = ScheduleButtonType::None;
};
