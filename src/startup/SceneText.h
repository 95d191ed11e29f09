#pragma once

#include <string>

namespace Engine {
class Scenes;
}

/// What the loaded scenes show, as indented text: each active object with its components and its words.
std::string DescribeScenes(const Engine::Scenes& scenes);
