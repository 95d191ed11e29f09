#pragma once

#include "render/camera/FaceTargetAPI.h"

/// On the gun of a tower's model, which it turns as a whole.
class GunMount : public FaceTargetAPI {
public:
    void OnCreated() override;
};
