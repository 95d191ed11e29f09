#pragma once

#include <memory>
#include <vector>

#include "ships/ShipAbilities.h"

class Captain;
class PartInfoBind;

/// A stack of ships as the player would send it out: with its parts and its captains.
class FullShipViewInfo {
public:
    using Parts = std::vector<std::shared_ptr<PartInfoBind>>;
    using Captains = std::vector<std::shared_ptr<Captain>>;
    enum class PowerType { Full = 0, Original = 1, Extra = 2, WithParts = 3 };

    /// A ship that the table lacks is logged and has no values of its own.
    static FullShipViewInfo Create(int shipId, int count, const Parts& parts = {}, const Captains& captains = {});

    int ShipId = 0;
    int Count = 0;
    int ExtraCount = 0;  ///< the ships that the captains lead on top

    void UpdateParts(const Parts& parts);
    void UpdateCaptains(const Captains& captains);

    // By an EAbilityType.
    float GetOrginalAbility(int type) const { return _dicAbility[type]; }
    float GetPartAbility(int type) const { return _dicPartsAbility[type]; }
    float GetCaptainAbility(int type) const { return _dicCaptainsAbility[type]; }
    float GetExtraAbility(int type) const { return GetPartAbility(type) + GetCaptainAbility(type); }
    float GetAbilityWithParts(int type) const { return GetOrginalAbility(type) + GetPartAbility(type); }
    float GetFullAbility(int type) const { return GetAbilityWithParts(type) + GetCaptainAbility(type); }

    /// With `resizeAmount` the stack is as large as its captains and abilities allow.
    int GetPower(PowerType powerType, bool resizeAmount) const;

private:
    ShipAbilities _dicAbility, _dicPartsAbility, _dicCaptainsAbility;
};
