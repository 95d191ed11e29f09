#pragma once

#include "world/screens/rallies/BaseRallyView.h"

/// An attack that a member runs alone.
class BuzzerAttackView : public BaseRallyView {
    int StatusAtFirst(const RallyItemInfo& rally) const override;
};
