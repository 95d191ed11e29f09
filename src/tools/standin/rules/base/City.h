#pragma once

// What other families need of the player's buildings and research.

#include <cstdint>

#include "protocol/messages/Forward.h"

enum class EErrorCode : std::int32_t;

namespace Standin {

class Player;

/// What stands on the space: id 0 on an empty one. Null for a space that the tables lack. On the spaces of power
/// towers their family writes into it.
Wire::PlayerCityBuilding* BuildingOn(Player& player, int spaceId);
/// Whether the player has received the space's area.
bool IsSpaceOpen(Player& player, int spaceId);
/// The highest of his buildings of this kind; 0 without one.
int BuildingLevel(Player& player, int buildingId);
/// 0 for one that he has not researched.
int TechLevel(Player& player, int techId);
/// Whether there is more to learn than he has talent points for.
bool NeedsTalentPoints(Player& player);

/// Whether he has the buildings and the research that a row of the table Manufacture asks for.
EErrorCode CheckRequirement(Player& player, int manufactureId);

}  // namespace Standin
