#pragma once

#include <string>

namespace Engine {
class Scenes;
}

/// What is on the screen: each window and each of their parts that come and go, with its words, in a line.
std::string DescribeScenes(const Engine::Scenes& scenes);
/// The player's totals in a line; empty until he is in the game.
std::string DescribePlayer();
/// Their names alone.
std::string ListCanvases(const Engine::Scenes& scenes);
