#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>

#include "protocol/messages/Forward.h"

namespace Standin {

class Server;

/// From now on replays are also kept as files, for a web server that serves this folder; those of the last days stay.
void KeepReplaysIn(Server& server, const std::filesystem::path& folder);

/// Gives the battle a number, by which any player may ask for it, and writes down in the report where its replay is.
/// Only the latest replays are kept.
void KeepReplay(Server& server, const Wire::PlaybackPacket& replay, Wire::BattleReport& report);
/// Null when it is not, or no longer, kept.
std::shared_ptr<Wire::PlaybackPacket> FindReplay(Server& server, std::int64_t battleId);

}  // namespace Standin
