#pragma once

#include "battle/BattleTypes.h"
#include "engine/template/Field.h"
#include "engine/ui/Text.h"

namespace SimulateEditor {

/// How the battle of one seed has ended, with the ships that are left.
struct SimulateBattleResult {
    int randomSeed = 0;
    GameLogic::BattleUpdateResult result{};
    std::int64_t defenderFleets = 0, attackerFleets = 0;

    bool operator==(const SimulateBattleResult&) const = default;
};

class SimulateBattleRow : public Engine::Component {
public:
    void Show(const SimulateBattleResult& battle);

private:
    Engine::Field<Engine::Text> seedText{this, "seedText"}, resultText{this, "resultText"};
    Engine::Field<Engine::Text> defenderText{this, "defenderText"}, attackerText{this, "attackerText"};
};

}  // namespace SimulateEditor
