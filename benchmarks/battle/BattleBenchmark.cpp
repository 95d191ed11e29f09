/*
 * Measures the battle simulation without a scene, in two ways. One benchmark steps a stage whose
 * units cannot sink and splits the thread's time between the units and the rest of the frame; the
 * other fights a sample battle from start to end. The split rests on two marker units around the
 * ships and towers in the module's list, whose time stamps are subtracted after each frame. Both
 * load the battle tables first.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <cmath>

#include "battle/driver/armies/BattlePartInfo.h"
#include "battle/formulas/BuildingBind.h"
#include "battle/formulas/FleetBind.h"
#include "battle/module/BattleModule.h"
#include "battle/navigation/NAVMeshSystem.h"
#include "battle/navigation/SeaChart.h"
#include "battle/samples/SampleBattle.h"
#include "battle/units/factories/UnitFactory.h"
#include "battle/units/settings/BaseBuildingInfo.h"
#include "battle/units/settings/BaseShipSetting.h"
#include "battle/units/settings/SettingFactory.h"
#include "battle/units/settings/ShipInfo.h"
#include "benchmarks/Allocations.h"
#include "benchmarks/ThreadTime.h"
#include "tables/base/TowerSettings.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/ShipSettings.h"

namespace GameLogic {
namespace {

void LoadContent() {
    // A static local is initialised once in a program, so each benchmark can call this and only
    // the first call loads. The comma gives the variable its value after the load.
    [[maybe_unused]] static const bool isLoaded = (LoadBattleData(ContentBattleData()), true);
}

/// Notes when it is stepped. With one at each end of the list, the units' time can be told from the crowd's.
class Timekeeper final : public virtual BaseUnit {
public:
    double updated = 0, lateUpdated = 0;

    void OnUpdate(float) override { updated = ThreadMilliseconds(); }
    void OnLateUpdate(float) override { lateUpdated = ThreadMilliseconds(); }

private:
    void OnCreate() override {}
    void OnDestroy() override {}
};

/// A stage on an open sea of 200 by 200 whose sides face each other in square blocks, 4 units from ship to ship. The
/// defender's towers stand in front of its ships. All are too strong to sink, so the fight stays as dense as it gets.
class EndlessStage {
public:
    EndlessStage(int ships, int towers) {
        LoadContent();
        // 400 cells of half a unit make the 200 units of each side, from -100 to 100.
        SeaChart sea(0.5f, -100, -100, 400, 400);
        // A single counter walks through the whole chart: cell 401 is column 1 of row 1.
        for (int cell = 0; cell < 400 * 400; ++cell) sea.Flood(cell % 400, cell / 400);
        NAVMeshSystem::BuildNAVMesh(SeaId, sea.ToBytes());

        // Every index the module asks for comes from this counter, which is what lets UnitsMade
        // tell how many units were added between two readings.
        _module.s_Index = [this] { return _nextIndex++; };
        _module.SetUnitFactory(&_units);
        _module.SetSettingFactory(&_settings);
        _module.Init(100'000, PaceOfStages.fps, PaceOfStages.aiThinkFrames, BattleRunner::WaveTime);
        _module.SetIsPVE(_settings.IsPVE = true);
        _module.SetNAVMeshID(SeaId);
        _module.SetShipAvoidanceMethod(FieldQuery::CAMethod::RecastNavigation);
        _module.Context().shipConstants.DurableParameter = 1;

        _first = AddTimekeeper();
        // 100 ships are 50 on each side; the root of 50 is rounded up to 8 columns, so the block
        // is about as deep as it is wide.
        const int columns = int(std::ceil(std::sqrt(ships / 2)));
        for (int ship = 0; ship < ships; ++ship) {
            // Ships are dealt out in pairs, one to each side at the same place. With 8 columns,
            // ships 18 and 19 both get place 9, which is column 1 of row 1: x is 4 - 16 = -12, z
            // is -14 for the one and 14 for the other, and the ship id is 201.
            const int place = ship / 2, side = ship % 2 == 0 ? -1 : 1;
            AddShip(101 + place % 4 * 100, CampType(ship % 2),
                    {place % columns * 4 - columns * 2, 0, side * (10 + place / columns * 4)});
        }
        // Ten towers stand in a row and the rows are 3 apart, so 30 towers end at z 6, short of
        // the first ships at 10.
        for (int tower = 0; tower < towers; ++tower) AddTower({tower % 10 * 4 - 20, 0, tower / 10 * 3});
        _last = AddTimekeeper();
        _module.UpdateOneFrame();
    }
    ~EndlessStage() {
        // The module goes first, while the mesh it was set to use is still registered.
        _module.Dispose();
        NAVMeshSystem::RemoveNAVMeshData(SeaId);
    }

    void Step() {
        // Behind the projectiles of the last frame.
        _module.Remove(_last.Get());
        // Removing and adding the marker again puts it at the end of the list. If it kept its old
        // place, shots added since would be updated after it and their time would be booked as the
        // crowd's.
        _module.Add(_last.Get());
        _module.UpdateOneFrame();
        // If the markers are updated at 1 and 4 ms and late updated at 6 and 8 ms, the units took
        // 3 + 2 = 5 ms. The crowd gets what lies between the two passes, from 4 to 6 ms.
        unitTime += _last->updated - _first->updated + _last->lateUpdated - _first->lateUpdated;
        crowdTime += _first->lateUpdated - _last->updated;
    }
    /// Each shot is a unit with an index.
    int UnitsMade() const { return _nextIndex; }

    double unitTime = 0, crowdTime = 0;  ///< milliseconds

private:
    static constexpr NAVMeshSystem::SceneId SeaId = -1;
    static constexpr int HitPoints = 1'000'000'000;

    template <class Info>
    Handle<Info> MakeInfo(UnitType type, CampType camp, const Vector3& position) {
        // The id is read from the counter without advancing it, so two infos made with no index
        // drawn in between would share an id.
        Handle<Info> info = _module.Context().Make<Info>();
        info->Id = 1000 + _nextIndex;
        info->UnitType = type;
        info->CampType = camp;
        info->IsAppear = true;
        info->PlacementPosition = position;
        // The sides are turned by half a circle so that they look at each other.
        info->PlacementRotation = {0, camp == CampType::Attacker ? 0 : 180, 0};
        info->NowHp = info->MaxHp = HitPoints;
        return info;
    }
    void Add(const Handle<IUnitInfo>& info) { _module.Add(_units.CreateUnit(info, _settings.CreateSetting(*info))); }

    void AddShip(int shipId, CampType camp, const Vector3& position) {
        const TableManager::ShipSetting& row = *TableManager::ShipSettings::Get(shipId);
        const auto info = MakeInfo<ShipInfo>(BaseShipSetting::GetUnitTypeByShipType(row.Type), camp, position);
        info->TableId = shipId;
        info->FleetSize = info->OriFleetSize = 100;
        info->ShipBattleAbility = row.ToFleetBind(info->FleetSize)->ConvertData();
        // The ability holds the value for one ship of the fleet: 1,000,000,000 / 100 = 10,000,000,
        // which the whole fleet multiplies back to HitPoints.
        info->ShipBattleAbility->Durable = HitPoints / info->FleetSize;
        info->ShipBattleAbility->type = UnitInvolveType(camp);
        info->PartModule = BattlePartInfo::Allocate(info->UnitType);
        int part = 0, quality = 0;
        // The part is filled in by reference, and its row in the part table then names the weapon
        // the ship fires.
        info->PartModule->GetPartData(PartType::Weapon, part, quality);
        info->UseWeaponId = TableManager::PartBaseSettings::Get(part)->WeaponIndex;
        Add(info);
    }
    void AddTower(const Vector3& position) {
        const TableManager::TowerSetting& row =
            *TableManager::TowerSettings::GetTowerSettingByTypeLevel(int(TowerType::BattleTower), 1);
        const auto info = MakeInfo<BaseBuildingInfo>(UnitType::BattleBuilding, CampType::Defender, position);
        info->TableId = row.TowerID;
        info->selfAmmoCount = row.Count;
        info->BuildingBattleAbility.emplace().TakeValues(*row.ToBuildingBind());
        Add(info);
    }
    Handle<Timekeeper> AddTimekeeper() {
        const auto unit = _module.Context().Make<Timekeeper>();
        // The markers bypass the unit factory, so the steps of placing and initialising them are
        // done by hand here, before the module gets to update them.
        unit->ReLocate({}, _module, MakeInfo<BaseBuildingInfo>(UnitType::OnceUnit, CampType::Attacker, {}), nullptr,
                       false);
        unit->Initialize();
        _module.Add(unit.Get());
        return unit;
    }

    BattleModule _module;
    ServerUnitFactory _units{_module};
    ServerSettingFactory _settings;
    Handle<Timekeeper> _first, _last;
    int _nextIndex = 0;
};

/// A unit step is the update and late update of one ship or tower. Their planes, their projectiles and their moves in
/// the grid are in its time but do not count as steps.
void BattleFrame(benchmark::State& state) {
    const int ships = int(state.range(0)), towers = int(state.range(1));
    EndlessStage stage(ships, towers);
    // 300 frames run unmeasured, so that the fight is under way. The totals and the index are then
    // taken afresh, or the averages below would include these frames.
    for (int frame = 0; frame < 300; ++frame) stage.Step();
    stage.unitTime = stage.crowdTime = 0;
    const int unitsBefore = stage.UnitsMade();
    {
        // The inner block ends the count right after the loop, before the counters below are
        // written.
        const CountAllocations counted(state);
        for (auto _ : state) stage.Step();
    }
    const double frames = double(state.iterations());
    state.counters["units_ms"] = stage.unitTime / frames;
    state.counters["crowd_ms"] = stage.crowdTime / frames;
    state.counters["shots"] = (stage.UnitsMade() - unitsBefore) / frames;
    // With 100 ships and 30 towers, 900 frames make 117,000 steps; if the units took 1,170 ms in
    // all, the result is 100 steps per millisecond.
    state.counters["unit_steps_per_ms"] = (ships + towers) * frames / stage.unitTime;
}
// The first pair mixes ships with towers; the others have ships alone, from 50 to 800, and show
// how the cost grows with their number.
BENCHMARK(BattleFrame)
    ->ArgNames({"ships", "towers"})
    ->Args({100, 30})
    ->ArgsProduct({{50, 100, 200, 400, 800}, {0}})
    ->Iterations(900)
    ->Unit(benchmark::kMillisecond);

/// From the seed to the result; stage 0 is a battle between players.
void WholeBattle(benchmark::State& state) {
    LoadContent();
    const SampleBattle battle{.stageID = state.range(0) == 0 ? std::nullopt : std::optional(int(state.range(0)))};
    // One extra fight before the loop supplies the length of the battle, so reading it costs no
    // measured time.
    state.counters["battle_seconds"] = battle.Fight().elapsedTime;
    for (auto _ : state) benchmark::DoNotOptimize(battle.Fight());
}
BENCHMARK(WholeBattle)->ArgName("stage")->Arg(0)->Arg(20)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace GameLogic
