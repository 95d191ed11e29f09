#pragma once

#include <string_view>

#include "battle/UnitType.h"
#include "battle/units/records/BaseSetting.h"

namespace TableManager {
class ShipPVESetting;
class ShipSetting;
}  // namespace TableManager

namespace GameLogic {

/// What every kind of ship takes from its row. The texts lie in the row.
class BaseShipSetting : public BaseSetting {
public:
    /// From the Type of a ship row. An unknown one is logged and taken for a submarine.
    static UnitType GetUnitTypeByShipType(int type);
    /// The ShipResources row of a kind; 0 for what is no ship.
    static int GetShipResourceIDByShipType(UnitType type);

    /// Fills the setting and gives the info the setting of its weapon. Throws when the info is no ship's or a row is
    /// missing.
    void Initialize(ISettingFactory& factory, IUnitInfo& info);
    void InitializeSettingData(const TableManager::ShipSetting& row, bool isClient);
    /// Stages have speeds and ranges of their own. The speed goes into the info's stat block too.
    void RefreshPVESettingData(const TableManager::ShipPVESetting& row, ShipInfo& info);

    UnitType Type{};
    int Level = 0;
    int MaxHP = 0, Attack = 0, Defense = 0, Dodge = 0;
    float Accuracy = 0, CriticalRate = 0, DamageReduceRate = 0;
    float SuppressRateSUB = 0, SuppressRateDS = 0, SuppressRateAC = 0, SuppressRateBT = 0;

    float Speed = 0;
    float BattleSuperSpeed = 0;  ///< on top of the battle speed
    int SteerAngle = 0;          ///< degrees
    float BodySize = 0;          ///< a radius

    float Cooldown = 0;  ///< seconds
    float SearchRange = 0, WarnRange = 0, AttackRange = 0;
    // The firing arcs, in degrees from the heading: where each begins and how wide it is.
    int StartAngleRight = 0, AttackAngleRight = 0;
    int StartAngleLeft = 0, AttackAngleLeft = 0;
    int StartAngleHead = 0, AttackAngleHead = 0;

    std::string_view Name, ShipBasicInfo, ShipTypeInfo;
    int ShipResources = 0, IconResources = 0, IconResources2 = 0;

protected:
    /// The last step of Initialize: the settings of what the ship fires.
    virtual void InitializeWeapons(ISettingFactory& factory, ShipInfo& info, const TableManager::ShipSetting& row);
};

}  // namespace GameLogic
