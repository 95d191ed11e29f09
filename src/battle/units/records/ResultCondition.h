#pragma once

namespace GameLogic {

/// When a side without living units is beaten.
class ResultCondition {
public:
    /// Whether the attackers can lose that way at all; the defenders always can.
    bool CheckMinArmyCount = false;

    /// How many units of a beaten side may still wait in each of its queues.
    int MinArmyCount() const { return _minArmyCount; }
    void SetMinArmyCount(int count) {
        _minArmyCount = count;
        CheckMinArmyCount = true;
    }
    void Clear() { *this = {}; }

private:
    int _minArmyCount = 0;
};

}  // namespace GameLogic
