/*
 * Measures whole frames of a crowded battle in the client, with simulation and views together. A
 * made-up army record is handed to the battle scene, the battle plays for a while, and then single
 * steps of the world are timed. A service hooked into every stage of the frame adds up the
 * thread's time by stage, from which the drawing is told apart from everything else.
 */
#include <benchmark/benchmark.h>

#include <array>
#include <numeric>

#include "battle/samples/PVPBattleArmyCreater.h"
#include "battle/scene/BattleClient.h"
#include "battle/scene/views/weapons/WeaponBase.h"
#include "benchmarks/Allocations.h"
#include "benchmarks/ThreadTime.h"
#include "tables/base/TowerSettings.h"
#include "tables/world/WeaponSettings.h"

namespace {

/// A battle between players on the screen, with 50 fleets on each side and 30 towers. All are too strong to sink and
/// their shots are slow, so it stays as dense as it gets.
class EndlessBattle : public BattleClient {
public:
    using BattleClient::PlayFor, BattleClient::world;

    EndlessBattle() {
        SetUp();
        // The speeds are changed in the table itself, before the scene is opened. At a quarter of
        // the speed a shot needs four times as long for the same way, so more of them are in the
        // air at once.
        for (const auto& row : TableManager::WeaponIndexSettings::GetAll())
            const_cast<TableManager::WeaponIndexSetting&>(row).BulletSpeed /= 4;
        GoTo(SceneType::BattleScene,
             Utility::Scene::MakeSceneBundle({{"AllArmyList", Engine::MakeData(BattleSceneEntry::Armies{Record()})}}));
    }
    void TestBody() override {}

    int Ships() {
        return Count([](const GameLogic::IUnit& unit) { return unit.AsShip() != nullptr; });
    }
    int Towers() {
        return Count([](const GameLogic::IUnit& unit) { return unit.AsShip() == nullptr; });
    }
    // A weapon view without a unit is not in flight, so only those that still have one are
    // counted.
    int ShotsInFlight() {
        return int(std::ranges::count_if(world.GetScenes().FindAll<BattleField::WeaponBase>(),
                                         [](const auto* shot) { return shot->Unit() != nullptr; }));
    }

private:
    static std::shared_ptr<Wire::AllArmy> Record() {
        constexpr int Unsinkable = 1'000'000'000, Towers = 30;
        auto record = PVPBattleArmyCreater(3, false).CreateFakeAllArmy(49, 49);
        // The main army joins the garrison for a moment, so that the loop below reaches it as
        // well. The pop after the loop takes it out again, and its new hit points stay because
        // both places point to the same army.
        record->garrison.push_back(record->army);
        // Only the first fleet of each army is changed, to 1,000,000,000 / 10,000 = 100,000.
        for (const auto* const armies : {&record->garrison, &record->attacker})
            for (const auto& army : *armies) army->fleets.front()->hp = Unsinkable / 10'000;
        record->garrison.pop_back();

        using TableManager::TowerSettings;
        record->tower = std::make_shared<Wire::AllTower>();
        record->tower->ammoCount = Unsinkable;
        for (int id = 1; id <= Towers; ++id) {
            Wire::Fortress& tower = Standin::AddTo(record->tower->towers);
            tower.id = id;
            tower.towerId =
                TowerSettings::GetTowerSettingByTypeLevel(int(GameLogic::TowerType::BattleTower), 1)->TowerID;
            tower.hp = Unsinkable;
            tower.attack = tower.accuracy = 100;
            tower.detect = 60;
        }
        return record;
    }
    // The units are fetched anew at each call, so the answer holds for the moment of asking. The
    // predicate is a plain function pointer, which lambdas without captures convert to.
    int Count(bool (*isMeant)(const GameLogic::IUnit&)) {
        BattleSceneEntry::Units units;
        Battle().GetAllUnits(units);
        return int(std::ranges::count_if(units, [&](const auto& unit) { return isMeant(*unit); }));
    }
};

/// A service of the runtime: what the stages of its frames have taken, in milliseconds.
struct StageTimes {
    explicit StageTimes(Engine::Runtime& runtime) {
        for (int stage = 0; stage < Engine::StageCount; ++stage)
            runtime.AddStep(Engine::Stage(stage), [this, stage] {
                const double now = ThreadMilliseconds();
                // The exchange reads the old mark and sets the new one at once, so no time falls
                // between two stages. With marks at 10, 13 and 14 ms, the second step books 3 ms
                // and the third 1 ms. What passes between two frames goes to the stage whose step
                // runs first.
                times[std::size_t(stage)] += now - std::exchange(_began, now);
            });
    }
    std::array<double, Engine::StageCount> times{};

private:
    double _began = ThreadMilliseconds();
};

/// Besides the drawing, which ends in a recorder here, a frame may take 2 ms. The simulation is in that figure too.
void AFrameOfADenseBattle(benchmark::State& state) {
    EndlessBattle battle;
    battle.PlayFor(60);
    // Asking for the service is what adds its steps to the runtime, so this has to come before the
    // measured frames. The reference leads to the service's own array, and clearing it below
    // clears the totals there.
    auto& times = battle.world.Service<StageTimes>().times;
    battle.world.Step();
    times = {};
    {
        const CountAllocations counted(state);
        for (auto _ : state) battle.world.Step();
    }
    // The time booked to the visibility stage counts as drawing, and the sum of all stages less
    // this figure is the rest.
    const double frames = double(state.iterations()), drawing = times[std::size_t(Engine::Stage::Visibility)];
    state.counters["drawing_ms"] = drawing / frames;
    state.counters["other_ms"] = (std::accumulate(times.begin(), times.end(), 0.0) - drawing) / frames;
    // These are counted after the loop and describe its last frame, not an average.
    state.counters["ships"] = battle.Ships();
    state.counters["towers"] = battle.Towers();
    state.counters["shots"] = battle.ShotsInFlight();
}
BENCHMARK(AFrameOfADenseBattle)->Unit(benchmark::kMillisecond)->Iterations(1200);

}  // namespace
