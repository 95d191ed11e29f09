/*
 * Divides in double to get percent: 30 of 120 gives 25.
 */
#include "battle/scene/overlays/BattleFightForceCalculater.h"

#include "engine/script/Hotfix.h"

float BattleFightForceCalculater::GetPrecent(int force) const {
    HOTFIX(GetPrecent, force);
    return MaxForce == 0 ? 0 : float(force * 100.0 / MaxForce);
}
