#pragma once

#include "core/singleton/Singleton.h"

/// Loads the parts of ship models. There are none yet.
class AvatarResourceManager : public Singleton<AvatarResourceManager> {
public:
    void Initialize() {}
};
