#pragma once

#include "core/singleton/Singleton.h"

/// Makes the many small objects of a scene, some in each frame. No scene has any yet.
class InstantiateManager : public Singleton<InstantiateManager> {
public:
    /// Forgets what was still to be made.
    void Initialize() {}
};
