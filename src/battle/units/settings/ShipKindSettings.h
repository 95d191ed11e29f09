#pragma once

#include "battle/maths/Vector3.h"
#include "battle/units/base/Weapon.h"
#include "battle/units/settings/AirplaneSetting.h"
#include "battle/units/settings/BaseShipSetting.h"

namespace GameLogic {

class SubmarineSetting final : public BaseShipSetting {};
using SubmarineServerSetting = SubmarineSetting;
using SubmarineClientSetting = SubmarineSetting;

class BattleShipSetting final : public BaseShipSetting {};
using BattleShipServerSetting = BattleShipSetting;
using BattleShipClientSetting = BattleShipSetting;

class WorkerSetting final : public BaseShipSetting {
public:
    /// What every worker fires, whatever its info said.
    static constexpr int WeaponId = 90020;

private:
    void InitializeWeapons(ISettingFactory& factory, ShipInfo& info, const TableManager::ShipSetting& row) override;
};
using WorkerServerSetting = WorkerSetting;
using WorkerClientSetting = WorkerSetting;

/// A destroyer's weapon part may add shots at the enemies around its target.
class DestroyerSetting final : public BaseShipSetting {
public:
    float multiAttackRate = 0;    ///< their share of the damage
    int multiAttackCount = 0;     ///< how many at most
    float multiAttackRanege = 0;  ///< around the target
    Handle<WeaponSetting> subWeaponSetting;

private:
    void InitializeWeapons(ISettingFactory& factory, ShipInfo& info, const TableManager::ShipSetting& row) override;
};
using DestroyerServerSetting = DestroyerSetting;
using DestroyerClientSetting = DestroyerSetting;

class AirCraftCarrierSetting final : public BaseShipSetting {
public:
    Handle<GameLogic::AirplaneSetting> AirplaneSetting;
    Vector3 shipApronOffset;  ///< x to the right of the hull, z ahead

private:
    void InitializeWeapons(ISettingFactory& factory, ShipInfo& info, const TableManager::ShipSetting& row) override;
};
using AirCraftCarrierServerSetting = AirCraftCarrierSetting;
using AirCraftCarrierClientSetting = AirCraftCarrierSetting;

}  // namespace GameLogic
