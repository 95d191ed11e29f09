/*
 * Keeps a ship's parts and their qualities in two parallel arrays, in which a part of type n has
 * index n - 1.
 */
#include "battle/driver/armies/BattlePartInfo.h"

#include "core/log/Debug.h"
#include "tables/ships/PartSettings.h"

namespace GameLogic {

namespace {

// The ids stand in slot order. Four are given, so the fifth slot stays 0, which means empty.
std::array<int, 5> BasicPartsOf(UnitType type) {
    switch (type) {
        case UnitType::Submarine:
            return {11, 12, 13, 14};
        case UnitType::Destroyer:
            return {21, 22, 23, 24};
        case UnitType::AircraftCarrier:
            return {31, 32, 33, 34};
        case UnitType::Battleship:
            return {41, 42, 43, 44};
        default:
            return {};
    }
}

}  // namespace

Utility::MemoryManagement::Counted<BattlePartInfo> BattlePartInfo::Allocate(UnitType type) {
    auto info = RefCountedObject::Allocate();
    info->_parts = BasicPartsOf(type);
    info->_qualities = {};
    return info;
}

void BattlePartInfo::AddPart(int partID, int quality) {
    if (partID == 0) return;
    const TableManager::PartBaseSetting* const part = TableManager::PartBaseSettings::Get(partID);
    if (!part) return CommonUtility::Debug::LogErrorFormat("part = PartBaseSettings.Get(partID) NULL {0}", partID);
    // The type comes from the table, not from the caller, and replaces what the slot held, basic
    // parts included. A type outside 1 to 5 makes at() throw std::out_of_range.
    _parts.at(std::size_t(part->Type) - 1) = partID;
    _qualities.at(std::size_t(part->Type) - 1) = quality;
}

void BattlePartInfo::GetPartData(PartType partType, int& partID, int& partQuality) const {
    partID = _parts.at(std::size_t(partType) - 1);
    partQuality = _qualities.at(std::size_t(partType) - 1);
}

}  // namespace GameLogic
