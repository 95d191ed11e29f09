/*
 * Samples one curve for each texture axis into an offset; an axis that is switched off stays at 0
 * and its curve isn't read.
 */
#pragma once

#include "engine/assets/Asset.h"
#include "engine/motion/Curve.h"

/// How far a texture has scrolled after so many seconds.
class EffectSharedUVOffetInfos : public Engine::Asset, public Engine::FieldOwner {
public:
    Engine::Vector2 OffsetAt(float seconds) const {
        return {_usingUVx ? _xAnimationCurve->At(seconds) : 0, _usingUVy ? _yAnimationCurve->At(seconds) : 0};
    }

    Engine::Field<bool> _usingUVx{this, "_usingUVx"};
    Engine::Field<bool> _usingUVy{this, "_usingUVy"};
    // By default x runs from 0 to -6 within a second, so 0.5 s gives -3.
    Engine::Field<Engine::Curve> _xAnimationCurve{this, "_xAnimationCurve", Engine::Curve::Straight({0, 0}, {1, -6})};
    Engine::Field<Engine::Curve> _yAnimationCurve{this, "_yAnimationCurve", Engine::Curve::Straight({0, 0}, {1, 0})};
};
