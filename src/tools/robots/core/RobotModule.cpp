/*
 * Gives all modules the same frame around their own work. InitModule hands over the manager and
 * the pause, lets Act do the work, and only then copies the name, because Did may have changed it.
 */
#include "tools/robots/core/RobotModule.h"

#include <limits>
#include <random>

#include "app/commands/PmSystem.h"
#include "core/types/Format.h"
#include "engine/device/Random.h"
#include "engine/loop/Runtime.h"
#include "player/system/PlayerSystem.h"

namespace {

/// Differs in each run, but not in tests.
struct RobotChance {
    std::mt19937 _usedRandom{
        std::uint32_t(Engine::Service<Engine::Random>().Between(0, std::numeric_limits<int>::max()))};
};

}  // namespace

bool RobotModuleBase::InitModule(RobotModuleConfig& c) {
    _manager = c.manager;
    c.needWaitTime = _waitTime;
    const bool hasActed = Act(c);
    c.moduleName = _moduleName;
    return hasActed;
}

std::size_t RobotModuleBase::Random(std::size_t count) {
    // The upper bound is inclusive, so a count of 6 gives 0 to 5. A count of 0 would wrap to the
    // largest size_t.
    return std::uniform_int_distribution<std::size_t>(0, count - 1)(Engine::Service<RobotChance>()._usedRandom);
}

void RobotModuleBase::Command(const std::string& line) const {
    Get<PmSystem>().ProcessCommand(line);
}

bool RobotModuleBase::AffordOrAskGold(std::int64_t price) const {
    if (Get<PlayerSystem>().Gold().Value() >= price) return true;
    // With 200 gold and a price of 300 this asks for 3000 and answers false.
    Command(Core::Format("pm addattr gold {0}", price * 10));
    return false;
}
