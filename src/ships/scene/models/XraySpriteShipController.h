#pragma once

#include "ships/scene/models/SpriteShipController.h"

/// Drives a second sprite, which is seen through whatever hides the first, with the same frame and rotation.
class XraySpriteShipController : public SpriteShipController {
public:
    /// Also false without the second renderer.
    bool Initialize() override;

private:
    void ExtraUpdate(int index, const Engine::Quaternion& rotation) override;

    Engine::Field<Engine::SpriteRenderer> _xraySpriteRenderer{this, "_xraySpriteRenderer", Engine::Unset::StaysEmpty};
};
