#pragma once

#include <string>

struct WorldMapPosition;

/// From the middle of the player's port to that of a square with so many tiles a side, such as "15KM".
std::string DistanceFromPort(const WorldMapPosition& place, int size);
