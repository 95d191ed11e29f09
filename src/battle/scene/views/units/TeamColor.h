#pragma once

#include "battle/CampType.h"

namespace Engine {
class SceneObject;
}

/// Models are painted in the attackers' blue. This gives one that of its side.
void PaintForCamp(const Engine::SceneObject& model, GameLogic::CampType camp);
