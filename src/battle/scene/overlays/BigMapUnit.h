#pragma once

#include "battle/scene/overlays/BaseMapUnit.h"

/// A dot on the overview map, which leads the camera to its unit.
class BigMapUnit : public BaseMapUnit {
public:
    /// Bound by the dot's template.
    void OnClick();

protected:
    /// Plays the dot's animation.
    void PlayBeDestroy() override;
};
