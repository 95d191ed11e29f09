#pragma once

// What other families need of the player's captains.

#include <cstdint>
#include <vector>

#include "protocol/messages/Forward.h"

enum class ECaptainOccupation : std::int32_t;
enum class EErrorCode : std::int32_t;

namespace TableManager {
class CaptainSkillSetting;
}

namespace Standin {

class Player;

/// Those that his rank has unlocked.
std::vector<const TableManager::CaptainSkillSetting*> ActiveSkills(const Wire::CaptainInfo& captain);
/// Null for one who is not hired or whom the tables lack.
const Wire::CaptainInfo* FindCaptain(Player& player, int captainId);

// These tell the client.
void OccupyCaptain(Player& player, int captainId, ECaptainOccupation occupation);
/// As far as his rank allows.
EErrorCode GainCaptainExp(Player& player, int captainId, std::int64_t exp);

}  // namespace Standin
