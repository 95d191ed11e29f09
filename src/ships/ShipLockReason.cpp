/*
 * Finds the first unmet condition for building or upgrading a ship and turns it into text. The
 * kind of work is shared state, so SetShipManufactureType has to come before GetReason whenever it
 * changes.
 */
#include "ships/ShipLockReason.h"

#include "engine/loop/Runtime.h"
#include "tables/GameSources.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/ships/ShipSettings.h"

namespace {

struct AskedWork {
    ShipManufactureType _shipManufactureType = ShipManufactureType::Produce;
};

}  // namespace

void ShipLockReason::SetShipManufactureType(ShipManufactureType manufactureType) {
    Engine::Service<AskedWork>()._shipManufactureType = manufactureType;
}

std::string ShipLockReason::GetReason(int shipId) {
    const bool isUpgrade = Engine::Service<AskedWork>()._shipManufactureType == ShipManufactureType::Upgrade;
    // An upgrade is judged by the next level's row: ship 203 asks for 204. At the top level that
    // row is missing and the answer is empty.
    const auto* const ship = TableManager::ShipSettings::Get(isUpgrade ? shipId + 1 : shipId);
    if (!ship) return {};
    const auto* const requirement = isUpgrade ? ship->RequirementSetting2() : ship->RequirementSetting1();
    const auto* const unmet = requirement ? TableManager::FirstUnmet(requirement->GetConditionList()) : nullptr;
    const auto& textOf = Engine::Service<TableManager::GameSources>().requirementText;
    return unmet && textOf ? textOf(unmet->Type, unmet->Value1, unmet->Value2) : "";
}
