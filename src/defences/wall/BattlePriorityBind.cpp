/*
 * Copies the five priorities from a server answer or from another instance. A field that the
 * answer leaves out keeps its earlier value.
 */
#include "defences/wall/BattlePriorityBind.h"

#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/CityDefenceEvents.h"
#include "protocol/messages/WorldMap.h"

void BattlePriorityBind::InitData(const Wire::MSG_GS2CL_GATE_GET_BATTLE_PRIORITY_RESPONSE& response,
                                  CommonUtility::EventSystem::EventSystem& eventSystem) {
    HOTFIX(InitData, response, eventSystem);
    if (response.aircraftCarrier.Specified()) aircraftCarrier = response.aircraftCarrier;
    if (response.battleship.Specified()) battleship = response.battleship;
    if (response.destroyer.Specified()) destroyer = response.destroyer;
    if (response.submarine.Specified()) submarine = response.submarine;
    if (response.power.Specified()) power = response.power;
    // Sent after all fields are set, so a listener sees the whole choice, and sent even if no
    // field was present.
    eventSystem.SendEvent(NotifyBattlePriorityRefresh::Allocate());
}

// Sends no event, so a caller that needs a refresh must announce it.
void BattlePriorityBind::UpdateData(const BattlePriorityBind& other) {
    HOTFIX(UpdateData, other);
    *this = other;
}
