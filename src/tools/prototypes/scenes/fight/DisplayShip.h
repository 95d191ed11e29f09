#pragma once

#include "battle/views/display/ShipAI.h"

class AvatarProcessor;
class ShipDisplay;
namespace Engine {
class SceneObject;
class Template;
class Transform;
}  // namespace Engine

/// A ship of the show with its mind. All are null when it could not be made.
struct DisplayShip {
    Engine::SceneObject* object = nullptr;
    ShipDisplay* display = nullptr;
    AvatarProcessor* model = nullptr;
    AISystem::ShipAI* mind = nullptr;

    /// Makes a ship below the root, in the place and the size of `place`, but so much higher. The minds' manager must
    /// be ready. A template without a ShipDisplay or a ship's model is logged as an error.
    static DisplayShip Build(const Engine::Template& ship, bool isEnemy, const Engine::Transform& place,
                             float offestHeight, Engine::Transform& root);
};
