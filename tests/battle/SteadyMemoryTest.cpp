#include <gmock/gmock.h>
#include <recastnavigation/DetourAlloc.h>

#include <cstdlib>
#include <functional>

#include "battle/BattleData.h"
#include "battle/driver/BattleModuleDriver.h"
#include "battle/samples/PVEBattleArmyCreater.h"
#include "battle/samples/PVPBattleArmyCreater.h"
#include "battle/units/stage/BuildingTarget.h"
#include "protocol/Allocations.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"
#include "tables/world/StageSettings.h"

namespace GameLogic {
namespace {

/// Counts how often the navigation library asks for memory.
class DetourAllocations {
public:
    DetourAllocations() {
        dtAllocSetCustom(
            [](std::size_t size, dtAllocHint) {
                ++count;
                return std::malloc(size);
            },
            nullptr);
    }
    ~DetourAllocations() { dtAllocSetCustom(nullptr, nullptr); }

    static inline int count = 0;
};

/// Sees a battle between its frames and finds those that allocate. Detour may while an obstacle comes or goes.
class AllocatingFrames {
public:
    void Watch(const BattleModule& module) {
        const int own = Allocations() - _own, detour = DetourAllocations::count - _detour;
        const std::size_t obstacles = Obstacles(module);
        if (const int frame = module.ElapsedFrames(); frame > 0 && (own > 0 || (detour > 0 && obstacles == _obstacles)))
            found.push_back(Core::Format("frame {0}: {1} times, and Detour {2}", frame - 1, own, detour));
        _obstacles = obstacles;
        _detour = DetourAllocations::count;
        _own = Allocations();
    }

    std::vector<std::string> found;

private:
    /// A sum that tells sets of obstacles apart. The main target's is laid in the first frame.
    static std::size_t Obstacles(const BattleModule& module) {
        std::size_t sum = module.ElapsedFrames() == 0;
        for (IUnit* const unit : module.Container())
            if (const auto* const building = As<BuildingTarget>(unit); building && building->HasObstacle())
                sum = sum * 1'000'003 + std::size_t(building->Index()) + 2;
        return sum;
    }

    const DetourAllocations _counter;
    int _own = 0, _detour = 0;
    std::size_t _obstacles = 0;
};

/// Has `fight` fight its battle twice and tells which frames of the second allocate.
std::vector<std::string> AllocationsOfASecondBattle(const std::function<BattleOutcome(const BattleRunner&)>& fight) {
    // A device has the late fleets from the start, so nothing is loaded between its frames.
    BattleRunner runner(false);
    runner.rootPath = PVEBattleArmyCreater::rootPath;
    const BattleModule* firstModule = nullptr;
    runner.onFrame = [&](BattleModuleDriver& driver) { firstModule = &driver.Module(); };
    const BattleOutcome first = fight(runner);

    AllocatingFrames frames;
    runner.onFrame = [&](BattleModuleDriver& driver) {
        ASSERT_EQ(&driver.Module(), firstModule);
        frames.Watch(driver.Module());
    };
    EXPECT_EQ(fight(runner), first);
    return frames.found;
}

TEST(SteadyMemory, TheFramesOfADriversSecondBattleNeverReachTheHeap) {
    const BattleData data;
    std::vector<SampleBattle> battles{{.seed = 1}, {.seed = 2}};
    for (const auto& stage : TableManager::PVEStageSettings::GetAll()) battles.push_back({1, stage.StageId});

    for (const SampleBattle& battle : battles)
        EXPECT_THAT(AllocationsOfASecondBattle([&](const BattleRunner& runner) { return battle.Fight(runner); }),
                    testing::IsEmpty())
            << "stage " << battle.stageID.value_or(0);
}

TEST(SteadyMemory, NorDoThoseInWhichWaitingDefendersSailOut) {
    const BattleData data;
    const auto record = PVPBattleArmyCreater(1, false).CreateFakeAllArmy(0, 20);
    record->army->playerName = "A name too long to lie within a string";
    record->maxFleetSize = 37;  // far more pieces than get units at the start
    const std::string records[]{Protocol::Encode(*record)};

    EXPECT_THAT(AllocationsOfASecondBattle([&](const BattleRunner& runner) { return runner.RunPVP(records); }),
                testing::IsEmpty());
}

}  // namespace
}  // namespace GameLogic
