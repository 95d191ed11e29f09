#pragma once

#include <array>
#include <cstdint>
#include <memory>

#include "core/types/OrderedMap.h"
#include "protocol/messages/Battles.h"

class CaptainSystem;
class ShipSetInfo;

/// A stack of ships in a fleet.
struct FleetShip {
    std::int32_t ShipID = 0;  ///< 0 for an empty slot; its last digit is the level
    std::int32_t ShipCount = 0;

    static FleetShip ToFleet(const ShipSetInfo& shipInfo);
    int Power() const;

    friend bool operator==(const FleetShip&, const FleetShip&) = default;
};

/// Five captains and five stacks of ships: a preset, or the members of a troop. The two lists have nothing to do with
/// each other, and both may have gaps.
class Fleet {
public:
    static constexpr int s_MaxFleetCount = 5;

    Fleet() = default;
    // Entries beyond the fifth are dropped.
    explicit Fleet(const Wire::AlliancePostPacket::DefaultArmySetting& setting);
    explicit Fleet(const Wire::TroopMemberInfo& member);

    std::array<std::int32_t, s_MaxFleetCount> CaptainList{};  ///< 0 for an empty slot
    std::array<FleetShip, s_MaxFleetCount> ShipList{};

    /// Without the empty slots.
    std::shared_ptr<Wire::TroopMemberInfo> ToTroopMemberInfo() const;
    void Copy(const Fleet& fleet);
    /// Slot by slot.
    bool Compare(const Fleet& fleet) const;
    static bool CompareFleet(const Fleet& a, const Fleet& b);

    int FleetPower() const;
    int GetShipCount() const;
    /// What its captains add to the size of a stack.
    int GetCaptainMaxFleetSize(const CaptainSystem& captainSystem) const;

    // An index that names no slot changes nothing.
    /// Those behind him move up.
    void RemoveCaptain(int index);
    void RemoveShip(int index, bool shift);
    // The first, or -1.
    int GetEmptyCaptainIndex() const;
    int GetEmptyShipIndex() const;
};

/// The player's presets.
struct FleetGroup {
    Core::OrderedMap<int, std::shared_ptr<Fleet>> FleetDict;  ///< by team id
};
