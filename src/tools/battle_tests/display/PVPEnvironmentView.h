#pragma once

#include "tools/battle_tests/display/RandomBattleTester.h"

/// Shows where players fight while a battle runs there whose units are not seen.
class PVPEnvironmentView : public RandomBattleTester {
public:
    PVPEnvironmentView() : RandomBattleTester({.showsUnits = false}) { randomSeed = 1; }

protected:
    void DefaultSetting() override;
    void CreateFakeData() override { FightAtRandom(1, 2); }
};
