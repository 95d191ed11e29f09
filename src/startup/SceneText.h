#pragma once

#include <string>

namespace Engine {
class Scenes;
}

/// What is on the screen, as indented text: each object with its components and its words.
std::string DescribeScenes(const Engine::Scenes& scenes);
/// The player's totals in a line; empty until he is in the game.
std::string DescribePlayer();
/// The windows on the screen and their parts that come and go, one a line.
std::string ListCanvases(const Engine::Scenes& scenes);
