#pragma once

#include "engine/assets/TextAsset.h"
#include "tools/battle_tests/display/RandomBattleTester.h"

/// Shows hundreds of armies at once, with all their ships and shots.
class FullBattleTester : public RandomBattleTester {
public:
    // From the next battle on.
    Engine::Field<int> fps{this, "fps", 30};
    Engine::Field<int> aithink{this, "aithink", 10};
    Engine::Field<int> minLevel{this, "minLevel", 1};
    Engine::Field<int> maxLevel{this, "maxLevel", 5};
    /// An encoded AllArmy to fight in place of the armies that are made up.
    Engine::Field<std::shared_ptr<Engine::TextAsset>> usedData{this, "usedData"};

    FullBattleTester() : RandomBattleTester(Traits()) {}

protected:
    GameLogic::BattlePace Pace() const override { return {fps, aithink}; }
    void CreateFakeData() override;
};
