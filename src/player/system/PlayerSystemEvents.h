#pragma once

#include <cstdint>
#include <string>

#include "events/bus/DeclareEvent.h"
#include "world/WorldTypes.h"

enum class ETeleportResaon : int;

/// The player's capital was moved.
EVENT(PlayerWorldPositionChangedEvent, (WorldMapPosition)Position, (ETeleportResaon)Reason);

/// The server has moved the capital without being asked.
EVENT(PlayerSystemFlyEvent, (std::int32_t)X, (std::int32_t)Y);

/// The player has a kingdom now; also told once after each start.
EVENT(PlayerCapitalCreatedEvent, (std::int32_t)Kindom);

EVENT(PlayerPortraitUpdateEvent);

EVENT(BookmarkUpdateEvent);

/// A score for a leaderboard of the platform's games service.
EVENT(SocialScoreEvent, (std::string)LeaderID, (std::int64_t)Score);
