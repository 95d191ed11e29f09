#pragma once

#include <cstdint>
#include <memory>

#include "protocol/messages/WorldMap.h"
#include "world/fleets/Fleet.h"

struct AreaObjInfo;

/// One of the player's troops out on the world map. Only the server changes its type and status.
class Troop {
public:
    explicit Troop(const Wire::TroopInfo& info);

    std::int32_t TroopID = 0;
    ETroopType Type = ETroopType::eUNKNOWN;
    float Speed = 0;
    ETroopStatus Status = ETroopStatus::eUNKNOWN;
    Fleet FleetInst;
    /// Null until the server has named an object there.
    std::shared_ptr<AreaObjInfo> StartPos, EndPos;
    bool Recalling = false;  ///< it was ordered out of a battle

    /// Takes the fields that are present.
    void UpdateTroop(const Wire::TroopInfo& info);
    /// On its way out or home.
    bool IsWalking() const;
    bool IsRecallButtonActive() const;
};

class TroopGroup {
public:
    Core::OrderedMap<int, std::shared_ptr<Troop>> TroopDict;  ///< by id

    /// Null when there is none.
    std::shared_ptr<Troop> GetTroop(int id) const;
    /// Changes the troop or adds it.
    void UpdateTroop(int id, const Wire::TroopInfo& info);
    void RemoveTroop(int id);
};
