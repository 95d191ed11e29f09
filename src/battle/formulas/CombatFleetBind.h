#pragma once

#include <string>

#include "battle/CampType.h"
#include "battle/formulas/Wrapping.h"
#include "tables/ships/ShipSettings.h"

/// A fleet of a battle that the world map shows.
struct CombatFleetBind {
    std::string playerName;
    int shipId = 0;
    int oriFleetSize = 0;
    int fleetSize = 0;
    int durable = 0;  ///< hit points of one ship
    int shipPower = 0;
    GameLogic::CampType campType{};
    int nowHp = 0;

    int MaxHP() const { return GameLogic::WrappingProduct(oriFleetSize, durable); }
    /// A value of EShipType; 1 for an unknown ship.
    int shipType() const {
        const TableManager::ShipSetting* const row = TableManager::ShipSettings::Get(shipId);
        return row ? row->Type : 1;
    }
    void InitRound() { nowHp = GameLogic::WrappingProduct(fleetSize, durable); }
};
