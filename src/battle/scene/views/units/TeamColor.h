#pragma once

#include "battle/CampType.h"
#include "engine/maths/Geometry.h"

namespace Engine {
class SceneObject;
}

/// Models are painted in the attackers' blue. This gives one that of its side.
void PaintForCamp(const Engine::SceneObject& model, GameLogic::CampType camp);
/// Any colour in place of that blue.
void PaintTeam(const Engine::SceneObject& model, const Engine::Color& color);
