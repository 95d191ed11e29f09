/*
 * Replays the recorded battles under conditions that must not matter, such as a used driver, other
 * threads, logging or late views, and expects the recorded digests each time. The fixture loads
 * the recordings before a test body runs; the body then prepares a runner or a switch and leaves
 * the comparison to Replay, which returns an empty text when all agrees. Where a disturbance comes
 * through a counting hook, the count is checked as well, since a hook that never ran would
 * otherwise pass unseen.
 */
#include <gtest/gtest.h>

#include <deque>
#include <latch>
#include <thread>

#include "battle/determinism/Recording.h"
#include "battle/driver/core/BattleModuleClientDriver.h"
#include "battle/units/factories/ClientUnitCreateEvent.h"
#include "engine/TestWorld.h"
#include "tables/Table.h"
#include "tables/TableLoader.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/ships/ShipGroupSettings.h"
#include "tables/world/WeaponSettings.h"

namespace GameLogic {
namespace {

/// Gives a switch of the process another value for as long as it lives.
class Switched {
public:
    // exchange sets the new value and yields the old one in a single step. The destructor puts the
    // old one back, also when a test leaves early.
    Switched(std::atomic<bool>& setting, bool value) : _setting(setting), _before(setting.exchange(value)) {}
    ~Switched() { _setting = _before; }

private:
    std::atomic<bool>& _setting;
    bool _before;
};

class OneDigest : public testing::Test {
protected:
    // Runs after the locals of the test body are gone, so the drivers held there do not outlive
    // the tables.
    ~OneDigest() override { TableManager::TableBase::DropAll(); }

    void ExpectAllAsRecorded(const BattleRunner& runner = BattleRunner(true)) const {
        // Without this an empty list would pass with no battle fought.
        ASSERT_FALSE(recordings.empty());
        for (const Recording& recording : recordings) EXPECT_EQ(recording.Replay(runner), "");
    }
    /// Fights all its battles on this driver.
    static BattleRunner RunnerOn(BattleModuleDriver& driver) {
        BattleRunner runner(true);
        // The lambda only refers to the driver, so the driver must outlive the runner. Each call
        // retains it once more for the handle that is lent out.
        runner.createDriver = [&driver] {
            driver.Retain();
            return Lent<BattleModuleDriver>(&driver);
        };
        return runner;
    }

    const std::vector<Recording> recordings = Recording::LoadAll();
};

TEST_F(OneDigest, AloneOnANewDriver) {
    const Switched unpooled(Utility::MemoryManagement::USE_POOL, false);
    ExpectAllAsRecorded();
}

TEST_F(OneDigest, AfterOtherBattlesOnTheSameDriverOfWhichNothingIsLeft) {
    const auto driver = BattleModuleDriver::Allocate();
    const BattleRunner runner = RunnerOn(*driver);
    ExpectAllAsRecorded(runner);
    // Going back gives every battle another predecessor: a, b, c, then c, b, a. The live objects
    // are counted while the driver is still held, so they must have gone with the battle itself.
    for (auto recording = recordings.rbegin(); recording != recordings.rend(); ++recording) {
        EXPECT_EQ(recording->Replay(runner), "");
        EXPECT_EQ(driver->Module().Context().LiveObjects(), 0) << recording->Name();
    }
}

TEST_F(OneDigest, AfterABattleThatWasBrokenOff) {
    struct BrokenOff {};
    const auto driver = BattleModuleDriver::Allocate();
    BattleRunner breaking = RunnerOn(*driver);
    breaking.onFrame = [](BattleModuleDriver& running) {
        // Thrown from a frame, this leaves Fight and Replay without an outcome. Every recording
        // has to last beyond 31, or EXPECT_THROW fails.
        if (running.GetBattleModuleElapsedTime() > 31) throw BrokenOff();
    };
    for (std::size_t next = 1; next <= recordings.size(); ++next) {
        EXPECT_THROW(recordings[next - 1].Replay(breaking), BrokenOff);
        // Three recordings would pair up as 0 and 1, 1 and 2, 2 and 0. This runner is a new one,
        // without the hook that throws.
        EXPECT_EQ(recordings[next % recordings.size()].Replay(RunnerOn(*driver)), "");
    }
}

TEST_F(OneDigest, OnEightThreadsAtOnce) {
    constexpr int Threads = 8;
    std::latch start(Threads);
    // Declared after the latch, so the threads are joined before the latch is destroyed.
    std::vector<std::jthread> threads;
    for (std::size_t thread = 0; thread < Threads; ++thread)
        threads.emplace_back([&, thread] {
            start.arrive_and_wait();
            // The second takes a driver and a mesh that another thread may have given back.
            for (const std::size_t battle : {thread, thread + 1})
                EXPECT_EQ(recordings[battle % recordings.size()].Replay(), "");
        });
}

TEST_F(OneDigest, WithLogging) {
    const Switched logging(Simulator::LOG_BATTLE, true);
    int lines = 0;
    BattleRunner runner(true);
    runner.onFrame = [&lines](BattleModuleDriver& driver) {
        driver.Module().onLogEvent = [&lines](int, const auto& record) { lines += !record->ToString().empty(); };
    };
    ExpectAllAsRecorded(runner);
    EXPECT_GT(lines, 1000);
}

TEST_F(OneDigest, WithoutThePoolsOfTheBattle) {
    const Switched switches[] = {{BaseUnit::USE_POOL, false},
                                 {BaseUnit::USE_SERVER_UNIT_POOL, false},
                                 {BaseUnit::USE_INFO_POOL, false},
                                 {BaseUnit::USE_SETTING_POOL, false}};
    ExpectAllAsRecorded();
}

TEST_F(OneDigest, WithClientUnitsWhoseViewsComeLate) {
    const Engine::TestWorld world;
    const Tavrin::Modules::CustomLoadSetting loader(TableLoader::ReadsFrom(Recording::DataRoot));
    TableManager::ShipResourcesSettings::GetInstance().ReloadAll(nullptr);
    TableManager::WeaponResourcesSettings::GetInstance().ReloadAll(nullptr);
    TableManager::BuildingResourcesSettings::GetInstance().ReloadAll(nullptr);

    int moves = 0;
    // One view serves all units. It and the queue are declared before the driver, so they still
    // exist when the driver goes.
    EmptyVisibleUnitImpl view;
    view.onSyncPosition = [&moves](const Vector3&) { ++moves; };
    std::deque<Handle<ClientUnitCreateEvent>> requests;
    const auto driver = BattleModuleClientDriver::Allocate();

    BattleRunner runner = RunnerOn(*driver);
    // lend is a copy of the former createDriver, taken before the assignment; calling
    // runner.createDriver in here would call this lambda again. The listener is in place before
    // the driver is handed out.
    runner.createDriver = [&, lend = runner.createDriver] {
        driver->ModuleUsedEventSystem().RegisterListener<ClientUnitCreateEvent>(
            [&requests](auto& request) { requests.emplace_back(&request); });
        return lend();
    };
    // The tenth is rounded up, so 25 waiting requests give 3 and a single one is still served. The
    // count is fixed before the loop, so requests added meanwhile wait for a later frame.
    runner.onFrame = [&](BattleModuleDriver&) {
        // Each frame builds a tenth of the views that are missing.
        for (std::size_t count = (requests.size() + 9) / 10; count > 0; --count, requests.pop_front()) {
            const ClientUnitCreateEvent& request = *requests.front();
            // The unit may have been destroyed while its request waited. The request is still
            // removed, as continue runs pop_front too.
            if (request.Target->IsDestroyed()) continue;
            if (request.SepecialAction) {
                request.SepecialAction(*request.Target);
                continue;
            }
            request.Target->SetVisibleUnit(&view);
            request.Target->RefreshVisibleUnitProcess();
        }
    };
    ExpectAllAsRecorded(runner);
    EXPECT_GT(moves, 1000);
}

}  // namespace
}  // namespace GameLogic
