#pragma once

#include <map>

#include "app/subsystems/SubsystemBase.h"
#include "world/fleets/Troop.h"

/// The player's fleets and troops. The game does not have this subsystem yet, so whoever asks for it gets null.
class FleetSystem : public Subsystems::SubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::FleetSystem;

    FleetSystem() : SubsystemBase(SystemId) {}

    virtual const TroopGroup& TroopGroupInst() const = 0;
    /// The ships that are out with troops.
    virtual int TroopShipCount() const { return 0; }
    /// Their counts are added by ship id.
    virtual void GetTroopShipDict(std::map<int, int>& shipDict, bool clear) const {
        if (clear) shipDict.clear();
    }
    virtual int TroopPower() const { return 0; }
    /// No troop is on its way or in a battle.
    virtual bool CanTeleport() const { return false; }
    virtual TroopContent GetTroopContent(ETroopType type, ETroopStatus status) const = 0;
    /// Orders a troop home. The rally is 0 for a troop that is in none.
    virtual void RecallTroop(int troopId, int rallyId) = 0;
};
