/*
 * Keeps the player's troops in step with the server's messages. TroopGroup finds a troop by its id
 * or creates it, and the troop then merges the message into what it already knows.
 */
#include "world/fleets/Troop.h"

#include "engine/script/Hotfix.h"
#include "world/WorldTypes.h"

Troop::Troop(const Wire::TroopInfo& info) {
    UpdateTroop(info);
}

void Troop::UpdateTroop(const Wire::TroopInfo& info) {
    HOTFIX(UpdateTroop, info);
    TroopID = info.id;
    // An absent field keeps its last value, or the default from the header in a new troop.
    if (info.type.Specified()) Type = info.type.As<ETroopType>();
    if (info.speed.Specified()) Speed = info.speed;
    if (info.status.Specified()) Status = info.status.As<ETroopStatus>();
    if (info.member) FleetInst = Fleet(*info.member);
    // An id of 0 names no object and leaves the old place. A new AreaObjInfo replaces the former
    // one, so whoever holds that still sees the old values.
    if (info.startPoint && info.startPoint->id != 0) StartPos = std::make_shared<AreaObjInfo>(*info.startPoint);
    if (info.destination && info.destination->id != 0) EndPos = std::make_shared<AreaObjInfo>(*info.destination);
}

bool Troop::IsWalking() const {
    HOTFIX(IsWalking);
    return Status == ETroopStatus::eAPPROACHING || Status == ETroopStatus::eRETURNING;
}

bool Troop::IsRecallButtonActive() const {
    HOTFIX(IsRecallButtonActive);
    return !(Type == ETroopType::eREINFORCE && Status == ETroopStatus::eBATTLE && Recalling);
}

std::shared_ptr<Troop> TroopGroup::GetTroop(int id) const {
    HOTFIX(GetTroop, id);
    const auto found = TroopDict.find(id);
    return found == TroopDict.end() ? nullptr : found->second;
}

void TroopGroup::UpdateTroop(int id, const Wire::TroopInfo& info) {
    HOTFIX(UpdateTroop, id, info);
    // A known troop is changed in place, so pointers handed out earlier see the update and
    // Recalling, which no message sets, survives.
    if (const auto troop = GetTroop(id))
        troop->UpdateTroop(info);
    else
        TroopDict[id] = std::make_shared<Troop>(info);
}

void TroopGroup::RemoveTroop(int id) {
    HOTFIX(RemoveTroop, id);
    TroopDict.erase(id);
}
