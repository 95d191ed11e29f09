#pragma once

namespace GameLogic {

/// How the last hit of a battle went. An attacker resets the flags, the formulas raise them, and the attacker, its
/// projectile and the log read them. They count whether or not the battle is logged.
struct SimulatorLogger {
    bool criticalHappen = false;
    bool missHappen = false;
    bool drHappen = false;
    bool lowboundHappen = false;
    int bookedBounce = 0;  ///< on the attacker

    void ResetAttackEvent() { *this = {}; }

    void OnCriticalHappen() { criticalHappen = true; }
    void OnMissHappen() { missHappen = true; }
    void OnDRHappen() { drHappen = true; }
    void OnLowboundHappen() { lowboundHappen = true; }
};

}  // namespace GameLogic
