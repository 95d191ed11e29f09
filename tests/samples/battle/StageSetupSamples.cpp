#include "app/subsystems/SystemManagerExtension.h"
#include "battle/driver/armies/BattlePartInfo.h"
#include "battle/formulas/FleetBind.h"
#include "battle/module/BattleModule.h"
#include "battle/navigation/NAVMeshSystem.h"
#include "battle/navigation/SeaChart.h"
#include "battle/scene/hud/BattleWindowData.h"
#include "battle/stage/setup/AerialViewController.h"
#include "battle/stage/setup/BaseUnitInfoView.h"
#include "battle/stage/setup/StageFleetSave.h"
#include "battle/stage/setup/StageFleetUI.h"
#include "battle/units/factories/UnitFactory.h"
#include "battle/units/settings/BaseBuildingInfo.h"
#include "battle/units/settings/BaseShipSetting.h"
#include "battle/units/settings/SettingFactory.h"
#include "battle/units/settings/ShipInfo.h"
#include "engine/device/StoredSettings.h"
#include "player/system/PlayerSystem.h"
#include "samples/Sample.h"
#include "tables/ships/ShipGroupSettings.h"
#include "world/fleets/editors/CaptainCrew.h"

namespace {

StageFleetUI& OpenFleet(Samples::Stage& stage, int stageId, const std::array<int, 5>& captains) {
    stage.LogIn([](Standin::Player& player) { Standin::HireCrew(player, {4, 9, 12, 6, 2, 1, 20}); });
    const auto data = std::make_shared<StageFleetUIData>();
    const auto save = std::make_shared<StageFleetSave>();
    save->captains = captains;
    data->stageId = stageId;
    data->save = save;
    return stage.Open<StageFleetUI>(UIName::StageFleetUI, data);
}

/// The enemies of a stage, in a battle that ends with this object.
class Enemies {
public:
    Enemies() {
        _module.s_Index = [this] { return _nextIndex++; };
        _module.Init(100, 10, 3, 30);
        NAVMeshSystem::BuildNAVMesh(SeaId, SeaChart::FromPicture("square 40\n..\n..\n").ToBytes());
        _module.SetNAVMeshID(SeaId);
        _module.SetShipAvoidanceMethod(GameLogic::FieldQuery::CAMethod::RecastNavigation);
    }
    ~Enemies() {
        _module.Dispose();
        NAVMeshSystem::RemoveNAVMeshData(SeaId);
    }

    GameLogic::Handle<GameLogic::IUnit> Ships(const TableManager::ShipGroupSetting& group) {
        const auto info = _module.Context().Make<GameLogic::ShipInfo>();
        info->TableId = group.ShipID;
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
        return GameLogic::Handle<GameLogic::IUnit>(_units.CreateUnit(info, _settings.CreateSetting(*info)));
    }

    static constexpr int SeaId = 4242;

    int _nextIndex = 1;
    GameLogic::BattleModule _module;
    GameLogic::ServerUnitFactory _units{_module};
    GameLogic::ServerSettingFactory _settings;
};

/// The aerial view of a stage with some ships and towers, of which the player has tapped one.
void Scout(Samples::Stage& stage, std::size_t tapped) {
    stage.LogIn([](Standin::Player& player) { Standin::HireCrew(player, {4, 9, 12}); });
    Engine::Service<Engine::StoredSettings>().Set(
        StageFleetSave::SettingKey,
        StageFleetSave{.playerId = GetSubsystem<PlayerSystem>()->PlayerId().Value(), .captains = {3, 2}}.ToJson());
    Enemies enemies;
    const auto data = std::make_shared<BattleInputInitData>();
    data->stageId = 3;
    for (const int group : {1022, 1032})
        data->units.push_back(enemies.Ships(*TableManager::ShipGroupSettings::Get(group)));
    for (const int tower : {101, 101, 701}) data->units.push_back(enemies.Tower(tower));
    stage.Open(UIName::BattleInputUI, data);
    auto& panel = stage.Object("_unitScout");
    panel.SetActive(true);
    GameLogic::EmptyVisibleUnitImpl tap;
    tap.SetUnit(data->units.at(tapped).Get());
    for (auto* const view : panel.GetAllInChildren<BaseUnitInfoView>(Engine::Inactive::Include))
        view->SetVisibleUnit(*stage.Window().GetInChildren<AerialViewController>(), tap);
    stage.Step(3);
    data->units.clear();
}

}  // namespace

WINDOW_SAMPLE(BattleInputUI, ship) {
    Scout(stage, 0);
}

WINDOW_SAMPLE(BattleInputUI, tower) {
    Scout(stage, 2);
}

WINDOW_SAMPLE(StageFleetUI, empty) {
    OpenFleet(stage, 1, {});
}

WINDOW_SAMPLE(StageFleetUI, chosen) {
    OpenFleet(stage, 1, {}).AutoSelectCaptain();
}
