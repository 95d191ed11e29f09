#pragma once

#include "engine/maths/Geometry.h"

/// Marks places in the world for one frame, for developers' test scenes.
struct DebugMeshDrawer {
    /// Nothing is drawn before the first call; later ones do nothing.
    static void Setup();
    /// The colour's alpha lets the scene through.
    static void DrawSphere(Engine::Vector3 position, float radius, Engine::Color color);
};
