/*
 * Gathers the ids and qualities of a ship's four shown parts from battle data or from part
 * objects, fills in basic ones for zeros, and looks them up by kind. ForEachPartOf pairs each kind
 * with its two fields; the constructors, HandleDefaultValue and PartOf all go through it.
 */
#include "ships/scene/models/AvatarConfig.h"

#include "battle/BattleTypes.h"
#include "battle/driver/armies/BattlePartInfo.h"
#include "ships/parts/PartInfoBind.h"
#include "tables/ships/ShipTypes.h"

namespace {

// The visitor gets references, so it can write straight into the fields; auto& also accepts the
// const config of PartOf.
void ForEachPartOf(auto& config, const auto& visit) {
    using enum GameLogic::PartType;
    visit(Weapon, config.weaponPartID, config.weaponPartQuality);
    visit(Armor, config.armorPartID, config.armorPartQuality);
    visit(Engine, config.enginePartID, config.enginePartQuality);
    visit(Other, config.otherPartID, config.otherPartQuality);
}

}  // namespace

AvatarConfig::AvatarConfig(const GameLogic::BattlePartInfo& parts) {
    ForEachPartOf(*this,
                  [&](GameLogic::PartType type, int& id, int& quality) { parts.GetPartData(type, id, quality); });
}

AvatarConfig::AvatarConfig(std::span<const std::shared_ptr<PartInfoBind>> parts) {
    ForEachPartOf(*this, [&](GameLogic::PartType type, int& id, int& quality) {
        // No break here, so a later match overwrites an earlier one. The kinds are compared by
        // number, which needs both enums to number them alike.
        for (const auto& part : parts)
            if (part && int(part->Type) == int(type)) {
                id = part->Id;
                quality = part->Quality();
            }
    });
}

void AvatarConfig::HandleDefaultValue(GameLogic::UnitType unitType) {
    ForEachPartOf(*this, [unitType](GameLogic::PartType type, int& id, int& quality) {
        if (quality == 0) quality = int(ItemQualityLevel::Common);
        if (id == 0) id = DefaultPartID(unitType, type);
    });
}

AvatarConfig::Part AvatarConfig::PartOf(GameLogic::PartType partType) const {
    Part found;
    ForEachPartOf(*this, [&](GameLogic::PartType type, int id, int quality) {
        if (type == partType) found = {id, quality};
    });
    return found;
}

int AvatarConfig::DefaultPartID(GameLogic::UnitType unitType, GameLogic::PartType partType) {
    using GameLogic::PartType, GameLogic::UnitType;
    constexpr UnitType ByTens[] = {UnitType::Submarine, UnitType::Destroyer, UnitType::AircraftCarrier,
                                   UnitType::Battleship};
    constexpr PartType ByOnes[] = {PartType::Weapon, PartType::Armor, PartType::Other, PartType::Engine};
    // The places in the arrays make the digits, so their order must not change: Destroyer and
    // Armor, both at index 1, give 10 * 2 + 1 + 1 = 22. For a value not listed, find returns the
    // end, the index equals the array's size, and the result is 0.
    const auto tens = std::ranges::find(ByTens, unitType) - ByTens, ones = std::ranges::find(ByOnes, partType) - ByOnes;
    return tens < std::ssize(ByTens) && ones < std::ssize(ByOnes) ? int(10 * (tens + 1) + ones + 1) : 0;
}
