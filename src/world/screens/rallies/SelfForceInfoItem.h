/*
 * Extends ForceInfoItem with a troop count and an optional target icon, both filled by its own
 * Draw.
 */
#pragma once

#include "world/screens/rallies/ForceInfoItem.h"

class AttackOrDefenceTargetIcon;

/// The player's side.
class SelfForceInfoItem : public ForceInfoItem {
    void Draw(const RallyItemInfo& rally) override;

    Engine::Field<AttackOrDefenceTargetIcon> TargeIcon{this, "TargeIcon", Engine::Unset::StaysEmpty};
    Engine::Field<UITextHandler> TroopCount{this, "TroopCount"};
};
