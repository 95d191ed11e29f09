/*
 * Brings a ship described by hand back to values ShipID can use.
 */
#include "tools/battle_tests/display/SimpleShipInfo.h"

void SimpleShipInfo::Correct() {
    if (mainShipType == EShipType::EAll) mainShipType = EShipType::ESubmarine;
    if (mainShipLevel < 1 || mainShipLevel > 5) mainShipLevel = 1;
}
