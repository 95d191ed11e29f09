#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/maths/Vector.h"

class SeaChart;
namespace GameLogic {
struct Region;
}

/// The lines of a .model file that show the land of a battlefield: an island for each patch of land, with trees. So
/// what is seen is what blocks the ships. Land at the edge of the sea goes on behind it.
/// `sites` are the places, by x and z, where buildings stand on land.
std::string DrawIslands(std::string_view modelName, const SeaChart& sea,
                        const std::vector<Engine::Vector2>& sites = {});
/// A model of the buoys around these stretches of the sea, for the player to see where his ships may start.
std::string DrawBuoys(std::string_view modelName, const std::vector<GameLogic::Region>& regions);
