#pragma once

#include "core/types/EnumNames.h"

namespace Utility::Scene {

/// The scenes that the game changes between.
NAMED_ENUM(SceneType, None = 0, EmptyScene, InitialScene, LoginScene, MainScene, WorldScene, BattleScene, NewbieScene);

}  // namespace Utility::Scene
