// Fights a battle that is made up from a seed, without a screen. Or many, to find ships that stand idle in them.

#include <cstdio>
#include <ctime>
#include <map>
#include <stdexcept>

#include "battle/driver/BattleModuleDriver.h"
#include "battle/samples/BattleDigest.h"
#include "battle/samples/SampleBattle.h"
#include "core/program/CommandLine.h"
#include "tools/battle/IdleShips.h"

namespace {

using namespace GameLogic;

/// What is left of both sides, those that still wait for a place included.
class Survivors {
public:
    Survivors() = default;
    // Sums up the units by side and type. Only units that are ships add to the ship count; for
    // other types it stays 0, and Print then leaves that part out.
    explicit Survivors(BattleModuleDriver& driver) {
        BattleModuleDriver::UnitList units;
        driver.GetAllUnits(units);
        for (const Handle<IUnit>& unit : units) {
            IUnitInfo& info = *unit->UnitInfo();
            Count& count = _counts[info.CampType][info.UnitType];
            ++count.units;
            if (unit->AsShip()) count.ships += info.HpInfo()->UIDisplayValue();
        }
    }

    void Print(CampType camp) {
        // Indexing creates an empty entry for a side without units, so the lookup is always valid
        // but Print can't be const.
        std::printf("survivors of the %s:%s\n", NameOf(camp), _counts[camp].empty() ? " none" : "");
        for (const auto& [type, count] : _counts[camp]) {
            std::string line = Core::Format("  {0,-18} {1,3}", type, count.units);
            // Both words take seven characters with their comma and padding, so the numbers stay
            // in one column.
            if (count.ships != 0)
                line += Core::Format(" {0} {1,9:N0} ships", count.units == 1 ? "fleet, " : "fleets,", count.ships);
            std::puts(line.c_str());
        }
    }

    static const char* NameOf(CampType camp) { return camp == CampType::Attacker ? "attacker" : "defender"; }

private:
    struct Count {
        int units = 0;
        std::int64_t ships = 0;
    };

    std::map<CampType, std::map<UnitType, Count>> _counts;
};

// Whatever is neither a timeout nor a win of the attacker is named a win of the defender. Fight
// must therefore sort out a failed battle before it asks.
const char* WinnerOf(BattleUpdateResult result) {
    if (result == BattleUpdateResult::TimeOut) return "nobody, the time is over";
    return Survivors::NameOf(result == BattleUpdateResult::AttackerWin ? CampType::Attacker : CampType::Defender);
}

// std::clock counts from about the start of the program, so the value on entry to Fight covers the
// loading done in main, and a later difference covers the battle alone.
double MillisecondsOfWork() {
    return 1000.0 * double(std::clock()) / CLOCKS_PER_SEC;
}

int Fight(const SampleBattle& battle) {
    const double loaded = MillisecondsOfWork();

    BattleDigest digest;
    Survivors survivors;
    BattleRunner runner(true);
    // The driver is at hand only inside this callback, so the survivors are counted here, on the
    // frame that finishes the battle. The digest takes in every frame passed to it.
    runner.onFrame = [&](BattleModuleDriver& driver) {
        digest.AddFrame(driver.Module());
        if (driver.Module().IsFinished()) survivors = Survivors(driver);
    };
    const BattleOutcome outcome = battle.Fight(runner);
    // This has to come before the output is dereferenced and the result is turned into a winner.
    if (outcome.battleResult == BattleOutcome::Failed) throw std::runtime_error("The battle has failed");
    digest.AddResult(*outcome.output);
    // Timings differ from run to run, so they go to stderr and leave the results on stdout
    // comparable.
    std::fprintf(stderr, "%.0f ms to load, %.0f ms for %zu frames\n", loaded, MillisecondsOfWork() - loaded,
                 digest.Frames().size() - 1);

    std::printf("winner: %s\n", WinnerOf(BattleUpdateResult(outcome.battleResult)));
    std::printf("battle time: %.1f s\n", outcome.elapsedTime);
    survivors.Print(CampType::Attacker);
    survivors.Print(CampType::Defender);
    std::printf("digest %s\n", digest.ToString().c_str());
    return 0;
}

// The list arrives sorted with the longest time first. The total counts entries, at most one for
// each ship in a battle, so the same ship idle in three battles counts three times.
int PrintIdleShips(int seeds) {
    const std::vector<IdleShip> idle = FindIdleShips(seeds);
    for (const IdleShip& ship : idle) std::printf("%4.0f s  %s\n", ship.seconds, ship.story.c_str());
    std::printf("%zu ships stood idle for half a minute in the stages' battles of %d seeds\n", idle.size(), seeds);
    return 0;
}

}  // namespace

int main(int count, char** words) {
    SampleBattle battle;
    int idleSeeds = 0;
    Core::CommandLine line("Fights a battle that is made up from a seed, without a screen.",
                           "It prints the winner, the survivors and a digest that is the same on every machine.");
    // The lower limit is opened to the smallest int, so negative seeds are accepted too.
    line.Add("--seed number", &battle.seed, "makes up the armies", {.least = std::numeric_limits<int>::min()});
    line.Add("--stage number", &battle.stageID,
             "fights this stage of the content, in place of a battle between players");
    line.Add("--idle number", &idleSeeds,
             "fights each stage so many times, and lists the player's ships that stood idle while others fought");
    // The options are captured by reference, so the function sees the values that the command line
    // has put into them.
    return line.Run(count, words, [&] {
        // Must come before either branch: the battles need the data, and FindIdleShips takes the
        // number of stages from a table.
        LoadBattleData(ContentBattleData());
        // A positive --idle wins over the single battle, and --seed and --stage then have no
        // effect. Left at 0, it leads to one battle with the settings above.
        return idleSeeds > 0 ? PrintIdleShips(idleSeeds) : Fight(battle);
    });
}
