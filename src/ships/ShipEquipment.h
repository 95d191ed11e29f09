#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <vector>

#include "battle/units/records/PartModule.h"
#include "core/types/OrderedMap.h"
#include "ships/parts/EquipInfo.h"

/// The parts that all ships of one type carry.
class ShipEquipmentInfo {
public:
    explicit ShipEquipmentInfo(int unlockSlotCount) : UnlockSlotCount(unlockSlotCount) {}

    int UnlockSlotCount;
    GameLogic::PartModule PartModule;
    EShipType Type = EShipType::EAll;

    std::vector<GameLogic::EquipPartInfo> GetEquipPartList() const;
};

/// Which parts the player has fitted, by ship type. A part of type t sits in slot t - 1. A ship type has an entry from
/// its first part or slot count on, for good.
class ShipEquipment {
public:
    using Entries = Core::OrderedMap<EShipType, std::shared_ptr<ShipEquipmentInfo>>;

    void UpdatePartUnlockCount(EShipType type, int unlockSlotCount);
    /// Part 0 empties the slot.
    void AddPart(EShipType type, int slotId, int uniqueId);
    void RemovePart(EShipType type, int slotId);
    void RemoveAllEquipPart();

    // Requests that wait for their answers, which come in the same order.
    /// The oldest.
    std::optional<EquipInfo> TempEqupInfo() const;
    void QueueTempPart(const EquipInfo& request);
    /// Carries out the oldest and answers it.
    std::optional<EquipInfo> AddTempPart();
    void DropTempPart();
    void DropAllTempParts();

    bool IsSlotInUse(EShipType shipType, int slotId) const;
    /// Null, with a warning, for a type without an entry.
    std::shared_ptr<ShipEquipmentInfo> GetShipEquipmentInfo(EShipType type) const;
    const Entries& GetAllShipEquipmentInfo() const { return _equipmentMap; }
    bool IsPartInUse(int uId) const;
    // For a part that is not fitted these give EAll, and slot 0, which is the weapon's.
    EShipType GetPartUseInShipType(int uId) const;
    void GetPartUseData(int uId, EShipType& type, int& slotIdx) const;

private:
    ShipEquipmentInfo& EntryOf(EShipType type);
    /// Null when there is none.
    const ShipEquipmentInfo* EntryWith(int uId) const;

    Entries _equipmentMap;
    std::deque<EquipInfo> _tempEquipInfos;
};
