#pragma once

#include <string>
#include <vector>

#include "battle/views/units/BaseVisibleUnit.h"

namespace BattleField {

/// Base of the views of shots.
class WeaponBase : public BaseVisibleUnit {
public:
    /// The simulation has fired it.
    void Launch();
    /// Appends the effects that it may play, for preloading.
    virtual void CollectEffectPath(std::vector<std::string>& paths);

protected:
    virtual void SingleLaunch();

    bool isRootWeapon = true;  ///< false for the further bullets of a volley
};

}  // namespace BattleField
