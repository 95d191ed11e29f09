#pragma once

namespace TableManager {
class ShipGroupSetting;
}

/// Of a stack of the enemy's ships with its parts, as the player would reckon his own.
int GetShipGroupPower(const TableManager::ShipGroupSetting& group);
