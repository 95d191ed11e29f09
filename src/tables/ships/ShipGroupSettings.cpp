/*
 * Binds the columns of the tables for computer-controlled ship groups, for stage battle values and
 * for ship models, and turns a group's flat columns into part records. PartInSlot maps a slot
 * number to its three columns. GetPartInfo, which also needs the part's PartBase row, and GetPart,
 * which does not, both start from it, and GetArmyEquipmentUnit gathers GetPart's records for a
 * whole ship.
 */
#include "tables/ships/ShipGroupSettings.h"

#include "protocol/messages/Records.h"
#include "ships/parts/PartViewInitData.h"
#include "tables/NamedValue.h"
#include "tables/RowReference.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/ShipSettings.h"

namespace TableManager {

namespace {

// Size of the array in PartInSlot, its range check and the loop in GetArmyEquipmentUnit. Raising
// it without adding an entry to that array would give the new slot a zeroed part, which GetPart
// reports as an empty slot.
constexpr int SlotCount = 5;

}  // namespace

// Each entry ties a column name to a member of the row. A third element links the value to the
// table or the enum that it refers to, so the part columns name PartBase rows and the quality
// columns ItemQualityLevel values.
ShipGroupSettings::ShipGroupSettings()
    : Table("ShipGroup.bytes", {{"ShipGroupID", &Row::ShipGroupID},
                                {"ShipID", &Row::ShipID, ShipSettings::Has},
                                {"Amount", &Row::Amount},
                                {"Weapon", &Row::Weapon, PartBaseSettings::Has},
                                {"WeaponLevel", &Row::WeaponLevel},
                                {"WeaponQuality", &Row::WeaponQuality, IsNamed<ItemQualityLevel>},
                                {"ArmorPart", &Row::ArmorPart, PartBaseSettings::Has},
                                {"ArmorLevel", &Row::ArmorLevel},
                                {"ArmorQuality", &Row::ArmorQuality, IsNamed<ItemQualityLevel>},
                                {"Engine", &Row::Engine, PartBaseSettings::Has},
                                {"EngineLevel", &Row::EngineLevel},
                                {"EngineQuality", &Row::EngineQuality, IsNamed<ItemQualityLevel>},
                                {"Bridge", &Row::Bridge, PartBaseSettings::Has},
                                {"BridgeLevel", &Row::BridgeLevel},
                                {"BridgeQuality", &Row::BridgeQuality, IsNamed<ItemQualityLevel>},
                                {"Support", &Row::Support, PartBaseSettings::Has},
                                {"SupportLevel", &Row::SupportLevel},
                                {"SupportQuality", &Row::SupportQuality, IsNamed<ItemQualityLevel>},
                                {"MaxHP", &Row::MaxHP},
                                {"Attack", &Row::Attack},
                                {"Defense", &Row::Defense},
                                {"Accuracy", &Row::Accuracy},
                                {"Dodge", &Row::Dodge},
                                {"Critical", &Row::Critical},
                                {"AntiCritical", &Row::AntiCritical},
                                {"CriticalDamageRate", &Row::CriticalDamageRate},
                                {"DamageAddRate", &Row::DamageAddRate},
                                {"DamageReduceRate", &Row::DamageReduceRate},
                                {"PenetrationRate", &Row::PenetrationRate},
                                {"Detect", &Row::Detect},
                                {"Antidetect", &Row::Antidetect}}) {}

const ShipGroupSetting* ShipGroupSettings::GetSetting(int shipId, int amount) {
    // The row has to be bound by reference, because its address is the result. The pointer leads
    // into the table and is not the caller's to delete.
    for (const Row& row : GetAll())
        if (row.ShipID == shipId && row.Amount == amount) return &row;
    return nullptr;
}

std::optional<ShipGroupSetting::Part> ShipGroupSetting::PartInSlot(int slot) const {
    // The position in this array is the slot number, so the order must not change. Slots count
    // from 0 while EPartType counts from 1: the weapon is slot 0, but eWeapon is 1.
    const Part parts[SlotCount] = {{Weapon, WeaponLevel, WeaponQuality},
                                   {ArmorPart, ArmorLevel, ArmorQuality},
                                   {Engine, EngineLevel, EngineQuality},
                                   {Bridge, BridgeLevel, BridgeQuality},
                                   {Support, SupportLevel, SupportQuality}};
    // Negative numbers are caught here too, before the number is used as an index.
    if (slot < 0 || slot >= SlotCount) return {};
    return parts[slot];
}

bool ShipGroupSetting::GetPartInfo(int partIndex, PartViewInitData& initData) const {
    const std::optional<Part> part = PartInSlot(partIndex);
    // The result is null for a slot number outside the range as well as for an id without a
    // PartBase row, so one test below covers both.
    const PartBaseSetting* const setting = part ? PartBaseSettings::Get(part->id) : nullptr;
    // The order differs from Part, which has the level before the quality: a part of level 3 and
    // quality 5 is passed on as 5, then 3. On failure initData keeps what the caller had in it.
    if (setting) initData = {setting, part->quality, part->level};
    return setting != nullptr;
}

// Copies the columns without looking the id up in PartBase, so a record alone does not prove that
// the part exists. Each call makes a new record, which the caller may change without touching the
// row.
std::shared_ptr<Wire::PartInfo> ShipGroupSetting::GetPart(int slot) const {
    const std::optional<Part> part = PartInSlot(slot);
    if (!part) return nullptr;
    auto info = std::make_shared<Wire::PartInfo>();
    info->id = part->id;
    info->quality = part->quality;
    info->enhancementLevel = part->level;
    return info;
}

std::shared_ptr<Wire::ArmyEquipmentUnit> ShipGroupSetting::GetArmyEquipmentUnit() const {
    auto equipment = std::make_shared<Wire::ArmyEquipmentUnit>();
    // The position in the list is the slot number. Empty slots are added as well, since leaving
    // one out would move the later parts into the wrong slots.
    for (int slot = 0; slot < SlotCount; ++slot) equipment->equipmentLists.push_back(GetPart(slot));
    if (const ShipSetting* ship = ShipSettings::Get(ShipID))
        equipment->shipType = ship->Type;
    else
        LogMissing("Ship id: {0}, not exist in Ship.xlsx", ShipID, CommonUtility::LogTag::Designer);
    // An unknown ship is only logged: the parts are still returned, and shipType keeps the value
    // that a new record has.
    return equipment;
}

ShipPVESettings::ShipPVESettings()
    : Table("ShipPVE.bytes", {{"Ship2ID", &Row::Ship2ID, ShipSettings::Has},
                              {"Speed", &Row::Speed},
                              {"BodySize", &Row::BodySize},
                              {"Cooldown", &Row::Cooldown},
                              {"SearchRange", &Row::SearchRange},
                              {"WarnRange", &Row::WarnRange},
                              {"AttackRange", &Row::AttackRange},
                              {"Detect", &Row::Detect},
                              {"Antidetect", &Row::Antidetect}}) {}

ShipResourcesSettings::ShipResourcesSettings()
    : Table("ShipResources.bytes",
            {{"ShipResourcesID", &Row::ShipResourcesID}, {"Path", &Row::Path}, {"Path_S", &Row::Path_S}}) {}

}  // namespace TableManager
