#pragma once

#include "app/scenes/ChangeScene.h"

class WorldSceneEntry;

/// The second phase of a visit to the world scene: the camera goes to the place in the bundle or to the player's port,
/// and the errands in the bundle are carried out (see ConstantDefine.h for their keys).
struct WorldSceneArrival {
    static void Arrive(WorldSceneEntry& entry, const Utility::Scene::SceneBundle& bundle);
};
