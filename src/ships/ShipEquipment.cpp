/*
 * Keeps one record of fitted parts per ship type, together with a queue of fitting requests that
 * are still unanswered. A request enters through QueueTempPart, and AddTempPart later takes the
 * oldest and fits it by way of AddPart. Lookups by part id go through EntryWith, which searches
 * the records one by one, while lookups by ship type use the map directly.
 */
#include "ships/ShipEquipment.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"

std::vector<GameLogic::EquipPartInfo> ShipEquipmentInfo::GetEquipPartList() const {
    HOTFIX(GetEquipPartList);
    return PartModule.GetEquipPartList();
}

// Creates a missing record with no unlocked slots, so callers that must not create one check the
// map first.
ShipEquipmentInfo& ShipEquipment::EntryOf(EShipType type) {
    auto& entry = _equipmentMap[type];
    if (!entry) {
        entry = std::make_shared<ShipEquipmentInfo>(0);
        // The constructor leaves EAll, and the lookups by part report this field rather than the
        // map's key.
        entry->Type = type;
    }
    return *entry;
}

const ShipEquipmentInfo* ShipEquipment::EntryWith(int uId) const {
    // The first record that holds the part wins. The pointer refers to a record owned by the map.
    for (const auto& [type, entry] : _equipmentMap)
        if (entry->PartModule.IsPartInUse(uId)) return entry.get();
    return nullptr;
}

void ShipEquipment::UpdatePartUnlockCount(EShipType type, int unlockSlotCount) {
    HOTFIX(UpdatePartUnlockCount, type, unlockSlotCount);
    EntryOf(type).UnlockSlotCount = unlockSlotCount;
}

void ShipEquipment::AddPart(EShipType type, int slotId, int uniqueId) {
    HOTFIX(AddPart, type, slotId, uniqueId);
    EntryOf(type).PartModule.AddPart(slotId, uniqueId);
}

void ShipEquipment::RemovePart(EShipType type, int slotId) {
    HOTFIX(RemovePart, type, slotId);
    // The check keeps a removal for an unknown type from creating an empty record through EntryOf.
    if (_equipmentMap.contains(type))
        EntryOf(type).PartModule.RemovePart(slotId);
    else
        Debug::LogWarningFormat("Remove Part Fail Ship:{0} can not be found", type);
}

void ShipEquipment::RemoveAllEquipPart() {
    HOTFIX(RemoveAllEquipPart);
    // Only the parts go; the records and their unlocked slot counts stay.
    for (const auto& [type, entry] : _equipmentMap) entry->PartModule.RemoveAllPart();
}

std::optional<EquipInfo> ShipEquipment::TempEqupInfo() const {
    HOTFIX(TempEqupInfo);
    return _tempEquipInfos.empty() ? std::nullopt : std::optional(_tempEquipInfos.front());
}

void ShipEquipment::QueueTempPart(const EquipInfo& request) {
    HOTFIX(QueueTempPart, request);
    _tempEquipInfos.push_back(request);
}

std::optional<EquipInfo> ShipEquipment::AddTempPart() {
    HOTFIX(AddTempPart);
    const auto request = TempEqupInfo();
    if (!request) return {};
    // Safe to drop first because request is a copy. The request leaves the queue even if its type
    // has no record, so the next answer is matched with the next request.
    DropTempPart();
    if (_equipmentMap.contains(request->Type))
        AddPart(request->Type, request->SlotId, request->UniqueId);
    else
        Debug::LogWarningFormat("Add Part Fail Ship:{0} can not be found", request->Type);
    // Also returned when nothing was fitted, so a value does not prove that the part is in place;
    // an empty result means that no request was waiting.
    return request;
}

void ShipEquipment::DropTempPart() {
    HOTFIX(DropTempPart);
    if (!_tempEquipInfos.empty()) _tempEquipInfos.pop_front();
}

void ShipEquipment::DropAllTempParts() {
    HOTFIX(DropAllTempParts);
    _tempEquipInfos.clear();
}

bool ShipEquipment::IsSlotInUse(EShipType shipType, int slotId) const {
    HOTFIX(IsSlotInUse, shipType, slotId);
    const auto found = _equipmentMap.find(shipType);
    return found != _equipmentMap.end() && found->second->PartModule.GetPart(slotId);
}

std::shared_ptr<ShipEquipmentInfo> ShipEquipment::GetShipEquipmentInfo(EShipType type) const {
    HOTFIX(GetShipEquipmentInfo, type);
    // The caller shares the live record and sees later changes to it.
    if (const auto found = _equipmentMap.find(type); found != _equipmentMap.end()) return found->second;
    Debug::LogWarningFormat("Get ShipEquipmentInfo Fail Ship:{0} can not be found", type);
    return nullptr;
}

bool ShipEquipment::IsPartInUse(int uId) const {
    HOTFIX(IsPartInUse, uId);
    return EntryWith(uId) != nullptr;
}

EShipType ShipEquipment::GetPartUseInShipType(int uId) const {
    HOTFIX(GetPartUseInShipType, uId);
    const ShipEquipmentInfo* const entry = EntryWith(uId);
    return entry ? entry->Type : EShipType::EAll;
}

void ShipEquipment::GetPartUseData(int uId, EShipType& type, int& slotIdx) const {
    HOTFIX(GetPartUseData, uId, type, slotIdx);
    const ShipEquipmentInfo* const entry = EntryWith(uId);
    // Both outputs are always written. Since 0 is also a real slot, type has to be read to tell
    // whether the part was found.
    type = entry ? entry->Type : EShipType::EAll;
    slotIdx = entry ? entry->PartModule.GetSlotIdx(uId) : 0;
}
