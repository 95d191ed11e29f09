/*
 * Reads a stored battle setup from JSON into an AllArmysScriptableObject and registers that reader
 * for the asset's extension. ReadMembers walks the names of a stored record, finds the matching
 * member and calls the Read overload for its type. For counted records Read allocates the object
 * and goes on to its ReadRecord, which lists the names and calls ReadMembers again, so armies,
 * fleets and buildings are read by recursion. A new record type needs a ReadRecord, and a new kind
 * of value needs a Read.
 */
#include "battle/simulator/AllArmysScriptableObject.h"

#include <nlohmann/json.hpp>

#include "core/text/DescribedValue.h"
#include "engine/assets/AssetReaders.h"

namespace {

using Utility::MemoryManagement::Counted;
using StoredValue = Core::DescribedValue<nlohmann::json>;

/// Each member is a pair of its name and its place in the record.
template <class Record, class... Members>
void ReadMembers(const StoredValue& stored, Record& record, const Members&... members);

// Declared ahead because ReadMembers finds only the overloads in this unnamed namespace that stand
// before its body, while the definition of this one comes after it.
void Read(const StoredValue& stored, BattleInfoResponse& info);
void Read(const StoredValue& stored, int& number) {
    number = stored.Rounded();
}
void Read(const StoredValue& stored, float& number) {
    number = stored.Float();
}
void Read(const StoredValue& stored, std::string& text) {
    text = stored.Text();
}
void Read(const StoredValue& stored, GameLogic::CampType& camp) {
    // Only 0 gives the attacker. Any other number, such as 1 or 7, gives the defender.
    camp = stored.Rounded() == 0 ? GameLogic::CampType::Attacker : GameLogic::CampType::Defender;
}
void Read(const StoredValue& stored, std::vector<int>& numbers) {
    numbers = stored.List([](const StoredValue& number) { return number.Rounded(); });
}

void ReadRecord(const StoredValue& stored, SuppressRateBind& rate) {
    ReadMembers(stored, rate, std::pair("id", &SuppressRateBind::id), std::pair("value", &SuppressRateBind::value));
}

// Holds the names that fleets and buildings share. The caller's own pairs are added at the end, so
// all of them are matched in one walk and a name from either group is accepted.
template <class Bind, class... Members>
void ReadUnit(const StoredValue& stored, Bind& bind, const Members&... members) {
    ReadMembers(stored, bind, std::pair("Attack", &Bind::Attack), std::pair("Defense", &Bind::Defense),
                std::pair("Durable", &Bind::Durable), std::pair("Accuracy", &Bind::Accuracy),
                std::pair("Dodge", &Bind::Dodge), std::pair("Critical", &Bind::Critical),
                std::pair("AntiCritical", &Bind::AntiCritical), std::pair("DamageAddRate", &Bind::DamageAddRate),
                std::pair("DamageReduceRate", &Bind::DamageReduceRate),
                std::pair("CriticalDamageRate", &Bind::CriticalDamageRate),
                std::pair("PenetrationRate", &Bind::PenetrationRate), std::pair("Detect", &Bind::Detect),
                std::pair("serialIdx", &Bind::serialIdx), members...);
}

void ReadRecord(const StoredValue& stored, FleetBind& fleet) {
    ReadUnit(stored, fleet, std::pair("shipId", &FleetBind::shipId), std::pair("fleetSize", &FleetBind::fleetSize),
             std::pair("oriFleetSize", &FleetBind::oriFleetSize), std::pair("BattleSpeed", &FleetBind::BattleSpeed),
             std::pair("Antidetect", &FleetBind::Antidetect));
}

void ReadRecord(const StoredValue& stored, BuildingBind& building) {
    ReadUnit(stored, building, std::pair("ownerForce", &BuildingBind::ownerForce),
             std::pair("tableId", &BuildingBind::tableId), std::pair("ammoCount", &BuildingBind::ammoCount));
}

// The lists here hold plain numbers or counted records according to the member's type, which alone
// decides the overload.
void ReadRecord(const StoredValue& stored, ArmyEquipmentUnitBind& parts) {
    ReadMembers(stored, parts, std::pair("shipType", &ArmyEquipmentUnitBind::shipType),
                std::pair("equipmentList", &ArmyEquipmentUnitBind::equipmentList),
                std::pair("randomAbilityId", &ArmyEquipmentUnitBind::randomAbilityId),
                std::pair("equipQuality", &ArmyEquipmentUnitBind::equipQuality));
}

// Fleets, equipment and rates are nested records, so each entry comes back through Read to a
// ReadRecord above. The names must match the stored ones exactly, capitals included.
void ReadRecord(const StoredValue& stored, ArmyBind& army) {
    ReadMembers(stored, army, std::pair("playerName", &ArmyBind::playerName),
                std::pair("CampType", &ArmyBind::CampType), std::pair("slotId", &ArmyBind::slotId),
                std::pair("Fleets", &ArmyBind::Fleets), std::pair("ArmyEquipmentUnits", &ArmyBind::ArmyEquipmentUnits),
                std::pair("suppressRate", &ArmyBind::suppressRate));
}

// Puts a newly allocated record in place of the old one. Members that the stored data does not
// name keep what AllocateSelf gave them. Overloads of ReadRecord have to stand above this template
// to be found by it.
template <class Record>
void Read(const StoredValue& stored, Counted<Record>& record) {
    record = Record::AllocateSelf();
    ReadRecord(stored, *record);
}
template <class Record>
void Read(const StoredValue& stored, std::vector<Counted<Record>>& records) {
    // Replaces the whole vector, with one new record for each stored item.
    records = stored.List([](const StoredValue& item) {
        Counted<Record> record;
        Read(item, record);
        return record;
    });
}

// The stored data leads the walk, not the list of members: a member that is missing there is left
// untouched, and no error is raised for it here.
template <class Record, class... Members>
void ReadMembers(const StoredValue& stored, Record& record, const Members&... members) {
    stored.Each([&](const StoredValue& name, const StoredValue& value) {
        const auto take = [&](const auto& member) {
            if (!name.Is(member.first)) return false;
            // The pointer to member picks the field in this record, and its type picks the
            // overload of Read.
            Read(value, record.*member.second);
            return true;
        };
        // The fold stops at the first pair whose name fits. For "id" in a SuppressRateBind the
        // first pair takes the value and "value" is not tried; a name that no pair takes is
        // refused.
        if (!(take(members) || ...)) value.Refuse("is no field of the record");
    });
}

void Read(const StoredValue& stored, BattleInfoResponse& info) {
    ReadMembers(stored, info, std::pair("attacker", &BattleInfoResponse::attacker),
                std::pair("defender", &BattleInfoResponse::defender),
                std::pair("reinforce", &BattleInfoResponse::reinforce),
                std::pair("runtimeInvolve", &BattleInfoResponse::runtimeInvolve),
                std::pair("allBuildings", &BattleInfoResponse::allBuildings));
}

// Initialising this constant is what registers the reader. Its value is not read afterwards, hence
// the attribute.
[[maybe_unused]] const bool readsBattleInfo = Engine::AssetReaders::Add<AllArmysScriptableObject>(
    {AllArmysScriptableObject::Extension}, [](const Engine::AssetFile& file) -> std::shared_ptr<Engine::Asset> {
        const auto json = StoredValue::Parse(file.content, file.path);
        auto asset = std::make_shared<AllArmysScriptableObject>();
        // At the top level battleInfoResult is the one name accepted. The file's path goes along
        // with the value as its description.
        ReadMembers(StoredValue(json, file.path), *asset,
                    std::pair("battleInfoResult", &AllArmysScriptableObject::battleInfoResult));
        return asset;
    });

}  // namespace
