#pragma once

#include "engine/maths/Vector.h"

/// Where the rig of the battle's camera stands, seen from what it looks at, while it looks from the attackers' side.
struct BattleMapOffsets {
    static constexpr Engine::Vector3 SStageCameraOffset{-8, 10, -9};
    static constexpr Engine::Vector3 SCameraOffset{-4, 4, -5.9f};  ///< after a tap on the overview map

    /// The same offset for the way in which the camera looks now.
    static Engine::Vector3 Turned(const Engine::Vector3& offset);
};
