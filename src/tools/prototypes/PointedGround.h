#pragma once

#include <optional>

#include "engine/maths/Vector.h"

namespace Engine {
class Runtime;
}

/// Where the main camera sees the mouse touch a collider.
std::optional<Engine::Vector3> PointedGround(Engine::Runtime& runtime);
