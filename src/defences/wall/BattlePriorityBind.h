#pragma once

#include "protocol/messages/Forward.h"

namespace CommonUtility::EventSystem {
class EventSystem;
}

/// Whom the defence attacks first: for each class the index of the option that the player chose.
class BattlePriorityBind {
public:
    int aircraftCarrier = 0;
    int battleship = 0;
    int destroyer = 0;
    int submarine = 0;
    int power = 0;

    /// Takes the fields that are present, and says so on the bus.
    void InitData(const Wire::MSG_GS2CL_GATE_GET_BATTLE_PRIORITY_RESPONSE& response,
                  CommonUtility::EventSystem::EventSystem& eventSystem);
    void UpdateData(const BattlePriorityBind& other);

    friend bool operator==(const BattlePriorityBind&, const BattlePriorityBind&) = default;
};
