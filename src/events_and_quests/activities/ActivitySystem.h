#pragma once

#include <memory>
#include <vector>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "events/bus/DeclareEvent.h"
#include "protocol/messages/Store.h"

/// The activities that are announced, running or ending.
struct ActivityInfos {
    std::vector<std::shared_ptr<Wire::ClientActivityInfo>> all;

    /// Fills the list anew.
    void Get(std::vector<std::shared_ptr<Wire::ClientActivityInfo>>& list, EActivityType type) const {
        list = all;
        std::erase_if(list, [type](const auto& activity) { return activity->type != type; });
    }
};

/// The list of activities was loaded.
EVENT(ActivityListUpdateEvent, (std::shared_ptr<const ActivityInfos>)activityInfos);

/// Knows the timed activities. The game does not have this subsystem yet, so whoever asks for it gets null.
class ActivitySystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::ActivitySystem;

    const ActivityInfos& ActivityInfo() const { return _activityInfo; }

protected:
    ActivitySystem() : NetworkSubsystemBase(SystemId) {}

    ActivityInfos _activityInfo;
};
