/*
 * Adds a target icon to the common force item and supplies the drawing for the enemy side.
 */
#pragma once

#include "world/screens/rallies/ForceInfoItem.h"

class AttackOrDefenceTargetIcon;

/// The other side.
class EnemyForceInfoItem : public ForceInfoItem {
    void Draw(const RallyItemInfo& rally) override;

    Engine::Field<AttackOrDefenceTargetIcon> TargetIcon{this, "TargetIcon", Engine::Unset::StaysEmpty};
};
