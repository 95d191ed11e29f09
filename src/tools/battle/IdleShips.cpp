/*
 * Fights every stage with every seed on several threads and collects the attacker's ships that
 * stood idle while their side was firing. Each battle has its own Lookout, which looks at the
 * ships frame by frame and reports once the battle is over. The reports go into one shared list
 * under a lock, which is sorted after all threads have ended.
 */
#include "tools/battle/IdleShips.h"

#include <algorithm>
#include <atomic>
#include <map>
#include <mutex>
#include <thread>

#include "battle/driver/BattleModuleDriver.h"
#include "battle/samples/SampleBattle.h"
#include "battle/units/ships/BaseShip.h"
#include "tables/world/StageSettings.h"

namespace {

using namespace GameLogic;

class Lookout {
public:
    void Look(BattleModuleDriver& driver) {
        const float now = driver.GetBattleModuleElapsedTime();
        for (IUnit* const unit : driver.Module().Container()) {
            BaseShip* const ship = unit->AsShip();
            if (!ship || !ship->Enabled() || ship->UnitInfo()->CampType != CampType::Attacker) continue;
            Watched& watched = _ships.try_emplace(ship->Index(), Watched{ship->unitPosition(), now}).first->second;
            // A cool-down higher than at the last look is taken as a shot.
            const bool fired = ship->AttackCoolDown() > watched.coolDown;
            watched.coolDown = ship->AttackCoolDown();
            if (fired) _lastShot = now;
            // The distance is measured from the kept place, not from the last frame, so slow
            // movement adds up: at 0.3 a frame the ship counts as moved in the fourth.
            if (fired || Vector3::Distance(ship->unitPosition(), watched.place) > 1) {
                watched.place = ship->unitPosition();
                watched.since = now;
            }
            const float seconds = now - watched.since;
            // The idle time counts only if some attacker fired during it. For a ship still since
            // 40 s, a shot at 55 s makes 71 s a record of 31 s; if the last shot was at 35 s,
            // nothing is noted.
            if (seconds < 30 || _lastShot < watched.since || seconds < watched.longest.seconds) continue;
            watched.longest = {seconds, Core::Format("{0} at {1:F1}, {2:F1} until {3:F0} s", ship->UnitKind(),
                                                     watched.place.x(), watched.place.z(), now)};
        }
    }
    void Report(int stage, int seed, std::vector<IdleShip>& idle) const {
        for (const auto& [index, ship] : _ships)
            if (ship.longest.seconds > 0)
                idle.push_back(
                    {ship.longest.seconds, Core::Format("stage {0}, seed {1}: {2}", stage, seed, ship.longest.story)});
    }

private:
    struct Watched {
        Vector3 place;
        float since = 0;
        float coolDown = 0;
        IdleShip longest{};
    };

    std::map<int, Watched> _ships;
    // Lies before the start of the battle, so no ship counts as idle until the first shot.
    float _lastShot = -1;
};

}  // namespace

std::vector<IdleShip> FindIdleShips(int seeds) {
    const int stages = TableManager::PVEStageSettings::GetInstance().Count();
    std::vector<IdleShip> idle;
    std::mutex lock;
    std::atomic<int> next = 0;
    const auto fight = [&] {
        // The atomic counter hands each battle to exactly one thread. Without stages or seeds the
        // loop ends before the division.
        for (int battle; (battle = next++) < seeds * stages;) {
            // Stages and seeds both count from 1: with 10 stages, battle 23 is stage 4 with seed
            // 3.
            const int stage = battle % stages + 1, seed = battle / stages + 1;
            Lookout lookout;
            BattleRunner runner(true);
            runner.onFrame = [&lookout](BattleModuleDriver& driver) { lookout.Look(driver); };
            SampleBattle{seed, stage}.Fight(runner);
            // Only the report is locked, so the battles themselves run side by side.
            const std::lock_guard guard(lock);
            lookout.Report(stage, seed, idle);
        }
    };
    {
        // The threads are joined at the end of this block, so the sort below has the list to
        // itself.
        std::vector<std::jthread> threads;
        for (unsigned i = 0; i < std::max(std::thread::hardware_concurrency(), 1u); ++i) threads.emplace_back(fight);
    }
    // Equal times are ordered by their story, so the result does not depend on which thread
    // finished first.
    std::ranges::sort(idle, [](const IdleShip& a, const IdleShip& b) {
        return std::pair(-a.seconds, a.story) < std::pair(-b.seconds, b.story);
    });
    return idle;
}
