#pragma once

#include <memory>
#include <string>

#include "events/bus/DeclareEvent.h"

namespace ProtocolDefine {
struct ReinforcementPacket;
}

/// The rallies of the alliance were loaded.
EVENT(RallyInfoResponseEvent);

/// A rally was recalled.
EVENT(RecallRallyResponseEvent);

/// The reinforcements that stand with the player were loaded, or the names of their players changed.
EVENT(ReinforceInitEvent);

/// One reinforcement changed.
class ReinforceNotifyEvent : public CommonUtility::EventSystem::EventBase<ReinforceNotifyEvent> {
    using Made = CommonUtility::EventSystem::Counted<ReinforceNotifyEvent>;
    using Packet = std::shared_ptr<const ProtocolDefine::ReinforcementPacket>;

public:
    enum class NotifyType { AddOrUpdate = 0, Remove = 1 };

    NotifyType type = NotifyType::AddOrUpdate;
    Packet updateData;       ///< of one that was added or updated
    std::string playerName;  ///< whose was removed

    static Made Allocate(NotifyType type, Packet updateData);
    static Made Allocate(NotifyType type, std::string playerName);
};
