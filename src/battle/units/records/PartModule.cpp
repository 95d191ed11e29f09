/*
 * Keeps the parts in a map by slot and answers questions by walking it. What a part is worth is
 * not stored here: the figures are fetched by unique id from the MilitaryParts service at each
 * call, so equal slots can give other sums once the service changes. Only the type is remembered,
 * inside each part. While the service is not ready, lookups warn and the sums stay empty.
 */
#include "battle/units/records/PartModule.h"

#include <algorithm>

#include "core/log/Debug.h"
#include "engine/loop/Runtime.h"

namespace GameLogic {

using CommonUtility::Debug;

namespace {

/// Null, with a warning, while the military subsystem is not ready.
const MilitaryParts* ReadyMilitaryParts() {
    const MilitaryParts& parts = Engine::Service<MilitaryParts>();
    if (parts.GetPart) return &parts;
    Debug::LogWarning("GetPartType Fail, MilitarySystem is null!");
    return nullptr;
}

}  // namespace

int EquipPartInfo::PartType() const {
    // -1 also means "not found yet", so a failed lookup is repeated, and logged again, at the next
    // call.
    if (_partType != -1) return _partType;
    if (const MilitaryParts* parts = ReadyMilitaryParts()) {
        if (const auto part = parts->GetPart(UniqueID))
            _partType = part->Type;
        else
            Debug::LogError("GetPartType Fail, PartInfoBind is null!");
    }
    return _partType;
}

void PartModule::AddPart(int slotId, int uniqueId) {
    // The maximum is itself a valid slot: 5 passes, 6 is refused.
    if (slotId > s_MaxPartCount)
        return Debug::LogWarningFormat("AddPart fail slotId{0} is large than PartCount", slotId);
    // try_emplace would leave an existing entry as it is, so the old part has to go first; its
    // remembered type goes with it.
    _partDictionary.erase(slotId);
    if (uniqueId != 0) _partDictionary.try_emplace(slotId, slotId, uniqueId);
}

void PartModule::RemovePart(int slotId) {
    if (slotId > s_MaxPartCount)
        return Debug::LogWarningFormat("RemovePart fail slotId{0} is large than PartCount", slotId);
    _partDictionary.erase(slotId);
}

const EquipPartInfo* PartModule::GetPart(int slotId) const {
    const auto found = _partDictionary.find(slotId);
    // The map does not move its entries, so the pointer holds until this slot is replaced, removed
    // or cleared.
    return found == _partDictionary.end() ? nullptr : &found->second;
}

std::vector<EquipPartInfo> PartModule::GetEquipPartList() const {
    std::vector<EquipPartInfo> list;
    for (const auto& [slot, part] : _partDictionary) list.push_back(part);
    return list;
}

int PartModule::GetPartAmount(PartType partType) const {
    return int(std::ranges::count(_partDictionary, int(partType), [](auto& slot) { return slot.second.PartType(); }));
}

const EquipPartInfo* PartModule::FindByUniqueId(int uId) const {
    for (const auto& [slot, part] : _partDictionary)
        if (part.UniqueID == uId) return &part;
    return nullptr;
}

int PartModule::GetSlotIdx(int uId) const {
    const EquipPartInfo* const part = FindByUniqueId(uId);
    return part ? part->SlotID : 0;
}

void PartModule::GetAttribute(int uId, Attributes& sums) {
    const MilitaryParts* const parts = ReadyMilitaryParts();
    if (!parts) return;
    if (const auto part = parts->GetPart(uId))
        sums[part->abilityType] += part->abilityValue;
    else
        Debug::LogWarningFormat("PartModule Get EquipPart UniqueId:{0} From MilitarySystem fail!", uId);
}

PartModule::Attributes PartModule::GetAttribute(std::span<const int> equipPartList) {
    Attributes sums;
    for (const int uId : equipPartList) GetAttribute(uId, sums);
    return sums;
}

PartModule::Attributes PartModule::GetAttribute() const {
    Attributes sums;
    for (const auto& [slot, part] : _partDictionary) GetAttribute(part.UniqueID, sums);
    return sums;
}

// Sorts the parts into two lists. With part 10 in slot 1 and 20 in slot 2, asking for part 30 in
// slot 2 gives exchanged {30, 20} and equipped {10, 30}. The totals come from equipped, the list
// of abilities from exchanged, where an ability that both parts share appears once.
PartModule::Difference PartModule::GetDifferAttribute(int slotId, int uniqueId) const {
    std::vector<int> exchanged{uniqueId}, equipped;
    for (const auto& [slot, part] : _partDictionary) (slot == slotId ? exchanged : equipped).push_back(part.UniqueID);
    equipped.push_back(uniqueId);

    Difference difference{GetAttribute(equipped), {}};
    for (const auto& [abilityType, value] : GetAttribute(exchanged)) difference.differRefValue.push_back(abilityType);
    return difference;
}

}  // namespace GameLogic
