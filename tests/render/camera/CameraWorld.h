/*
 * Gives camera tests a world with a tagged main camera and shortcuts to its transform and input,
 * plus a matcher that compares places within 0.01 and prints the actual one when it fails.
 */
#pragma once

#include <gmock/gmock.h>

#include "engine/TestWorld.h"
#include "engine/input/Input.h"
#include "engine/view/Camera.h"

MATCHER_P(IsAt, place, "") {
    *result_listener << "is at " << arg.x << " " << arg.y << " " << arg.z;
    return Distance(arg, place) < 0.01f;
}

/// A world whose main camera stands at the origin and looks along +z.
struct CameraWorld : Engine::TestWorld {
    CameraWorld() { camera.GetObject().tag = Engine::Camera::MainTag; }

    void Steps(int frames, double seconds = 1.0 / 60) {
        while (frames-- > 0) Step(seconds);
    }

    // The eye is taken from the camera, so this order matters.
    Engine::Camera& camera = Engine::SceneObject::Create("Camera").Add<Engine::Camera>();
    Engine::Transform& eye = camera.GetTransform();
    Engine::Input& input = Service<Engine::Input>();
};
