/*
 * Makes battle units for display without a fight. The constructor sets up one battle module on a
 * small sea chart. Ships and Tower each fill in an info object and pass it to Make, which gets a
 * setting for it and has the unit factory create the unit. The units share that module and its
 * running index.
 */
#pragma once

#include "battle/driver/armies/BattlePartInfo.h"
#include "battle/formulas/FleetBind.h"
#include "battle/module/BattleModule.h"
#include "battle/navigation/NAVMeshSystem.h"
#include "battle/navigation/SeaChart.h"
#include "battle/units/factories/UnitFactory.h"
#include "battle/units/settings/BaseBuildingInfo.h"
#include "battle/units/settings/BaseShipSetting.h"
#include "battle/units/settings/SettingFactory.h"
#include "battle/units/settings/ShipInfo.h"
#include "tables/ships/ShipGroupSettings.h"

/// Units for windows to show, in a battle that stands still and ends with the engine: `Engine::Service<SampleUnits>()`.
class SampleUnits {
public:
    SampleUnits() {
        // The module draws its indices from the counter that Make reads. The lambda holds this, so
        // the object must stay where it was constructed.
        _module.s_Index = [this] { return _nextIndex++; };
        _module.Init(100, 10, 3, 30);
        // The mesh has to be stored under SeaId before the module is pointed to that id.
        NAVMeshSystem::BuildNAVMesh(SeaId, SeaChart::FromPicture("square 40\n..\n..\n").ToBytes());
        _module.SetNAVMeshID(SeaId);
        _module.SetShipAvoidanceMethod(GameLogic::FieldQuery::CAMethod::RecastNavigation);
    }
    ~SampleUnits() {
        // The reverse of the setup: the module is disposed of before the mesh it uses is removed.
        _module.Dispose();
        NAVMeshSystem::RemoveNAVMeshData(SeaId);
    }

    /// Not for carriers, which need planes.
    GameLogic::Handle<GameLogic::IUnit> Ships(const TableManager::ShipGroupSetting& group) {
        const auto info = _module.Context().Make<GameLogic::ShipInfo>();
        info->TableId = group.ShipID;
        // The whole-number division leaves the ship type: 402 / 100 gives 4. The camp is not set
        // here, so a caller that needs one sets it on the finished unit, whereas Tower makes a
        // defender.
        info->UnitType = GameLogic::BaseShipSetting::GetUnitTypeByShipType(group.ShipID / 100);
        info->FleetSize = group.Amount;
        info->MaxHp = 5400;
        info->PartModule = GameLogic::BattlePartInfo::Allocate(GameLogic::UnitType::Worker);
        info->ShipBattleAbility = FleetBindAbility::AllocateSelf();
        info->ShipBattleAbility->Attack = 120;
        info->ShipBattleAbility->Defense = 80;
        info->ShipBattleAbility->Detect = 12;
        return Make(info);
    }
    GameLogic::Handle<GameLogic::IUnit> Tower(int id) {
        const auto info = _module.Context().Make<GameLogic::BaseBuildingInfo>();
        info->TableId = id;
        info->UnitType = GameLogic::UnitType::BattleBuilding;
        info->CampType = GameLogic::CampType::Defender;
        info->MaxHp = 900;
        info->BuildingBattleAbility.emplace().Attack = 75;
        return Make(info);
    }

private:
    GameLogic::Handle<GameLogic::IUnit> Make(const GameLogic::Handle<GameLogic::IUnitInfo>& info) {
        // Reads the counter without advancing it; it moves on only when s_Index is called.
        info->Id = _nextIndex;
        return GameLogic::Handle<GameLogic::IUnit>(_units.CreateUnit(info, _settings.CreateSetting(*info)));
    }

    static constexpr int SeaId = 4242;

    int _nextIndex = 1;
    // The unit factory is constructed from the module, so the module has to be declared before it.
    // Destruction runs the other way round, and the factory goes first.
    GameLogic::BattleModule _module;
    GameLogic::ServerUnitFactory _units{_module};
    GameLogic::ServerSettingFactory _settings;
};
