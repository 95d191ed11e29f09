#pragma once

#include <memory>
#include <vector>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "protocol/messages/Alliance.h"

/// The battles that members of the alliance fight together.
struct RallySet {
    int attackCount = 0;
    int defenceCount = 0;
    std::vector<std::shared_ptr<Wire::RallyInfo>> rallies{};

    int GetAttackCount() const { return attackCount; }
    int GetDefenceCount() const { return defenceCount; }
    auto GetRallyList(EGuildBattleType type) const {
        auto list = rallies;
        std::erase_if(list, [type](const auto& rally) { return rally->type != int(type); });
        return list;
    }
};

/// Knows the alliance's rallies. The class that loads them from the server is still to come.
class RallySystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::RallySystem;

    const ::RallySet& RallySet() const { return _rallySet; }

protected:
    RallySystem() : NetworkSubsystemBase(SystemId) {}

    ::RallySet _rallySet;
};
