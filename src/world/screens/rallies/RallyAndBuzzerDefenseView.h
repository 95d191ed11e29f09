#pragma once

#include "world/screens/rallies/BaseRallyView.h"

/// A rally or a single attack that is aimed at the alliance.
class RallyAndBuzzerDefenseView : public BaseRallyView {
    int StatusAtFirst(const RallyItemInfo& rally) const override;
};
