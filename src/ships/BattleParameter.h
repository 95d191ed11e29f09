#pragma once

#include <memory>
#include <vector>

#include "protocol/messages/Forward.h"
#include "ships/ShipAbilities.h"

class PartInfoBind;

/// What a ship's parts add to it.
class BattleParameter {
public:
    using Parts = std::vector<std::shared_ptr<PartInfoBind>>;

    /// Replaces the sums. Exactly five parts also bring every set bonus that the weakest of them reaches.
    static void UpdateParts(const Parts& allParts, ShipAbilities& dicPartsAbility);
    /// Raises the fleet's values, each from what it is now.
    static void UpdateParts(const Wire::ArmyEquipmentUnit& allParts, const std::shared_ptr<Wire::Fleet>& fleet);
    /// The same for the values of each ship alone, whatever its abilities come from.
    static void RaiseShips(const std::shared_ptr<Wire::Fleet>& fleet, const ShipAbilities& abilities);

    /// First the flat amount is added, then the fraction on top.
    static float TryGetValue(const ShipAbilities& abilities, int abilityType, float original);
    /// Halves go to the even neighbour.
    static int TryGetIntValue(const ShipAbilities& abilities, int abilityType, float original);
};
