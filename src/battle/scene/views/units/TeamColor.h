#pragma once

#include "engine/maths/Geometry.h"

namespace Engine {
class SceneObject;
}

/// Models are painted in the blue of friends. This gives one any other colour in its place.
void PaintTeam(const Engine::SceneObject& model, const Engine::Color& color);
