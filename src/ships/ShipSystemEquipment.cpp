// The parts that the ships carry.

#include "core/types/Saturate.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/ShipEvents.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "ships/ShipSystem.h"
#include "ships/parts/MilitarySystem.h"
#include "ships/parts/PartInfoBind.h"
#include "tables/ships/PartSettings.h"

void ShipSystem::RequestEquipment() {
    HOTFIX(RequestEquipment);
    Load<Wire::MSG_CL2GS_EQUIPMENT_REQUEST>();
}

void ShipSystem::OnEquipment(const Wire::MSG_GS2CL_EQUIPMENT_RESPONSE& response) {
    HOTFIX(OnEquipment, response);
    _isEquipmentReady = true;
    CheckReady();
    // The position of a list gives the ship type, counting up from ESubmarine, and the position of
    // a part in its list gives the slot. The third id of the second list thus goes to the type one
    // above ESubmarine, in slot 2. The values of EShipType have to keep the order of the lists.
    int type = int(EShipType::ESubmarine);
    for (const auto& equipment : response.shipEquipmentInfo) {
        int slotId = 0;
        for (const int partId : equipment->equipmentList) _shipEquipment.AddPart(EShipType(type), slotId++, partId);
        ++type;
    }
    usedEventSystem().SendEvent(RefreshAllEquip::Allocate());
}

void ShipSystem::RequestEquipmentEquip(EShipType type, int slotId, int uniqueId) {
    HOTFIX(RequestEquipmentEquip, type, slotId, uniqueId);
    if (!_isFitting) _shipEquipment.DropAllTempParts();  // they will never be answered
    _isFitting.Begin();
    // OnEquip learns only the result from the answer, so what was asked for has to wait in this
    // queue until then.
    _shipEquipment.QueueTempPart({type, slotId, uniqueId});
    const auto request = std::make_shared<Wire::MSG_CL2GS_EQUIPMENT_EQUIP_REQUEST>();
    request->nShipType = int(type);
    request->nSlotId = slotId;
    request->nPartId = uniqueId;
    SendAndShowLoadingMask(request, EMsgType::MSG_GS2CL_EQUIPMENT_EQUIP_RESPONSE);
}

void ShipSystem::RequestUnEquipment(int partId) {
    HOTFIX(RequestUnEquipment, partId);
    // The slot is the part's type less 1, and the id 0 empties it: for a part of type 3 the
    // request clears slot 2. An id that the table lacks sends nothing.
    if (const auto* const part = TableManager::PartBaseSettings::Get(partId))
        RequestEquipmentEquip(EShipType(part->Ship), part->Type - 1, 0);
}

void ShipSystem::OnEquip(const Wire::MSG_GS2CL_EQUIPMENT_EQUIP_RESPONSE& response) {
    HOTFIX(OnEquip, response);
    using CommonUtility::EventSystem::EventSystem;
    // A refusal has to use up its waiting part too, or the next success would be credited to the
    // wrong one.
    if (response.nResult != EErrorCode::eEC_Success) return _shipEquipment.DropTempPart();
    if (const auto done = _shipEquipment.AddTempPart())
        usedEventSystem().SendEvent(RefreshEquipPartEvent::Allocate(*done), EventSystem::ForceNow);
}

std::vector<std::shared_ptr<PartInfoBind>> ShipSystem::GetFittedParts(EShipType type) {
    HOTFIX(GetFittedParts, type);
    std::vector<std::shared_ptr<PartInfoBind>> parts;
    const auto* const military = GetOtherSystem<MilitarySystem>();
    // A type without an entry gives an empty list and never reaches the dereference below.
    if (!military || !_shipEquipment.GetAllShipEquipmentInfo().contains(type)) return parts;
    // Ids for which MilitarySystem has no part are left out, so the list can be shorter than the
    // fitted slots.
    for (const auto& fitted : _shipEquipment.GetShipEquipmentInfo(type)->GetEquipPartList())
        if (auto part = military->GetPart(fitted.UniqueID)) parts.push_back(std::move(part));
    return parts;
}

bool ShipSystem::IsPartInUse(int uId) const {
    HOTFIX(IsPartInUse, uId);
    return _shipEquipment.IsPartInUse(uId);
}

EShipType ShipSystem::GetPartUseInShipType(int uId) const {
    HOTFIX(GetPartUseInShipType, uId);
    return _shipEquipment.GetPartUseInShipType(uId);
}

void ShipSystem::RemoveAllEquipPart() {
    HOTFIX(RemoveAllEquipPart);
    _shipEquipment.RemoveAllEquipPart();
}

int ShipSystem::AllPartPower() {
    HOTFIX(AllPartPower);
    // Summed in 64 bits, since two parts of 1,500,000,000 would already overflow an int; the total
    // is brought into range only at the end.
    std::int64_t power = 0;
    if (const auto* const military = GetOtherSystem<MilitarySystem>())
        for (const auto& part : military->Parts()) power += part->Power();
    return Core::Saturate(power);
}

std::map<EShipType, int> ShipSystem::GetShipPartPowerDict() {
    HOTFIX(GetShipPartPowerDict);
    std::map<EShipType, int> powers;
    for (const auto& [type, equipment] : _shipEquipment.GetAllShipEquipmentInfo()) {
        std::int64_t power = 0;
        for (const auto& part : GetFittedParts(type)) power += part->Power();
        powers[type] = Core::Saturate(power);
    }
    return powers;
}
