#pragma once

#include "engine/object/Component.h"

// Templates may carry these for an editor's sake. In the game they do nothing.

/// Outlines the ground that the camera sees.
class CameraRangeGizmos : public Engine::Component {};

/// Keeps the camera where the editor's own view is.
class SceneViewCameraFollower : public Engine::Component {};
