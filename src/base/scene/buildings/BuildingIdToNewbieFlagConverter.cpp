/*
 * Finds the tutorial flag for a building id by walking a small fixed table from the top and
 * answering with the first entry whose id matches. An id outside the table, such as 10010 or
 * 10013, gives an empty optional, so a caller has to test the result before it reads a flag.
 */
#include "base/scene/buildings/BuildingIdToNewbieFlagConverter.h"

#include "engine/script/Hotfix.h"
#include "protocol/messages/Store.h"

std::optional<NewbieFlag> BuildingIdToNewbieFlagConverter::Convert(int buildingId) {
    HOTFIX_STATIC(BuildingIdToNewbieFlagConverter, Convert, buildingId);
    using enum NewbieFlag;
    // The server keeps the flags by number; their names do not tell what a building is.
    static constexpr std::pair<int, NewbieFlag> flags[] = {{10002, BuildingCommandCenter},
                                                           {10003, BuildingGate},
                                                           {10004, BuildingInformationCenter},
                                                           {10005, BuildingResearchCenter},
                                                           {10006, BuildingShipyard},
                                                           {10007, BuildingLogisticCenter},
                                                           {10008, BuildingMaintenancePlant},
                                                           {10009, BuildingMilitaryFactory},
                                                           {10011, BuildingPort},
                                                           {10012, BuildingShelter},
                                                           {10014, BuildingWorldBank},
                                                           {10017, BuildingStorage},
                                                           {10018, BuildingFarm},
                                                           {10019, BuildingMetalPlant},
                                                           {10020, BuildingOilWell}};
    // The ids in the table are unique, so the order of the entries does not affect the answer.
    // Asked for 10003, the loop passes 10002 and returns BuildingGate from the second entry.
    for (const auto& [id, flag] : flags)
        if (id == buildingId) return flag;
    // A building without a flag is a normal case, so nothing is logged.
    return std::nullopt;
}
