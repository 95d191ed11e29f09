#pragma once

#include <cstdint>
#include <memory>

#include "events/bus/DeclareEvent.h"

enum class EGuildResultReplyAlliance : std::int32_t;
namespace ProtocolDefine {
struct GuildRelation;
}

/// The relation to another alliance changed, whoever changed it.
EVENT(RelationChangeEvent, (std::shared_ptr<const ProtocolDefine::GuildRelation>)GuildRelation);

/// The server told of a changed relation.
EVENT(RelationUpdateNotifyEvent, (std::shared_ptr<const ProtocolDefine::GuildRelation>)guildRelation);

/// The server took the player's answer to another alliance that wants to be an ally.
EVENT(ReplayAlliesApplicationResponse, (std::shared_ptr<const ProtocolDefine::GuildRelation>)GuildRelation,
      (bool)IsAccepted, (EGuildResultReplyAlliance)Result);
