#include "tools/robots/core/RobotModule.h"

#include <random>

#include "app/commands/PmSystem.h"
#include "core/types/DateTime.h"
#include "core/types/Format.h"
#include "engine/loop/Runtime.h"
#include "player/system/PlayerSystem.h"

namespace {

struct RobotChance {
    std::mt19937 _usedRandom{std::uint32_t(Core::DateTime::UtcNow().Ticks())};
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
    return std::uniform_int_distribution<std::size_t>(0, count - 1)(Engine::Service<RobotChance>()._usedRandom);
}

void RobotModuleBase::Command(const std::string& line) const {
    Get<PmSystem>().ProcessCommand(line);
}

bool RobotModuleBase::AffordOrAskGold(std::int64_t price) const {
    if (Get<PlayerSystem>().Gold().Value() >= price) return true;
    Command(Core::Format("pm addattr gold {0}", price * 10));
    return false;
}
