/*
 * Declares a component with a pair of texts for each of four figures. It stores neither ship, so
 * RefreshView must be called again whenever one of them changes.
 */
#pragma once

#include "engine/ui/Text.h"

namespace TableManager {
class ShipSetting;
}

/// Compares a ship with what an upgrade makes of it.
class ShipUpgradeCompare : public Engine::Component {
public:
    void RefreshView(const TableManager::ShipSetting& now, const TableManager::ShipSetting& upgraded);

private:
    // In each pair the first text takes the present figure and the second the difference.
    Engine::Field<Engine::Text> _attackOrgin{this, "_attackOrgin"};
    Engine::Field<Engine::Text> _attackBonus{this, "_attackBonus"};
    Engine::Field<Engine::Text> _defenseOrgin{this, "_defenseOrgin"};
    Engine::Field<Engine::Text> _defenseBonus{this, "_defenseBonus"};
    Engine::Field<Engine::Text> _speedOrgin{this, "_speedOrgin"};
    Engine::Field<Engine::Text> _speedBonus{this, "_speedBonus"};
    Engine::Field<Engine::Text> _otherOrgin{this, "_otherOrgin"};  ///< the durability
    Engine::Field<Engine::Text> _otherBonus{this, "_otherBonus"};
};
